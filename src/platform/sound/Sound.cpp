/*
 * Plays effects and one piece of music through SDL_mixer, while its own count of steps decides
 * when an effect is over. play() looks the effect up, loads it at first use, and adds a channel
 * whose position step() moves on until it reaches the length read from the file. The mixer is only
 * told what to play, never asked whether an effect has ended, so the same path runs with number -1
 * when there is no device. If the device goes, an event watch sets a flag, and step() opens it
 * again and restarts the music.
 */
#include "platform/sound/Sound.hpp"

#include "base/Errors.hpp"
#include "platform/files/Files.hpp"
#include "platform/time/Clock.hpp"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace {

constexpr int RATE = 44100;
constexpr int FRAME = 4;      // bytes: two channels of 16 bits
constexpr int SOFT_STOP = 20; // ms: an abrupt one clicks

int mixerVolume(double volume) {
    return int(std::lround(std::clamp(volume, 0.0, 1.0) * MIX_MAX_VOLUME));
}

// The bytes 44 AC 00 00 (hex) give 0xAC44 = 44100. at() throws when the file is cut short, which
// find() turns into a report.
std::uint64_t number(const std::string& file, size_t at, int bytes) { // little end first
    std::uint64_t value = 0;
    for (int i = bytes; i-- > 0;) value = value << 8 | std::uint8_t(file.at(at + i));
    return value;
}

// The position of the last page, and the rate from the head: no decoder is needed, nor a device.
double oggLength(const std::string& file) {
    // In the head, 7 bytes of mark, 4 of version and 1 of channel count come before the rate,
    // hence 12. A last page at position 88200 with a rate of 44100 gives 2 s.
    const size_t head = file.find("\x01vorbis"), lastPage = file.rfind("OggS");
    if (head == std::string::npos || lastPage == std::string::npos) throw std::runtime_error("no ogg sound");
    const double rate = double(number(file, head + 12, 4));
    if (rate < 1) throw std::runtime_error("no ogg sound");
    return double(number(file, lastPage + 6, 8)) / rate;
}

// Only an open device that goes has a number.
int watchDevices(void* isLost, SDL_Event* event) {
    // SDL may call this from another thread, so it does no more than set the atomic flag; step()
    // does the work.
    if (event->type == SDL_AUDIODEVICEREMOVED && event->adevice.which && !event->adevice.iscapture)
        *static_cast<std::atomic<bool>*>(isLost) = true;
    return 0;
}

} // namespace

void SoundChannel::setVolume(double volume) {
    _volume = volume;
    if (_number >= 0) Mix_Volume(_number, mixerVolume(volume));
}

void SoundChannel::onDestroy() {
    // step() moves the position to the length or past it before it destroys a channel, so only one
    // stopped early is faded out.
    const bool over = _position >= _length; // the last moments may still be on their way to the loudspeaker
    if (_number >= 0 && !over) Mix_FadeOutChannel(_number, SOFT_STOP);
}

void Sound::onMake() {
    _channels.reserve(CHANNELS);
    std::error_code none;
    // With the error code, a folder that is missing gives an empty list instead of an exception.
    for (auto& entry : std::filesystem::directory_iterator(_options.effects, none))
        if (entry.path().extension() == ".ogg") _toLoad.push_back(entry.path().stem().string());
    if (_options.silent) return;
    open();
    SDL_AddEventWatch(watchDevices, &_isLost);
}

