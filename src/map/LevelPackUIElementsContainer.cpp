#include "map/LevelPackUIElementsContainer.hpp"

#include "app/Absence.hpp"
#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "events/BuildEventManager.hpp"
#include "events/ChestEventManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SafeEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "events/StorySaleEventManager.hpp"
#include "eventui/LevelUpMapElement.hpp"
#include "eventui/LevelsMapIconChestEvent.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "eventui/SafeEventIcon.hpp"
#include "eventui/StorySaleIcon.hpp"
#include "eventui/WelcomeDialogChestEvent.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsDialogs.hpp"
#include "friends/FriendsManager.hpp"
#include "garden/BuildEventIcon.hpp"
#include "map/RewardedAdIcon.hpp"
#include "map/StarterPackIcon.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "services/RewardedAdsManager.hpp"
#include "settings/SettingsDialog.hpp"
#include "shop/SpecialOfferIAPsCheat.hpp"
#include "sound/SoundManager.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/CrossPromoIcon.hpp"
#include "ui/Dialog.hpp"
#include "ui/DiamondCounter.hpp"

namespace { // design units
constexpr int COUNTERS_Y_POS = 18;
constexpr double STARS_X = 20;
constexpr double BOTTOM_SAFE_ZONE = 64, BUTTON_HEIGHT = 200, SETTINGS_X = 138, FRIENDS_X = 382, LEVEL_UP_X = 728;
constexpr double ICONS_X = 40, ICONS_Y = 180, ICON_HEIGHT = 280, PHONE_ICON_SCALE = 1.3;
constexpr int INVITED_FROM = 4; // levels done
constexpr Point SYNC{96, 230};
constexpr double REWARDED_AD_WIDTH = 212, SAFE_WIDTH = 210, STORY_SALE_WIDTH = 200;
constexpr double REVIEW_Y = 60;
constexpr int TOTAL_STAR_COUNT = 3 * AppData::LEVEL_COUNT;

void open(Owned<Dialog> dialog) {
    app().snd().playSound("ClickS");
    app().screens().currentScreen()->addDialog(std::move(dialog));
}

class FacebookConnectIcon : public View {
    void onMake() override {
        createContent();
        const auto picture = ImageUtil::createNewImage(MapArt::atlas(), "FbConnectIcon", 0, 0, 1, 1, 0, true);
        addChild(make<DisplayContainerButton>(picture, Point{}, Action<>(this, [] { open(make<FacebookDialog>()); })))
            ->setName("invitation");
    }
};

bool isInvited() {
    return app().get<FbManager>().canConnect() && !app().data().wasFBConnected &&
           app().data().maxDoneLevel >= INVITED_FROM;
}
} // namespace

void LevelPackUIElementsContainer::onMake() {
    createContent();
    const double y = adaptSize(COUNTERS_Y_POS) + DeviceInfo::safeZoneTop();
    createStarsCounter(y);
    _diamondCounter = make<DiamondCounter>(DiamondCounter::topPlace(), true);
    setDiamondsCounterAtTop();
    _promoIcon = make<CrossPromoIcon>();
    if (_promoIcon->isInited()) addChild(_promoIcon->content());
    createButtons();
    createFriendsElements();
    createReviewButton();
    updateIcons();
    addDelayedCall(
        1, [this] { updateChestEvent(); }, 0);
    updateLevelUpButton();
    app().get<SpecialEventsManager>().levelUp().stateChangedEvent.addListener(this, [this] { updateLevelUpButton(); });
    app().get<Absence>().onActivatedEvent.addListener<&LevelPackUIElementsContainer::updateIcons>(this);
    app().get<RewardedAdsManager>().adsWatchedEvent.addListener(this, [this] { // until the icons are asked for again
        std::erase_if(_icons, [](auto& icon) { return dynamic_cast<RewardedAdIcon*>(icon.get()); });
    });
    app().get<PurchaseManager>().itemPurchasedEvent.addListener(this, [this] { updateIconsLater(); });
    app().get<StorySaleEventManager>().iconArrivedEvent.addListener(this, [this] { updateIconsLater(); });
}

void LevelPackUIElementsContainer::setStarsShown(bool areShown) {
    constexpr double FADING = 0.3; // seconds
    Main::instance().clock().tween(_stars.get(), FADING).fadeTo(areShown);
}

