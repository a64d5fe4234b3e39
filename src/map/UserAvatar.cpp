#include "map/UserAvatar.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "map/MapArt.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr double SCALE = 100.0 / 130; // the frame is drawn for a picture of 130 design units
constexpr double BORDER = 14;         // the rest is in its units
constexpr Point TIP{65, 176};         // of the pointer, from the picture's corner
} // namespace

UserAvatar::UserAvatar() {
    setName("avatar");
    setTouchable(false);
    setScale(DeviceInfo::isPhoneLong() ? 1.2 : DeviceInfo::isPhone() ? 1.1 : 1);
    _figure = make<Container>();
    const double unit = adaptSize(SCALE);
    const auto picture = _figure->addChild(ImageUtil::createNewImage(app().uiAtlas(), "defAvatar"));
    picture->setScale(130 * unit / picture->texture()->width);
    picture->setPosition(TIP * -unit);
    const auto frame = _figure->addChild(ImageUtil::createStaticMovie("FrameStatic2", app().uiLib()));
    frame->setScale(SCALE);
    frame->setPosition((TIP + Point{BORDER, BORDER}) * -unit);
}

void UserAvatar::play(const char* motion) {
    const auto old = std::exchange(_motion, MapArt::library().createSampleMovie(motion));
    addChild(_motion)->setPosition(TIP * adaptSize(SCALE));
    _motion->startInit(_figure);
    Main::instance().clock().add(_motion.get());
    if (old) old->destroy();
}

void UserAvatar::walkTo(Point place, double seconds, std::function<void()> onArrived) {
    play("avatar_walk");
    _motion->labelPassed.addListener(this, [this](Timeline*, const std::string& label) {
        if (label == "step") app().snd().playStep("AvatarStep", ++_steps);
    });
    Main::instance().clock().tween(this, seconds).moveTo(place.x, place.y).onComplete(this, [this, onArrived] {
        play("avatar_idle");
        onArrived();
    });
}
