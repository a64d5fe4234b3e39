#pragma once

// The system's window: pictures go out, fingers and keys come in. The game sees a screen of the width it started with;
// the picture is scaled to the window, with bars at the sides when that is wider than 3:4.

#include "platform/display/Stage.hpp"
#include "platform/window/Key.hpp"

#include <filesystem>

union SDL_Event;
struct SDL_Window;
struct SDL_WindowEvent;

class Window : public Object {
public:
    struct Options {
        int width = 0; // 0: 9:16, as high as the display allows
        int height = 0;
        bool hidden = false;      // no display: pictures can still be taken
        bool withRenderer = true; // without, nothing is drawn at all
        std::string title;
        std::filesystem::path icon; // PNG
    };
    explicit Window(Options options) : _options(std::move(options)) {}

    // Null when there is no renderer; then why.
    Painter* painter() const { return _painter.get(); }
    const std::string& rendererProblem() const { return _problem; }

    // The screen as the game sees it, and where its pixels lie in the window.
    int screenWidth() const { return _screenWidth; }
    int screenHeight() const { return _screenHeight; }
    Point toScreen(Point inWindow) const { return (inWindow - Point{_left, 0}) * (1 / _scale); }
    Point toWindow(Point onScreen) const { return onScreen * _scale + Point{_left, 0}; }

    // Hands all that has come in to the stage and the events below.
    void handleInput(Stage& stage);
    void show(Stage& stage); // draws it
    int shownFrames() const { return _shownFrames; }
    Pixels picture(Stage& stage);       // what show() would show
    void resize(int width, int height); // as the system would
    // As a keyboard would; the name is what is written on the key: "R", "F1", "Ctrl", "Keypad 7".
    void press(const std::string& keyName, bool isDown, bool isRepeated = false);

    EventSender<Window> backKeyEvent{this};
    EventSender<Window, Key> keyEvent{this};      // any key
    EventSender<Window, double> wheelEvent{this}; // of a mouse: so many notches, up is positive
    EventSender<Window> closeEvent{this};         // the player closed the window
    EventSender<Window> backgroundEvent{this};    // hidden or minimised
    EventSender<Window> foregroundEvent{this};
    EventSender<Window> focusLostEvent{this};
    SDL_Window* handle() const { return _window; }

private:
    void onMake() override;
    void onDestroy() override;
    void open();
    void showIcon();
    void fit(int width, int height); // the screen within a window of that size
    void handle(const SDL_Event& event, Stage& stage);
    void handle(const SDL_WindowEvent& event, Stage& stage);
    void onKey(int systemCode, bool isDown, bool isRepeated);
    void paint(Stage& stage); // onto what is bound

    Options _options;
    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    std::unique_ptr<Painter> _painter;
    std::string _problem;
    int _screenWidth = 0, _screenHeight = 0;
    int _windowWidth = 0, _windowHeight = 0;
    double _left = 0;  // of the picture in the window
    double _scale = 1; // window pixels for one of the screen
    int _shownFrames = 0;
    int _systemFrame = 0; // what was bound when the window opened: on some systems the screen isn't 0
};