void LevelPackUIElementsContainer::setDiamondsCounterAtBack() {
    addChild(_diamondCounter->content());
}
void LevelPackUIElementsContainer::setDiamondsCounterAtTop() {
    app().layers().diamonds->addChild(_diamondCounter->content());
}

void LevelPackUIElementsContainer::createButtons() {
    _settingsButton = ButtonUtil::createButton("btn_b_b", "icon_settings", Point{SETTINGS_X, 0},
                                               Action<>::of<&LevelPackUIElementsContainer::onSettings>(this));
    _settingsButton->setName("settings");
    addChild(_settingsButton, true);
    if (app().get<FbManager>().isSupported()) {
        _friendsButton = ButtonUtil::createButton("btn_b_b", "rind_icon", Point{FRIENDS_X, 0},
                                                  Action<>(this, [] { open(make<FriendsDialog>()); }));
        _friendsButton->setName("friends");
        addChild(_friendsButton, true);
    }
    updateButtonsPositions();
}

void LevelPackUIElementsContainer::onSettings() {
    open(make<SettingsDialog>());
}

void LevelPackUIElementsContainer::createFriendsElements() {
    auto& friends = app().get<FriendsManager>();
    _sync = ImageUtil::createNewImage(app().uiAtlas(), "icon_restart", 0, 0, 0.78, 0.78);
    _sync->alignPivot();
    _sync->setPosition(adaptSize(SYNC.x), adaptSize(SYNC.y) + DeviceInfo::safeZoneTop());
    addChild(_sync, true);
    friends.startSyncEvent.addListener<&LevelPackUIElementsContainer::showSync>(this);
    friends.friendsAvatarsLoadedEvent.addListener<&LevelPackUIElementsContainer::showSync>(this);
    showSync();
}

void LevelPackUIElementsContainer::createReviewButton() {
    if (!app().get<RIZizuzuRever>().showHiddenIAPs()) return;
    const auto button = addChild(ButtonUtil::createCheatButton(
        "Review IAPs", Action<>(this, [] { open(make<SpecialOfferIAPsCheat>()); }), ImageUtil::WHITE));
    button->setScale(0.8);
    button->alignPivot("center", "top");
    button->setPosition(Main::instance().stageWidth() / 2, adaptSize(REVIEW_Y) + DeviceInfo::safeZoneTop());
}

void LevelPackUIElementsContainer::showSync() {
    constexpr double TURN = 1; // seconds
    Clock& clock = Main::instance().clock();
    _sync->setVisible(app().get<FriendsManager>().isLoading());
    clock.removeTweens(_sync.get());
    _sync->setRotation(0);
    if (_sync->isVisible())
        clock.tween(_sync.get(), TURN).to(Property::rotation, 360 * MathUtils::DEGREE).onComplete(this, [this] {
            showSync();
        });
}

void LevelPackUIElementsContainer::updateButtonsPositions() {
    const double y = Main::instance().stageHeight() - bannerHeight() - adaptSize(BOTTOM_SAFE_ZONE + BUTTON_HEIGHT / 2);
    for (const auto& button : {_settingsButton, _friendsButton})
        if (button) button->setY(y);
    if (_levelUpButton) _levelUpButton->content()->setY(y);
    _promoIcon->setPositions();
}

void LevelPackUIElementsContainer::updateIcons() {
    auto& offers = app().get<SpecialOffersManager>();
    _leftIcons.clear();
    if (isInvited()) addLeftIcon(make<FacebookConnectIcon>());
    const bool hadChestEvent =
        std::exchange(_hasChestEvent, app().get<SpecialEventsManager>().ChestEvent().isAvailable());
    if (_hasChestEvent) addLeftIcon(make<LevelsMapIconChestEvent>());
    addGarden();
    _icons.clear();
    addSale(offers.getAwesomeDealOffer());
    addSale(offers.getStarterPackOrSpecialOffers());
    if (app().get<SafeEventManager>().IsEventReady()) addIcon(make<SafeEventIcon>(), SAFE_WIDTH);
    if (app().get<StorySaleEventManager>().IsEventReady()) {
        auto icon = make<StorySaleIcon>();
        icon->storySaleHasExpired.addListener<&LevelPackUIElementsContainer::updateIconsLater>(this);
        addIcon(std::move(icon), STORY_SALE_WIDTH);
    }
    if (app().get<RewardedAdsManager>().isAdForDiamondsAvailable())
        addIcon(make<RewardedAdIcon>(), REWARDED_AD_WIDTH); // the last one: when it goes, the others stay
    if (!hadChestEvent || _hasChestEvent) return;
    Screen& map = *app().screens().currentScreen();
    map.removeDialogByClass<WelcomeDialogChestEvent>();
    map.removeDialogByClass<MainDialogChestEvent>();
}

