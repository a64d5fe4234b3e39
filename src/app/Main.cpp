#include "app/Main.hpp"

#include "app/Application.hpp"
#include "app/Launch.hpp"
#include "base/MathUtils.hpp"
#include "cloud/ErrorReports.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/DeviceInfo.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/display/Image.hpp"
#include "platform/files/Files.hpp"
#include "platform/files/Records.hpp"
#include "platform/net/Http.hpp"
#include "platform/services/Script.hpp"
#include "platform/sound/Sound.hpp"
#include "platform/window/Window.hpp"
#include "screens/ScreenManager.hpp"

#include <SDL.h>
#include <chrono>
#include <cstdio>
#include <random>
#include <thread>

namespace {

Main* current = nullptr;
constexpr int STAGE_UNITS = 384;    // of the stage's width for each step of the scale factor
constexpr int HIGH_SCREEN = 1400;   // pixels above which the large art is taken
constexpr int MOST_STEPS = 5;       // after a pause the game goes on where it stood
constexpr double TOLERANCE = 0.002; // a frame this close to whole steps counts as whole, or a 60 Hz screen stutters

std::string startPictureFor(int width, int height) {
    const double proportion = double(height) / width;
    if (DeviceInfo::isiPhoneX()) return "Startup_iPX";
    if (width == 1668 && height == 2388) return "Startup_iPadPro";
    if (proportion <= 1.35) return width >= 1500 ? "Startup_3_4_hd" : "Startup_3_4";
    if (proportion == 1.5) return "Startup_2_3_hd";
    return width >= 800 ? "Startup_9_16_hd" : "Startup_9_16";
}

std::filesystem::path playerFolder(const Launch& launch) {
    if (!launch.data.empty()) return launch.data;
    std::filesystem::path folder =
        "/dev/null/none"; // where nothing can be written, and the game is played all the same
    Errors::boundary("looking for the player's folder",
                     [&] { folder = Files::playerFolder("Florim", "Florim Vostrel"); });
    return folder;
}

} // namespace

Main::Main(Launch launch) : _launch(std::make_unique<Launch>(std::move(launch))) {
    current = this;
}

Main::~Main() = default;

Main& Main::instance() {
    if (!current) throw std::logic_error("the program hasn't started");
    return *current;
}

int Main::play(Launch launch) {
    std::string words, detail; // what ends it before the player wants to
    bool isTold = false;       // in the terminal
    try {
        auto program = make<Main>(std::move(launch));
        if (program->window().rendererProblem().empty()) {
            const auto start = std::chrono::steady_clock::now();
            while (!program->isOver())
                program->frame(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
            detail = program->problem();
            isTold = !detail.empty();
            if (isTold) words = "Parts of the game are missing: build or install it again.";
        } else {
            words = "This display offers no OpenGL.";
            detail = program->window().rendererProblem();
        }
    } catch (const AlreadyOpen&) {
        words = "The game is already open.";
    } catch (const std::exception& error) {
        words = "The game can't go on.";
        detail = error.what();
    }
    Object::freeDestroyed();
    if (words.empty()) return 0;
    if (!detail.empty()) words += "\n\n" + detail;
    if (!isTold) std::fprintf(stderr, "Florim Vostrel: %s\n", words.c_str());
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Florim Vostrel", words.c_str(),
                             nullptr); // who clicked an icon sees it
    return 1;
}

void Main::onMake() {
    MathUtils::random() = Random(_launch->seed ? _launch->seed : std::random_device()());
    _errors = make<ErrorReports>();
    _window = make<Window>(Window::Options{_launch->width, _launch->height, _launch->isHidden, _launch->hasPictures,
                                           "Florim Vostrel", _launch->install / "assets/icon.png"});
    DeviceAdapt::setScaleFactor(_window->screenHeight() > HIGH_SCREEN ? 4 : 2);
    DeviceInfo::init(_window->screenWidth(), _window->screenHeight(), _launch->density);
    _stage = make<Stage>(_window->screenWidth(), _window->screenHeight());
    _stage->resizeEvent.addListener<&Main::onResize>(this);
    showStartPicture();
    _root = _stage->addChild(make<Container>());
    _root->setName("root");
    _root->setScale(scale());

    _inbox = make<Inbox>();
    const std::filesystem::path player = playerFolder(*_launch);
    _playerLock = std::make_unique<Files::FolderLock>(player);
    if (_playerLock->isTaken()) throw AlreadyOpen("the game is already open");
    _records = make<Records>(player);
    _network = make<Network>();
    _http = make<Http>(*_inbox, *_network);
    _sound = make<Sound>(Sound::Options{_launch->install / "assets/sounds",
                                        _launch->install / "assets_android_only/ogg", _launch->isHidden});
    _services = std::make_unique<Services>(_launch->script ? scriptedServices(*_inbox, *_records, _launch->script)
                                                           : systemServices(*_inbox, *_records));
    if (!_launch->isPhone) _services->isPhone = false;
    if (!_launch->language.empty()) _services->device.languages = {_launch->language};
    followWindow();

    if (!_launch->hasGame) return;
    _application = make<Application>();
    _application->screens().onChangeEvent.listenOnce(this, [this] {
        if (_startPicture) std::exchange(_startPicture, nullptr)->destroy();
    });
    if (_launch->makeTools) _tools = _launch->makeTools();
}

