#include "app/DeactivationManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "platform/services/Services.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr double MUSIC_DELAY = 0.8; // seconds after the return
}

bool DeactivationManager::deactivate() {
    if (_isAdShown || _deactivated) return false;
    app().mus().silence();
    app().snd().onDeActivate();
    Main::instance().setSuspended(true);
    _deactivated = true;
    return true;
}

void DeactivationManager::activate() {
    if (!canChangeActivateState()) return;
    addDelayedCall(MUSIC_DELAY, [] { // by then the player may have silenced it, or another screen have begun its own
        if (!app().mus().muted() && !app().mus().isPlaying()) app().mus().replayCurrentMusic();
    });
    app().snd().onActivate();
    Main::instance().setSuspended(false);
    _deactivated = false;
}

void DeactivationManager::deactivateByAds() {
    deactivate();
    _isAdShown = true;
}

void DeactivationManager::activateByAds() {
    _isAdShown = false;
    if (Main::instance().services().state->isActive()) activate(); // else the return does
}
