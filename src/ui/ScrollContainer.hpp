#pragma once

// A window onto something larger: the map, a list. It follows the finger at once, glides on when that leaves, and stops
// softly, at the latest at the ends. It moves in the directions in which there is more than it shows.
//
//     const auto list = addChild(make<ScrollContainer>(Point{width, height}));
//     list->setClip(Rect{0, 0, width, height});      // unless it is as large as the screen
//     list->inside().addChild(…);
//     list->setInsideSize({width, rows * rowHeight});
//
// Buttons inside act as anywhere, but not under a finger that has moved away from where it came down, or that only
// stops the gliding.

#include "platform/display/Container.hpp"
#include "platform/time/Clock.hpp"

class ScrollContainer : public Container, public Animatable {
public:
    explicit ScrollContainer(Point size) : _size(size) {} // stage units, as everything here

    Container& inside() const { return *_inside; }
    void setInsideSize(Point size);
    void setSize(Point size) { _size = size; }              // followed by that of the inside
    Point scroll() const { return {_across.at, _down.at}; } // the point inside that lies at the upper left
    void scrollTo(Point place);                             // at once, at most to the ends
    void stopScrolling();                                   // also under a finger, which then has to come down anew
    bool isAtRest() const { return _finger == NOBODY && !isGliding(); }

    EventSender<ScrollContainer> scrollEvent{this}; // each time it has moved

    DisplayObject* hitTest(Point local) override;
    void advanceTime(double seconds) override;

private:
    struct Direction {
        void moveTo(double place);
        void glide(double speed); // units in a step
        void step();

        double at = 0, end = 0;
        double target = 0, way = 0; // of the glide
        int steps = 0, left = 0;
    };
    static constexpr int NOBODY = -1;

    void onMake() override;
    void onTouch(DisplayObject*, const Touch& touch);
    void onFingerMoved(Point place);
    bool isGliding() const { return _across.left > 0 || _down.left > 0; }
    void show();

    Point _size;
    Ref<Container> _inside;
    Direction _across, _down;
    int _finger = NOBODY;
    bool _isFollowing = false; // it, until it was told to stop
    Point _start, _last;       // of the finger
    static constexpr int TRAIL = 5;
    Point _trail[TRAIL]; // where it was in the last steps: how fast it leaves
    int _trailLength = 0;
};
