/*
 * Swings an object's scale around the one it had at construction, driven by the global clock. Each
 * advance moves a step counter through a cycle of two halves, shrinking and then growing.
 */
#include "framework/LiveContent.hpp"

#include "app/Main.hpp"

namespace {
constexpr double MAX_SCALE = 1.03;
constexpr double MIN_SCALE = 0.97;
constexpr double SCALE_TIME = 0.9; // seconds from one end to the other
constexpr double SMOOTH_TIME = SCALE_TIME * 1.2;
} // namespace

LiveContent::LiveContent(DisplayObject* object, bool isSmooth)
    : _object(object),
      _clock(&Main::instance().clock()),
      _scaleX(object->scaleX()),
      _scaleY(object->scaleY()),
      _isSmooth(isSmooth) {
    show(MAX_SCALE);
}

void LiveContent::advanceTime(double) {
    // The link is empty once the object is gone, and the animation then ends itself.
    if (!_object) return destroy();
    const int half = Clock::steps(_isSmooth ? SMOOTH_TIME : SCALE_TIME);
    // Counts calls, not seconds. With half = 90, step 45 gives t = 0.5 and scale 1; step 90 starts
    // the growing at 0.97.
    _step = (_step + 1) % (2 * half);
    const bool isShrinking = _step < half;
    const double t = double(_step % half) / half;
    const double progress = _isSmooth ? Ease::inOut(t) : t;
    show(MAX_SCALE + (MIN_SCALE - MAX_SCALE) * (isShrinking ? progress : 1 - progress));
}

void LiveContent::show(double scale) {
    _object->setScaleX(_scaleX * scale);
    _object->setScaleY(_scaleY * scale);
}

void LiveContent::onDestroy() {
    if (_clock && _object) _clock->removeTweens(_object.get());
}
