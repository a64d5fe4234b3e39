#include "ui/ScrollContainer.hpp"

#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "ui/TouchButton.hpp"

namespace {
constexpr int GLIDE = 80;          // steps, unless an end comes earlier
constexpr double MAX_GLIDE = 5000; // design units
constexpr double SLOWEST = 1;      // design units in a step: less is no throw
} // namespace

void ScrollContainer::Direction::moveTo(double place) {
    at = std::clamp(place, 0.0, end);
    left = 0;
}

// A cubic that begins with the speed of the finger. Where an end comes too early it is as much shorter.
void ScrollContainer::Direction::glide(double speed) {
    if (std::abs(speed) < adaptSize(SLOWEST)) return;
    const double most = adaptSize(MAX_GLIDE);
    target = std::clamp(at + std::clamp(speed * GLIDE / 3, -most, most), 0.0, end);
    way = target - at;
    left = steps = int(std::ceil(3 * way / speed));
}

void ScrollContainer::Direction::step() {
    if (left == 0) return;
    const double rest = double(--left) / steps;
    at = target - way * rest * rest * rest;
}

void ScrollContainer::onMake() {
    _inside = addChild(make<Container>());
    touchEvent().addListener<&ScrollContainer::onTouch>(this);
    Main::instance().clock().add(this);
}

void ScrollContainer::setInsideSize(Point size) {
    _across.end = std::max(0.0, size.x - _size.x);
    _down.end = std::max(0.0, size.y - _size.y);
    scrollTo(scroll());
}

void ScrollContainer::scrollTo(Point place) {
    _across.moveTo(place.x);
    _down.moveTo(place.y);
    if (_finger == NOBODY) _inside->setTouchable(true); // it glides no more
    show();
}

void ScrollContainer::stopScrolling() {
    _across.left = _down.left = 0;
    _isFollowing = false;
    if (_finger == NOBODY) _inside->setTouchable(true);
}

void ScrollContainer::show() {
    _inside->setPosition(-_across.at, -_down.at);
    scrollEvent.dispatch();
}

// Also where there is nothing inside.
DisplayObject* ScrollContainer::hitTest(Point local) {
    if (DisplayObject* hit = Container::hitTest(local)) return hit;
    return isVisible() && isTouchable() && Rect{0, 0, _size.x, _size.y}.contains(local) ? this : nullptr;
}

// What is inside hears of a touch first. So it is out of reach while it glides, and from the moment a finger has gone
// too far until that has left.
void ScrollContainer::onTouch(DisplayObject*, const Touch& touch) {
    const Point place = globalToLocal(touch.point);
    if (touch.phase == TouchPhase::began && _finger == NOBODY) {
        _finger = touch.finger;
        _isFollowing = true;
        _across.left = _down.left = 0;
        _start = _last = _trail[0] = place;
        _trailLength = 1;
    }
    if (touch.finger != _finger) return;
    if (touch.phase != TouchPhase::cancelled) onFingerMoved(place);
    if (!touch.isOver()) return;
    _finger = NOBODY;
    if (touch.phase == TouchPhase::ended && _isFollowing) {
        const Point speed = (_trail[0] - place) * (1.0 / std::max(1, _trailLength - 1));
        _across.glide(speed.x);
        _down.glide(speed.y);
    }
    _inside->setTouchable(!isGliding());
}

void ScrollContainer::onFingerMoved(Point place) {
    if (place == _last) return;
    if ((place - _start).length() >= adaptSize(TouchButton::MIN_DISTANCE)) _inside->setTouchable(false);
    const Point way = _last - place;
    _last = place;
    if (_isFollowing) scrollTo(scroll() + way);
}

void ScrollContainer::advanceTime(double) {
    if (_finger != NOBODY) {
        if (_trailLength == TRAIL)
            std::copy(_trail + 1, _trail + TRAIL, _trail);
        else
            ++_trailLength;
        _trail[_trailLength - 1] = _last;
    } else if (isGliding()) {
        _across.step();
        _down.step();
        if (!isGliding()) _inside->setTouchable(true);
        show();
    }
}
