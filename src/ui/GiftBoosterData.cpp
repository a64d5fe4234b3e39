#include "ui/GiftBoosterData.hpp"

#include "base/Fields.hpp"
#include "framework/Language.hpp"
#include "player/BonusesBank.hpp"

static_assert(GiftBoosterData::BOMBS + 1 == BonusesBank::Bomb1Id);
static_assert(GiftBoosterData::MITTENS + 1 == BonusesBank::MittenId);

GiftBoosterData GiftBoosterData::parseFromObject(const nlohmann::json& object) {
    GiftBoosterData gift{.bonusName = "", .count = -1};
    if (!object.is_object()) return gift;
    if (const auto name = object.find("bonusName"); name != object.end()) Stored::read(*name, gift.bonusName);
    if (const auto count = object.find("count"); count != object.end()) Stored::read(*count, gift.count);
    return gift;
}

int GiftBoosterData::getProductIndex(const std::string& product) {
    for (size_t i = 0; i < std::size(PRODUCTS); ++i)
        if (product == PRODUCTS[i].key) return int(i);
    return -1;
}

std::string GiftBoosterData::getProductLocalizedName(const std::string& product) {
    const int index = getProductIndex(product);
    return index < 0 ? " ERROR Can't find product" : Language::getText(PRODUCTS[index].textId);
}

int GiftBoosterData::getProductCount(const GiftBoosterData& gift, const std::string& product) {
    const int index = getProductIndex(product);
    return index < 0 ? 0 : gift.productCounts[index];
}

const char* GiftBoosterData::getPicture(const std::string& bonusName) {
    for (const ProductInfo& product : PRODUCTS)
        if (bonusName == product.bonusName) return product.picture;
    return PRODUCTS[BOMBS].picture;
}

int GiftBoosterData::getBooster(const std::string& bonusName) {
    for (int i = BOMBS; i <= MITTENS; ++i)
        if (bonusName == PRODUCTS[i].bonusName) return i + 1;
    return 0;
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
