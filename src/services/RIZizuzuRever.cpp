#include "services/RIZizuzuRever.hpp"

#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/TimeUtils.hpp"
#include "cloud/Parse.hpp"
#include "services/PolicyTexts.hpp"

#include <ctime>

namespace {

const PolicyText& policyText(const std::vector<std::string>& languages) {
    for (const PolicyText& text : POLICY_TEXTS)
        if (!languages.empty() && languages[0].starts_with(text.language)) return text;
    return POLICY_TEXTS[0];
}

int today() { // 20260401, in universal time
    const std::time_t seconds = TimeUtils::now() / 1000;
    std::tm t{};
    gmtime_r(&seconds, &t);
    return (t.tm_year + 1900) * 10000 + (t.tm_mon + 1) * 100 + t.tm_mday;
}

} // namespace

RIZizuzuRever::RIZizuzuRever(Records& records) : _record(records.open("ovdata_" + Config::CONFIG.gameid)) {}

bool RIZizuzuRever::hasInternetConnection() const {
    return Parse::isReachable();
}

std::string RIZizuzuRever::getDeviceID() const {
    return Main::instance().services().device.id;
}

std::string RIZizuzuRever::getDeviceModel() const {
    const Device& device = Main::instance().services().device;
    return device.manufacturer.empty() ? device.product : device.manufacturer + " " + device.product;
}

void RIZizuzuRever::showPPAccept(Object* owner, std::function<void()> onAccept) {
    _acceptOwner = owner;
    _onAccept = std::move(onAccept);
    if (!std::exchange(_isPPDialogVisible, true)) ask();
}

void RIZizuzuRever::ask() {
    const Services& services = Main::instance().services();
    const PolicyText& text = policyText(services.device.languages);
    services.dialogs->show(this, {text.title, text.message, {text.confirm, text.terms, text.policy}},
                           [this](int button) { onAnswer(button); });
}

void RIZizuzuRever::onAnswer(int button) {
    if (button != 1) { // reading comes first; then the question is there again
        const std::string& page = button == 2 ? Config::CONFIG.terms : Config::CONFIG.policy;
        if (!page.empty()) Main::instance().services().browser->open(page);
        return ask();
    }
    _isPPDialogVisible = false;
    _record.values["pptosAccepted"] = true;
    _record.values["ppAcceptedDate"] = today();
    Errors::boundary("saving the player's consent", [this] { _record.write(); });
    if (_acceptOwner) _onAccept();
}

void RIZizuzuRever::showNativeBannerAd() {
    Ads& ads = *Main::instance().services().ads;
    ads.loadBanner(false);
    ads.showBanner();
}

void RIZizuzuRever::hideNativeBannerAd() {
    Main::instance().services().ads->closeBanner();
}
