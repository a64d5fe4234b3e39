#include "app/Absence.hpp"

#include "app/Application.hpp"
#include "app/DeactivationManager.hpp"
#include "app/Main.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/Parse.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/DeviceUtils.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "services/PrivacyManager.hpp"
#include "store/OVPurchases.hpp"

namespace {
constexpr int LONG_ABSENCE = 5 * TimeUtils::MINUTE;
}

void Absence::onMake() {
    AppState& state = *Main::instance().services().state;
    state.backgroundEvent.addListener<&Absence::onBackground>(this);
    state.foregroundEvent.addListener<&Absence::onForeground>(this);
}

void Absence::onBackground() {
    _deactivateTimeStamp = TimeUtils::now();
    if (!app().get<DeactivationManager>().deactivate()) return;
    onDeActivatedEvent.dispatch();
}

void Absence::onForeground() {
    if (!app().get<DeactivationManager>().canChangeActivateState()) return;
    app().get<DeactivationManager>().activate();
    if (DeviceUtils::isBanner) Banner::show();
    if (TimeUtils::hasPassed(LONG_ABSENCE, _deactivateTimeStamp)) {
        Parse::RequestConfig();
        app().get<OVPurchases>().loadProductDetails();
        if (app().get<PrivacyManager>().isPolicyAccepted()) app().get<CloudManager>().sync(true);
        app().get<SpecialEventsManager>().refreshData();
        ++app().data().savedSessionsCount;
    }
    onActivatedEvent.dispatch();
    if (Screen* screen = app().screens().currentScreen()) screen->onReturn(); // all is up to date
}
