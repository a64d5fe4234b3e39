#pragma once

// The root of all that is drawn. It hands touches to what lies below them and owns the global clock.

#include "platform/display/Container.hpp"
#include "platform/time/Clock.hpp"

class Stage : public Container {
public:
    Stage(int width, int height) : _screenWidth(width), _screenHeight(height) {}

    // The screen in pixels, as the game sees it: the width it started with, a height that may change.
    int screenWidth() const { return _screenWidth; }
    int screenHeight() const { return _screenHeight; }
    void resize(int height);
    EventSender<Stage> resizeEvent{this};

    Clock& clock() { return *_clock; }   // never stops
    EventSender<Stage> frameEvent{this}; // once a step, after the clock

    void step();
    void paint(Painter& painter) { paint(painter, {0, 0, double(_screenWidth), double(_screenHeight)}); }
    void paint(Painter& painter, const Rect& place); // stretched to that place of the target, in the target's pixels

    // A finger, in pixels of the screen. Beside the screen it touches nothing.
    void press(int finger, double x, double y);
    void move(int finger, double x, double y);
    void release(int finger, double x, double y);
    void cancelTouches(); // the system has taken the fingers away
    bool isTouched() const { return !_fingers.empty(); }

    std::string kind() const override { return "stage"; }

protected:
    void onMake() override;
    void onDestroy() override;

private:
    struct Finger {
        Touch touch;
        PoolVector<Link<DisplayObject>> path; // the touched object, then all that contained it
    };
    std::vector<Finger>::iterator find(int finger);
    void dispatch(int finger, TouchPhase phase, Point point);

    int _screenWidth, _screenHeight;
    Owned<Clock> _clock;
    std::vector<Finger> _fingers;
};