void Sound::open() {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    // The final 0 allows SDL no other format than the one asked for. start() relies on that when
    // it turns seconds into bytes with RATE and FRAME.
    _open = Mix_OpenAudioDevice(RATE, AUDIO_S16SYS, 2, 1024, nullptr, 0) == 0;
    if (_open)
        Mix_AllocateChannels(CHANNELS);
    else
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Sound::close() {
    // Does nothing when already closed, so openAgain() can call it after a failed try as well.
    if (!std::exchange(_open, false)) return;
    Mix_HaltChannel(-1);
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

// The sound server has ended, and may be back by now; then the music goes on, and effects that came meanwhile are loaded.
void Sound::openAgain() {
    constexpr int PAUSE = 180; // steps
    // The first loss is handled at once, since _wait starts at 0; after each try, 180 steps (3 s)
    // pass before the next.
    if (--_wait > 0) return;
    _wait = PAUSE;
    // Copied because stopMusic() clears _music; it leaves _musicStart alone, which is needed
    // below.
    const std::string music = _music;
    stopMusic();
    close();
    open();
    _isLost = !_open;
    // An effect first wanted while there was no device has a length but no chunk. Clearing isTried
    // lets find() load it when it is next played.
    for (auto& [name, effect] : _effects)
        if (_open && !effect.chunk) effect.isTried = false;
    if (!music.empty()) playMusic(music, _musicStart);
}

void Sound::onDestroy() {
    stopMusic();
    _channels.clear();
    SDL_DelEventWatch(watchDevices, &_isLost);
    if (!_open) return;
    // The mixer must be silent before the chunks go: what it plays points into their memory.
    Mix_HaltChannel(-1);
    for (auto& [name, effect] : _effects) Mix_FreeChunk(effect.chunk);
    close();
}

Sound::Effects::value_type& Sound::find(std::string_view name) {
    auto it = _effects.find(name);
    if (it == _effects.end()) it = _effects.emplace(name, Effect()).first;
    Effect& effect = it->second;
    // Marked before the attempt, so a broken file isn't read again at each play(). Its length
    // stays 0, by which play() refuses it.
    if (!std::exchange(effect.isTried, true))
        Errors::boundary("sound", [&] { // told once; from then on it is silent
            Files::read(_options.effects / (it->first + ".ogg"), [&](const std::string& file) {
                if (SDL_RWops* source = _open ? SDL_RWFromConstMem(file.data(), int(file.size())) : nullptr) {
                    effect.chunk = Mix_LoadWAV_RW(source, 0);
                    SDL_RWclose(source); // the library itself would forget that of a broken sound
                }
                if (_open && !effect.chunk) throw std::runtime_error(Mix_GetError());
                // Read without a device too, so that effects last equally long there.
                effect.length = oggLength(file);
            });
        });
    return *it;
}

Link<SoundChannel> Sound::play(std::string_view wanted, double volume, double from) {
    const auto& [name, effect] = find(wanted);
    // Channels destroyed during this step are still in the list, but no longer count towards the
    // limit.
    const auto playing = std::count_if(_channels.begin(), _channels.end(), [](auto& c) { return !c->isDestroyed(); });
    if (!effect.length || playing >= CHANNELS || isDestroyed()) return {};

    const int number = _open && effect.chunk ? start(effect, volume, from) : -1;
    _channels.push_back(make<SoundChannel>(number, name, from, effect.length, volume));
    _played.add({name, volume});
    return _channels.back().get();
}

// Prefers a mixer channel that is quite idle. If there is none, it takes one that is fading out;
// play() lets in fewer than CHANNELS living ones, so the second search finds a number below 32.
int Sound::start(const Effect& effect, double volume, double from) {
    const auto isTaken = [this](int number) {
        return std::any_of(_channels.begin(), _channels.end(),
                           [&](auto& c) { return c->_number == number && !c->isDestroyed(); });
    };
    int number = 0;
    while (number < CHANNELS && (isTaken(number) || Mix_Playing(number))) ++number;
    if (number == CHANNELS) // some are only fading away
        for (number = 0; isTaken(number);) ++number;

    const Mix_Chunk& whole = *effect.chunk;
    // Cut to whole frames before the multiplication, so left and right don't change places: from
    // 0.5 s skips 22050 frames, 88200 bytes. The minimum keeps the start inside the chunk.
    const auto skipped = std::min(whole.alen, Uint32(std::clamp(from, 0.0, effect.length) * RATE) * FRAME);
    Mix_Chunk& part = _parts[size_t(number)]; // the mixer can't begin within a sound
    // The leading 0 says that the buffer isn't the part's own; it still belongs to the whole
    // effect. The part lives in _parts because the mixer reads it while it plays.
    part = {0, whole.abuf + skipped, whole.alen - skipped, MIX_MAX_VOLUME};
    Mix_Volume(number, mixerVolume(volume));
    Mix_PlayChannel(number, &part, 0);
    return number;
}

void Sound::playMusic(const std::string& name, double from) {
    stopMusic();
    Errors::boundary("music", [&] { // what can't be played is silent
        const std::string file = (_options.music / (name + ".ogg")).string();
        if (!std::filesystem::exists(file)) throw std::runtime_error(file + " is missing");
        if (_open) {
            _stream = Mix_LoadMUS(file.c_str());
            Mix_VolumeMusic(mixerVolume(_musicVolume));
            // The start is a share of the duration: 0.25 of 120 s begins at 30 s. -1 repeats
            // without end.
            if (!_stream || Mix_FadeInMusicPos(_stream, -1, 0, from * Mix_MusicDuration(_stream)) != 0) {
                // The message is taken before stopMusic(), whose calls into the library could
                // replace it.
                const std::string problem = file + ": " + Mix_GetError();
                stopMusic();
                throw std::runtime_error(problem);
            }
        }
        // Set only when nothing failed, so music() is empty after an error; without a device the
        // name is still kept.
        _music = name;
        _musicStart = from;
    });
}

void Sound::stopMusic() {
    _music.clear();
    if (_stream) Mix_FreeMusic(std::exchange(_stream, nullptr)); // stops it
}

void Sound::setMusicVolume(double volume) {
    _musicVolume = volume;
    if (_open) Mix_VolumeMusic(mixerVolume(volume));
}

void Sound::step() {
    if (_isLost) openAgain();
    if (!_toLoad.empty()) { // one a step: all at once would freeze the picture
        find(_toLoad.back());
        _toLoad.pop_back();
    }

    // Handlers of endEvent may play more effects, which lengthens the list: hence indexes and a
    // count taken beforehand. New channels first move in the next step.
    for (size_t i = 0, count = _channels.size(); i < count; ++i) {
        const Link<SoundChannel> channel = _channels[i].get();
        if (!channel || (channel->_position += STEP) < channel->_length) continue;
        Errors::boundary("end of a sound", [&] { channel->endEvent.dispatch(); });
        // The handler may have destroyed the channel already.
        if (channel) channel->destroy();
    }
    std::erase_if(_channels, [](auto& channel) { return channel->isDestroyed(); });
}
