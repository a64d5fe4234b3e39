#pragma once

#include <array>
#include <cstddef>
#include <new>
#include <type_traits>
#include <vector>

class RulesPart;

// The clock of one board: counts its steps and makes the calls that are due.
// Calls that are due in the same step come in the order in which they were asked for.
class BoardClock {
public:
    // What is to be called: a lambda of up to three words. It is kept in place, so that no call allocates.
    class Function {
    public:
        Function() = default;
        template <class F> Function(F function) : _run([](void* place) { (*static_cast<F*>(place))(); }) {
            static_assert(sizeof(F) <= sizeof(_place) && std::is_trivially_copyable_v<F>);
            new (_place) F(function);
        }
        void operator()() { _run(_place); }

    private:
        void (*_run)(void*) = nullptr;
        alignas(void*) std::byte _place[3 * sizeof(void*)];
    };

    BoardClock();

    int now() const { return _now; }
    void step();
    void call(RulesPart* owner, int steps, Function function); // steps: at least 1
    void forget(RulesPart* owner);                             // none of its calls will come

private:
    struct Call {
        RulesPart* owner = nullptr;
        int due = 0;
        int next = -1;
        Function function;
    };
    // The calls of one step, and of those whole rounds later. They are chained in their order.
    struct Slot {
        int first = -1;
        int last = -1;
    };
    static constexpr int SLOTS = 256;

    void append(int call);

    int _now = 0;
    int _free = -1; // chained too
    std::vector<Call> _calls;
    std::array<Slot, SLOTS> _slots;
};
