#include "services/PrivacyManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/Offered.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/Parse.hpp"
#include "cloud/ParseDB.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "services/AdManager.hpp"
#include "services/PrivacyTexts.hpp"
#include "services/RIZizuzuRever.hpp"
#include "settings/AccountDeletionManager.hpp"

#include <ctime>
#include <nlohmann/json.hpp>

namespace {

RIZizuzuRever& layer() {
    return app().get<RIZizuzuRever>();
}

const PrivacyTexts& texts() {
    const std::vector<std::string>& languages = Main::instance().services().device.languages;
    for (const PrivacyTexts& texts : PRIVACY_TEXTS)
        if (!languages.empty() && languages[0].starts_with(texts.language)) return texts;
    return PRIVACY_TEXTS[0];
}

int today() { // 20260401, in universal time
    const std::time_t seconds = TimeUtils::now() / 1000;
    std::tm t{};
    gmtime_r(&seconds, &t);
    return (t.tm_year + 1900) * 10000 + (t.tm_mon + 1) * 100 + t.tm_mday;
}

} // namespace

bool PrivacyManager::isPolicyAccepted() const {
    return layer().isPPAccepted() || !Offered::policy();
}

bool PrivacyManager::isInsideGDPR() const {
    const AppData& data = app().data();
    return data.PRIVACY_wasCheckedForGDPRRegion && data.PRIVACY_isUserInsideGDPRRegion;
}

bool PrivacyManager::ask() {
    if (app().get<AccountDeletionManager>().accountDeleted()) return false;
    const MobileData& saved = layer().saved();
    if (!saved.pptosAccepted) return Offered::policy() && askForPolicy();
    if (saved.ppAcceptedDate < saved.ppDate) return tellOfNewPolicy();
    return isInsideGDPR() && !saved.personalizedAdsConsent && askForConsent();
}

bool PrivacyManager::askForPolicy() {
    const auto& [title, message, confirm] = texts().accept;
    return layer().ask({title, message, {confirm, texts().terms, texts().policy}}, [this](int button) {
        if (button == 2) layer().openTerms();
        if (button == 3) layer().openPrivacyPolicy();
        if (button != 1) return false; // reading comes first
        acceptPolicy(today());
        app().get<CloudManager>().sync(true);
        checkGDPR();
        acceptedPPEvent.dispatch();
        return true;
    });
}

bool PrivacyManager::tellOfNewPolicy() {
    const auto& [title, message, ok] = texts().updated;
    return layer().ask({title, message, {texts().policy, ok}, {2}}, [this](int button) {
        if (button == 1) layer().openPrivacyPolicy();
        acceptPolicy(layer().saved().ppDate);
        return true;
    });
}

bool PrivacyManager::askForConsent() {
    const auto& [title, message, lessRelevant, personalized] = texts().ads;
    return layer().ask({title, message, {texts().policy, lessRelevant, personalized}, {2, 3}}, [this](int button) {
        if (button > 1) {
            setConsent(button == 3);
            return true;
        }
        layer().openPrivacyPolicy();
        if (!layer().saved().personalizedAdsConsent) app().get<ParseDB>().sendConsent(false); // as long as it's open
        return false;
    });
}

void PrivacyManager::acceptPolicy(int date) {
    layer().saved().pptosAccepted = true;
    layer().saved().ppAcceptedDate = date;
    layer().saveData();
}

void PrivacyManager::setConsent(bool isPersonalized) {
    std::optional<bool>& consent = layer().saved().personalizedAdsConsent;
    if (consent == isPersonalized) return;
    consent = isPersonalized;
    layer().saveData();
    app().get<AdManager>().setConsent(isPersonalized);
    app().get<ParseDB>().sendConsent(isPersonalized);
}

void PrivacyManager::checkGDPR() {
    if (app().data().PRIVACY_wasCheckedForGDPRRegion) return;
    const auto read = [](const nlohmann::json& reply) {
        const auto result = reply.find("result");
        return result == reply.end() || result->is_null() ? std::any() : std::any(*result != false);
    };
    const auto then = [this](const std::any& isInside) {
        if (!isInside.has_value()) return;
        app().data().PRIVACY_wasCheckedForGDPRRegion = true;
        app().data().PRIVACY_isUserInsideGDPRRegion = std::any_cast<bool>(isInside);
        app().data().write();
        app().get<ParseDB>().updatePlayer(nlohmann::json::object());
        checkedGDPREvent.dispatch();
    };
    Parse::Code(this, "isGDPR", {}, {read, then});
}

void PrivacyManager::showPrivacyOptionsToUser() {
    if (!isInsideGDPR()) return layer().openPrivacyPolicy();
    const auto& [title, message, read, change] = texts().settings;
    layer().ask({title, message, {read, change}, {1, 2}}, [this](int button) {
        if (button == 1) layer().openPrivacyPolicy();
        if (button == 2) askForConsent();
        return true;
    });
}