void Main::followWindow() {
    AppState* state = _services->state.get();
    _window->closeEvent.addListener(this, [state] { state->quit(); });
    _window->backgroundEvent.addListener(this, [this, state] {
        state->setActive(false);
        _records->writeNow(); // the system may end the game there
    });
    _window->foregroundEvent.addListener(this, [state] { state->setActive(true); });
}

// What was to be told in the last moment still arrives: a won level, diamonds just spent.
void Main::finishRequests() {
    using Time = std::chrono::steady_clock;
    constexpr std::chrono::seconds LONGEST{1};
    for (const auto start = Time::now(); _http->isBusy() && Time::now() - start < LONGEST;) {
        _http->wait(0.05);
        _inbox->deliver();
    }
}

void Main::onDestroy() {
    if (_application) {
        finishRequests();
        Errors::boundary("leaving", [this] { _services->state->setActive(false); }); // reminders are planned then
    }
    _tools.reset();
    _application.reset();
    AssetManager::waitForFiles(); // threads may still read what nobody wants any more
    _services.reset();
    _sound.reset();
    _http.reset();
    _network.reset();
    _records.reset();
    _playerLock.reset();
    _inbox.reset();
    _startPicture = nullptr;
    _root = nullptr;
    _stage = nullptr;
    _window.reset();
    _errors.reset();
    if (current == this) current = nullptr;
}

void Main::showStartPicture() {
    if (!_window->painter()) return;
    Errors::boundary("the start picture", [this] { // the game can do without it
        const std::string name = startPictureFor(_stage->screenWidth(), _stage->screenHeight()) + ".jpg";
        const auto page = pageOfPicture(Files::read(_launch->install / "assets/start" / name));
        _startPicture = _stage->addChild(make<Image>(Texture::whole(page)), 0);
        _startPicture->setName("startPicture");
        onResize();
    });
}

void Main::onResize() {
    DeviceInfo::initSafeZone(_stage->screenWidth(), _stage->screenHeight());
    if (!_startPicture) return;
    _startPicture->setWidth(_stage->screenWidth());
    _startPicture->setHeight(_stage->screenHeight());
}

double Main::stageWidth() const {
    return STAGE_UNITS * DeviceAdapt::scaleFactor();
}
double Main::scale() const {
    return _stage->screenWidth() / stageWidth();
}
double Main::stageHeight() const {
    return _stage->screenHeight() / scale();
}

void Main::step() {
    _http->step();
    _inbox->deliver();
    _sound->step();
    if (!_isSuspended) _stage->step();
    _records->step();
    stepEvent.dispatch();
    Object::freeDestroyed();
    _isOver = _isOver || _services->state->isQuitting();
}

void Main::draw() {
    _window->show(*_stage);
}

void Main::giveUp(const std::string& problem) {
    _problem = problem;
    while (_problem.ends_with('\n')) _problem.pop_back();
    std::fprintf(stderr, "Florim Vostrel can't start: %s\n", _problem.c_str());
    _isOver = true;
}

void Main::frame(double now) {
    _window->handleInput(*_stage);
    if (now - _shown > MOST_STEPS * STEP + TOLERANCE) _shown = now - MOST_STEPS * STEP;
    bool isNew = false;
    while (!_isOver && now - _shown >= STEP - TOLERANCE) {
        isNew = true;
        step();
        _shown += STEP;
    }
    if (_isSuspended)
        SDL_Delay(50); // nothing to wait for but the player's return
    else if (isNew)
        draw();
    else // the display is quicker than the game, or doesn't hold it up
        std::this_thread::sleep_for(std::chrono::duration<double>(_shown + STEP - TOLERANCE - now));
}
