/*
 * Keeps delayed calls in a ring of slots, chained by index through one vector whose entries are
 * used again. Each step empties the slot of its number and makes the calls that are due.
 */
#include "rules/BoardClock.hpp"

#include "rules/RulesPart.hpp"

#include <algorithm>
#include <utility>

BoardClock::BoardClock() {
    _calls.reserve(256);
}

void BoardClock::call(RulesPart* owner, int steps, Function function) {
    int k = _free;
    if (k >= 0) {
        _free = _calls[k].next;
    } else {
        k = int(_calls.size());
        _calls.emplace_back();
    }
    // With 0 steps the call would go into a slot that this step has already emptied, and would
    // never be due again.
    _calls[k] = {owner, _now + std::max(steps, 1), -1, function};
    ++owner->_pendingCalls;
    append(k);
}

void BoardClock::append(int call) {
    _calls[call].next = -1;
    Slot& slot = _slots[_calls[call].due % SLOTS];
    if (slot.first < 0)
        slot.first = call;
    else
        _calls[slot.last].next = call;
    slot.last = call;
}

void BoardClock::step() {
    ++_now;
    int next = std::exchange(_slots[_now % SLOTS], {}).first;
    while (next >= 0) {
        const int k = next;
        Call call = _calls[k]; // a copy: it may ask for others
        next = call.next;
        // Due in a later round: a call for step 300 waits in slot 44, is put back at step 44 and
        // made at step 300.
        if (call.due != _now) {
            append(k);
            continue;
        }
        _calls[k].next = _free;
        _calls[k].owner = nullptr;
        _free = k;
        if (!call.owner) continue;
        --call.owner->_pendingCalls;
        call.function();
    }
}

void BoardClock::forget(RulesPart* owner) {
    if (owner->_pendingCalls == 0) return;
    for (Call& call : _calls) {
        // The entry stays in its chain without an owner, and step() frees it when it is due.
        if (call.owner == owner) call.owner = nullptr;
    }
    owner->_pendingCalls = 0;
}
