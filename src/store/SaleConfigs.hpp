#pragma once

// The sales that the makers announce from afar.

#include "player/Goods.hpp"

#include <optional>
#include <string>
#include <vector>

template <class R> class Fields;

// The deal of the moment.
struct DealConfig {
    std::string product;
    std::string start, end; // dates
    bool allusers = true;   // also those who have bought something before
    double discount = 0;    // percent
    int level = 0;          // from which on it shows
    std::string newprice, oldprice;
    std::string text, text1, text2; // text stands in for a missing text1

    static const Fields<DealConfig>& fields();
};

// A starter pack, some days after the first launch.
struct PushSaleConfig {
    std::string product;
    double start = 0, duration = 0; // days
    double repeat = -1;             // days; below 0: never
    int level = 0;

    static const Fields<PushSaleConfig>& fields();
};

struct StarterPackConfig {
    std::vector<PushSaleConfig> iappush;

    static const Fields<StarterPackConfig>& fields();
};

struct SpecialOfferConfig {
    std::string product;
    double price = 0, discount = 0;
    std::string packType;                                        // its colours
    int diamond = 0, area = 0, cross = 0, color = 0, mitten = 0; // what is in it
    Rewards contents() const;

    static const Fields<SpecialOfferConfig>& fields();
};

// Offers for players who have paid so much.
struct SpecialGroup {
    std::string name;
    int id = 0;
    double from = 0, to = 0; // dollars, both ends included
    std::vector<SpecialOfferConfig> offers;

    static const Fields<SpecialGroup>& fields();
};

struct SpecialOffersConfig {
    std::optional<double> offerDuration, delay, hoursFromLastBuy; // hours
    std::optional<int> fromLevel;
    std::vector<SpecialGroup> groups;
    const SpecialOfferConfig* find(const std::string& product) const; // the last one of that product, or null

    bool isComplete() const {
        return offerDuration && delay && hoursFromLastBuy && fromLevel;
    } // else it counts as none
    static const Fields<SpecialOffersConfig>& fields();
};
