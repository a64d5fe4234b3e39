#include "garden/BuildEventIcon.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildNotices.hpp"
#include "garden/Garden.hpp"
#include "player/AppData.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/TimerElement.hpp"

namespace { // design units
constexpr Date DAYS_TO_SHOW_TIMER = 5 * TimeUtils::DAY;
constexpr std::uint32_t INFO_TEXT_COLOR = 0xb83924;
constexpr double SIZE = 220, INFO_SIZE = 46;
constexpr Point PICTURE{92, 100}, PANEL{-8, 156}, INFO{92, 162}, BADGE{148, 0}, LOCK{142, 152};
constexpr double LOCK_SIZE = 72;
constexpr double HOP = 10;
} // namespace

void BuildEventIcon::onMake() {
    createContent();
    const auto face = make<Container>();
    face->addChild(ImageUtil::createSquare(MapArt::atlas(), "blackBack", 0, 0, SIZE, SIZE, true, true))->setAlpha(0);
    addChild(make<DisplayContainerButton>(face, Point{}, Action<>::of<&BuildEventIcon::onTouched>(this)))
        ->setName("garden");
    const auto place = face->addChild(make<Container>());
    place->setPosition(PICTURE * DeviceAdapt::multiply());
    _picture = place->addChild(ImageUtil::createNewImage(MapArt::atlas(), "icon_new_event_s1"));
    _picture->alignPivot();
    tweenLive(place, true);
    hop();
    createPanel();
    if (garden().isAvailableByLevel()) createBadge();
    const auto change = [this] { stateChangedEvent.dispatch(); };
    garden().stateChangedEvent.addListener(this, change);
    app().data().languageIsChangedEvent.addListener(this, change);
}

void BuildEventIcon::onDestroy() {
    _iconTimer.reset();
    View::onDestroy();
}

// There is something to do.
void BuildEventIcon::createBadge() {
    const auto badge = addChild(ImageUtil::createNewImage(MapArt::atlas(), "IconNotificationSprite"));
    badge->setPosition(BADGE * DeviceAdapt::multiply() + Point{badge->width() / 2, badge->height() / 2});
    badge->alignPivot();
    tweenLive(badge, true);
}

// It rises, waits up there, comes down and rests.
void BuildEventIcon::hop() {
    const auto between = [](double from, double to) { return from + (to - from) * MathUtils::random().unit(); };
    Clock& clock = Main::instance().clock();
    const double time = between(0.4, 1.7);
    clock.tween(_picture.get(), time, Ease::in).to(Property::y, -adaptSize(HOP));
    clock.tween(_picture.get(), time, Ease::out)
        .delay(time * between(2, 3.5))
        .to(Property::y, 0)
        .onComplete(this, [this, between] { addDelayedCall(between(1, 2.5), [this] { hop(); }); });
}

void BuildEventIcon::createPanel() {
    const BuildEventManager& event = garden();
    addChild(ImageUtil::createStaticMovie("new_icon_counter_mc1", MapArt::library(), PANEL));
    const auto write = [this](const std::string& text, double x, double maxWidth) {
        addChild(TextUtil::createTxt(text, {x, INFO.y},
                                     {.size = INFO_SIZE, .color = INFO_TEXT_COLOR, .maxWidth = maxWidth}));
    };
    if (!event.isAvailableByLevel()) {
        write(getText("lvl") + " " + std::to_string(event.config().availableFromLevel), INFO.x - 18, 103);
        const auto lock = addChild(ImageUtil::createStaticMovie("levelLockHardBgMc", MapArt::library(), LOCK));
        ImageUtil::scaleImage(*lock, LOCK_SIZE);
    } else if (event.timeLeftMs() < DAYS_TO_SHOW_TIMER) {
        _iconTimer = make<TimerElement>(165, INFO_SIZE, INFO_TEXT_COLOR);
        _iconTimer->setPosition(INFO);
        addChild(_iconTimer->content());
        _iconTimer->StartTimer(event.timeLeftMs());
        _iconTimer->TimerExpiredEvent.addListener(this, [this] { stateChangedEvent.dispatch(); });
    } else {
        const int opened = std::max(0, event.eventData().chestsData.lastOpenId);
        write(std::to_string(opened) + "/" + std::to_string(BuildEventChestConfig::MAX_CHEST_ID), INFO.x, 78);
    }
}

void BuildEventIcon::onTouched() {
    app().snd().playSound("ClickS");
    if (!garden().canShowBuildEventIcon()) return stateChangedEvent.dispatch(); // it is over by now
    if (garden().isAvailableByLevel())
        Ways::toGarden();
    else
        app().screens().currentScreen()->addDialog(make<BuildLevelLockedEventDialog>());
}
