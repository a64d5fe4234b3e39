#include "services/CrossPromotion.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "base/TimeUtils.hpp"
#include "cloud/ExternalConfig.hpp"
#include "cloud/Parse.hpp"
#include "framework/DeviceInfo.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/files/Files.hpp"
#include "platform/files/Records.hpp"
#include "platform/net/Http.hpp"
#include "services/RIZizuzuRever.hpp"

#include <chrono>

namespace {

constexpr Date KEPT = 7LL * TimeUtils::DAY;

// What comes from outside becomes a part of file names and addresses.
bool isPlain(const std::string& name, const char* others = "") {
    static const std::string ALLOWED = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789_-";
    return !name.empty() && name.find_first_not_of(ALLOWED + others) == std::string::npos;
}

std::string iconFile(const std::string& code) {
    return "promo_" + code + ".png";
}
std::string screenFile(const std::string& code) {
    return "promo_" + code + "_fs.png";
}

std::chrono::file_clock::time_point fileTime(Date date) {
    return std::chrono::file_clock::from_sys(
        std::chrono::sys_time<std::chrono::milliseconds>(std::chrono::milliseconds(date)));
}

std::string linkTo(const std::string& address, const std::string& storeId) {
    const std::string& game = Config::CONFIG.gameid;
    return address + "/" + storeId + "?pid=af_cross_promotion&af_siteid=" + game + "&c=" + game;
}

} // namespace

void CrossPromotion::load() {
    using Names = std::vector<std::string>;
    const GeneralConfig config = ExternalConfig::general.value_or(GeneralConfig());
    const Names codes = config.promoGames.value_or(Names()), ids = config.promoIDs.value_or(Names());
    _games.clear();
    for (size_t i = 0; i < std::min(codes.size(), ids.size()); ++i)
        if (isPlain(codes[i]) && isPlain(ids[i], ".")) _games.push_back({codes[i], ids[i]});

    std::erase_if(_pictures, [](auto& picture) { return !picture.second; });
    const Stage& stage = Main::instance().stage();
    const std::string shape = std::string(DeviceInfo::isPhone() ? "_phone" : "_tablet") +
                              (stage.screenWidth() < stage.screenHeight() ? "_portrait" : "_landscape") + ".jpg";
    for (const Game& game : _games) fetch(screenFile(game.code), game.code + shape);
    for (const Game& game : _games) fetch(iconFile(game.code), game.code + ".png");
}

void CrossPromotion::fetch(const std::string& file, const std::string& address) {
    if (!_pictures.try_emplace(file).second) return;
    const auto path = Main::instance().records().folder() / file;
    std::error_code error;
    const auto written = std::filesystem::last_write_time(path, error);
    if (!error && written > fileTime(TimeUtils::now() - KEPT) && take(file, Files::read(path))) return;
    Main::instance().http().get(this, Parse::staticsAddress() + "/" + address, [=, this](const Reply& reply) {
        if (!reply.ok() || !take(file, reply.body)) return;
        Files::write(path, reply.body);
        std::filesystem::last_write_time(path, fileTime(TimeUtils::now()));
    });
}

bool CrossPromotion::take(const std::string& file, const std::string& content) {
    try {
        const Pixels pixels = decodePicture(content);
        const auto decode = [content] { return decodePicture(content); };
        auto page = std::make_shared<TexturePage>(pixels.width, pixels.height, decode);
        page->upload(pixels);
        _pictures[file] = Texture::whole(std::move(page));
        return true;
    } catch (const std::exception&) { // no picture: the game can do without it
        return false;
    }
}

TextureRef CrossPromotion::getPromoImage() {
    if (_games.empty()) return nullptr;
    const size_t first = size_t(MathUtils::random().below(int(_games.size())));
    for (size_t i = 0; i < _games.size(); ++i) { // the next one that has an icon
        _current = _games[(first + i) % _games.size()];
        if (_pictures[iconFile(_current.code)]) break;
    }
    return show(iconFile(_current.code));
}

TextureRef CrossPromotion::getPromoInterstitial() {
    return _games.empty() || _current.code.empty() ? nullptr : show(screenFile(_current.code));
}

TextureRef CrossPromotion::show(const std::string& file) {
    const std::string& address = Config::CONFIG.promoImpressions;
    if (!address.empty()) Main::instance().http().get(this, linkTo(address, _current.id), [](const Reply&) {});
    return _pictures[file];
}

void CrossPromotion::openPromoGame() {
    if (_current.id.empty()) return;
    const std::string& address = Config::CONFIG.promoClicks;
    app().get<RIZizuzuRever>().openPage(address.empty() ? "market://details?id=" + _current.id
                                                        : linkTo(address, _current.id));
}
