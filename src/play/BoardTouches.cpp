#include "play/BoardTouches.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceAdapt.hpp"
#include "play/GameLocation.hpp"

void BoardTouches::onMake() {
    _area->touchEvent().addListener<&BoardTouches::onTouch>(this);
}

void BoardTouches::onTouch(DisplayObject*, const Touch& touch) {
    Board& board = _level.board();
    if (touch.phase == TouchPhase::began) {
        if (_finger != -1 || _level.isPaused()) return;
        _finger = touch.finger;
        _start = touch.point;
        board.press(_level.cellAt(touch.point));
    } else if (touch.finger == _finger) {
        const double way = (touch.point - _start).length() / Main::instance().scale();
        if (touch.phase != TouchPhase::cancelled && way > adaptSize(MIN_DISTANCE_FOR_SWIPE) && !_level.isPaused())
            board.swipe(swipeDirection(MathUtils::getAngle(_start.x, _start.y, touch.point.x, touch.point.y)));
        if (!touch.isOver()) return;
        _finger = -1; // also when the level was paused under it
        board.release(touch.phase == TouchPhase::ended && !_level.isPaused());
    }
}
