#include "cloud/OneAtATime.hpp"

#include "app/Main.hpp"
#include "platform/services/Services.hpp"

void OneAtATime::ask(Object* owner, Then then) {
    if (then) _waiting.push_back({owner, std::move(then)});
    _isAskedAgain = true;
    if (!_isRunning) start();
}

void OneAtATime::start() {
    _isRunning = true;
    _isAskedAgain = false;
    _callers = std::exchange(_waiting, {});
    _run();
}

void OneAtATime::answer(bool hasSucceeded) {
    for (Caller& caller : std::exchange(_callers, {})) {
        if (!caller.owner) continue;
        Main::instance().services().state->whenActive(
            caller.owner.get(), [then = std::move(caller.then), hasSucceeded] {
                Errors::boundary("an answer of the cloud", [&] { then(hasSucceeded); });
            });
    }
}

void OneAtATime::end(bool hasSucceeded) {
    answer(hasSucceeded);
    _isRunning = false;
    if (_isAskedAgain) start();
}
