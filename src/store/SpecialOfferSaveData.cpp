#include "store/SpecialOfferSaveData.hpp"

#include "base/Fields.hpp"

const Fields<ShowedOfferData>& ShowedOfferData::fields() {
    using R = ShowedOfferData;
    static const Fields<R> fields = Fields<R>()
                                        .add("lastShowTime", &R::lastShowTime)
                                        .both("groupId", &R::groupId, -1)
                                        .both("offerIndex", &R::offerIndex, -1);
    return fields;
}

const Fields<IAPSavedData>& IAPSavedData::fields() {
    using R = IAPSavedData;
    static const Fields<R> fields = Fields<R>()
                                        .both("lastIAPTime", &R::lastIAPTime, TimeUtils::NEVER)
                                        .add("boughtIAPIds", &R::boughtIAPIds)
                                        .add("boughtIAPPrices", &R::boughtIAPPrices)
                                        .both("lastGroupId", &R::lastGroupId, -1)
                                        .both("lastOfferIndex", &R::lastOfferIndex, -1)
                                        .both("lastShowTime", &R::lastShowTime, TimeUtils::NEVER)
                                        .both("isFirstShow", &R::isFirstShow, true)
                                        .add("showedOffersList", &R::showedOffersList);
    return fields;
}

const Fields<SpecialOfferSaveData>& SpecialOfferSaveData::fields() {
    using R = SpecialOfferSaveData;
    static const Fields<R> fields =
        Fields<R>().add("config", &R::config).add("IAPStory", &R::IAPStory).add("ordered", &R::ordered);
    return fields;
}

void SpecialOfferSaveData::order(const std::string& product, const std::optional<SpecialOfferConfig>& offer) {
    std::erase_if(ordered, [&](auto& earlier) { return earlier.product == product; });
    if (offer) ordered.emplace_back(*offer).product = product;
}
