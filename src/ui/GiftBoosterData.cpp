#include "ui/GiftBoosterData.hpp"

#include "base/Fields.hpp"

std::vector<GiftBoosterData> GiftBoosterData::of(const Rewards& rewards, const std::vector<Point>& startPlaces) {
    std::vector<GiftBoosterData> gifts;
    for (const auto& [good, count] : rewards)
        gifts.push_back(
            {.bonusName = Goods::of(good).bonusName, .count = count, .startPos = startPlaces[gifts.size()]});
    return gifts;
}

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
        {{0, -75}},
        {{-240, -75}, {240, -75}},
        {{-294, -75}, {0, -275}, {294, -75}},
        {{-294, -145}, {0, -275}, {294, -145}, {0, 75}},
        {{-294, -175}, {0, -275}, {294, -175}, {-184, 115}, {184, 115}},
    };
    return POSITIONS[std::clamp(rewards, 1, int(std::size(POSITIONS))) - 1];
}
