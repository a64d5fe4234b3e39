#include "app/DeactivationManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/MusicManager.hpp"
#include "app/SoundManager.hpp"

namespace {
constexpr double MUSIC_DELAY = 0.8; // seconds after the return
}

bool DeactivationManager::deactivate() {
    if (_userSeeAds || _deactivated) return false;
    _shouldBeMusic = !app().mus().muted();
    _shouldBeSound = !app().snd().muted();
    app().mus().silence();
    app().snd().onDeActivate();
    Main::instance().setSuspended(true);
    _deactivated = true;
    return true;
}

void DeactivationManager::activate() {
    if (!canChangeActivateState()) return;
    if (_shouldBeMusic) addDelayedCall(MUSIC_DELAY, [] { app().mus().replayCurrentMusic(); });
    if (_shouldBeSound) app().snd().onActivate();
    Main::instance().setSuspended(false);
    _deactivated = false;
}

void DeactivationManager::deactivateByAds() {
    deactivate();
    _userSeeAds = true;
}

void DeactivationManager::activateByAds() {
    _userSeeAds = false;
    activate();
}
