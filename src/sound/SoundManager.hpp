#pragma once

// Plays short sound effects by name; any number may sound at once.

#include "base/EventSender.hpp"
#include "base/Pool.hpp"
#include "framework/Controller.hpp"

#include <limits>
#include <string>

class Sound;
class SoundChannel;

class SoundManager : public Controller {
public:
    static constexpr double MAX_VOLUME = 1;
    static constexpr double PRESENT = std::numeric_limits<double>::quiet_NaN(); // the manager's own volume
    static constexpr double AGAIN = 0.35;                                       // of a voice that repeats itself
    static constexpr int STEPS = 8;                                             // of a rising series

    explicit SoundManager(Sound& sound);

    void playSound(std::string_view name, double fromPosition = 0, double volume = PRESENT); // from milliseconds
    void playStep(std::string_view series, int step); // past the last one the highest three, over and over
    void playLanding(int index, int count);           // of so many, from 0: they climb one scale, however many they are
    void stopSound(const std::string& name);          // the oldest copy that plays
    void fadeOutSound(const std::string& name);       // the same, within a second
    void stopAllSounds();

    void onDeActivate(); // all effects wait …
    void onActivate();   // … and go on where they stood

    double volume() const { return _volume; }
    void setVolume(double volume) { _volume = volume; } // of effects played later
    bool muted() const { return _muted; }
    void setMuted(bool muted);

    EventSender<SoundManager, std::string> soundCompleted{this}; // it ended by itself

private:
    void onEnd(SoundChannel* channel);
    SoundChannel* oldest(const std::string& name);

    struct Paused {
        std::string name;
        double position; // milliseconds
        double volume;
    };
    Link<Sound> _sound;
    PoolVector<Link<SoundChannel>> _sounds; // oldest first
    std::vector<Paused> _pausedSounds;
    double _volume = MAX_VOLUME;
    bool _muted = false;
};
