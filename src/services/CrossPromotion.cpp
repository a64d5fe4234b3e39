#include "services/CrossPromotion.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "base/TimeUtils.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "framework/DeviceInfo.hpp"
#include "platform/files/Records.hpp"
#include "platform/net/Http.hpp"
#include "services/RIZizuzuRever.hpp"
#include "services/ServerPictures.hpp"

namespace {

constexpr Date KEPT = 7LL * TimeUtils::DAY;

std::string iconFile(const std::string& code) {
    return "promo_" + code + ".png";
}
std::string screenFile(const std::string& code) {
    return "promo_" + code + "_fs.png";
}

std::string linkTo(const std::string& address, const std::string& storeId) {
    const std::string& game = Config::CONFIG.gameid;
    return address + "/" + storeId + "?pid=af_cross_promotion&af_siteid=" + game + "&c=" + game;
}

} // namespace

void CrossPromotion::onMake() {
    _pictures = make<ServerPictures>(Main::instance().records().folder());
}

void CrossPromotion::load() {
    using Names = std::vector<std::string>;
    const GeneralConfig config = ExternalConfig::general.value_or(GeneralConfig());
    const Names codes = config.promoGames.value_or(Names()), ids = config.promoIDs.value_or(Names());
    _games.clear();
    for (size_t i = 0; i < std::min(codes.size(), ids.size()); ++i)
        if (ServerPictures::isPlain(codes[i]) && ServerPictures::isPlain(ids[i], "."))
            _games.push_back({codes[i], ids[i]});

    const Stage& stage = Main::instance().stage();
    const std::string shape = std::string(DeviceInfo::isPhone() ? "_phone" : "_tablet") +
                              (stage.screenWidth() < stage.screenHeight() ? "_portrait" : "_landscape") + ".jpg";
    const auto load = [this](const std::string& file, const std::string& name) {
        _pictures->load(file, Parse::staticsAddress() + "/" + name, TimeUtils::now() - KEPT);
    };
    for (const Game& game : _games) load(screenFile(game.code), game.code + shape);
    for (const Game& game : _games) load(iconFile(game.code), game.code + ".png");
}

TextureRef CrossPromotion::getPromoImage() {
    if (_games.empty()) return nullptr;
    const size_t first = size_t(MathUtils::random().below(int(_games.size())));
    for (size_t i = 0; i < _games.size(); ++i) { // the next one that has an icon
        _current = _games[(first + i) % _games.size()];
        if (_pictures->find(iconFile(_current.code))) break;
    }
    return show(iconFile(_current.code));
}

TextureRef CrossPromotion::getPromoInterstitial() {
    return _games.empty() || _current.code.empty() ? nullptr : show(screenFile(_current.code));
}

TextureRef CrossPromotion::show(const std::string& file) {
    const std::string& address = Config::CONFIG.promoImpressions;
    if (!address.empty()) Main::instance().http().get(this, linkTo(address, _current.id), [](const Reply&) {});
    return _pictures->find(file);
}

void CrossPromotion::openPromoGame() {
    if (_current.id.empty()) return;
    const std::string& address = Config::CONFIG.promoClicks;
    app().get<RIZizuzuRever>().openPage(address.empty() ? "market://details?id=" + _current.id
                                                        : linkTo(address, _current.id));
}
