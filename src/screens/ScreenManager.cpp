#include "screens/ScreenManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "cloud/ErrorReports.hpp"
#include "screens/BackKey.hpp"
#include "screens/Gate.hpp"
#include "screens/Ways.hpp"
#include "ui/Dialog.hpp"

void ScreenManager::onMake() {
    Main::instance().stage().resizeEvent.addListener(this, [this] {
        if (_currentScreen) _currentScreen->onResize();
    });
}

bool ScreenManager::changeScreen(Owned<Screen> screen, bool withGate) {
    if (_gate && !_gate->isGateResumed()) return false;
    if (_gate) _gate.reset();
    if (_currentScreen)
        _currentScreen->setRemoveInProgress();
    else
        _assets.reset(); // without a gate, another screen may still load: it isn't wanted any more
    Dialog::openedDialogs.clear();
    _incomeScreen = std::move(screen);
    _isChangingProcess = true;
    if (withGate) {
        _gate = _incomeScreen->makeGate();
        _gate->changeEvent.addListener<&ScreenManager::leaveOldScreen>(this);
        _gate->destroyEvent.addListener<&ScreenManager::onGateEnd>(this);
    } else {
        leaveOldScreen();
    }
    Main::instance().errors().sendWaiting();
    return true;
}

void ScreenManager::step() {
    if (_currentScreen && !_isCovered) _currentScreen->step();
}

void ScreenManager::leaveOldScreen() {
    _isCovered = true;
    _currentScreen.reset();
    app().get<BackKey>().clearAllBackButtonCurrentActions();
    onChangeEvent.dispatch();
    load();
}

void ScreenManager::load() {
    _assets.reset(); // two screens' pictures are never held together
    _assets = make<SpecialResourceManager>(_incomeScreen->getResourcesLibraryForDownload());
    _assets->completeResourcesLoadEvent.addListener<&ScreenManager::onResourceLoaded>(this);
    _assets->errorLoadingEvent.addListener<&ScreenManager::onLoadFailed>(this);
    _assets->loadResources();
}

void ScreenManager::onLoadFailed(SpecialResourceManager*, const std::string& problem) {
    if (_incomeScreen->name() == ScreenNames::MAIN_MENU) return Main::instance().giveUp(problem);
    Errors::boundary("loading of a screen", [&] { throw std::runtime_error(problem); });
    _incomeScreen = Ways::home();
    load();
}

void ScreenManager::onResourceLoaded() {
    _currentScreen = std::move(_incomeScreen);
    try {
        _currentScreen->add();
    } catch (const std::exception& error) {
        _incomeScreen = std::move(_currentScreen); // it never stood
        return onLoadFailed(nullptr, error.what());
    }
    if (_gate) _gate->resume();
    _isChangingProcess = false;
    _isCovered = false;
    onScreenChanged.dispatch(_currentScreen.get());
    if (!_gate) onGateDestroyed.dispatch();
}

void ScreenManager::onGateEnd() {
    _gate.reset();
    onGateDestroyed.dispatch();
}

void ScreenManager::onDestroy() {
    _gate.reset();
    _currentScreen.reset();
    _incomeScreen.reset();
    _assets.reset();
}
