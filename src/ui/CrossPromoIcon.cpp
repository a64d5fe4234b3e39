#include "ui/CrossPromoIcon.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "platform/display/Image.hpp"
#include "screens/ScreenManager.hpp"
#include "services/CrossPromotion.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/MoreGamesDialog.hpp"

namespace { // design units
constexpr double PROMO_SIZE = 380, MARGIN = 32, BOTTOM_SAFE_ZONE = 64;
}

void CrossPromoIcon::onMake() {
    const TextureRef picture = app().get<CrossPromotion>().getPromoImage();
    if (!picture) return;
    createContent();
    const auto icon = make<Image>(picture);
    icon->setTouchable(true);
    icon->setScale(std::min(1.0, adaptSize(PROMO_SIZE) / double(std::max(picture->width, picture->height))));
    const auto open = Action<>(this, [] {
        app().snd().playSound("ClickS");
        app().get<CrossPromotion>().openPromoGame();
    });
    addChild(make<DisplayContainerButton>(icon, Point{}, open, true), true)->setName("promo");
    setPositions();
}

void CrossPromoIcon::setPositions() {
    if (!isInited()) return;
    const Main& main = Main::instance();
    content()->setPosition(main.stageWidth() - adaptSize(MARGIN) - content()->width() / 2,
                           main.stageHeight() - bannerHeight() - adaptSize(BOTTOM_SAFE_ZONE) - content()->height() / 2);
}

void CrossPromoIcon::tryShowCrossPromoDialog() {
    if (const TextureRef picture = app().get<CrossPromotion>().getPromoInterstitial())
        app().screens().currentScreen()->addDialog(make<MoreGamesDialog>(picture));
}
