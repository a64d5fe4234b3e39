#include "screens/BackKey.hpp"

#include "app/Application.hpp"
#include "app/DeactivationManager.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"

namespace {
constexpr double PAUSE = 0.5; // seconds after an answered press
}

void BackKey::press() {
    if (isIgnored()) return;
    _isAnswered = false;
    addDelayedCall(PAUSE, [this] { _isAnswered = true; });
    std::erase_if(_actions, [](auto& action) { return !action; });
    if (_actions.empty()) return app().screens().currentScreen()->onBackKey();
    const Action<> action = _actions.back(); // which may take itself out
    action();
}

bool BackKey::isIgnored() const {
    const ScreenManager& screens = app().screens();
    return !_isAnswered || app().get<GameBlocker>().isBlockActive() || app().get<DeactivationManager>().isAdShown() ||
           screens.isChangingProcess() || !screens.currentScreen() || screens.currentScreen()->isBackKeyIgnored();
}

void BackKey::addBackButtonCurrentAction(Action<> action) {
    if (!action) throw std::invalid_argument("m: Application: wrong initial parameters");
    _actions.push_back(std::move(action));
}

void BackKey::removeBackButtonCurrentAction(const Object* owner) {
    std::erase_if(_actions, [&](auto& action) { return !action.owner() || action.owner() == owner; });
}
