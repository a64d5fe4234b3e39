#include "ui/MoreGamesDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "platform/display/Image.hpp"
#include "services/CrossPromotion.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"

namespace { // design units
constexpr double WIDTH = 1240, PHONE_HEIGHT = 2000, TABLET_HEIGHT = 1600;
constexpr Rect FRAME{104, 128, 208, 250}; // left and top; left and right, top and bottom together
} // namespace

void MoreGamesDialog::onMake() {
    Dialog::onMake();
    const double height = DeviceInfo::isPhone() ? PHONE_HEIGHT : TABLET_HEIGHT;
    setSize(WIDTH, height);
    createBlackBack();
    createDialog();
    const auto picture = make<Image>(_picture);
    picture->setTouchable(true);
    picture->setWidth(adaptSize(WIDTH - FRAME.width));
    picture->setHeight(adaptSize(height - FRAME.height));
    const auto open = Action<>(this, [] {
        app().snd().playSound("ClickS");
        app().get<CrossPromotion>().openPromoGame();
    });
    addPart(make<DisplayContainerButton>(picture, Point{}, open), {FRAME.x, FRAME.y})->setName("promo");
    createTitle(getText("orrinvale_presents"));
    createCloseButton();
    present(Action<>::of<&MoreGamesDialog::onClose>(this));
}

void MoreGamesDialog::adaptDialogSize(double, double) {
    const Main& main = Main::instance();
    const double room = main.stageHeight() - bannerHeight() - DeviceInfo::safeZoneTop() - adaptSize(100);
    const double scale = std::min(1.0, room / _dHeight);
    _panel->setScale(scale);
    _panel->setPosition((main.stageWidth() - _dWidth * scale) / 2,
                        DeviceInfo::safeZoneTop() + adaptSize(60) + (room - _dHeight * scale) / 2);
}
