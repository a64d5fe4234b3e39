#pragma once

// Sound effects and music by name. Game time decides when an effect ends, and without a sound device all answers are
// the same: the game behaves alike with and without one.

#include "base/EventSender.hpp"
#include "base/History.hpp"

#include <SDL_mixer.h>
#include <array>
#include <atomic>
#include <filesystem>
#include <map>
#include <string>

// One effect that plays. destroy() stops it.
class SoundChannel : public Object {
public:
    SoundChannel(int number, const std::string& name, double from, double length, double volume)
        : _number(number), _name(name), _position(from), _length(length), _volume(volume) {}

    const std::string& name() const { return _name; }
    double position() const { return _position; } // seconds into the effect
    double volume() const { return _volume; }
    void setVolume(double volume); // 0 to 1

    EventSender<SoundChannel> endEvent{this}; // it ended by itself

private:
    friend class Sound;
    void onDestroy() override;

    int _number;              // of the mixer
    const std::string& _name; // as the sound's list has it
    double _position;
    double _length;
    double _volume;
};

class Sound : public Object {
public:
    struct Options {
        std::filesystem::path effects; // folders of .ogg files
        std::filesystem::path music;
        bool silent = false; // no device, even when there is one
    };
    explicit Sound(Options options) : _options(std::move(options)) {}

    // From so many seconds into it. Null when there is no such effect (reported) or too many play already.
    Link<SoundChannel> play(std::string_view effect, double volume = 1, double from = 0);

    // One piece at a time, over and over; the first time from this part of it (0 to 1).
    void playMusic(const std::string& name, double from = 0);
    void stopMusic();
    void setMusicVolume(double volume);                 // 0 to 1
    const std::string& music() const { return _music; } // empty: none
    double musicStart() const { return _musicStart; }   // the part at which it began
    double musicVolume() const { return _musicVolume; }

    void step(); // at the start of a step

    struct Played {
        std::string_view name;
        double volume;
    };
    std::vector<Played> takePlayed() { return _played.take(); } // effects started since the last call

private:
    struct Effect {
        bool isTried = false;       // to load it
        double length = 0;          // seconds; 0: it can't be played
        Mix_Chunk* chunk = nullptr; // none without a device
    };
    using Effects = std::map<std::string, Effect, std::less<>>; // which only grows: names stay where they are
    static constexpr int CHANNELS = 32;

    void onMake() override;
    void onDestroy() override;
    void open();
    void close();
    void openAgain();
    Effects::value_type& find(std::string_view name);            // loaded
    int start(const Effect& effect, double volume, double from); // the mixer's channel

    Options _options;
    bool _open = false;                // there is a device
    std::atomic<bool> _isLost = false; // it has gone, as a thread of the system tells
    int _wait = 0;                     // steps until it is looked for again
    Effects _effects;
    std::vector<std::string> _toLoad;
    std::array<Mix_Chunk, CHANNELS> _parts{}; // what the mixer plays
    std::vector<Owned<SoundChannel>> _channels;
    Mix_Music* _stream = nullptr;
    std::string _music;
    double _musicStart = 0;
    double _musicVolume = 0.5;
    History<Played> _played;
};
