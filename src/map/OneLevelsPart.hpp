#pragma once

// One stretch of the map: twenty-two levels on their garland. Its origin is its place in the whole map.

#include "map/LevelPosData.hpp"
#include "platform/display/Container.hpp"

class LevelPackButton;

class OneLevelsPart : public Container {
public:
    static constexpr int PatternCount = 22;   // levels
    static constexpr double WIDTH = 1936;     // design units from one part to the next
    static constexpr double HANGS_OVER = 620; // into the next one

    // The new level has just been won: its stars and what follows it are still to be shown. 0 for none.
    OneLevelsPart(int index, const LevelPosData& places, int newLevel);

    int index() const { return _index; }
    LevelPackButton* getLevelButtonByRealNumber(int levelNum) const; // null for one that can't be played
    Container& garland() const { return *_garland; }                 // below the levels

private:
    void drawGround(const LevelPosData& places, int inBloom);

    const int _index, _first, _last, _done; // the last three are levels
    Ref<Container> _garland;
};
