#include "rules/BoardClock.hpp"

BoardClock::BoardClock() {
    _calls.reserve(128);
}

void BoardClock::call(Timed* owner, int steps, int what, int arg) {
    int k = _free;
    if (k >= 0) {
        _free = _calls[k].next;
    } else {
        k = int(_calls.size());
        _calls.emplace_back();
    }
    _calls[k] = {owner, _now + (steps > 1 ? steps : 1), what, arg, -1};
    ++owner->_pendingCalls;
    append(k);
}

void BoardClock::append(int call) {
    _calls[call].next = -1;
    Slot& slot = _slots[_calls[call].due % SLOTS];
    if (slot.first < 0)
        slot.first = std::int16_t(call);
    else
        _calls[slot.last].next = call;
    slot.last = std::int16_t(call);
}

void BoardClock::forget(Timed* owner) {
    if (owner->_pendingCalls == 0) return;
    for (Call& call : _calls) {
        if (call.owner == owner) call.owner = nullptr;
    }
    owner->_pendingCalls = 0;
}
