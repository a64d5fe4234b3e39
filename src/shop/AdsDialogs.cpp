/*
 * Builds two dialogs in the same way: frame, title, text, a picture before a turning shine, one
 * button, and the presentation last. The first leads on to the diamond shop. The second closes
 * itself and asks RewardedAdsManager for an advertisement; it gives out no diamond itself.
 */
#include "shop/AdsDialogs.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "player/Goods.hpp"
#include "screens/ScreenManager.hpp"
#include "services/RewardedAdsManager.hpp"
#include "shop/DiamondsDialog.hpp"
#include "sound/SoundManager.hpp"
#include "ui/FeatureButtons.hpp"
#include "ui/RewardBigIconElement.hpp"

namespace {
constexpr double WIDTH = 1008, MIDDLE = WIDTH / 2, TEXT_WIDTH = 780; // design units
}

void NoAdsDialog::onMake() {
    Dialog::onMake();
    // Made once here and handed to present at the end, when the dialog is complete.
    const auto close = Action<>::of<&NoAdsDialog::onClose>(this);
    setSize(WIDTH, 1246);
    createBlackBack();
    createDialog();
    createTitle(getText("remove_ads_title"));
    const TextStyle style{.size = 64, .maxWidth = TEXT_WIDTH};
    addText(getText("remove_ads_desc"), {MIDDLE, 186}, style);
    // Added before the icon at the same point, so it lies behind it. Only the shine is given to
    // the clock, for the icon stands still.
    const auto shine = addPart(ImageUtil::createLoopPlayMovie("dialog_shine", app().uiLib()), {MIDDLE, 560});
    clock().add(shine.get());
    addPart(ImageUtil::createStaticMovie("AdsIconMc", app().uiLib()), {MIDDLE, 560});
    addText(getText("remove_ads_desc_2"), {MIDDLE, 800}, style);
    addButton("open_shop", {MIDDLE, 1044}, {.color = ButtonImagesData::BLUE, .maxTextWidth = 560},
              Action<>::of<&NoAdsDialog::openShop>(this));
    createCloseButton();
    present(close);
}

void NoAdsDialog::openShop() {
    app().snd().playSound("ClickS");
    // The shop is put on the screen before this dialog goes. True gives it a diamond counter of
    // its own.
    app().screens().currentScreen()->addDialog(make<DiamondsDialog>(true));
    onRemove();
}

void WatchAdDialog::onMake() {
    Dialog::onMake();
    setSize(WIDTH, 1130);
    createBlackBack();
    createDialog();
    createTitle(getText("rewarded_ads_title"));
    addText(getText("rewarded_ads_desc"), {MIDDLE, 186}, {.size = 64, .maxWidth = TEXT_WIDTH});
    const auto shine = addPart(ImageUtil::createLoopPlayMovie("dialog_shine", app().uiLib()), {MIDDLE, 580});
    clock().add(shine.get());
    // Only a picture of the one diamond to be won; this Reward is not paid out.
    addPart(make<RewardBigIconElement>(Reward{DiamondId, 1}), {MIDDLE, 580});
    addButton("watch", {MIDDLE, 924},
              FeatureButtons::createRewardedAdWatchButton(Action<>::of<&WatchAdDialog::watch>(this)));
    createCloseButton();
    present(Action<>::of<&WatchAdDialog::onClose>(this));
}

void WatchAdDialog::watch() {
    // Closed first, so the dialog is already leaving when the advertisement is asked for. The
    // place named is the shop, because DiamondsDialog opens this dialog as it closes.
    onClose();
    app().get<RewardedAdsManager>().tryToShowRewardedAd(RewardedAdsManager::AD_FOR_DIAMONDS,
                                                        RewardedAdsManager::REWARD_AD_LOCATION_SHOP);
}
