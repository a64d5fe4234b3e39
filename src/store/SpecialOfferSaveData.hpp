#pragma once

#include "base/TimeUtils.hpp"
#include "store/SaleConfigs.hpp"

// A special offer that the player has been handed out; it counts from that moment.
struct ShowedOfferData {
    Date lastShowTime = 0;
    int groupId = -1, offerIndex = -1;

    static const Fields<ShowedOfferData>& fields();
};

// What the player has bought, oldest first, and how far they are in the offers of their group.
struct IAPSavedData {
    Date lastIAPTime = TimeUtils::NEVER;
    std::vector<std::string> boughtIAPIds;
    std::vector<double> boughtIAPPrices; // dollars
    int lastGroupId = -1, lastOfferIndex = -1;
    Date lastShowTime = TimeUtils::NEVER;
    bool isFirstShow = true; // there has never been an offer
    std::vector<ShowedOfferData> showedOffersList;

    static const Fields<IAPSavedData>& fields();
};

// What the save data keep of the special offers.
struct SpecialOfferSaveData {
    std::optional<SpecialOffersConfig> config; // the last accepted one
    IAPSavedData IAPStory;
    std::vector<SpecialOfferConfig> ordered; // as the player saw them: the payment may take days
    void order(const std::string& product, const std::optional<SpecialOfferConfig>& offer); // none: a plain pack

    static const Fields<SpecialOfferSaveData>& fields();
};
