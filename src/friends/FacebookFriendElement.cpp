#include "friends/FacebookFriendElement.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "friends/FbProfilePicture.hpp"
#include "friends/FriendsManager.hpp"
#include "player/AppData.hpp"

using Language::getText;

FacebookFriendElement::FacebookFriendElement(int number, const FriendData& who, bool isYou) {
    constexpr double PICTURE_SIZE = 116;
    constexpr Point PICTURE{87, 33};
    constexpr std::uint32_t DARK = 0x904502, LIGHT = 0xc9a382;
    constexpr size_t LETTERS = 17;

    addChild(ImageUtil::createStaticMovie("leaderboard_box_bgMc", app().uiLib()));
    addChild(FbProfilePicture::create(who.picture, PICTURE_SIZE, !isYou))
        ->setPosition(PICTURE * DeviceAdapt::multiply());
    const auto write = [this](const std::string& text, Point place, const TextStyle& style) {
        addChild(TextUtil::createTxt(text, place, style));
    };
    write(std::to_string(number), {44, 90}, {.size = 52, .color = DARK, .maxWidth = 56, .vertical = "center"});
    write(getText("level_in_game") + std::to_string(who.maxDoneLevel), {230, 30},
          {.size = 54, .color = LIGHT, .horizontal = "left"});
    write(TextUtil::getCutText(who.name, LETTERS), {230, 84},
          {.size = 64, .color = DARK, .maxWidth = 500, .horizontal = "left", .checkGlyphs = true});
    if (!isYou && !std::ranges::count(app().data().seenFriends, who.id)) markAsNew();
}

void FacebookFriendElement::markAsNew() {
    addChild(ImageUtil::createStaticMovie("sale_icon_bg", app().uiLib(), Point{574, 0}));
    addChild(
        TextUtil::createTxt(getText("new_friend"), {660, 30}, {.size = 38, .maxWidth = 140, .vertical = "center"}));
}
