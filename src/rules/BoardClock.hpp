#pragma once

#include <array>
#include <cstdint>
#include <vector>

// Somebody whom the board's clock calls back.
class Timed {
public:
    virtual ~Timed() = default;
    virtual void onTime(int what, int arg) = 0;

private:
    friend class BoardClock;
    int _pendingCalls = 0;
};

// The clock of one board: counts its steps and makes the calls that are due.
// Calls that are due in the same step come in the order in which they were asked for.
class BoardClock {
public:
    BoardClock();

    int now() const { return _now; }
    void call(Timed* owner, int steps, int what = 0, int arg = 0); // steps: at least 1
    void forget(Timed* owner);                                     // none of its calls will come
    // Moves on by one step. Whatever `run` is given has to be called then: run(owner, what, arg).
    template <class Run> void step(Run run) {
        ++_now;
        Slot& slot = _slots[_now % SLOTS];
        if (slot.first < 0) return;
        int next = slot.first;
        slot = {};
        while (next >= 0) {
            const int k = next;
            const Call call = _calls[k];
            next = call.next;
            if (call.due != _now) {
                append(k); // a later round of the slots
                continue;
            }
            _calls[k].next = _free;
            _calls[k].owner = nullptr;
            _free = k;
            if (!call.owner) continue;
            --call.owner->_pendingCalls;
            run(call.owner, call.what, call.arg);
        }
    }

private:
    struct Call {
        Timed* owner = nullptr;
        int due = 0;
        int what = 0;
        int arg = 0;
        int next = -1;
    };
    struct Slot {
        std::int16_t first = -1;
        std::int16_t last = -1;
    };
    static constexpr int SLOTS = 256;

    void append(int call);

    int _now = 0;
    int _free = -1;
    std::vector<Call> _calls;
    std::array<Slot, SLOTS> _slots;
};
