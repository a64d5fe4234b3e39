#include "services/RIZizuzuRever.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/TimeUtils.hpp"
#include "cloud/Parse.hpp"
#include "platform/files/Records.hpp"
#include "platform/services/Services.hpp"
#include "screens/ScreenManager.hpp"
#include "services/PolicyTexts.hpp"
#include "ui/AlertDialog.hpp"
#include "ui/PopUpDialog.hpp"

#include <algorithm>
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
    return Parse::hasServer();
}

std::string RIZizuzuRever::getDeviceID() const {
    return Main::instance().services().device.id;
}

std::string RIZizuzuRever::getDeviceModel() const {
    const Device& device = Main::instance().services().device;
    return device.manufacturer.empty() ? device.product : device.manufacturer + " " + device.product;
}

bool RIZizuzuRever::isPPAccepted() const {
    return _record.get<bool>("pptosAccepted");
}

void RIZizuzuRever::showPPAccept(Object* owner, std::function<void()> onAccept) {
    _acceptOwner = owner;
    _onAccept = std::move(onAccept);
    if (!_isSystemAsking && !_question) ask();
}

void RIZizuzuRever::ask() {
    const Services& services = Main::instance().services();
    const PolicyText& text = policyText(services.device.languages);
    const Alert alert{text.title, text.message, {text.confirm, text.terms, text.policy}};
    _isSystemAsking = services.dialogs->isSupported();
    if (_isSystemAsking) {
        services.dialogs->show(this, alert, [this](int button) { onAnswer(button); });
    } else if (Screen* screen = app().screens().currentScreen()) { // between two, the next one asks
        auto question = make<AlertDialog>(alert);
        question->answerEvent.addListener(this, [this](AlertDialog*, int button) { onAnswer(button); });
        _question = question.get();
        screen->addDialog(std::move(question));
    }
}

void RIZizuzuRever::onAnswer(int button) {
    if (button != 1) { // reading comes first; the question stays, or is there again
        const std::string& page = button == 2 ? Config::CONFIG.terms : Config::CONFIG.policy;
        if (page.empty() || !Main::instance().services().browser->open(page)) {
            std::string notice = Language::getText("florim_popup_blocked_construction");
            std::replace(notice.begin(), notice.end(), '\n', ' ');
            PopUpDialog::create(notice)->setTimes(0.3, 2).showSlided();
        }
        if (_isSystemAsking) ask();
        return;
    }
    _isSystemAsking = false;
    if (_question) _question->startDestroy();
    _record.values["pptosAccepted"] = true;
    _record.values["ppAcceptedDate"] = today();
    _record.write();
    if (_acceptOwner) _onAccept();
}

void RIZizuzuRever::registerAttributionEvent(const std::string& event, const std::string& value) {
    Attribution& attribution = *Main::instance().services().attribution;
    if (attribution.isSupported()) attribution.report(event, value);
}

void RIZizuzuRever::showNativeBannerAd() {
    Ads& ads = *Main::instance().services().ads;
    ads.loadBanner(false);
    ads.showBanner();
}

void RIZizuzuRever::hideNativeBannerAd() {
    Main::instance().services().ads->closeBanner();
}
