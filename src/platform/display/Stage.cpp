/*
 * Roots the display tree: each step moves the clock and then tells the frame's listeners, and
 * paint() draws the tree between the painter's begin and end. A press fixes the path from the
 * object hit up to the root, and later moves and the release follow that path wherever the finger
 * goes.
 */
#include "platform/display/Stage.hpp"

void Stage::onMake() {
    _clock = make<Clock>();
    setStage(this);
    setName("stage");
}

void Stage::onDestroy() {
    Container::onDestroy();
    _clock.reset();
}

void Stage::resize(int height) {
    if (height == _screenHeight) return;
    // Stored before the event, so that listeners read the new height.
    _screenHeight = height;
    resizeEvent.dispatch();
}

void Stage::step() {
    _clock->advanceTime(STEP);
    Errors::boundary("step", [this] { frameEvent.dispatch(); });
}

void Stage::paint(Painter& painter, const Rect& place) {
    painter.begin(_screenWidth, _screenHeight, place);
    Errors::boundary("picture", [&] { draw(painter, {}); });
    painter.end();
}

void Stage::press(int finger, double x, double y) {
    const Point point{x, y};
    dispatch(finger, TouchPhase::cancelled, point); // its last release was lost
    Finger pressed{{finger, TouchPhase::began, point, point}, {}};
    const bool isOnScreen = Rect{0, 0, double(_screenWidth), double(_screenHeight)}.contains(point);
    // The point is taken back through the stage's own matrix before the search. A press beside the
    // screen leaves the path empty, but the finger still counts as touching.
    DisplayObject* target = isOnScreen ? hitTest(matrix().inverted() * point) : nullptr;
    for (DisplayObject* o = target; o; o = o->parent()) pressed.path.push_back(o);
    _fingers.push_back(std::move(pressed));
    dispatch(finger, TouchPhase::began, point);
}

void Stage::move(int finger, double x, double y) {
    dispatch(finger, TouchPhase::moved, {x, y});
}

void Stage::release(int finger, double x, double y) {
    dispatch(finger, TouchPhase::ended, {x, y});
}

void Stage::cancelTouches() {
    while (!_fingers.empty()) dispatch(_fingers[0].touch.finger, TouchPhase::cancelled, _fingers[0].touch.point);
}

std::vector<Stage::Finger>::iterator Stage::find(int finger) {
    return std::find_if(_fingers.begin(), _fingers.end(), [&](auto& f) { return f.touch.finger == finger; });
}

void Stage::dispatch(int finger, TouchPhase phase, Point point) {
    const auto it = find(finger);
    if (it == _fingers.end()) return;
    it->touch.phase = phase;
    it->touch.previous = it->touch.point;
    it->touch.point = point;
    it->touch.time = _clock->time();
    // The copy is needed because such changes to _fingers would invalidate the iterator. A finger
    // that is over is removed before anyone hears of it, so listeners no longer find it.
    Finger now = *it; // a listener may press another finger, or cancel them all
    if (now.touch.isOver()) _fingers.erase(it);
    for (const Link<DisplayObject>& object : now.path) {
        if (!object || !object->_touchEvent) continue;
        // Read anew for each listener, since an earlier one may have done away with the target.
        now.touch.target = now.path[0].get();
        Errors::boundary("touch", [&] { object->_touchEvent->dispatch(now.touch); });
        if (!now.touch.isOver() && find(finger) == _fingers.end()) break; // cancelled: all have heard of it
    }
}