// Whoever gives the reason may be one of them.
void LevelPackUIElementsContainer::updateIconsLater() {
    addDelayedCall(0, [this] { updateIcons(); });
}

void LevelPackUIElementsContainer::addSale(const std::optional<IAPData>& sale) {
    if (!sale) return;
    auto made = make<StarterPackIcon>(*sale);
    StarterPackIcon& icon = *made;
    icon.saleHasExpired.addListener<&LevelPackUIElementsContainer::updateIconsLater>(this);
    addIcon(std::move(made), sale->saleType == IAPData::SALE_AWESOME ? 234 : 220);
    icon.start();
}

// It begins and ends while the map is open, too.
void LevelPackUIElementsContainer::updateChestEvent() {
    if (_hasChestEvent != app().get<SpecialEventsManager>().ChestEvent().isAvailable()) updateIcons();
}

void LevelPackUIElementsContainer::updateLevelUpButton() {
    constexpr double GROWING = 0.4; // seconds
    const bool isShown = app().get<SpecialEventsManager>().levelUp().isLevelMapIconAvailable();
    if (isShown == bool(_levelUpButton)) return;
    _levelUpButton.reset();
    if (!isShown) return;
    _levelUpButton = make<LevelUpMapButton>();
    const Ref<Container>& view = addChild(_levelUpButton->content());
    view->setX(adaptSize(LEVEL_UP_X));
    view->setScale(0);
    Main::instance().clock().tween(view.get(), GROWING, Ease::outBack).scaleTo(1);
    updateButtonsPositions();
}

void LevelPackUIElementsContainer::addIcon(Owned<View> icon, double width) {
    const double scale = DeviceInfo::isPhone() ? PHONE_ICON_SCALE : 1;
    place(_icons, std::move(icon), Main::instance().stageWidth() - adaptSize(ICONS_X + width * scale));
}

void LevelPackUIElementsContainer::addLeftIcon(Owned<View> icon) {
    place(_leftIcons, std::move(icon), adaptSize(ICONS_X));
}

void LevelPackUIElementsContainer::place(Icons& column, Owned<View> icon, double x) {
    const double scale = DeviceInfo::isPhone() ? PHONE_ICON_SCALE : 1;
    const Ref<Container>& view = addChild(icon->content());
    view->setScale(scale);
    view->setPosition(x, adaptSize(ICONS_Y + ICON_HEIGHT * scale * double(column.size())) + DeviceInfo::safeZoneTop());
    column.push_back(std::move(icon));
}

void LevelPackUIElementsContainer::addGarden() {
    if (!app().get<SpecialEventsManager>().buildEvent().canShowBuildEventIcon()) return;
    auto icon = make<BuildEventIcon>();
    icon->stateChangedEvent.addListener<&LevelPackUIElementsContainer::updateIconsLater>(this);
    addLeftIcon(std::move(icon));
}

void LevelPackUIElementsContainer::onDestroy() {
    _promoIcon.reset();
    _levelUpButton.reset();
    _leftIcons.clear();
    _icons.clear();
    _diamondCounter.reset();
    View::onDestroy();
}

void LevelPackUIElementsContainer::createStarsCounter(double y) {
    constexpr Point STAR{40, 52}, TEXT{236, 56};
    constexpr double MAX_WIDTH = 240, STAR_SCALE = 0.4;
    const Ref<Container>& counter = _stars = addChild(make<Container>());
    counter->setPosition(adaptSize(STARS_X), y);
    counter->addChild(ImageUtil::createStaticMovie("topPanelBgMc", app().uiLib()));
    for (const int side : {1, -1}) { // drawn as its left half
        const auto half = counter->addChild(ImageUtil::createNewImage(app().uiAtlas(), "star_e", int(STAR.x),
                                                                      int(STAR.y), side * STAR_SCALE, STAR_SCALE));
        half->alignPivot("right", "center");
    }
    const std::string count = std::to_string(app().data().getTotalStarCount()) + "/" + std::to_string(TOTAL_STAR_COUNT);
    counter->addChild(TextUtil::createTxt(
        count, TEXT, {.size = 66, .color = Dialog::TEXT_COLOR, .maxWidth = MAX_WIDTH, .vertical = "center"}));
}
