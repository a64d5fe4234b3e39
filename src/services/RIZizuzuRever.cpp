#include "services/RIZizuzuRever.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Fields.hpp"
#include "base/TimeUtils.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "framework/DeviceUtils.hpp"
#include "platform/files/Records.hpp"
#include "platform/services/Services.hpp"
#include "screens/ScreenManager.hpp"
#include "services/Banner.hpp"
#include "ui/AlertDialog.hpp"
#include "ui/PopUpDialog.hpp"

RIZizuzuRever::RIZizuzuRever(Records& records) : _record(records.open("ovdata_" + Config::CONFIG.gameid)) {}

void RIZizuzuRever::onMake() {
    MobileData::fields().read(_saved, _record.values);
    _saved.firstlaunch = !_record.has("firstlaunch");
    startTimes();
    _record.hold([this] { return MobileData::fields().copy(_saved); });
    saveData();

    Main::instance().services().state->foregroundEvent.addListener(this, [this] {
        _saved.firstlaunch = false;
        saveData();
    });
}

void RIZizuzuRever::onDestroy() {
    _record.writeNow();
    _record.release();
}

// Where the record has none yet; one of an older version may know other things.
void RIZizuzuRever::startTimes() {
    const Date now = TimeUtils::now();
    if (_saved.firstlaunchtime <= 0) _saved.firstlaunchtime = now;
    if (_saved.firstlaunch && !_saved.lastFullscreenAdTime) _saved.lastFullscreenAdTime = now;
    if (!_saved.lastRewardedTime) _saved.lastRewardedTime = now;
}

void RIZizuzuRever::saveData() {
    _record.write();
}

bool RIZizuzuRever::saveDataNow() {
    return _record.writeNow();
}

void RIZizuzuRever::clearSavedData() {
    _record.values = nlohmann::json::object();
    _saved = {};
    _saved.levelsversion = Config::CONFIG.levelsVersion();
    startTimes();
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

bool RIZizuzuRever::showHiddenIAPs() const {
    return ExternalConfig::general && ExternalConfig::general->reviewVersion == Config::CONFIG.version;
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

bool RIZizuzuRever::ask(const Alert& alert, std::function<bool(int)> answer) {
    if (_isSystemAsking || _question) return false;
    Dialogs& dialogs = *Main::instance().services().dialogs;
    Screen* screen = app().screens().currentScreen();
    _isSystemAsking = dialogs.isSupported();
    if (_isSystemAsking) {
        dialogs.show(this, alert, [this, alert, answer](int button) {
            _isSystemAsking = false;
            if (!answer(button)) ask(alert, answer);
        });
    } else if (screen) {
        auto question = make<AlertDialog>(alert);
        question->answerEvent.addListener(this, [this, answer](AlertDialog* asked, int button) {
            _question = nullptr; // the answer may lead to the next one
            if (answer(button))
                asked->startDestroy();
            else
                _question = asked;
        });
        _question = question.get();
        screen->addDialog(std::move(question));
    }
    return bool(_question);
}

bool RIZizuzuRever::openPage(const std::string& address) {
    if (!address.empty() && Main::instance().services().browser->open(address)) return true;
    PopUpDialog::tellNotAvailable();
    return false;
}

bool RIZizuzuRever::openStoreForUpdate() {
    const std::string& id = Config::CONFIG.googleid;
    return openPage(id.empty() ? "" : "market://details?id=" + id);
}

void RIZizuzuRever::openPrivacyPolicy() {
    openPage(Config::CONFIG.policy);
}
void RIZizuzuRever::openTerms() {
    openPage(Config::CONFIG.terms);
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
