#include "ui/Pulse.hpp"

#include "app/Main.hpp"

namespace {

void swing(DisplayObject* line, double alpha, double next) {
    constexpr double TIME = 0.8; // seconds
    Main::instance().clock().tween(line, TIME).fadeTo(alpha).onComplete(line, [=] { swing(line, next, alpha); });
}

} // namespace

void pulse(DisplayObject& line, double delay, double brightest) {
    constexpr double APPEAR = 0.5, DIM = 0.3;
    line.setAlpha(0);
    Main::instance().clock().tween(&line, APPEAR).delay(delay).fadeTo(brightest).onComplete(&line, [=, &line] {
        swing(&line, DIM, brightest);
    });
}
