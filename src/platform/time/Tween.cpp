#include "platform/time/Tween.hpp"

#include "platform/display/DisplayObject.hpp"
#include "platform/time/Clock.hpp"

Tween& Tween::delay(double seconds) {
    _delay = int(std::lround(seconds * 60));
    return *this;
}

Tween& Tween::to(Property property, double value) {
    if (!_object) _object = static_cast<DisplayObject*>(_target.get());
    _changes.push_back({property, 0, value});
    return *this;
}

Tween& Tween::run(std::function<void(double)> set) {
    _run = std::move(set);
    return *this;
}

Tween& Tween::onComplete(Object* owner, std::function<void()> function) {
    _completeOwner = owner;
    _complete = std::move(function);
    return *this;
}

bool Tween::advance() {
    if (!_target) {
        _complete = nullptr;
        return false;
    }
    if (_delay > 0) {
        --_delay;
        return true;
    }
    if (_step == 0)
        for (Change& change : _changes) change.from = _object->get(change.property);
    const bool over = ++_step >= _steps;
    const double progress = over ? 1 : _easing(double(_step) / _steps);
    for (const Change& change : _changes)
        _object->set(change.property, over ? change.to : change.from + (change.to - change.from) * progress);
    if (_run) _run(progress);
    return !over;
}

void Tween::finish() {
    if (_complete && _completeOwner) _complete();
}
