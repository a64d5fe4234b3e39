#include "services/AdManager.hpp"

#include "app/Absence.hpp"
#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/DeactivationManager.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "cloud/ExternalConfig.hpp"
#include "framework/DeviceUtils.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/GameBlocker.hpp"
#include "services/AdStrategy.hpp"
#include "services/RIZizuzuRever.hpp"
#include "store/OVPurchases.hpp"

namespace {

constexpr int WAIT_AFTER_LEVEL = 7;     // seconds; as long as the blocker stays
constexpr int LONGEST_SILENCE = 5 * 60; // steps

MobileData& saved() {
    return app().get<RIZizuzuRever>().saved();
}
void save() {
    app().get<RIZizuzuRever>().saveData();
}
GeneralConfig config() {
    return ExternalConfig::general.value_or(GeneralConfig());
}

} // namespace

void AdManager::onMake() {
    Ads& ads = *Main::instance().services().ads;
    ads.fullscreenEvent.addListener<&AdManager::onFullscreen>(this);
    ads.videoEvent.addListener<&AdManager::onVideo>(this);
    ads.bannerEvent.addListener(this, [](Ads* shown, AdEvent event) {
        if (event == AdEvent::loaded && DeviceUtils::isBanner) shown->showBanner();
    });
    auto& absence = app().get<Absence>();
    absence.onDeActivatedEvent.addListener(this, [&ads] { ads.setActive(false); });
    absence.onActivatedEvent.addListener(this, [&ads] { ads.setActive(true); });
    Main::instance().stage().frameEvent.addListener(this, [this] {
        if (isLoading() && isTimeOver()) end(End::failed);
    });
    // Unlike Absence, the system says so also while an advertisement shows.
    Main::instance().services().state->foregroundEvent.addListener(this, [this] {
        if (_request && _request->hasStarted) _request->silence = 0;
    });
    Main::instance().services().state->backgroundEvent.addListener(this, [this] {
        if (_request) _request->silence.reset();
    });
    Main::instance().stepEvent.addListener<&AdManager::onStep>(this);
}

// Game time stands still under an advertisement: the steps don't.
void AdManager::onStep() {
    if (!_request || !_request->silence || ++*_request->silence < LONGEST_SILENCE) return;
    if (_request->isVideo) _givenUp = _request;
    if (_request->isVideo && _request->isWatched) _givenUp->then = [](End) {}; // its reward counts once
    onClosed();
}

Ads* AdManager::provider() {
    Ads& ads = *Main::instance().services().ads;
    if (!ads.isSupported() || Config::CONFIG.adsProviderAppKey.empty()) return nullptr;
    if (std::exchange(_isStarted, true)) return &ads;
    const AppData& data = app().data();
    const bool isOutside = data.PRIVACY_wasCheckedForGDPRRegion && !data.PRIVACY_isUserInsideGDPRRegion;
    const std::optional<bool>& consent = saved().personalizedAdsConsent;
    if (!isOutside || consent) ads.setConsent(consent.value_or(false)); // no answer is no
    ads.start(Config::CONFIG.adsProviderAppKey);
    return &ads;
}

void AdManager::showFullscreenAd(const AdLocation& location) {
    if (_request || !hasAds() || app().get<OVPurchases>().isPurchaseInProgress()) return;
    const AdMoment moment{TimeUtils::now(), app().data().maxDoneLevel, MathUtils::random().unit()};
    const AdPlaceConfig rules = saved().fsadstrategy.value_or(FullscreenAdsConfig()).*location.rules;
    const AdStrategy strategy = AdStrategy::decide(config(), rules, saved(), moment);
    if (strategy.restartsInterval) restartInterval();
    if (strategy.tries) begin({.placement = location.name, .tries = strategy.tries, .longestWait = WAIT_AFTER_LEVEL});
}

bool AdManager::hasAds() {
    return !Config::CONFIG.paid && provider();
}

