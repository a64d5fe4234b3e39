#include "ui/GiftBoosterData.hpp"

#include "base/Fields.hpp"
#include "player/Goods.hpp"

GiftBoosterData GiftBoosterData::parseFromObject(const nlohmann::json& object) {
    GiftBoosterData gift{.bonusName = "", .count = -1};
    if (!object.is_object()) return gift;
    if (const auto name = object.find("bonusName"); name != object.end()) Stored::read(*name, gift.bonusName);
    if (const auto count = object.find("count"); count != object.end()) Stored::read(*count, gift.count);
    return gift;
}

const char* GiftBoosterData::getPicture(const std::string& bonusName) {
    const Good* good = Goods::find(&Good::bonusName, bonusName);
    return (good ? *good : Goods::of(Bomb1Id)).picture;
}

const std::vector<Point>& GiftBoosterData::boosterIconPos(int rewards) {
    static const std::vector<Point> POSITIONS[] = {
        {{0, 0}},
        {{-240, -32}, {240, -32}},
        {{-240, -32}, {-8, -492}, {240, -32}},
        {{-430, -196}, {-16, -514}, {438, -74}, {34, 262}},
        {{-430, -196}, {-16, -514}, {438, -74}, {34, 300}, {-16, -74}},
    };
    return POSITIONS[std::clamp(rewards, 1, int(std::size(POSITIONS))) - 1];
}
