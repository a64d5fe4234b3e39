#include "map/UserAvatar.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "friends/FbManager.hpp"
#include "friends/FbProfilePicture.hpp"
#include "screens/MapArt.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr Point TIP{50, 135}; // of the pointer, from the picture's corner, design units
} // namespace

double UserAvatar::scale() {
    return DeviceInfo::isPhoneLong() ? 1.2 : DeviceInfo::isPhone() ? 1.1 : 1;
}

void UserAvatar::onMake() {
    setName("avatar");
    setTouchable(false);
    setScale(scale());
    _figure = make<Container>();
    showFace(app().get<FbManager>().profilePicture());
    play("avatar_idle");
}

void UserAvatar::showFace(const TextureRef& face) {
    _figure->destroyChildren();
    _figure->addChild(FbProfilePicture::create(face, SIZE, false, true))->setPosition(TIP * -DeviceAdapt::multiply());
}

void UserAvatar::play(const char* motion) {
    const auto old = std::exchange(_motion, MapArt::library().createSampleMovie(motion));
    addChild(_motion)->setPosition(TIP * DeviceAdapt::multiply());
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
