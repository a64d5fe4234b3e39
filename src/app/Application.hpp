#pragma once

// The hallway that all rooms share: who there is and how to reach them, and what is announced to all. Nothing else stands
// here, so that everything may include it; whoever calls somebody includes that one's own header.

#include "base/EventSender.hpp"

class Activation;
class AdManager;
class AppData;
class AppLayers;
class BackKey;
class BonusesBank;
class CloudManager;
class CommonLoad;
class DeactivationManager;
class ErrorReports;
class FbManager;
class GameBlocker;
class GiftBoostersManager;
class LibraryKinora;
class MusicManager;
class ParseDB;
class PrivacyManager;
class Purchases;
class ResourceManager;
class RewardedAdsManager;
class RIZizuzuRever;
class ScreenManager;
class SoundManager;
class SpecialEventsManager;
class SpecialOffersManager;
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

    // What is seen and heard
    AppLayers& layers() const { return *_layers; }
    ScreenManager& screens() const { return *_screens; }
    SoundManager& snd() const { return *_snd; }
    MusicManager& mus() const { return *_mus; }
    GameBlocker& gameBlocker() const { return *_gameBlocker; }

    // Pictures and movies that stay for the whole run. The gate's are there first, the others before the first screen.
    const AtlasRef& gateAtlas() const;
    const AtlasRef& commonAtlas() const;
    const AtlasRef& uiAtlas() const;
    LibraryKinora& gateLib() const;
    LibraryKinora& gameLib() const;
    LibraryKinora& uiLib() const;
    CommonLoad& commonLoad() const { return *_commonLoad; }
    ResourceManager& resources() const { return *_resources; } // those of the present screen

    // The phone
    BackKey& backKey() const { return *_backKey; }
    Activation& activation() const { return *_activation; }
    DeactivationManager& deactivateManager() const { return *_deactivateManager; }
    RIZizuzuRever& mobile() const { return *_mobile; }
    AdManager& ads() const { return *_ads; }
    PrivacyManager& privacyManager() const { return *_privacyManager; }
    ErrorReports& errors() const { return *_errors; }

    // The makers' servers
    ParseDB& parseDB() const { return *_parseDB; }
    CloudManager& cloudManager() const { return *_cloudManager; }
    FbManager* fbManager() const { return _fbManager.get(); } // null until the privacy policy is accepted

    // Shop and events
    Purchases& purchases() const { return *_purchases; }
    SpecialOffersManager& specialOffersManager() const { return *_specialOffersManager; }
    GiftBoostersManager& giftManager() const { return *_giftManager; }
    RewardedAdsManager& rewardedAdsManager() const { return *_rewardedAdsManager; }
    SpecialEventsManager& eventsManager() const { return *_eventsManager; }

    EventSender<Application> onActivatedEvent{this};   // back in the foreground
    EventSender<Application> onDeActivatedEvent{this}; // gone to the background
    EventSender<Application> showPlusSignEvent{this};  // asks every diamond counter to show or hide its plus button
    EventSender<Application> hidePlusSignEvent{this};
    EventSender<Application, std::string> itemPurchasedEvent{this}; // the product
    EventSender<Application> safePurchaseFailedEvent{this};

private:
    void onMake() override;
    void onDestroy() override;

    // In start order; the last one ends first.
    Owned<ErrorReports> _errors;
    Owned<RIZizuzuRever> _mobile;
    Owned<PrivacyManager> _privacyManager;
    Owned<SoundManager> _snd;
    Owned<MusicManager> _mus;
    Owned<DeactivationManager> _deactivateManager;
    Owned<AppData> _data;
    Owned<BonusesBank> _bonusesBank;
    Owned<SpecialEventsManager> _eventsManager;
    Owned<SpecialOffersManager> _specialOffersManager;
    Owned<ParseDB> _parseDB;
    Owned<CloudManager> _cloudManager;
    Owned<GiftBoostersManager> _giftManager;
    Owned<RewardedAdsManager> _rewardedAdsManager;
    Owned<AdManager> _ads;
    Owned<FbManager> _fbManager;
    Owned<AppLayers> _layers;
    Owned<GameBlocker> _gameBlocker;
    Owned<BackKey> _backKey;
    Owned<Activation> _activation;
    Owned<Purchases> _purchases;
    Owned<CommonLoad> _commonLoad;
    Owned<ResourceManager> _resources;
    Owned<ScreenManager> _screens;
};

inline Application& app() {
    return Application::instance();
}
