// What the game consists of, in the order in which it starts.

#include "app/Application.hpp"

#include "app/Absence.hpp"
#include "app/CommonLoad.hpp"
#include "app/Config.hpp"
#include "app/DeactivationManager.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "base/Errors.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ErrorReports.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/LogHelper.hpp"
#include "cloud/OnlineTimeManager.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "cloud/ParseLog.hpp"
#include "events/SafeEventManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "events/StorySaleEventManager.hpp"
#include "friends/FbManager.hpp"
#include "friends/FriendsManager.hpp"
#include "garden/BuildEventGate.hpp"
#include "map/GreetingPause.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/files/Records.hpp"
#include "platform/services/Services.hpp"
#include "platform/window/Window.hpp"
#include "play/GameLevels.hpp"
#include "play/LevelResults.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "screens/BackKey.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/AdManager.hpp"
#include "services/Banner.hpp"
#include "services/CrossPromotion.hpp"
#include "services/LocalNotificationManager.hpp"
#include "services/PrivacyManager.hpp"
#include "services/PushNotificationsManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "services/RewardedAdsManager.hpp"
#include "settings/AccountDeletionManager.hpp"
#include "settings/RateUsManager.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "store/GiftBoostersManager.hpp"
#include "store/OVPurchases.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/PopUpDialog.hpp"

namespace {
Application* current = nullptr;
}

Application::Application() {
    current = this;
}

Application& Application::instance() {
    if (!current) throw std::logic_error("the application hasn't started");
    return *current;
}

template <class T, class... A> T& Application::start(A&&... arguments) {
    auto part = make<T>(std::forward<A>(arguments)...);
    T& started = *part;
    place<T> = &started;
    _parts.push_back({std::move(part), &place<T>});
    return started;
}

void Application::onMake() {
    Main& main = Main::instance();
    Config::read(main.launch().install / "settings.json");
    if (!main.launch().backend.empty()) {
        Config::CONFIG.backend = main.launch().backend;
        Config::CONFIG.backendKey = main.launch().backendKey;
        const std::string& address = main.launch().backend; // the same host stands in for the social network
        Config::CONFIG.graph = Config::CONFIG.promoClicks =
            address.substr(0, address.find('/', address.find("//") + 2));
    }
    ExternalConfig::clear();
    if (main.launch().hasEvents && !Parse::hasServer()) // they are extras: without them the game goes on
        Errors::boundary("events", [] { ExternalConfig::readShippedEvents(); });
    Parse::RequestConfig();

    start<RIZizuzuRever>(main.records());
    auto& privacy = start<PrivacyManager>();
    auto& snd = start<SoundManager>(main.sound());
    auto& mus = start<MusicManager>(main.sound());
    start<DeactivationManager>();

    auto& data = start<AppData>(main.records());
    start<BonusesBank>(data);
    _isFirstLaunch = !data.wasPlayed();
    data.initialize();
    Language::current = [&data] { return data.currLangNum(); };
    snd.setMuted(data.sndMuted());
    mus.setMuted(data.musMuted());

    start<GameLevels>();
    start<LevelResults>();
    start<ParseDB>();
    auto& cloud = start<CloudManager>();
    auto& store = start<OVPurchases>();
    auto& purchases = start<PurchaseManager>();
    start<SpecialOffersManager>();
    start<SafeEventManager>();
    start<StorySaleEventManager>();
    start<GameBlocker>();
    start<AppLayers>(main.root());
    auto& assets = start<CommonLoad>();
    auto& screens = start<ScreenManager>();
    auto& backKey = start<BackKey>();
    start<LogHelper>();
    start<ParseLog>();
    start<GiftBoostersManager>();
    start<Absence>();
    start<OnlineTimeManager>();
    start<AccountDeletionManager>();
    start<RateUsManager>();
    start<LocalNotificationManager>();
    start<PushNotificationsManager>();
    start<FriendsManager>();
    start<FbManager>();
    start<AdManager>();
    start<RewardedAdsManager>();
    start<CrossPromotion>();
    start<SpecialEventsManager>().refreshData();
    start<GreetingPause>();
    start<BuildEventGateArt>();
    main.errors().start();

    main.stage().frameEvent.addListener(&screens, [&screens] { screens.step(); });
    main.window().backKeyEvent.addListener(&backKey, [&backKey] { backKey.press(); });
    screens.onGateDestroyed.addListener(&screens, [&main, isTold = false]() mutable {
        if (main.records().isSaving() || std::exchange(isTold, true)) return;
        PopUpDialog::create(getText("not_saved"), true)->setFontSize(66).setMaxTextWidth(1260).showSlided("bottom");
    });

    if (data.wasAnyPurchase) purchases.disableAds();
    Banner::show();
    if (privacy.isPolicyAccepted()) {
        cloud.sync(true);
        privacy.checkGDPR();
    }
    ExternalConfig::setRemoteConfig();
    ++data.savedSessionsCount;

    assets.loadedEvent.addListener<&Application::onGateAssetsLoaded>(this);
    assets.loadedUIEvent.addListener(this, [&store] {
        Ways::toMenu();
        store.initIAPStore();
    });
    assets.loadGate();
}

void Application::onGateAssetsLoaded() {
    if (_isFirstLaunch || !data().languageUpdated) {
        data().setCurrLangNum(Language::numberFor(Main::instance().services().device.languages));
        data().languageUpdated = true;
        data().write();
    }
    Main::instance().errors().sendCrashOfLastRun();
    get<CommonLoad>().loadUI();
}

AppData& Application::data() const {
    return get<AppData>();
}
BonusesBank& Application::bonusesBank() const {
    return get<BonusesBank>();
}
AppLayers& Application::layers() const {
    return get<AppLayers>();
}
ScreenManager& Application::screens() const {
    return get<ScreenManager>();
}
SoundManager& Application::snd() const {
    return get<SoundManager>();
}
MusicManager& Application::mus() const {
    return get<MusicManager>();
}

bool Application::isNotFirstLaunch() const {
    return !_isFirstLaunch || data().maxDoneLevel > 1;
}

AtlasRef Application::gateAtlas() const {
    return get<CommonLoad>().gate().assetManager().atlas("gate");
}
AtlasRef Application::commonAtlas() const {
    return get<CommonLoad>().ui().assetManager().atlas("common");
}
AtlasRef Application::uiAtlas() const {
    return get<CommonLoad>().ui().assetManager().atlas("ui");
}
LibraryKinora& Application::gateLib() const {
    return get<CommonLoad>().gate().getKinoraLibraryByName("gate");
}
LibraryKinora& Application::gameLib() const {
    return get<CommonLoad>().ui().getKinoraLibraryByName("game_lib");
}
LibraryKinora& Application::uiLib() const {
    return get<CommonLoad>().ui().getKinoraLibraryByName("ui_lib");
}

void Application::onDestroy() {
    Main::instance().errors().stop();
    Language::current = [] { return 0; };
    while (!_parts.empty()) {
        const Part ended = std::move(_parts.back());
        _parts.pop_back();
        ended.object->destroy();
        *ended.place = nullptr;
    }
    if (current == this) current = nullptr;
}
