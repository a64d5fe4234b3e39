#include "app/Main.hpp"

#include "app/Application.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/DeviceInfo.hpp"

namespace {
Main* current = nullptr;
constexpr int STAGE_UNITS = 384;    // of the stage's width for each step of the scale factor
constexpr int HIGH_SCREEN = 1400;   // pixels above which the large art is taken
constexpr int MOST_STEPS = 5;       // after a pause the game goes on where it stood
constexpr double TOLERANCE = 0.002; // a frame this close to whole steps counts as whole, or a 60 Hz screen stutters
} // namespace

Main::Main(Launch launch) : _launch(std::move(launch)) {
    current = this;
}

Main& Main::instance() {
    if (!current) throw std::logic_error("the program hasn't started");
    return *current;
}

void Main::onMake() {
    _window = make<Window>(
        Window::Options{_launch.width, _launch.height, _launch.isHidden, _launch.hasPictures, "Florim Vostrel"});
    _window->closeEvent.addListener<&Main::end>(this);
    DeviceAdapt::setScaleFactor(_window->screenHeight() > HIGH_SCREEN ? 4 : 2);
    DeviceInfo::init(_window->screenWidth(), _window->screenHeight(), _launch.density);
    _stage = make<Stage>(_window->screenWidth(), _window->screenHeight());
    _stage->resizeEvent.addListener<&Main::onResize>(this);
    _root = _stage->addChild(make<Container>());
    _root->setName("root");
    _root->setScale(scale());
    _application = make<Application>();
}

void Main::onDestroy() {
    _application.reset();
    _root = nullptr;
    _stage = nullptr;
    _window.reset();
    if (current == this) current = nullptr;
}

void Main::onResize() {
    DeviceInfo::initSafeZone(_stage->screenWidth(), _stage->screenHeight());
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
    _stage->step();
    Object::freeDestroyed();
}

void Main::draw() {
    _window->show(*_stage);
}

void Main::frame(double now) {
    _window->handleInput(*_stage);
    if (now - _shown > MOST_STEPS * STEP + TOLERANCE) _shown = now - MOST_STEPS * STEP;
    while (!_isOver && now - _shown >= STEP - TOLERANCE) {
        step();
        _shown += STEP;
    }
    draw();
}
