#include "platform/services/AppState.hpp"

#include <SDL.h>

void AppState::whenActive(Object* owner, std::function<void()> call) {
    if (_active)
        call();
    else
        _waiting.push_back({owner, std::move(call)});
}

void AppState::keepAwake(bool awake) {
    if (awake)
        SDL_DisableScreenSaver();
    else
        SDL_EnableScreenSaver();
}

void AppState::setActive(bool active) {
    if (active == _active) return;
    _active = active;
    keepAwake(active);
    (active ? foregroundEvent : backgroundEvent).dispatch();
    if (!_active) return;
    for (Waiting& waiting : std::exchange(_waiting, {})) // one of them may lead to the background again
        if (waiting.owner)
            Errors::boundary("return to the game", [&] { whenActive(waiting.owner.get(), waiting.call); });
}

void AppState::setFocus(bool focus) {
    if (focus == _focus) return;
    _focus = focus;
    (focus ? focusGainedEvent : focusLostEvent).dispatch();
}
