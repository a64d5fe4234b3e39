// What the game consists of, in the order in which it starts.

#include "app/Application.hpp"

#include "app/Absence.hpp"
#include "app/CommonLoad.hpp"
#include "app/Config.hpp"
#include "app/DeactivationManager.hpp"
#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/ErrorReports.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "menu/MainMenu.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/services/Services.hpp"
#include "platform/window/Window.hpp"
#include "play/GameLevels.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "screens/BackKey.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "services/LocalNotificationManager.hpp"
#include "services/PrivacyManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "store/Purchases.hpp"

#include <stdexcept>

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

template <class T, class... A> T* Application::start(A&&... arguments) {
    auto part = make<T>(std::forward<A>(arguments)...);
    T* const started = part.get();
    _parts.push_back(std::move(part));
    return started;
}

void Application::onMake() {
    Main& main = Main::instance();
    Config::read(main.launch().install / "settings.json");
    if (!main.launch().backend.empty()) Config::CONFIG.backend = main.launch().backend;
    ExternalConfig::clear();

    _mobile = start<RIZizuzuRever>(main.records());
    _privacyManager = start<PrivacyManager>();
    _snd = start<SoundManager>(main.sound());
    _mus = start<MusicManager>(main.sound());
    _deactivateManager = start<DeactivationManager>();

    _data = start<AppData>(main.records());
    _bonusesBank = start<BonusesBank>(*_data);
    _isFirstLaunch = !_data->wasPlayed();
    _data->initialize();
    Language::current = [this] { return _data->currLangNum(); };
    _snd->setMuted(_data->sndMuted());
    _mus->setMuted(_data->musMuted());

    _levels = start<GameLevels>();
    _parseDB = start<ParseDB>();
    _cloudManager = start<CloudManager>();
    _purchases = start<Purchases>();
    _gameBlocker = start<GameBlocker>();
    _layers = start<AppLayers>(main.root());
    _commonLoad = start<CommonLoad>();
    _screens = start<ScreenManager>();
    _backKey = start<BackKey>();
    start<Absence>();
    _localNotifications = start<LocalNotificationManager>();
    main.errors().start();

    main.stage().frameEvent.addListener(_screens, [this] { _screens->step(); });
    main.window().backKeyEvent.addListener(_backKey, [this] { _backKey->press(); });
    _screens->onGateDestroyed.addListener(this, [this] { _privacyManager->checkPolicyAcceptance(); });

    if (_data->wasAnyPurchase) _purchases->disableAds();
    Banner::show();
    if (_privacyManager->isPolicyAccepted()) _cloudManager->sync(true);
    ExternalConfig::setRemoteConfig();
    Parse::RequestConfig();
    ++_data->savedSessionsCount;

    _commonLoad->loadedEvent.addListener<&Application::onGateAssetsLoaded>(this);
    _commonLoad->loadedUIEvent.addListener(this, [this] { _screens->changeScreen(make<MainMenu>()); });
    _commonLoad->loadGate();
}

void Application::onGateAssetsLoaded() {
    if (_isFirstLaunch || !_data->languageUpdated) {
        _data->setCurrLangNum(Language::numberFor(Main::instance().services().device.languages));
        _data->languageUpdated = true;
        _data->write();
    }
    Main::instance().errors().sendCrashOfLastRun();
    _commonLoad->loadUI();
}

bool Application::isNotFirstLaunch() const {
    return !_isFirstLaunch || _data->maxDoneLevel > 1;
}

AtlasRef Application::gateAtlas() const {
    return _commonLoad->gate().assetManager().atlas("gate");
}
AtlasRef Application::commonAtlas() const {
    return _commonLoad->ui().assetManager().atlas("common");
}
AtlasRef Application::uiAtlas() const {
    return _commonLoad->ui().assetManager().atlas("ui");
}
LibraryKinora& Application::gateLib() const {
    return *_commonLoad->gate().getKinoraLibraryByName("gate");
}
LibraryKinora& Application::gameLib() const {
    return *_commonLoad->ui().getKinoraLibraryByName("game_lib");
}
LibraryKinora& Application::uiLib() const {
    return *_commonLoad->ui().getKinoraLibraryByName("ui_lib");
}

void Application::onDestroy() {
    Main::instance().errors().stop();
    Language::current = [] { return 0; };
    while (!_parts.empty()) _parts.pop_back();
    if (current == this) current = nullptr;
}
