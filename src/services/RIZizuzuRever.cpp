#include "services/RIZizuzuRever.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "base/TimeUtils.hpp"
#include "cloud/Parse.hpp"
#include "framework/DeviceUtils.hpp"
#include "platform/files/Records.hpp"
#include "platform/services/Services.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "services/PolicyTexts.hpp"
#include "ui/AlertDialog.hpp"
#include "ui/PopUpDialog.hpp"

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

void RIZizuzuRever::onMake() {
    const bool isNew = !_record.has("firstlaunch");
    MobileData::fields().read(_saved, _record.values);
    if (isNew) startAnew();
    _saved.firstlaunch = isNew;
    if (_saved.firstlaunchtime <= 0) _saved.firstlaunchtime = TimeUtils::now();
    if (!_saved.lastRewardedTime) _saved.lastRewardedTime = TimeUtils::now();
    if (!_saved.levelsversion) _saved.levelsversion = Config::CONFIG.version * 10;
    _record.refresh = [this] { MobileData::fields().write(_saved, _record.values); };
    saveData();

    Main::instance().services().state->foregroundEvent.addListener(this, [this] {
        _saved.firstlaunch = false;
        saveData();
    });
}

void RIZizuzuRever::onDestroy() {
    _record.writeNow();
    _record.refresh = nullptr;
}

void RIZizuzuRever::startAnew() {
    _saved = {.firstlaunchtime = TimeUtils::now(),
              .lastFullscreenAdTime = TimeUtils::now(),
              .lastRewardedTime = TimeUtils::now(),
              .levelsversion = Config::CONFIG.version * 10};
}

void RIZizuzuRever::saveData() {
    _record.write();
}

bool RIZizuzuRever::saveDataNow() {
    return _record.writeNow();
}

void RIZizuzuRever::clearSavedData() {
    _record.values = nlohmann::json::object();
    startAnew();
    saveData();
}

void RIZizuzuRever::setRemoteConfig(const std::optional<GeneralConfig>& config) {
    if (!config) return;
    if (config->fsAds && !Config::CONFIG.paid) _saved.fsadstrategy = config->fsAds;
    _saved.iapsaledata = config->iapsale;
    _saved.iappushdata = config->iappush;
    if (config->ppDate) _saved.ppDate = config->ppDate;
    saveData();
    if (config->bannerAds != 0 || !DeviceUtils::isBanner) return;
    Banner::hide();
    if (Screen* screen = app().screens().currentScreen()) screen->updateButtonsPos();
}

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
    return _saved.pptosAccepted;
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
        if (page.empty() || !Main::instance().services().browser->open(page)) PopUpDialog::tellNotAvailable();
        if (_isSystemAsking) ask();
        return;
    }
    _isSystemAsking = false;
    if (_question) _question->startDestroy();
    _saved.pptosAccepted = true;
    _saved.ppAcceptedDate = today();
    saveData();
    if (_acceptOwner) _onAccept();
}

const DealConfig* RIZizuzuRever::getIAPDealData() const {
    if (!_saved.iapsaledata) return nullptr;
    const DealConfig& deal = *_saved.iapsaledata;
    const std::optional<Date> start = TimeUtils::fromIso(deal.start), end = TimeUtils::fromIso(deal.end);
    const bool isOn = start && end && *start < TimeUtils::now() && TimeUtils::now() < *end;
    return isOn && (deal.allusers || !_saved.payinguser) ? &deal : nullptr;
}

void RIZizuzuRever::registerAttributionEvent(const std::string& event, const std::string& value) {
    Attribution& attribution = *Main::instance().services().attribution;
    if (attribution.isSupported()) attribution.report(event, value);
}

void RIZizuzuRever::showAlert(const std::string& message, const std::string& title) {
    const Services& services = Main::instance().services();
    if (services.dialogs->isSupported()) {
        services.dialogs->show(this, {title, message}, [](int) {});
    } else if (Screen* screen = app().screens().currentScreen()) {
        auto alert = make<AlertDialog>(Alert{title, message});
        alert->answerEvent.addListener(alert.get(), [](AlertDialog* answered) { answered->startDestroy(); });
        screen->addDialog(std::move(alert));
    }
}
