#include "friends/FbManager.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/Json.hpp"
#include "cloud/CloudManager.hpp"
#include "cloud/Locations.hpp"
#include "cloud/ParseDB.hpp"
#include "cloud/ParseLog.hpp"
#include "framework/Language.hpp"
#include "friends/AppleSignInManager.hpp"
#include "friends/FbProfilePicture.hpp"
#include "friends/FriendsManager.hpp"
#include "platform/net/Http.hpp"
#include "platform/services/GraphReply.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/ScreenManager.hpp"
#include "settings/AccountDeletionManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/InfoDialogs.hpp"

using nlohmann::json;

namespace {

SocialLogin& network() {
    return *Main::instance().services().socialLogin;
}

void showInfo(const char* textId, const char* icon) {
    if (Screen* screen = app().screens().currentScreen())
        screen->addDialog(make<OKInfoDialog>(Language::getText(textId), icon));
}

std::string readAddress(const Reply& reply) {
    const json answer = reply.ok() ? readJson(reply.body) : json();
    const json::json_pointer place("/data/url");
    return answer.is_object() && answer.contains(place) && answer[place].is_string() ? answer[place].get<std::string>()
                                                                                     : "";
}

// The game was removed from the account, or the account is gone: the network says so in words.
bool isAccountGone(const GraphReply& reply) {
    constexpr int REFUSED = 8;
    static constexpr const char* WORDS[][2] = {{"validating access token", "user has not authorized application"},
                                               {"An active access token", "about the current user"}};
    return reply.code == REFUSED && std::any_of(std::begin(WORDS), std::end(WORDS), [&](auto& words) {
               const size_t first = reply.error.find(words[0]);
               return first != std::string::npos && reply.error.find(words[1], first) != std::string::npos;
           });
}

} // namespace

void FbManager::onMake() {
    _session = make<Object>();
    network().loginEvent.addListener(this, [this](SocialLogin*, const LoginResult& result) { onLogin(result); });
}

bool FbManager::isSupported() const {
    return network().isSupported();
}

bool FbManager::canConnect() const {
    return isSupported() && !app().data().isFacebookConnected && !AppleSignInManager::isSignedIn();
}

void FbManager::announce(EventSender<FbManager> FbManager::*event) {
    Main::instance().services().state->whenActive(this, [this, event] { (this->*event).dispatch(); });
}

void FbManager::resume() {
    const AppData& data = app().data();
    if (data.facebookUserId.empty() && !data.isFacebookConnected) return;
    const auto token = network().token();
    if (!token || token->permissions.empty() || token->user != data.facebookUserId) {
        if (app().get<AccountDeletionManager>().isRequested()) return; // the account is to go, not a copy of it
        network().logOut();
        return logOutWithinGame();
    }
    checkAccount();
    if (!_profilePicture) requestProfile(); // not yet in this run
}

void FbManager::checkAccount() {
    network().request(_session.get(), "/me", {"first_name", "installed"}, [this](const GraphReply& reply) {
        if (!isAccountGone(reply)) return;
        app().get<ParseDB>().updatePlayer({{"fbActive", false}, {"fbId", ""}});
        logOutWithinFacebook();
    });
}

void FbManager::connectFacebook(const std::string& location) {
    app().snd().playSound("ClickS");
    if (!canConnect()) return;
    _isConnecting = true; // perhaps anew: not every login gets an answer
    _location = location;
    app().data().wasFbLoaded = true;
    _block = app().get<GameBlocker>().createBlock();
    if (network().isLoggedIn()) network().logOut(); // of an earlier time: the game has forgotten the account
    network().logIn({"public_profile", "user_friends"});
}

void FbManager::onLogin(const LoginResult& result) {
    if (!std::exchange(_isConnecting, false)) return;
    _block.reset();
    const auto token = network().token();
    if (result.outcome != Outcome::done || !token) return onFailed();
    AppData& data = app().data();
    data.isFacebookConnected = true;
    data.facebookUserId = token->user;
    data.write();
    requestProfile();
    const Screen* screen = app().screens().currentScreen();
    if (screen && screen->name() != ScreenNames::LEVEL_PACK) showFBLoginSuccessDialog(); // the map starts anew before
    announce(&FbManager::facebookConnectedEvent);
}

void FbManager::onFailed() {
    if (network().isLoggedIn()) network().logOut();
    app().data().write();
    showInfo("connect_facebook_desc_2", "facebPopupIconMc");
}

void FbManager::requestProfile() {
    app().get<CloudManager>().fbConnected();
    app().get<FriendsManager>().requestFriendsDataFromFacebook();
    requestProfilePicture();
}

void FbManager::requestProfilePicture() {
    const auto show = [this](const TextureRef& face) {
        if (face) _profilePicture = face;
        profilePictureLoadedEvent.dispatch();
    };
    const std::string address = Config::CONFIG.graph + "/v12.0/" + app().data().facebookUserId + "/picture?";
    Main::instance().http().get(_session.get(), address + "redirect=0&type=large", [=, this](const Reply& reply) {
        std::string picture = readAddress(reply);
        const auto token = network().token();
        // The player's token: nobody else may see this address.
        if (picture.empty()) picture = address + "type=small&access_token=" + (token ? token->text : "");
        FbProfilePicture::load(_session.get(), picture, show);
    });
}

void FbManager::logOut() {
    if (!network().isLoggedIn()) return;
    network().logOut();
    logOutWithinGame();
}

void FbManager::saveAndLogOut() {
    _block = app().get<GameBlocker>().createBlock();
    app().get<CloudManager>().syncDiamonds(this, [this](bool hasArrived) {
        _block.reset();
        hasArrived ? logOut() : showInfo("no_internet", "facebPopupIconMc");
    });
}

void FbManager::logOutWithinGame() {
    const std::string account = app().data().facebookUserId;
    logOutWithinFacebook();
    app().get<CloudManager>().disconnectFb(account);
}

void FbManager::logOutWithinFacebook() {
    _session = make<Object>();
    _profilePicture = nullptr;
    app().get<FriendsManager>().clearFriends();
    AppData& data = app().data();
    data.isFacebookConnected = false;
    data.facebookUserId.clear();
    data.write();
    announce(&FbManager::facebookLogoutEvent);
}

bool FbManager::canShare() const {
    return !Config::CONFIG.promoClicks.empty() && Main::instance().services().share->isSupported();
}

void FbManager::postToFacebookWall() {
    app().snd().playSound("ClickS");
    const std::string page = Config::CONFIG.promoClicks + "/" + Config::CONFIG.googleid + "?pid=FacebookShare";
    Main::instance().services().share->link(this, page, [](Outcome) {});
}

bool FbManager::isRewardDue() const {
    return app().data().isFacebookConnected && !app().data().wasFBConnected;
}

void FbManager::showFBLoginSuccessDialog() {
    if (!isRewardDue()) return showInfo("connect_facebook_desc", "facebPopupIcon2Mc");
    app().data().wasFBConnected = true;
    ParseLog::fbUser(_location);
    app().bonusesBank().grant({REWARD}, {Economy::GOT, Locations::getLocation()});
    ParseLog::freeBonus("diamond", REWARD.count, "fbReward");
    app().screens().currentScreen()->addDialog(make<BatchDialog>(REWARD, Language::getText("free_bonus_desc_2")));
}

void FbManager::showFBSuccessLogOutHandler() {
    showInfo("facebook_logout_desc", "facebPopupIconMc");
}
