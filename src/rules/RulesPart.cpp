/*
 * Registers delayed calls under the part that asked, so forgetCalls can drop them together.
 */
#include "rules/RulesPart.hpp"

#include "rules/Rules.hpp"

void RulesPart::callLater(int steps, BoardClock::Function function) {
    loc.timeline.call(this, steps, function);
}

void RulesPart::forgetCalls() {
    loc.timeline.forget(this);
}