bool AdManager::isRewardedAdAvailable() {
    return provider() && provider()->isVideoReady();
}

void AdManager::showRewardedAd(Object* owner, std::function<void(End)> then) {
    if (_request || !provider()) return then(End::failed);
    const bool isVideo = saved().rewardedCount >= config().maxRewInts.value_or(0) && provider()->isVideoReady();
    begin({.owner = owner, .then = std::move(then), .placement = "rewarded", .isVideo = isVideo});
}

void AdManager::begin(Request request) {
    _request = std::move(request);
    _block = app().get<GameBlocker>().createBlock();
    if (!_request->isVideo) return load();
    _request->hasStarted = true;
    countReward();
    provider()->showVideo();
}

void AdManager::load() {
    provider()->isFullscreenReady() ? showLoaded() : provider()->loadFullscreen();
}

void AdManager::showLoaded() {
    if (!isLoading() || isTimeOver()) return; // the next one finds it ready
    if (app().get<OVPurchases>().isPurchaseInProgress()) return end(End::failed);
    _request->hasStarted = true;
    app().get<DeactivationManager>().deactivateByAds();
    provider()->showFullscreen(_request->placement);
}

// The player may be away by now, and back only much later.
bool AdManager::isTimeOver() const {
    const Date passed = TimeUtils::now() - _request->since;
    return passed < 0 || passed >= _request->longestWait * 1000;
}

void AdManager::onFullscreen(Ads*, const AdEvent& event) {
    if (!_request || _request->isVideo) return;
    if (isLoading()) {
        if (event == AdEvent::loaded) Main::instance().services().state->whenActive(this, [this] { showLoaded(); });
        if (event == AdEvent::loadFailed) --_request->tries > 0 ? load() : end(End::failed);
        return;
    }
    if (_request->silence) _request->silence = 0;
    if (event == AdEvent::shown) _request->then ? countReward() : restartInterval();
    if (event == AdEvent::shown || event == AdEvent::closed) _request->isWatched = true;
    if (event == AdEvent::closed) onClosed();
    if (event == AdEvent::showFailed) end(End::failed);
}

void AdManager::onVideo(Ads*, const AdEvent& event) {
    if (event == AdEvent::opened) _givenUp.reset();
    if (_givenUp && (event == AdEvent::rewarded || event == AdEvent::closed)) {
        if (event == AdEvent::rewarded && _givenUp->owner) std::exchange(_givenUp->then, [](End) {})(End::watched);
        return;
    }
    if (!_request || !_request->isVideo) return;
    if (_request->silence) _request->silence = 0;
    if (event == AdEvent::opened) app().get<DeactivationManager>().deactivateByAds();
    if (event == AdEvent::rewarded) _request->isWatched = true;
    if (event == AdEvent::closed) onClosed();
    if (event == AdEvent::showFailed) end(End::failed);
}

void AdManager::onClosed() {
    if (!_request->isWatched) return end(End::brokenOff);
    if (_request->isVideo) {
        saved().lastRewardedTime = TimeUtils::now();
        restartInterval();
    }
    end(End::watched);
}

void AdManager::countReward() {
    ++saved().rewardedCount;
    save();
}

void AdManager::restartInterval() {
    saved().lastFullscreenAdTime = TimeUtils::now();
    save();
}

void AdManager::end(End how) {
    const Request request = *std::exchange(_request, std::nullopt);
    app().get<DeactivationManager>().activateByAds();
    _block.reset();
    if (request.owner) request.then(how);
    if (!request.then && how == End::watched) fullscreenShownEvent.dispatch();
}

void AdManager::setConsent(bool isPersonalized) {
    if (Ads* ads = provider()) ads->setConsent(isPersonalized);
}

bool AdManager::showBanner() {
    if (!hasAds() || config().bannerAds == 0) return false;
    provider()->loadBanner(false);
    return true;
}

void AdManager::hideBanner() {
    if (Ads* ads = provider()) ads->closeBanner();
}
