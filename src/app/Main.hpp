#pragma once

// The program around the game: window, stage and services, the loop, and the geometry that every layout reads.
// The played game and the driver start the same one.

#include "platform/window/Window.hpp"

#include <filesystem>

class Application;

struct Launch {
    int width = 0; // of the screen; 0: as the display allows
    int height = 0;
    double density = 160;          // dots per inch; phones tell theirs
    std::filesystem::path install; // the folder that holds assets/
    std::filesystem::path data;    // the player's folder; empty: the one that the system gives
    std::filesystem::path levels;  // a levels file in place of the packaged one
    std::string language;          // as a system names it (nb-NO); empty: the system's
    std::string backend;           // address of the server; empty: none, as without a connection
    std::uint64_t seed = 0;        // 0: another game each time
    bool isHidden = false;         // without a display
    bool hasPictures = true;       // without: no renderer at all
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

    void step(); // 1/60 s of game time
    void draw();
    bool isOver() const { return _isOver; }

    // The played game: as many steps as have become due, at most five, then a picture.
    void frame(double secondsSinceStart);

private:
    void onMake() override;
    void onDestroy() override;
    void onResize();
    void end() { _isOver = true; }

    Launch _launch;
    Owned<Window> _window;
    Ref<Stage> _stage;
    Ref<Container> _root;
    Owned<Application> _application;
    double _shown = 0; // game time that the player has seen
    bool _isOver = false;
};
