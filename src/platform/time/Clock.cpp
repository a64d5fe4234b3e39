/*
 * Moves everything that waits or changes over time, one step for each advanceTime(): first delayed
 * calls, then tweens, then members. Their functions may add, cancel or even destroy the clock
 * meanwhile, so removal only marks an entry, and the lists shrink at the end of the step.
 */
#include "platform/time/Clock.hpp"

Link<DelayedCall> Clock::call(Object* owner, double seconds, std::function<void()> function, int repeats) {
    _calls.push_back(make<DelayedCall>(owner, steps(seconds), std::move(function), repeats));
    return _calls.back().get();
}

// The reference holds while the list grows, as each tween has its own memory, but not beyond the
// step in which the tween ends.
Tween& Clock::tween(Object* target, double seconds, Easing easing) {
    return *_tweens.emplace_back(std::make_unique<Tween>(target, steps(seconds), easing));
}

void Clock::removeTweens(const Object* target) {
    for (auto& tween : _tweens)
        if (tween->_target.get() == target) tween->_removed = true;
}

bool Clock::hasTweens(const Object* target) const {
    for (auto& tween : _tweens)
        if (tween->_target.get() == target && !tween->_removed) return true;
    return false;
}

// Keeps the departure count of this moment. leaveClocks() raises it, which makes the entry stale
// in all clocks at once, and a later add() makes a new one.
void Clock::add(Object* life, Animatable* object) {
    if (!contains(object)) _members.push_back({life, object, object->_departures});
}

void Clock::remove(const Animatable* object) {
    for (auto& member : _members)
        if (member.object == object) member.object = nullptr; // the list may be walked just now
}

bool Clock::contains(const Animatable* object) const {
    for (auto& member : _members)
        if (member.object == object && member.isHere()) return true;
    return false;
}

// What joins during a step first moves in the next one.
void Clock::advanceTime(double seconds) {
    ++_steps;
    const size_t calls = _calls.size(), tweens = _tweens.size(), members = _members.size();

    for (size_t i = 0; i < calls && !isDestroyed(); ++i) {
        DelayedCall& call = *_calls[i].get(); // stays in memory until the end of the step
        if (call.isDestroyed()) continue;
        if (!call._owner) {
            call.destroy();
        } else if (--call._left <= 0) {
            // Counted before the function runs: repeats of 3 goes to 2, then 1, then the call is
            // destroyed as it runs the third time. 0 matches neither line and goes on.
            call._left = call._every;
            if (call._repeats == 1) call.destroy();
            if (call._repeats > 1) --call._repeats;
            Errors::boundary("delayed call", call._function);
        }
    }
    for (size_t i = 0; i < tweens && !isDestroyed(); ++i) {
        Tween& tween = *_tweens[i];
        if (tween._removed) continue;
        bool goesOn = false; // nor does one that fails
        Errors::boundary("tween", [&] { goesOn = tween.advance(); });
        if (goesOn || tween._removed) continue;
        // Marked first, so that hasTweens() no longer counts it when the completion function asks.
        tween._removed = true;
        Errors::boundary("end of a tween", [&] { tween.finish(); });
    }
    // A copy, because an add() from within may move the list.
    for (size_t i = 0; i < members && !isDestroyed(); ++i)
        if (const Member member = _members[i]; member.isHere())
            Errors::boundary("animation", [&] { member.object->advanceTime(seconds); });

    std::erase_if(_calls, [](auto& call) { return call->isDestroyed(); });
    dropTweens();
    std::erase_if(_members, [](auto& member) { return !member.isHere(); });
}

void Clock::dropTweens() {
    // The slot holds an empty tween before the old one is destroyed. A live tween has at least one
    // step, so isEmpty() finds just these.
    for (size_t i = 0; i < _tweens.size(); ++i) // what their functions held may end now, and start others
        if (_tweens[i]->_removed) const Tween over = std::exchange(*_tweens[i], Tween());
    std::erase_if(_tweens, [](auto& tween) { return tween->isEmpty(); });
}

void Clock::onDestroy() {
    for (auto& call : _calls) call->destroy();
    for (auto& tween : _tweens) tween->_removed = true;
    for (auto& member : _members) member.object = nullptr;
}
