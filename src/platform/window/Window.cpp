#include "platform/window/Window.hpp"

#include "platform/assets/TextureFile.hpp"
#include "platform/files/Files.hpp"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <cstring>

namespace {
constexpr double WIDEST = 3.0 / 4;         // of the picture: width by height
constexpr int TITLE_BAR = 40;              // pixels that the system may need above the picture
constexpr int SMALLEST = 240;              // width and height of a window
constexpr int DUSK[] = {0x1c, 0x11, 0x45}; // behind the picture and beside it

int keyCode(SDL_Keycode key) {
    if (key >= 'a' && key <= 'z') return key - 'a' + 'A';
    if (key >= '0' && key <= '9') return key;
    if (key >= SDLK_F1 && key <= SDLK_F12) return Key::F1 + key - SDLK_F1;
    if (key == SDLK_KP_0) return Key::PAD_0; // it comes after the others
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return Key::PAD_0 + 1 + key - SDLK_KP_1;
    switch (key) {
    case SDLK_LSHIFT:
    case SDLK_RSHIFT: return Key::SHIFT;
    case SDLK_LCTRL:
    case SDLK_RCTRL: return Key::CTRL;
    case SDLK_LALT:
    case SDLK_RALT: return Key::ALT;
    case SDLK_ESCAPE: return Key::ESCAPE;
    case SDLK_LEFT: return Key::LEFT;
    case SDLK_UP: return Key::UP;
    case SDLK_RIGHT: return Key::RIGHT;
    case SDLK_DOWN: return Key::DOWN;
    default: return Key::NONE;
    }
}

} // namespace

void Window::onMake() {
    if (_options.hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1"); // a broken driver of GLX would end the program
    if (_options.withRenderer) open();
    if (!_options.width) _options.width = 768, _options.height = 1365;
    _screenWidth = _options.width;
    fit(_options.width, _options.height);
}

void Window::open() {
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        _problem = SDL_GetError();
        return;
    }
    // Without a display SDL finds a driver that shows nothing: fine when it was asked for.
    if (!SDL_GetHint(SDL_HINT_VIDEODRIVER) && std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen") == 0) {
        _problem = "there is no display";
        return;
    }
    if (!_options.width) {
        SDL_Rect area{0, 0, 768, 1365};
        SDL_GetDisplayUsableBounds(0, &area);
        _options.height = std::min(area.h - TITLE_BAR, area.w * 16 / 9);
        _options.width = _options.height * 9 / 16;
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    const Uint32 flags = SDL_WINDOW_OPENGL | (_options.hidden ? 0 : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    _window = SDL_CreateWindow(_options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, _options.width,
                               _options.height, flags);
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    if (!_context) {
        _problem = SDL_GetError();
        if (std::strstr(_problem.c_str(), "EGL"))
            _problem += "\nIt needs libegl1 and libgl1-mesa-dri. With both, SDL_VIDEO_X11_FORCE_EGL=0 may help.";
        return;
    }
    if (!_options.hidden) {
        SDL_SetWindowMinimumSize(_window, SMALLEST, SMALLEST);
        showIcon();
    }
    SDL_GL_SetSwapInterval(1);
    SDL_GL_GetDrawableSize(_window, &_options.width, &_options.height);
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &_systemFrame);
    _painter = std::make_unique<Painter>();
}

void Window::showIcon() {
    Errors::boundary("icon", [this] {
        Pixels icon = decodePicture(Files::read(_options.icon));
        const auto surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.data.data(), icon.width, icon.height, 32,
                                                                icon.width * 4, SDL_PIXELFORMAT_RGBA32);
        SDL_SetWindowIcon(_window, surface);
        SDL_FreeSurface(surface);
    });
}

