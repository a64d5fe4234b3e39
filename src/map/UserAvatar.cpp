#include "map/UserAvatar.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr double SIZE = 100, BORDER = 14; // design units
constexpr double FRAMED = 130;            // the picture for which the frame is drawn
constexpr Point TIP{65, 176};             // of the pointer, from that picture's corner
constexpr int HOPS = 5;
constexpr double HOP_HEIGHT = 64, SQUASH = 0.16;
} // namespace

UserAvatar::UserAvatar() {
    setTouchable(false);
    setScale(DeviceInfo::isPhoneLong() ? 1.2 : DeviceInfo::isPhone() ? 1.1 : 1);
    _figure = addChild(make<Container>());
    ImageUtil::scaleImage(*_figure->addChild(ImageUtil::createNewImage(app().uiAtlas(), "defAvatar")), SIZE);
    const double scale = SIZE / FRAMED;
    const auto frame = _figure->addChild(ImageUtil::createStaticMovie("FrameStatic2", app().uiLib()));
    frame->setScale(scale);
    frame->setPosition(adaptSize(-BORDER * scale), adaptSize(-BORDER * scale));
    const Point tip = TIP * adaptSize(scale);
    _figure->setPivot(tip.x, tip.y);
    _figure->setPosition(tip);
}

void UserAvatar::walkTo(Point place, double delay, double seconds, std::function<void()> onArrived) {
    Main::instance()
        .clock()
        .tween(this, seconds)
        .delay(delay)
        .moveTo(place.x, place.y)
        .run([this](double progress) { showHop(progress * HOPS); })
        .onComplete(this, std::move(onArrived));
}

void UserAvatar::showHop(double hops) {
    const double t = hops - std::floor(hops), height = 4 * t * (1 - t);
    const double squash = SQUASH * std::pow(1 - height, 4);
    _figure->setY(_figure->pivotY() - adaptSize(HOP_HEIGHT) * height);
    _figure->setScaleX(1 + squash);
    _figure->setScaleY(1 - squash);
    if (int(hops) > _landed) app().snd().playStep("AvatarStep", ++_landed);
    if (hops >= HOPS) _figure->setScale(1);
}
