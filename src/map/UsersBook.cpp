#include "map/UsersBook.hpp"

#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "friends/FbProfilePicture.hpp"
#include "friends/FriendsManager.hpp"
#include "map/UserAvatar.hpp"
#include "platform/display/Image.hpp"
#include "ui/ButtonUtil.hpp"

namespace { // design units
constexpr double X_MARGIN = 10, Y_MARGIN = -16;
constexpr double GAP = 128, AREA = 120;
constexpr double MARGIN = 100; // of the stage, above and below
constexpr double TIME = 0.5;   // seconds
} // namespace

UsersBook::UsersBook(Point place, const std::vector<const FriendData*>& friends, bool isBelowPlayer)
    : _isBelowPlayer(isBelowPlayer) {
    setPosition(place);
    setScale(UserAvatar::scale());
    for (const FriendData* each : friends) {
        const bool isFirst = _faces.empty() && !_isBelowPlayer;
        _faces.push_back(FbProfilePicture::create(each->picture, UserAvatar::SIZE, true, isFirst));
        addChild(_faces.back(), 0); // the first one lies on top
        _faces.back()->setName(each->name);
    }
    if (count() > 1) {
        _area =
            addChild(ButtonUtil::createInvisibleButton(Rect{0, 0, 1, 1}, Action<>::of<&UsersBook::onTouched>(this)));
    }
    arrange(0);
}

void UsersBook::onTouched() {
    if (_isOpened) return hideAllUsers();
    openingEvent.dispatch();
    _isOpened = true;
    arrange(TIME);
}

void UsersBook::hideAllUsers() {
    if (std::exchange(_isOpened, false)) arrange(TIME);
}

// Upwards, unless there is too little room. Very many stand closer together.
void UsersBook::arrange(double seconds) {
    const double unit = adaptSize(1), last = count() - 1;
    const double above = y() / scaleY() / unit - MARGIN;
    const double below = (Main::instance().stageHeight() - y()) / scaleY() / unit - AREA - MARGIN;
    const bool isUp = above >= std::min(last * GAP, below);
    const double step = std::min(GAP, (isUp ? above : below) / std::max(last, 1.0)) * (isUp ? -1 : 1);
    for (size_t i = 0; i < _faces.size(); ++i) {
        const double k = double(i) + _isBelowPlayer;
        const Point place = (_isOpened ? Point{0, step * k} : Point{X_MARGIN * k, Y_MARGIN * k}) * unit;
        Clock& clock = Main::instance().clock();
        clock.removeTweens(_faces[i].get());
        clock.tween(_faces[i].get(), seconds, Ease::inOut).moveTo(place.x, place.y);
    }
    if (!_area) return;
    const double height = last * (_isOpened ? step : Y_MARGIN);
    _area->setPosition(0, std::min(height, 0.0) * unit);
    _area->backImage->setWidth((AREA + (_isOpened ? 0 : X_MARGIN * last)) * unit);
    _area->backImage->setHeight((AREA + std::abs(height)) * unit);
}
