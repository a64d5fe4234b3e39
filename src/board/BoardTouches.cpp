/*
 * Turns the touches of one finger into press, swipe and release of the board. The first finger
 * down is kept in _finger, with -1 for none, and others are ignored until it is lifted.
 */
#include "board/BoardTouches.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "board/GameLocation.hpp"
#include "framework/DeviceAdapt.hpp"

void BoardTouches::onMake() {
    _area->touchEvent().addListener<&BoardTouches::onTouch>(this);
}

void BoardTouches::onTouch(DisplayObject*, const Touch& touch) {
    if (_level.isPaused()) return;
    if (touch.phase == TouchPhase::began) {
        if (_finger != -1) return;
        _finger = touch.finger;
        _start = touch.point;
        _level.board().press(_level.cellAt(touch.point));
    } else if (touch.finger == _finger) {
        const Point way = touch.point - _start;
        // Measured from where the finger went down, not from the last move, and in design units,
        // so the threshold doesn't depend on the stage's scale.
        if (touch.phase == TouchPhase::moved &&
            way.length() / Main::instance().scale() > adaptSize(MIN_DISTANCE_FOR_SWIPE))
            _level.board().swipe(swipeDirection(MathUtils::getAngle(_start.x, _start.y, touch.point.x, touch.point.y)));
        if (!touch.isOver()) return;
        _finger = -1;
        _level.board().release();
    }
}
