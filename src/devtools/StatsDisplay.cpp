/*
 * Shows frames per second, memory and draw calls on a dark plate that lets touches through. Each
 * update counts what has happened since the one before, so the frame rate is an average over that
 * span and not a momentary value.
 */
#include "devtools/StatsDisplay.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "devtools/Plate.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/TextUtil.hpp"
#include "platform/window/Window.hpp"
#include "screens/AppLayers.hpp"

#include <fstream>
#include <unistd.h>

namespace {

double megabytes() { // that the program holds; 0: the system doesn't tell
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    // The second number in that file counts resident pages: 25600 pages of 4096 bytes are 100
    // megabytes.
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

} // namespace

void StatsDisplay::onMake() {
    constexpr double WIDTH = 330, HEIGHT = 160, SIZE = 40; // design units
    createContent(app().layers().cheat.get());
    content()->setName("stats");
    content()->setTouchable(false);
    content()->setPosition(0, DeviceInfo::safeZoneTop());
    addChild(createPlate({WIDTH, HEIGHT}, 0x000000));
    _text = addChild(TextUtil::createTxt("", {14, 8}, {.size = SIZE, .horizontal = "left", .font = TextUtil::SANS}));
    update();
    addDelayedCall(
        0.5, [this] { update(); }, 0);
}

void StatsDisplay::update() {
    const Window& window = Main::instance().window();
    // The exchange stores the present count and hands back the former one. 30 frames more after
    // half a second make 60.0.
    const int frames = window.shownFrames() - std::exchange(_frames, window.shownFrames());
    const auto now = Time::now();
    // The division below is left out when no time has passed.
    const double seconds = std::chrono::duration<double>(now - std::exchange(_since, now)).count();
    char text[96];
    std::snprintf(text, sizeof text, "FPS: %.1f\nMEM: %.1f\nDRW: %d", seconds > 0 ? frames / seconds : 0., megabytes(),
                  window.painter() ? window.painter()->drawCalls() : 0);
    _text->setText(text);
}
