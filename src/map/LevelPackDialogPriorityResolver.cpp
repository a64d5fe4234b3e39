#include "map/LevelPackDialogPriorityResolver.hpp"

#include "app/Absence.hpp"
#include "app/Application.hpp"
#include "events/ChestEventData.hpp"
#include "events/ChestEventManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SafeEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "events/StorySaleEventManager.hpp"
#include "eventui/LevelUpDialogs.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "eventui/SafeEventDialog.hpp"
#include "eventui/StorySaleDialog.hpp"
#include "eventui/WelcomeDialogChestEvent.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsDialogs.hpp"
#include "garden/BuildNotices.hpp"
#include "garden/Garden.hpp"
#include "map/AllLevelsDoneDialog.hpp"
#include "map/GreetingPause.hpp"
#include "map/LevelPack.hpp"
#include "map/SmartDailyBonusDialog.hpp"
#include "play/GameModes.hpp"
#include "play/PreLevelDialog.hpp"
#include "player/AppData.hpp"
#include "player/SmartDailyBonus.hpp"
#include "services/PrivacyManager.hpp"
#include "settings/PromptDialogs.hpp"
#include "settings/RateUsDialogs.hpp"
#include "settings/RateUsManager.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/CrossPromoIcon.hpp"

void LevelPackDialogPriorityResolver::onMake() {
    // Who comes back pays another visit, but for whom the next level waits.
    app().get<Absence>().onDeActivatedEvent.addListener(this, [this] { _hasSpoken &= _arrival.isMoving; });
    join(Entry::privacy, [] { return app().get<PrivacyManager>().ask(); });
    join(Entry::forceUpdate, [this] {
        const auto update = UpdatesDialog::shouldBeShown();
        if (!update || !update->isForced) return false;
        auto dialog = make<UpdatesDialog>(*update);
        _map.setDiamondsCounterAtBack(); // the shop must wait, too
        dialog->removeEvent.addListener(this, [this] { _map.setDiamondsCounterAtTop(); });
        return open(std::move(dialog));
    });
    auto& offers = app().get<SpecialOffersManager>();
    join(Entry::awesomeOffer,
         [this, &offers] { return offers.isTimeForDialog() && openSale(offers.getAwesomeDealOffer()); });
    join(Entry::specialOffer,
         [this, &offers] { return offers.isTimeForDialog() && openSale(offers.getStarterPackOrSpecialOffers()); });
    join(Entry::buildEventUpgradeFinished,
         [this] { return garden().canShowUpgradeFinishedDialog() && open(make<BuildEventUpgradeFinishedDialog>()); });
    join(Entry::buildEventWelcome, [this] {
        return garden().canShowWelcomeDialog() && garden().canShowBuildEventIcon() && open(make<BuildWelcomeDialog>());
    });
    join(Entry::buildEventFarewell,
         [this] { return garden().canShowFarewellDialog() && open(make<BuildEventEndedDialog>()); });
    auto& chests = app().get<SpecialEventsManager>().ChestEvent();
    join(Entry::chestEventMain, [this, &chests] {
        return !app().data().chestEventData.isTipsShowed && chests.isAvailable() && chests.isHaveOneActiveLevel() &&
               open(make<WelcomeDialogChestEvent>());
    });
    join(Entry::chestEventAfterLevel, [this, &chests] {
        if (!_arrival.isAfterChestLevel) return false;
        app().data().chestEventData.isEventLevelLaunched = false;
        app().data().write();
        return chests.isAvailable() && !garden().canShowBuildEventIcon() && open(make<MainDialogChestEvent>());
    });
    auto& levelUp = app().get<SpecialEventsManager>().levelUp();
    join(Entry::levelUpKeyLost, [this, &levelUp] {
        return levelUp.state() == LevelUpData::STATE_KEY_LOST_INFO && open(make<LevelUpKeyGoneDialog>());
    });
    join(Entry::levelUpOpenChest, [this, &levelUp] {
        const int state = levelUp.state();
        const bool isDue = state == LevelUpData::STATE_KEY_HIDED || state == LevelUpData::STATE_CHEST_START_OPEN;
        return isDue && open(make<LevelUpChestOpenDialog>());
    });
    join(Entry::levelUpFindKey, [this, &levelUp] {
        if (levelUp.state() != LevelUpData::STATE_CHEST_HIDED) return false;
        if (levelUp.getTimeForKeyEnd() > 0) return open(make<LevelUpFindKeyDialog>());
        _hasSpoken = true; // the map tells of it by itself
        levelUp.changeState(LevelUpData::STATE_KEY_LOST_INFO);
        return false;
    });
    join(Entry::levelUpWelcome,
         [this, &levelUp] { return levelUp.canShowWelcomeDialog() && open(make<LevelUpWelcomeDialog>()); });
    join(Entry::smartDailyBonus, [this] {
        const int day = SmartDailyBonus::dueDay();
        if (!day) return false;
        auto dialog = make<SmartDailyBonusDialog>(day);
        dialog->afterClosedFunction = Action<>(this, [] { CrossPromoIcon::tryShowCrossPromoDialog(); });
        open(std::move(dialog));
        SmartDailyBonus::take(day); // the counters still show what was there
        return true;
    });
    auto& account = app().get<FbManager>();
    join(Entry::fbLogOut, [this, &account] {
        if (_arrival.account != LevelPackInitVO::LOGGED_OUT) return false;
        account.showFBSuccessLogOutHandler();
        return true;
    });
    join(Entry::fbLoginSuccess, [this, &account] {
        if (_arrival.account != LevelPackInitVO::LOGGED_IN && !account.isRewardDue()) return false;
        account.showFBLoginSuccessDialog();
        return true;
    });
    join(Entry::finalLevel, [this] { return _arrival.isFinalLevel && open(make<AllLevelsDoneDialog>()); });
    join(Entry::storySale, [this] {
        auto& sale = app().get<StorySaleEventManager>();
        if (!sale.canShowDialog()) return false;
        sale.onDialogShown();
        return open(make<StorySaleDialog>());
    });
    join(Entry::pot, [this] {
        auto& safe = app().get<SafeEventManager>();
        return safe.IsEventReady() && safe.defineSafeState() && open(make<SafeEventDialog>());
    });
    join(Entry::pushNotification, [this] {
        return !_arrival.isMoving && PushNotificationsDialog::shouldBeShown() && open(make<PushNotificationsDialog>());
    });
    join(Entry::rateUs, [this] {
        RateUsManager& rating = app().get<RateUsManager>();
        if (!_arrival.isAfterComplete || !rating.canShowRateDialog()) return false;
        rating.dialogShowed();
        return open(make<RateUsDialog>());
    });
    join(Entry::facebook, [this, &account] {
        constexpr int INVITED_AFTER = 4; // levels
        const AppData& data = app().data();
        return data.maxDoneLevel == INVITED_AFTER && data.canShowFbDialog && account.canConnect() &&
               !data.wasFBConnected && open(make<FacebookDialog>());
    });
    join(Entry::preLevel, [this] {
        return open(make<PreLevelDialog>(
            PreLevelData{.run = GameModes::onMap(app().data().levelNum), .dialogParent = PreLevelData::LEVEL_PACK}));
    });
}

