#pragma once

// A level that can be played, as a flower of the garland: a won one with its stars, or the next one, which glows.
// Its origin is the middle of all that is seen of it.

#include "ui/TouchButton.hpp"

class MeshBatch;
class Movie;
class StaticMovie;

class LevelPackButton : public TouchButton {
public:
    // Awaited: it looks as before the last win, until its stars are lit, or its lock opens.
    LevelPackButton(int levelNum, double scale, bool isAwaited);

    static Ref<StaticMovie> createLockedFace(int levelNum); // around its middle

    std::string text() const override; // its number
    void lightStar(int star);          // from 0
    void createOpenLevelEffect();      // the lock springs off

private:
    void onMake() override;
    void onButtonTouch() override;
    void onButtonUnTouch() override {}
    void makeTouch() override;
    void addFace(bool isDone);
    void createGlow();
    void onOpened();

    const int _levelNum;
    const bool _isAwaited;
    Ref<MeshBatch> _face;
    Ref<Movie> _lock; // until it has opened
};
