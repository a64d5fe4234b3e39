#pragma once

// Scores and stars of the levels, here and on the makers' server: the better ones win. There is one row for each level.

#include "cloud/OneAtATime.hpp"

struct LevelRecord;

class ScoreSync : public Object {
public:
    void sync(Object* owner, OneAtATime::Then then) { _turns->ask(owner, std::move(then)); }

private:
    void onMake() override;
    void onDestroy() override { _turns.reset(); }
    void read();
    void merge(const std::vector<LevelRecord>& rows);
    bool take(const std::vector<LevelRecord>& rows); // whether a score was better

    Owned<OneAtATime> _turns;
};
