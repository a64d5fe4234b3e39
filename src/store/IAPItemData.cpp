#include "store/IAPItemData.hpp"

#include "app/Application.hpp"
#include "events/SafeEventManager.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "store/OVPurchases.hpp"
#include "store/SpecialOfferSaveData.hpp"

#include <algorithm>
#include <cstdio>
#include <cstring>

namespace {

constexpr const char* SALE = "_sale";

const SpecialOfferConfig* findOffer(const IAPItemData& item) {
    const auto& offers = app().data().specialOffers;
    const auto ordered = std::ranges::find(offers.ordered, item.id, &SpecialOfferConfig::product);
    if (ordered != offers.ordered.end()) return &*ordered;
    return offers.config && item.contents.empty() ? offers.config->find(item.id) : nullptr;
}

Rewards pack(int diamonds, int bombs = 0, int crossBombs = 0, int colorBombs = 0, int mittens = 0) {
    return {{DiamondId, diamonds}, {Bomb1Id, bombs}, {Bomb2Id, crossBombs}, {Bomb3Id, colorBombs}, {MittenId, mittens}};
}

} // namespace

// Those without contents belong to offers that bring their own.
const std::vector<IAPItemData>& IAPItemData::all() {
    using D = AppData;
    static const std::vector<IAPItemData> products{
        {"fv_pack1", 1.99, 11, pack(20)},
        {"fv_pack2", 4.99, 12, pack(55)},
        {"fv_pack3", 9.99, 13, pack(115)},
        {"fv_pack4", 19.99, 14, pack(240)},
        {"fv_pack5", 39.99, 15, pack(500)},
        {"fv_magic_pack", 3.99, 41, pack(40, 3, 2, 1, 3), "magic_pack", &D::boughtMagicPack},
        {"fv_brilliant_pack", 14.99, 42, pack(180, 5, 4, 3, 4), "brilliant_pack", &D::boughtBrilliantPack},
        {"fv_vip_pack", 49.99, 43, pack(700, 12, 10, 8, 12), "vip_pack", &D::boughtVIPPack},
        {SafeEventManager::SAFE_IAP_ID, 9.99, 51},
        {"fv_pack2_storysale_paid", 11.99, 61, pack(120, 4, 4, 4, 4), "", nullptr, Economy::STORY_PACK + 4},
        {"fv_pack3_storysale_paid", 15.99, 62, pack(200, 6, 6, 6, 6), "", nullptr, Economy::STORY_PACK + 5},
        {"fv_pack2_storysale_not_paid", 1.99, 63, pack(30, 1, 1, 1, 1), "", nullptr, Economy::STORY_PACK + 1},
        {"fv_pack3_storysale_not_paid", 3.99, 64, pack(70, 3, 3, 3, 3), "", nullptr, Economy::STORY_PACK + 2},
        {"fv_newstarter_1", 2.99, 65, pack(110, 3, 3, 3)},
        {"fv_newstarter_2", 4.99, 66, pack(300)},
        {"fv_newstarter_3", 1.99, 67, pack(50, 15)},
        {"fv_specialoffer_1", 0, 70},
        {"fv_specialoffer_2", 0, 71},
        {"fv_specialoffer_3", 0, 72},
        {"fv_specialoffer_4", 0, 73},
        {"fv_specialoffer_5", 0, 74},
        {"fv_specialoffer_6", 0, 75},
        {"fv_specialoffer_7", 0, 76},
        {"fv_specialoffer_8", 0, 77},
    };
    return products;
}

const IAPItemData* IAPItemData::getDataByProduct(const std::string& id) {
    const auto it = std::ranges::find(all(), id, &IAPItemData::id);
    return it == all().end() ? nullptr : &*it;
}

std::vector<std::string> IAPItemData::iapids() {
    std::vector<std::string> ids;
    for (const IAPItemData& product : all()) ids.push_back(product.id);
    for (int i = 1; i <= 5; ++i) ids.push_back("fv_pack" + std::to_string(i) + "_sale"); // the same for less
    return ids;
}

std::string IAPItemData::withoutSale(const std::string& product) {
    const size_t at = product.find(SALE);
    return product.substr(0, at) + (at == std::string::npos ? "" : product.substr(at + std::strlen(SALE)));
}

Rewards IAPItemData::getContents() const {
    if (id == SafeEventManager::SAFE_IAP_ID) // a new install knows nothing of what was in it
        return {{DiamondId, std::max(app().data().diamondsInSafe(), SafeEventManager::MIDDLE_DIAMONDS_IN_SAFE)}};
    const SpecialOfferConfig* offer = findOffer(*this);
    return offer ? offer->contents() : contents;
}

double IAPItemData::getPrice() const {
    const SpecialOfferConfig* offer = findOffer(*this);
    return offer ? offer->price : price;
}

std::string IAPItemData::formattedPrice() const {
    const std::string told = app().get<OVPurchases>().getFormattedProductPrice(id);
    if (!told.empty()) return told;
    char text[32];
    std::snprintf(text, sizeof text, "$%.2f", price);
    return text;
}
