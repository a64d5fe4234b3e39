#pragma once

// The hallway that all rooms share: who there is and how to reach them, and what is announced to all. Nothing else stands
// here, so that everything may include it; whoever calls somebody includes that one's own header.

#include "base/EventSender.hpp"

class AppData;
class AppLayers;
class BackKey;
class BonusesBank;
class CloudManager;
class CommonLoad;
class DeactivationManager;
class GameBlocker;
class GameLevels;
class LibraryKinora;
class LocalNotificationManager;
class MusicManager;
class ParseDB;
class PrivacyManager;
class Purchases;
class RIZizuzuRever;
class ScreenManager;
class SoundManager;
class TextureAtlas;
using AtlasRef = std::shared_ptr<const TextureAtlas>;

class Application : public Object {
public:
    Application();
    static Application& instance();

    // The player
    AppData& data() const { return *_data; }
    BonusesBank& bonusesBank() const { return *_bonusesBank; }
    bool isNotFirstLaunch() const;
    GameLevels& levels() const { return *_levels; }

    // What is seen and heard
    AppLayers& layers() const { return *_layers; }
    ScreenManager& screens() const { return *_screens; }
    SoundManager& snd() const { return *_snd; }
    MusicManager& mus() const { return *_mus; }
    GameBlocker& gameBlocker() const { return *_gameBlocker; }

    // Pictures and movies that stay for the whole run. The gate's are there first, the others before the first screen;
    // those of one screen are found through screens().
    AtlasRef gateAtlas() const;
    AtlasRef commonAtlas() const;
    AtlasRef uiAtlas() const;
    LibraryKinora& gateLib() const;
    LibraryKinora& gameLib() const;
    LibraryKinora& uiLib() const;

    // The phone
    RIZizuzuRever& mobile() const { return *_mobile; } // its services
    BackKey& backKey() const { return *_backKey; }
    DeactivationManager& deactivateManager() const { return *_deactivateManager; }
    PrivacyManager& privacyManager() const { return *_privacyManager; }
    LocalNotificationManager& localNotifications() const { return *_localNotifications; }
    Purchases& purchases() const { return *_purchases; }

    // The makers' server
    ParseDB& parseDB() const { return *_parseDB; }
    CloudManager& cloudManager() const { return *_cloudManager; }

    EventSender<Application> acceptedPPEvent{this};    // the player has accepted the privacy policy
    EventSender<Application> onActivatedEvent{this};   // back in the foreground
    EventSender<Application> onDeActivatedEvent{this}; // gone to the background
    EventSender<Application> showPlusSignEvent{this};  // asks every diamond counter to show or hide its plus button
    EventSender<Application> hidePlusSignEvent{this};
    EventSender<Application, std::string> itemPurchasedEvent{this}; // the product
    EventSender<Application> safePurchaseFailedEvent{this};

private:
    void onMake() override;
    void onDestroy() override;
    void onGateAssetsLoaded();

    template <class T, class... A> T* start(A&&... arguments);

    std::vector<Owned<Object>> _parts; // in start order; the last one ends first
    bool _isFirstLaunch = false;
    RIZizuzuRever* _mobile = nullptr;
    PrivacyManager* _privacyManager = nullptr;
    SoundManager* _snd = nullptr;
    MusicManager* _mus = nullptr;
    DeactivationManager* _deactivateManager = nullptr;
    AppData* _data = nullptr;
    BonusesBank* _bonusesBank = nullptr;
    GameLevels* _levels = nullptr;
    ParseDB* _parseDB = nullptr;
    CloudManager* _cloudManager = nullptr;
    Purchases* _purchases = nullptr;
    GameBlocker* _gameBlocker = nullptr;
    AppLayers* _layers = nullptr;
    CommonLoad* _commonLoad = nullptr;
    ScreenManager* _screens = nullptr;
    BackKey* _backKey = nullptr;
    LocalNotificationManager* _localNotifications = nullptr;
};

inline Application& app() {
    return Application::instance();
}
