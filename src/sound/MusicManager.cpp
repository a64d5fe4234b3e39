#include "sound/MusicManager.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "platform/sound/Sound.hpp"

namespace {
struct Beginnings {
    const char* music;
    int sections; // of equal length
    std::string_view
        order; // those that it begins with, in turn: neighbours may share a theme, and one is almost silent
};
constexpr Beginnings BEGINNINGS[] = {{"GamePlayS", 7, "024613"},
                                     {"MapMelodyS", 7, "024615"},
                                     {"BuildEventGamePlayS", 6, "02415"},
                                     {"BuildEventLocationS", 6, "02513"}};
} // namespace

MusicManager::MusicManager(Sound& sound) : _sound(&sound) {}

void MusicManager::playLoop(const std::string& name, double fadeDuration) {
    _fadeDuration = fadeDuration;
    if (name == _music) return;
    const bool isChange = !_music.empty() && isPlaying();
    _music = name;
    if (_muted) return;
    if (isChange)
        fadeTo(0, _fadeDuration, [this] { start(); }); // a second change cancels the first one's end
    else
        start();
}

void MusicManager::start() {
    Main::instance().clock().removeTweens(this);
    _sound->playMusic(_music, nextSection());
    setVolume(0);
    fadeTo(MAX_VOLUME, _fadeDuration);
}

double MusicManager::nextSection() {
    for (const auto& [music, sections, order] : BEGINNINGS) {
        if (_music != music) continue;
        const int count = int(order.size());
        int& place = _sections.try_emplace(_music, MathUtils::getRandomInt(0, count - 1)).first->second;
        place = (place + 1) % count;
        return double(order[size_t(place)] - '0') / sections;
    }
    return 0;
}

void MusicManager::stop() {
    fadeTo(0, FADE_DURATION, [this] { _sound->stopMusic(); });
}

void MusicManager::fadeTo(double volume, double seconds, std::function<void()> onEnd) {
    Clock& clock = Main::instance().clock();
    clock.removeTweens(this);
    auto& tween = clock.tween(this, seconds).run([this, from = _volume, volume](double progress) {
        setVolume(from + (volume - from) * progress);
    });
    if (onEnd) tween.onComplete(this, std::move(onEnd));
}

void MusicManager::makeWay(double seconds) {
    constexpr double LOWERED = 0.7, DOWN = 12, UP = 3; // of its volume; parts of the time
    if (_muted || _sound->music() != _music) return;   // it is going anyway
    Clock& clock = Main::instance().clock();
    clock.removeTweens(this);
    clock.tween(this, seconds).run([this](double progress) {
        setVolume(MAX_VOLUME * (1 - LOWERED * std::min({1.0, progress * DOWN, (1 - progress) * UP})));
    });
}

void MusicManager::stopCurrentMusic() {
    _music.clear();
    stop();
}

void MusicManager::replayCurrentMusic() {
    _muted = false;
    if (!_music.empty()) start();
}

void MusicManager::silence() {
    Main::instance().clock().removeTweens(this);
    _sound->stopMusic();
}

bool MusicManager::isPlaying() const {
    return !_sound->music().empty();
}

void MusicManager::setMuted(bool muted) {
    if (muted == _muted) return;
    _muted = muted;
    if (muted && isPlaying())
        stop();
    else if (!muted && !_music.empty())
        start();
}

void MusicManager::setVolume(double volume) {
    _volume = volume;
    _sound->setMusicVolume(std::min(volume, MAX_VOLUME));
}
