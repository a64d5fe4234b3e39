#pragma once

// Covers the whole screen with a shade and a spinner while somebody waits for the store, an advertisement or a server.
// Each keeps a block of its own; touches are free when the last one has ended.
//
//     _block = app().get<GameBlocker>().createBlock();
//     … and when the answer comes: _block.reset();

#include "framework/View.hpp"

class GameBlocker;
class Movie;

// Belongs to whoever waits, and ends with it or when its time is over.
class GameBlock : public Controller {
public:
    explicit GameBlock(GameBlocker& blocker) : _blocker(&blocker) {}

private:
    friend class GameBlocker;
    void onDestroy() override { end(); }
    void end(); // once

    Link<GameBlocker> _blocker; // null when it has ended
};

class GameBlocker : public View {
public:
    // Lifts itself after the time, unless autoRemoveBlock is false.
    [[nodiscard]] Owned<GameBlock> createBlock(bool autoRemoveBlock = true, double blockTimeSec = 7);
    bool isBlockActive() const { return _count > 0; }

private:
    friend class GameBlock;
    void onDestroy() override { uncover(); }
    void cover();
    void uncover();
    void fitStage();

    int _count = 0; // of those who wait
    Ref<DisplayObject> _backdrop;
    Ref<Movie> _spinner;
};
