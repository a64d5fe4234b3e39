#include "garden/BuildEventUpgradeTimer.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "ui/TimerElement.hpp"

namespace {
constexpr Point BACK{-140, 72}, TIME{16, 74}, HOURGLASS{-165, 58}, HAMMER{-4, -56}; // design units
} // namespace

void BuildEventUpgradeTimer::onMake() {
    createContent();
    const BuildArt art = BuildArt::ofScreen();
    addChild(ImageUtil::createStaticMovie("bg_beige_brown_time_mc1", art.library, BACK));
    update();
    addChild(ImageUtil::createNewImage(art.atlas, "sand_clock", int(HOURGLASS.x), int(HOURGLASS.y), 1, 1, -14));
    addChild(ImageUtil::createLoopPlayMovie("hammer_animation", art.library, HAMMER), true);
}

void BuildEventUpgradeTimer::update() {
    if (_button) std::exchange(_button, nullptr)->destroy();
    _button =
        BuildButtons::createSpeedUpButton(BuildArt::ofScreen().atlas, garden().getSpeedUpPrice(_objectId), _speedUp);
    _button->setName("speedUp" + std::to_string(_objectId));
    content()->addChild(_button, 0);

    const Date left = garden().eventData().getObjectUpgradeData(_objectId)->buildEndTime() - TimeUtils::now();
    constexpr int STEP = BuildEventConfig::TIME_FRAME_FOR_DIAMOND;
    const Date later = std::max<Date>(0, left - 1) / STEP * STEP;
    _timer = make<TimerElement>(204, 56, 0x9e590e);
    _timer->setPosition(TIME);
    addChild(_timer->content());
    _timer->StartTimer(left - later, {.secondsShift = int(later / 1000)});
    if (later > 0) _timer->TimerExpiredEvent.addListener<&BuildEventUpgradeTimer::update>(this);
}