void Window::onDestroy() {
    _painter.reset();
    if (_context) SDL_GL_DeleteContext(std::exchange(_context, nullptr));
    if (_window) SDL_DestroyWindow(std::exchange(_window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::fit(int width, int height) {
    _windowWidth = std::max(width, 1), _windowHeight = std::max(height, 1); // minimised, it may have no size
    const double pictureWidth = std::min(double(_windowWidth), _windowHeight * WIDEST);
    _left = std::floor((_windowWidth - pictureWidth) / 2);
    _scale = (_windowWidth - 2 * _left) / _screenWidth;
    _screenHeight = int(std::lround(_windowHeight / _scale));
}

void Window::resize(int width, int height) {
    if (_window) SDL_SetWindowSize(_window, width, height);
    fit(width, height);
}

void Window::handleInput(Stage& stage) {
    SDL_Event event;
    while (_window && SDL_PollEvent(&event)) Errors::boundary("input", [&] { handle(event, stage); });
    Errors::boundary("resize", [&] { stage.resize(_screenHeight); });
}

void Window::handle(const SDL_Event& event, Stage& stage) {
    constexpr int MOUSE = -1; // its number as a finger
    const auto finger = [&] { return toScreen({event.tfinger.x * _windowWidth, event.tfinger.y * _windowHeight}); };
    const auto mouse = [&](int x, int y) {
        int width = 1, height = 1;
        SDL_GetWindowSize(_window, &width, &height); // may count other pixels than the renderer
        return toScreen({double(x) * _windowWidth / width, double(y) * _windowHeight / height});
    };
    switch (event.type) {
    case SDL_FINGERDOWN: stage.press(int(event.tfinger.fingerId), finger().x, finger().y); break;
    case SDL_FINGERMOTION: stage.move(int(event.tfinger.fingerId), finger().x, finger().y); break;
    case SDL_FINGERUP: stage.release(int(event.tfinger.fingerId), finger().x, finger().y); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) break;
        if (const Point p = mouse(event.button.x, event.button.y); event.type == SDL_MOUSEBUTTONDOWN)
            stage.press(MOUSE, p.x, p.y);
        else
            stage.release(MOUSE, p.x, p.y);
        break;
    case SDL_MOUSEMOTION:
        if (const Point p = mouse(event.motion.x, event.motion.y); event.motion.state & SDL_BUTTON_LMASK)
            stage.move(MOUSE, p.x, p.y);
        break;
    case SDL_KEYDOWN:
    case SDL_KEYUP: onKey(event.key.keysym.sym, event.type == SDL_KEYDOWN, event.key.repeat); break;
    case SDL_MOUSEWHEEL: wheelEvent.dispatch(event.wheel.preciseY); break;
    case SDL_QUIT: closeEvent.dispatch(); break;
    case SDL_RENDER_DEVICE_RESET: // all that the renderer knew is gone
        _painter.reset();
        _painter = std::make_unique<Painter>();
        break;
    case SDL_WINDOWEVENT: handle(event.window, stage); break;
    default: break;
    }
}

void Window::onKey(int systemCode, bool isDown, bool isRepeated) {
    if (isDown && !isRepeated && (systemCode == SDLK_ESCAPE || systemCode == SDLK_AC_BACK)) backKeyEvent.dispatch();
    keyEvent.dispatch({keyCode(systemCode), isDown, isRepeated});
}

void Window::press(const std::string& keyName, bool isDown, bool isRepeated) {
    SDL_Keycode key = SDL_GetKeyFromName(keyName.c_str());
    if (key == SDLK_UNKNOWN) key = SDL_GetKeyFromName(("Left " + keyName).c_str()); // there may be two of them
    if (key == SDLK_UNKNOWN) throw std::runtime_error("no key " + keyName);
    Errors::boundary("input", [&] { onKey(key, isDown, isRepeated); });
}

void Window::handle(const SDL_WindowEvent& event, Stage& stage) {
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED: {
        int width, height;
        SDL_GL_GetDrawableSize(_window, &width, &height);
        fit(width, height);
        break;
    }
    case SDL_WINDOWEVENT_HIDDEN:
    case SDL_WINDOWEVENT_MINIMIZED:
        stage.cancelTouches();
        backgroundEvent.dispatch();
        break;
    case SDL_WINDOWEVENT_SHOWN:
    case SDL_WINDOWEVENT_RESTORED: foregroundEvent.dispatch(); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        stage.cancelTouches();
        focusLostEvent.dispatch();
        break;
    default: break;
    }
}

void Window::paint(Stage& stage) {
    glDisable(GL_SCISSOR_TEST);
    glClearColor(DUSK[0] / 255.f, DUSK[1] / 255.f, DUSK[2] / 255.f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    stage.paint(*_painter, {_left, 0, _windowWidth - 2 * _left, double(_windowHeight)});
}

void Window::show(Stage& stage) {
    if (!_painter) return;
    glBindFramebuffer(GL_FRAMEBUFFER, GLuint(_systemFrame));
    paint(stage);
    SDL_GL_SwapWindow(_window);
    ++_shownFrames;
}

Pixels Window::picture(Stage& stage) {
    if (!_painter) throw std::runtime_error("no picture without a renderer: " + _problem);
    GLuint frame = 0, colors = 0;
    glGenFramebuffers(1, &frame);
    glGenRenderbuffers(1, &colors);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glBindRenderbuffer(GL_RENDERBUFFER, colors);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, _windowWidth, _windowHeight);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, colors);
    paint(stage);
    const size_t row = size_t(_windowWidth) * 4;
    std::vector<std::uint8_t> rows(row * size_t(_windowHeight));
    glReadPixels(0, 0, _windowWidth, _windowHeight, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(1, &colors);

    Pixels pixels{_windowWidth, _windowHeight, {}};
    pixels.data.reserve(rows.size());
    for (size_t y = size_t(_windowHeight); y-- > 0;) // they come bottom first
        pixels.data.insert(pixels.data.end(), rows.begin() + long(y * row), rows.begin() + long((y + 1) * row));
    return pixels;
}
