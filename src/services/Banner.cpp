#include "services/Banner.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "framework/DeviceUtils.hpp"
#include "services/AdManager.hpp"

void Banner::show() {
    DeviceUtils::isBanner = app().get<AdManager>().showBanner();
}

void Banner::hide() {
    DeviceUtils::isBanner = false;
    app().get<AdManager>().hideBanner();
}

void Banner::disable() {
    hide();
    Config::CONFIG.paid = true;
}
