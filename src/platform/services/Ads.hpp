#pragma once

// The advertisements' mediator: full-screen ads, rewarded videos and the banner.

#include "base/EventSender.hpp"

#include <string>

// A full-screen ad tells loaded or loadFailed, then shown and closed, or showFailed. A video tells opened, rewarded when
// it was watched to its end, and closed, or showFailed. A banner tells loaded or loadFailed.
enum class AdEvent { loaded, loadFailed, opened, shown, showFailed, rewarded, closed };

class Ads : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual void start(const std::string& key) = 0;
    virtual void setConsent(bool personalised) = 0;
    virtual void setActive(bool active) = 0; // follows the moves to the background and back

    virtual bool isFullscreenReady() const = 0;
    virtual void loadFullscreen() = 0;
    virtual void showFullscreen(const std::string& placement) = 0;

    virtual bool isVideoReady() const = 0;
    virtual void showVideo() = 0;

    virtual void loadBanner(bool top) = 0;
    virtual void showBanner() = 0;
    virtual void closeBanner() = 0;

    EventSender<Ads, AdEvent> fullscreenEvent{this};
    EventSender<Ads, AdEvent> videoEvent{this};
    EventSender<Ads, AdEvent> bannerEvent{this};
};