void LevelPackDialogPriorityResolver::join(Entry entry, std::function<bool()> show) {
    const bool canWait = entry > Entry::CAN_WAIT && entry < Entry::WALKED;
    _entries[entry] = Action<bool>(this, [this, canWait, show = std::move(show)] {
        auto& pause = app().get<GreetingPause>();
        if (canWait && (_hasSpoken || (isPlayingOn() && !pause.isOver()))) return false;
        const bool isShown = show();
        if (canWait && isShown) pause.begin();
        _hasSpoken |= isShown;
        return isShown;
    });
}

bool LevelPackDialogPriorityResolver::isPlayingOn() const {
    return _arrival.isAfterComplete || _arrival.isAfterChestLevel || _arrival.isAfterGarden;
}

bool LevelPackDialogPriorityResolver::open(Owned<Dialog> dialog) {
    _map.addDialog(std::move(dialog));
    return true;
}

bool LevelPackDialogPriorityResolver::openSale(const std::optional<IAPData>& sale) {
    if (!sale) return false;
    app().get<SpecialOffersManager>().onDialogShown();
    return open(ShopDiscountsDialogBase::create(*sale));
}

void LevelPackDialogPriorityResolver::queue(Entry first, Entry last) {
    for (const auto& [entry, show] : _entries)
        if (entry >= first && entry <= last) _map.addDialogQueue(show);
}

void LevelPackDialogPriorityResolver::showDefaultDialogs() {
    queue(Entry::ARRIVED, Entry::AT_REST);
}

void LevelPackDialogPriorityResolver::showDialogsWithoutMoving() {
    queue(Entry::AT_REST, Entry::WALKED);
    _map.startShowDialogsFromQueue();
}

void LevelPackDialogPriorityResolver::showDialogAfterEndMove() {
    queue(Entry::AT_REST, Entry::END);
    _map.startShowDialogsFromQueue();
}

void LevelPackDialogPriorityResolver::onReturn() {
    if (_arrival.isMoving) return; // also when it has arrived: the next level waits
    queue(Entry::privacy, Entry::privacy);
    queue(Entry::buildEventUpgradeFinished, Entry::buildEventWelcome);
    _map.startShowDialogsFromQueue();
}

void LevelPackDialogPriorityResolver::addDialogToQueue(std::function<Owned<Dialog>()> makeDialog) {
    _makeCustomDialog = std::move(makeDialog);
    _map.addDialogQueue(Action<bool>::of<&LevelPackDialogPriorityResolver::showCustomDialog>(this));
    _map.startShowDialogsFromQueue();
}

bool LevelPackDialogPriorityResolver::showCustomDialog() {
    auto dialog = std::exchange(_makeCustomDialog, {})();
    return dialog && open(std::move(dialog));
}
