#include "sound/SoundManager.hpp"

#include "app/Main.hpp"
#include "platform/sound/Sound.hpp"

SoundManager::SoundManager(Sound& sound) : _sound(&sound) {}

void SoundManager::playSound(std::string_view name, double fromPosition, double volume) {
    const bool isTwin = std::any_of(_sounds.begin(), _sounds.end(), [&](auto& sound) { // two at once are one, too loud
        return sound && sound->name() == name && sound->position() == fromPosition / 1000;
    });
    if (_muted || isTwin) return;
    const auto channel = _sound->play(name, std::isnan(volume) ? _volume : volume, fromPosition / 1000);
    if (!channel) return;
    std::erase_if(_sounds, [](auto& sound) { return !sound; });
    _sounds.push_back(channel);
    channel->endEvent.addListener<&SoundManager::onEnd>(this);
}

void SoundManager::playStep(std::string_view series, int step) {
    constexpr int LAST = 3;
    if (step > STEPS) step = STEPS - LAST + 1 + (step - STEPS - 1) % LAST;
    playSound(std::string(series) + std::to_string(step) + "S");
}

void SoundManager::playLanding(int index, int count) {
    const auto stepOf = [count](int landed) { return 1 + landed * STEPS / std::max(count, STEPS); };
    if (index == 0 || stepOf(index) != stepOf(index - 1)) playStep("GoalTile", stepOf(index));
}

void SoundManager::onEnd(SoundChannel* channel) {
    std::erase_if(_sounds, [&](auto& sound) { return sound.was(channel); });
    soundCompleted.dispatch(channel->name());
}

SoundChannel* SoundManager::oldest(const std::string& name) {
    for (auto& sound : _sounds)
        if (sound && sound->name() == name) return sound.get();
    return nullptr;
}

void SoundManager::stopSound(const std::string& name) {
    if (SoundChannel* channel = oldest(name)) channel->destroy();
}

void SoundManager::fadeOutSound(const std::string& name) {
    SoundChannel* channel = oldest(name);
    if (!channel) return;
    Clock& clock = Main::instance().clock();
    clock.removeTweens(channel);
    clock.tween(channel, 1).run([channel, volume = channel->volume()](double progress) {
        channel->setVolume(volume * (1 - progress));
    });
}

void SoundManager::stopAllSounds() {
    for (auto& sound : std::exchange(_sounds, {}))
        if (sound) sound->destroy();
}

void SoundManager::onDeActivate() {
    for (auto& sound : _sounds)
        if (sound) _pausedSounds.push_back({sound->name(), sound->position() * 1000, sound->volume()});
    stopAllSounds();
}

void SoundManager::onActivate() {
    for (const Paused& sound : std::exchange(_pausedSounds, {})) playSound(sound.name, sound.position, sound.volume);
}

void SoundManager::setMuted(bool muted) {
    _muted = muted;
    if (muted) stopAllSounds();
}
