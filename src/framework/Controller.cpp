/*
 * Puts delayed calls on the global clock in the controller's name, with the wait raised to two
 * clock steps at least.
 */
#include "framework/Controller.hpp"

#include "app/Main.hpp"

Link<DelayedCall> Controller::addDelayedCall(double seconds, std::function<void()> function, int repeats) {
    return Main::instance().clock().call(this, std::max(seconds, 2 * STEP), std::move(function), repeats);
}
