#include "services/Banner.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "framework/DeviceUtils.hpp"
#include "screens/ScreenManager.hpp"
#include "services/RIZizuzuRever.hpp"

void Banner::show() {
    if (Config::CONFIG.paid) return;
    DeviceUtils::isBanner = true;
    app().get<RIZizuzuRever>().showNativeBannerAd();
}

void Banner::hide() {
    if (Config::CONFIG.paid) return;
    DeviceUtils::isBanner = false;
    app().get<RIZizuzuRever>().hideNativeBannerAd();
}

void Banner::disable() {
    hide();
    Config::CONFIG.paid = true;
    DeviceUtils::isBanner = false;
}
