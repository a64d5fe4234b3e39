#include "devtools/CheatDialogs.hpp"

#include "devtools/Gallery.hpp"
#include "friends/FbManager.hpp"
#include "player/AppData.hpp"
#include "store/GiftBoostersManager.hpp"
#include "store/SpecialOfferSaveData.hpp"

void SpecialOffersCheatDialog::onMake() {
    CheatsDialog::onMake();
    createNewButton("last show  and buy", TXT_BROWN, [this] {
        IAPSavedData& history = app().data().specialOffers.IAPStory;
        history.lastShowTime = history.lastIAPTime = TimeUtils::NEVER;
        app().data().write();
        startDestroy();
    });
    createNewButton("lastSaleShownClear", TXT_VIOLET, [this] {
        app().data().setLastSaleShown(TimeUtils::NEVER);
        startDestroy();
    });
    present({});
}

void CheatOtherDialogs::onMake() {
    CheatsDialog::onMake();
    const auto add = [this](const char* caption, const char* name, bool closes = true) {
        createNewButton(caption, TXT_BLACK, [this, name, closes] {
            openFromGallery(name);
            if (closes) startDestroy();
        });
    };
    const auto addGift = [this](const char* caption, Reward gift, const char* textId) {
        createNewButton(caption, TXT_BLACK, [this, gift, textId] { // only shown
            app().get<GiftBoostersManager>().rewardUserWithBonus({gift}, textId ? std::optional(getText(textId))
                                                                                : std::nullopt);
            startDestroy();
        });
    };
    add("AllDone", "AllLevelsDoneDialog");
    add("ExitGame", "AndroidExitDialog");
    createNewButton("DayliBonus1-7", TXT_BLACK, [this] {
        constexpr int DAYS = 7;
        int& day = app().data().smartDailyBonusIndex;
        day = day < DAYS ? day + 1 : 1;
        openFromGallery("SmartDailyBonusDialog " + std::to_string(day));
        startDestroy();
    });
    add("PurchaseCanceled", "OKInfoDialog purchase_failed_desc2");
    add("PurchaseFailed", "OKInfoDialog purchase_failed_desc1");
    add("Contact support", "ContactSupportDialog");
    add("NoAds", "NoAdsDialog", false);
    addGift("FreeBonus", {Bomb3Id, 2}, nullptr);
    add("Settings", "SettingsDialog");
    add("No Internet", "OKInfoDialog no_internet");
    addNewColumn();
    add("FB first con", "FacebookDialog");
    add("Fb login", "OKInfoDialog connect_facebook_desc");
    add("Fb logout", "OKInfoDialog facebook_logout_desc");
    add("Fb Err", "OKInfoDialog connect_facebook_desc_2");
    addGift("Fb Rew", FbManager::REWARD, "free_bonus_desc_2");
    add("AccDelID", "AccountDeletionInfoDialog", false);
    add("AccDelConfirm", "AccountDeletionConfirmDialog", false);
    present({});
}
