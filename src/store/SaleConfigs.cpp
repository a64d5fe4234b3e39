#include "store/SaleConfigs.hpp"

#include "base/Fields.hpp"

const Fields<DealConfig>& DealConfig::fields() {
    using R = DealConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("product", &R::product)
                                        .date("start", &R::start)
                                        .date("end", &R::end)
                                        .both("allusers", &R::allusers, true)
                                        .add("discount", &R::discount)
                                        .add("level", &R::level)
                                        .add("newprice", &R::newprice)
                                        .add("oldprice", &R::oldprice)
                                        .add("text", &R::text)
                                        .add("text1", &R::text1)
                                        .add("text2", &R::text2);
    return fields;
}

const Fields<PushSaleConfig>& PushSaleConfig::fields() {
    using R = PushSaleConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("product", &R::product)
                                        .add("start", &R::start)
                                        .add("duration", &R::duration)
                                        .both("repeat", &R::repeat, -1)
                                        .add("level", &R::level);
    return fields;
}

const Fields<StarterPackConfig>& StarterPackConfig::fields() {
    static const Fields<StarterPackConfig> fields =
        Fields<StarterPackConfig>::ofConfig().add("iappush", &StarterPackConfig::iappush);
    return fields;
}

const Fields<SpecialOfferConfig>& SpecialOfferConfig::fields() {
    using R = SpecialOfferConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("product", &R::product)
                                        .add("price", &R::price)
                                        .add("discount", &R::discount)
                                        .add("packType", &R::packType)
                                        .add("diamond", &R::diamond)
                                        .add("area", &R::area)
                                        .add("cross", &R::cross)
                                        .add("color", &R::color)
                                        .add("mitten", &R::mitten);
    return fields;
}

Rewards SpecialOfferConfig::contents() const {
    Rewards all{{DiamondId, diamond}, {Bomb1Id, area}, {Bomb2Id, cross}, {Bomb3Id, color}, {MittenId, mitten}};
    std::erase_if(all, [](const Reward& reward) { return reward.count <= 0; });
    return all;
}

const SpecialOfferConfig* SpecialOffersConfig::find(const std::string& product) const {
    const SpecialOfferConfig* found = nullptr;
    for (const SpecialGroup& group : groups)
        for (const SpecialOfferConfig& offer : group.offers)
            if (offer.product == product) found = &offer;
    return found;
}

const Fields<SpecialGroup>& SpecialGroup::fields() {
    using R = SpecialGroup;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("name", &R::name)
                                        .add("id", &R::id)
                                        .add("from", &R::from)
                                        .add("to", &R::to)
                                        .add("offers", &R::offers);
    return fields;
}

const Fields<SpecialOffersConfig>& SpecialOffersConfig::fields() {
    using R = SpecialOffersConfig;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("offerDuration", &R::offerDuration)
                                        .add("delay", &R::delay)
                                        .add("hoursFromLastBuy", &R::hoursFromLastBuy)
                                        .add("fromLevel", &R::fromLevel)
                                        .add("groups", &R::groups);
    return fields;
}
