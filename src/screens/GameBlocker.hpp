#pragma once

// Covers the whole screen with a shade and a spinner while the game waits for the store, an advertisement or a server.

#include "framework/View.hpp"

class Movie;

class GameBlocker : public View {
public:
    // Lifts itself after the time, unless autoRemoveBlock is false. A new block replaces the old one.
    void createBlock(bool autoRemoveBlock = true, double blockTimeSec = 7);
    void destroyBlock();
    bool isBlockActive() const { return _isActive; }

private:
    void onDestroy() override { destroyBlock(); }
    void fitStage();

    bool _isActive = false;
    Ref<DisplayObject> _backdrop;
    Ref<Movie> _spinner;
    Link<DelayedCall> _timeOut;
};
