#pragma once

// A frame clock: runs delayed calls, tweens and movies in steps of 1/60 s. The game has a global one that never stops
// and one for each level, which stands still while the level is paused.

#include "base/Action.hpp"
#include "platform/time/Tween.hpp"

#include <cmath>

constexpr double STEP = 1.0 / 60; // seconds

// What a clock moves along: movies, and other clocks.
class Animatable {
public:
    virtual void advanceTime(double seconds) = 0;
    void leaveClocks() { ++_departures; } // all that it was added to; it may be added again

protected:
    ~Animatable() = default;

private:
    friend class Clock;
    unsigned _departures = 0;
};

// A call that waits on a clock. Dies with its owner; destroy() cancels it.
class DelayedCall : public Object {
public:
    DelayedCall(Object* owner, int steps, std::function<void()> function, int repeats)
        : _owner(owner), _function(std::move(function)), _every(steps), _left(steps), _repeats(repeats) {}

private:
    friend class Clock;
    void onDestroy() override {} // the function stays until the memory goes: it may be running
    Link<Object> _owner;
    std::function<void()> _function;
    int _every;
    int _left;
    int _repeats; // 0: without end
};

class Clock : public Object, public Animatable {
public:
    Clock() { // room for more than ever move at once: none of them waits for memory
        _members.reserve(500);
        _tweens.reserve(500);
    }
    static int steps(double seconds) { return std::max(1, int(std::lround(seconds * 60))); }

    // Runs function after the given time, repeats times (0: until cancelled), as long as the owner lives.
    Link<DelayedCall> call(Object* owner, double seconds, std::function<void()> function, int repeats = 1);

    // A change over time of target, started at once; see Tween for what can follow.
    Tween& tween(Object* target, double seconds, Easing easing = Ease::linear);
    void removeTweens(const Object* target);
    bool hasTweens(const Object* target) const;

    // Something that advances with this clock until it is destroyed or removed.
    template <class T> void add(T* object) { add(object, object); }
    void remove(const Animatable* object);
    bool contains(const Animatable* object) const;

    void advanceTime(double seconds) override; // one step
    double time() const { return _steps * STEP; }
    long stepCount() const { return _steps; }

private:
    struct Member {
        bool isHere() const { return object && life && object->_departures == departures; }
        Link<Object> life;
        Animatable* object;
        unsigned departures; // when it joined
    };
    void add(Object* life, Animatable* object);
    void dropTweens(); // those that are over
    void onDestroy() override;

    std::vector<Owned<DelayedCall>> _calls;
    std::vector<std::unique_ptr<Tween>> _tweens;
    std::vector<Member> _members;
    long _steps = 0;
};
