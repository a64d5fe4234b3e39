#pragma once

// Shows the provider's advertisements, one at a time, and gives each that was asked for its answer exactly once. While one
// covers the game, that stands still and keeps quiet.

#include "base/EventSender.hpp"
#include "base/TimeUtils.hpp"
#include "framework/Controller.hpp"
#include "services/GeneralConfig.hpp"

#include <functional>
#include <optional>

class Ads;
class GameBlock;
enum class AdEvent;

struct AdLocation {
    const char* name;
    AdPlaceConfig FullscreenAdsConfig::*rules;
};
constexpr AdLocation ADLOCATION_INTERLEVEL{"interlevel", &FullscreenAdsConfig::interlevel};
constexpr AdLocation ADLOCATION_GAMEOVER{"gameover", &FullscreenAdsConfig::gameover};

class AdManager : public Controller {
public:
    // After a level: whether one comes is decided by the makers' rules for that location.
    void showFullscreenAd(const AdLocation& location);
    EventSender<AdManager> fullscreenShownEvent{this}; // and closed again
    bool hasAds();                                     // that end with the first purchase

    // For a reward. It may be a video or a full-screen one.
    // One that never said that it has closed is given up soon after the player's return. If its reward is told later, that
    // is a second end.
    enum class End { watched, brokenOff, failed };
    bool isRewardedAdAvailable();
    void showRewardedAd(Object* owner, std::function<void(End)> then);
    bool isBusy() const { return bool(_request); } // another one is refused

    void setConsent(bool isPersonalized); // a new answer of the player

    bool showBanner(); // false: there is none, and no room has to be kept
    void hideBanner();

private:
    struct Request {
        Link<Object> owner;
        std::function<void(End)> then;
        std::string placement;
        bool isVideo = false;
        int tries = 1;        // to load it
        int longestWait = 10; // seconds until it has loaded
        Date since = TimeUtils::now();
        bool hasStarted = false; // the provider shows it
        bool isWatched = false;
        std::optional<int> silence = {}; // steps without news since the player's return
    };

    void onMake() override;
    Ads* provider(); // null: this machine has none
    void begin(Request request);
    void load();
    void showLoaded();
    void onStep();
    void onClosed();
    void end(End how);
    void onFullscreen(Ads*, const AdEvent& event);
    void onVideo(Ads*, const AdEvent& event);
    bool isLoading() const { return _request && !_request->hasStarted; }
    bool isTimeOver() const;
    void countReward();
    void restartInterval(); // the next full-screen one has to wait

    std::optional<Request> _request;
    Owned<GameBlock> _block;         // for as long as there is one
    std::optional<Request> _givenUp; // a video whose reward may still be told, until the next one has opened
    bool _isStarted = false;         // the provider
};
