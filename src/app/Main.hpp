#pragma once

// The program around the game: window, stage and the machine's services, the loop, and the geometry that every layout
// reads. The played game and the driver start the same one.

#include "platform/net/Http.hpp"
#include "platform/services/Services.hpp"
#include "platform/window/Window.hpp"

#include <filesystem>

class Application;
class ErrorReports;
class Image;
class Records;
class Script;
class Sound;

struct Launch {
    int width = 0; // of the screen; 0: as the display allows
    int height = 0;
    double density = 160;          // dots per inch; phones tell theirs
    std::filesystem::path install; // the folder that holds assets/
    std::filesystem::path data;    // the player's folder; empty: the one that the system gives
    std::filesystem::path levels;  // a levels file in place of the packaged one
    std::string language;          // as a system names it (nb-NO); empty: the system's
    std::string backend;           // address of the server; empty: that of the settings
    std::uint64_t seed = 0;        // 0: another game each time
    bool isHidden = false;         // without a display
    bool hasPictures = true;       // without: no renderer at all
    bool hasGame = true;           // without: an empty stage, for tests of what stands on it
    Script* script = nullptr;      // answers for the phone's services, in place of this machine's
};

class Main : public Object {
public:
    explicit Main(Launch launch);
    static Main& instance();

    // The stage in stage units: its width never changes after the start, its height follows the window.
    double stageWidth() const;
    double stageHeight() const;
    double scale() const; // pixels of the screen for one stage unit

    const Launch& launch() const { return _launch; }
    Window& window() { return *_window; }
    Stage& stage() { return *_stage; }
    Container& root() { return *_root; }       // in stage units
    Clock& clock() { return _stage->clock(); } // the global clock

    Records& records() { return *_records; }
    Network& network() { return *_network; }
    Http& http() { return *_http; }
    Sound& sound() { return *_sound; }
    Services& services() { return _services; }
    ErrorReports& errors() { return *_errors; }

    void step(); // 1/60 s of game time
    void draw();
    bool isOver() const { return _isOver; }
    void setSuspended(bool suspended) { _isSuspended = suspended; } // game time stands still, and nothing is drawn
    // Ends the game when it can't even start: what is missing is told, and the program fails.
    void giveUp(const std::string& problem);
    const std::string& problem() const { return _problem; }

    // The played game: as many steps as have become due, at most five, then a picture.
    void frame(double secondsSinceStart);

private:
    void onMake() override;
    void onDestroy() override;
    void followWindow();
    void onResize();
    void showStartPicture();

    Launch _launch;
    Owned<ErrorReports> _errors; // the first to come and the last to go
    Owned<Window> _window;
    Ref<Stage> _stage;
    Ref<Container> _root;
    Ref<Image> _startPicture; // until the first gate has closed over it
    Owned<Inbox> _inbox;
    Owned<Records> _records;
    Owned<Network> _network;
    Owned<Http> _http;
    Owned<Sound> _sound;
    Services _services;
    Owned<Application> _application;
    double _shown = 0; // game time that the player has seen
    bool _isSuspended = false;
    bool _isOver = false;
    std::string _problem;
};
