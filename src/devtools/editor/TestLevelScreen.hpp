#pragma once

// A level that the makers try out. Nothing is booked; whatever its end, the way leads back to where it was drawn or chosen.

#include "play/LevelScreen.hpp"

class TestLevelScreen : public LevelScreen {
public:
    TestLevelScreen(const LevelRun& run, Action<> wayBack) : LevelScreen(run), _wayBack(std::move(wayBack)) {}

    Owned<Screen> again() const { return make<TestLevelScreen>(_run, _wayBack); }

private:
    void onWon() override;
    void onLost() override;

    const Action<> _wayBack;
};
