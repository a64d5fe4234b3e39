#pragma once

// Every outermost callback (a touch, a timer, a step, a reply) is a boundary: an error in it is reported once, with what
// was being done, and the game goes on.

#include <exception>
#include <functional>
#include <string>

namespace Errors {

// Told of each error, which is the current exception. Without one, errors leave the boundary: tests want to see them.
inline std::function<void(const char* doing)> report;

// The functions in which the current exception was thrown, innermost first, each on a line of its own. Those whose names the
// program doesn't know are left out.
std::string thrownIn();

// The words of the current exception.
inline std::string currentMessage() {
    try {
        throw;
    } catch (const std::exception& e) {
        return e.what();
    } catch (...) {
        return "unknown error";
    }
}

template <class F> void boundary(const char* doing, F&& f) {
    if (!report) return f();
    try {
        f();
    } catch (...) {
        report(doing);
    }
}

} // namespace Errors
