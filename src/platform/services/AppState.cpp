#include "platform/services/AppState.hpp"

#include <SDL.h>

void AppState::whenActive(Object* owner, std::function<void()> call) {
    if (_active)
        call();
    else
        _waiting.push_back({owner, std::move(call)});
}

void AppState::setActive(bool active) {
    if (active == _active) return;
    _active = active;
    active ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); // while the player looks, the screen doesn't go dark
    (active ? foregroundEvent : backgroundEvent).dispatch();
    if (!_active) return;
    for (Waiting& waiting : std::exchange(_waiting, {})) // one of them may lead to the background again
        if (waiting.owner)
            Errors::boundary("return to the game", [&] { whenActive(waiting.owner.get(), waiting.call); });
}
