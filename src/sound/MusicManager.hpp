#pragma once

// Plays one background melody at a time, without end. A change fades the old one out before the new one fades in.
// Those that begin often do so with another of their sections each time.

#include "framework/Controller.hpp"

#include <map>
#include <string>

class Sound;

class MusicManager : public Controller {
public:
    static constexpr double MAX_VOLUME = 0.5;
    static constexpr double FADE_DURATION = 1; // seconds

    explicit MusicManager(Sound& sound);

    void playLoop(const std::string& name, double fadeDuration = FADE_DURATION); // the present one just goes on
    void stopCurrentMusic();
    void replayCurrentMusic();         // anew, and no longer muted
    void silence();                    // at once, until it is played again; for leaving the game
    void fadeOut() { setVolume(0.4); } // while something else has the word
    void fadeIn() { setVolume(MAX_VOLUME); }
    void makeWay(double seconds); // for a fanfare

    const std::string& currentMusic() const { return _music; } // also while muted; empty: none
    bool isPlaying() const;
    bool muted() const { return _muted; }
    void setMuted(bool muted);
    double volume() const { return _volume; }
    void setVolume(double volume);

private:
    void start();
    double nextSection(); // the part of the melody at which it begins
    void stop();
    void fadeTo(double volume, double seconds, std::function<void()> onEnd = {});

    Link<Sound> _sound;
    std::string _music;
    std::map<std::string, int> _sections; // which of its beginnings each melody had last
    double _volume = MAX_VOLUME;
    double _fadeDuration = FADE_DURATION;
    bool _muted = false;
};
