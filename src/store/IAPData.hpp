#pragma once

// A sale that the player is offered just now, ready to be shown.

#include "base/TimeUtils.hpp"
#include "store/SaleConfigs.hpp"

struct IAPData {
    enum SaleType { SALE_STARTER, SALE_SPECIAL_OFFER, SALE_AWESOME };
    enum PackType { GREEN = 1, PURPLE, ORANGE }; // its look

    SaleType saleType = SALE_AWESOME;
    std::string product; // of the store
    PackType packType = GREEN;
    Rewards contents;
    int discount = 0;               // percent
    std::string priceNew, priceOld; // old empty: it isn't shown
    Date end = 0;
    std::string text;                        // in lines; empty: none
    std::optional<SpecialOfferConfig> offer; // that it shows, though the makers may change it by now

    Date timeLeft() const { return end - TimeUtils::now(); }
    std::string saving() const { return "-" + std::to_string(discount) + "%"; }
};
