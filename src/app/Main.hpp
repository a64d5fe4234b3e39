#pragma once

// The program around the game: window, stage and the machine's services, the loop, and the geometry that every layout
// reads. The played game and the driver start the same one.

#include "platform/display/Stage.hpp"

class Application;
class ErrorReports;
class Http;
class Image;
class Inbox;
class Network;
class Records;
class Sound;
class Window;
struct Launch;
struct Services;
namespace Files {
class FolderLock;
}

// Another one plays with the same saved game.
struct AlreadyOpen : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Main : public Object {
public:
    explicit Main(Launch launch);
    static Main& instance();
    static int play(Launch launch); // the whole game, in a window; answers what the program ends with

    // The stage in stage units: its width never changes after the start, its height follows the window.
    double stageWidth() const;
    double stageHeight() const;
    double scale() const; // pixels of the screen for one stage unit

    const Launch& launch() const { return *_launch; }
    Window& window() { return *_window; }
    Stage& stage() { return *_stage; }
    Container& root() { return *_root; }       // in stage units
    Clock& clock() { return _stage->clock(); } // the global clock

    Inbox& inbox() { return *_inbox; }
    Records& records() { return *_records; }
    Network& network() { return *_network; }
    Http& http() { return *_http; }
    Sound& sound() { return *_sound; }
    Services& services() { return *_services; }
    ErrorReports& errors() { return *_errors; }

    void step();                       // 1/60 s of game time
    EventSender<Main> stepEvent{this}; // the end of each, also while game time stands still
    void draw();
    bool isOver() const { return _isOver; }
    void setSuspended(bool suspended) { _isSuspended = suspended; } // game time stands still, and nothing is drawn
    // Ends the game when it can't even start: what is missing is told, and the program fails.
    void giveUp(const std::string& problem);
    const std::string& problem() const { return _problem; }

    // The played game: as many steps as have become due, at most five, then a picture.
    void frame(double secondsSinceStart);

private:
    ~Main() override;
    void onMake() override;
    void onDestroy() override;
    void followWindow();
    void onResize();
    void showStartPicture();
    void finishRequests();

    std::unique_ptr<const Launch> _launch;
    Owned<ErrorReports> _errors; // the first to come and the last to go
    Owned<Window> _window;
    Ref<Stage> _stage;
    Ref<Container> _root;
    Ref<Image> _startPicture; // until the first gate has closed over it
    Owned<Inbox> _inbox;
    std::unique_ptr<Files::FolderLock> _playerLock; // two games would overwrite each other's progress
    Owned<Records> _records;
    Owned<Network> _network;
    Owned<Http> _http;
    Owned<Sound> _sound;
    std::unique_ptr<Services> _services;
    Owned<Application> _application;
    Owned<Object> _tools; // the makers'
    double _shown = 0;    // game time that the player has seen
    bool _isSuspended = false;
    bool _isOver = false;
    std::string _problem;
};
