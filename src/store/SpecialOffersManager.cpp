#include "store/SpecialOffersManager.hpp"

#include "app/Application.hpp"
#include "app/Offered.hpp"
#include "framework/Language.hpp"
#include "player/AppData.hpp"
#include "services/AdManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "store/IAPItemData.hpp"
#include "store/OVPurchases.hpp"
#include "store/PurchaseManager.hpp"
#include "store/SpecialOfferSaveData.hpp"

#include <algorithm>
#include <cmath>
#include <numeric>

using TimeUtils::DAY, TimeUtils::HOUR;

namespace {

constexpr int BETWEEN_DIALOGS = 12 * HOUR;
constexpr double WITHOUT_REPEAT = 10'000; // days
constexpr struct {
    const char* product;
    int discount;
    IAPData::PackType packType;
} STARTER_PACKS[] = {{"fv_newstarter_1", 84, IAPData::GREEN},
                     {"fv_newstarter_2", 80, IAPData::PURPLE},
                     {"fv_newstarter_3", 84, IAPData::ORANGE}};

IAPSavedData& history() {
    return app().data().specialOffers.IAPStory;
}
const std::optional<SpecialOffersConfig>& config() {
    return app().data().specialOffers.config;
}

const SpecialGroup* findGroup(int id) { // the last one that has it
    const auto& groups = config()->groups;
    const auto it = std::find_if(groups.rbegin(), groups.rend(), [id](auto& group) { return group.id == id; });
    return it == groups.rend() ? nullptr : &*it;
}

const SpecialOfferConfig* offerOf(const ShowedOfferData& shown) { // null: it no longer exists
    const SpecialGroup* group = findGroup(shown.groupId);
    const bool isThere = group && shown.offerIndex >= 0 && shown.offerIndex < int(group->offers.size());
    return isThere ? &group->offers[size_t(shown.offerIndex)] : nullptr;
}

IAPData::PackType packTypeOf(const std::string& name) {
    return name == "purple offer" ? IAPData::PURPLE : name == "orange offer" ? IAPData::ORANGE : IAPData::GREEN;
}

std::string dollars(double price, const char* sign = "$") {
    char text[32];
    std::snprintf(text, sizeof text, "%s%.10g", sign, price);
    return text;
}

// What the price would be without the discount; 0: that says nothing.
double priceBefore(double price, int discount) {
    return discount > 0 && discount < 100 ? std::floor(price * 100 / (100 - discount) + 0.5) : 0;
}

// As the store writes them. Where it doesn't know the product, those that are there already stay.
void setStorePrices(IAPData& sale, double underRoundPrice) {
    const auto& store = app().get<OVPurchases>();
    const std::string price = store.getFormattedProductPrice(sale.product);
    if (price.empty()) return;
    sale.priceNew = price;
    const std::string normal = IAPItemData::withoutSale(sale.product);
    if (normal != sale.product) {
        sale.priceOld = store.getFormattedProductPrice(normal);
    } else {
        const double before = priceBefore(store.getProductPrice(sale.product), sale.discount);
        sale.priceOld = before > 0 ? store.formatPrice(before - underRoundPrice, price) : "";
    }
}

std::optional<IAPData> starterPack(const PushSaleConfig& entry, Date end) { // none for an unknown product
    const auto pack =
        std::ranges::find(STARTER_PACKS, IAPItemData::withoutSale(entry.product), [](auto& p) { return p.product; });
    if (pack == std::end(STARTER_PACKS)) return {};
    const IAPItemData& item = *IAPItemData::getDataByProduct(pack->product);
    IAPData sale{.saleType = IAPData::SALE_STARTER,
                 .product = entry.product,
                 .packType = pack->packType,
                 .contents = item.contents,
                 .discount = pack->discount,
                 .priceNew = dollars(item.price),
                 .priceOld = dollars(priceBefore(item.price, pack->discount)),
                 .end = end};
    setStorePrices(sale, 0.01);
    return sale;
}

IAPData specialOffer(const SpecialOfferConfig& offer, Date shown) {
    const double before = priceBefore(offer.price, int(offer.discount));
    IAPData sale{.saleType = IAPData::SALE_SPECIAL_OFFER,
                 .product = offer.product,
                 .packType = packTypeOf(offer.packType),
                 .contents = offer.contents(),
                 .discount = int(offer.discount),
                 .priceNew = dollars(offer.price, "$ "),
                 .priceOld = before > 0 ? dollars(before) : "",
                 .end = shown + Date(*config()->offerDuration * HOUR),
                 .offer = offer};
    setStorePrices(sale, 0.01);
    return sale;
}

} // namespace

void SpecialOffersManager::onMake() {
    app().get<PurchaseManager>().itemPurchasedEvent.addListener(
        this, [this](PurchaseManager*, const BoughtProduct& bought) { saveIAPPurchase(bought); });
}

bool SpecialOffersManager::isTimeForDialog() const {
    return TimeUtils::hasPassed(BETWEEN_DIALOGS + DAY, app().data().lastSaleShown() - DAY); // a purchase sets it ahead
}

void SpecialOffersManager::onDialogShown() {
    app().data().setLastSaleShown(TimeUtils::now());
}

void SpecialOffersManager::onBuyTouched() {
    app().data().setLastSaleShown(TimeUtils::now() + DAY);
}

std::optional<IAPData> SpecialOffersManager::getStarterPackOrSpecialOffers() {
    if (auto pack = getStarterPack()) return pack;
    return getSpecialOffer();
}

std::optional<IAPData> SpecialOffersManager::getStarterPack() const {
    if (!Offered::purchases()) return {};
    const AppData& data = app().data();
    if (app().get<OVPurchases>().isPayingUser()) return {};
    const double days = double(TimeUtils::now() - data.firstLaunchTime()) / DAY;
    for (const PushSaleConfig& entry : data.iapPushData) {
        const double repeat = entry.repeat < 0 ? WITHOUT_REPEAT : entry.repeat;
        const double phase = repeat > 0 ? std::fmod(days - entry.start, repeat) : entry.duration;
        if (days < entry.start || phase >= entry.duration) continue;
        const auto pack = starterPack(entry, TimeUtils::now() + Date((entry.duration - phase) * DAY));
        if (!pack) continue;
        if (data.maxDoneLevel < entry.level) return {};
        return pack;
    }
    return {};
}

std::optional<IAPData> SpecialOffersManager::getSpecialOffer() {
    if (!Offered::purchases()) return {};
    if (!config()) return {}; // what was handed out before may go on when it has come
    dropEndedOffers();
    const AppData& data = app().data();
    if (!data.wasAnyPurchase || data.maxDoneLevel < *config()->fromLevel) return {};
    if (history().showedOffersList.empty() && !(isTimeForNextOffer() && handOutNext())) return {};

    const ShowedOfferData& shown = history().showedOffersList.front();
    const SpecialOfferConfig& offer = *offerOf(shown);
    if (offer.contents().empty()) return {}; // the makers have forgotten them
    return specialOffer(offer, shown.lastShowTime);
}

std::optional<IAPData> SpecialOffersManager::getPushSaleByProduct(const std::string& product) const {
    const auto& entries = app().data().iapPushData;
    const auto entry = std::ranges::find(
        entries, product, [](const PushSaleConfig& each) { return IAPItemData::withoutSale(each.product); });
    return entry == entries.end() ? std::nullopt : starterPack(*entry, TimeUtils::now() + DAY);
}

std::optional<IAPData> SpecialOffersManager::getSpecialOfferItemByProduct(const std::string& product) const {
    const SpecialOfferConfig* offer = config() ? config()->find(product) : nullptr;
    return offer ? std::optional(specialOffer(*offer, history().lastShowTime)) : std::nullopt;
}

void SpecialOffersManager::dropEndedOffers() {
    std::erase_if(history().showedOffersList, [](const auto& shown) {
        return TimeUtils::hasPassed(*config()->offerDuration * HOUR, shown.lastShowTime) || !offerOf(shown);
    });
}

bool SpecialOffersManager::isTimeForNextOffer() const {
    if (!TimeUtils::hasPassed(*config()->hoursFromLastBuy * HOUR, history().lastIAPTime)) return false;
    const double sinceLast = double(TimeUtils::now() - history().lastShowTime) - *config()->offerDuration * HOUR;
    return history().isFirstShow || sinceLast <= 0 || sinceLast >= *config()->delay * HOUR;
}

// The next one of the player's group. After the last it begins anew, in the group below when they didn't care for that one.
bool SpecialOffersManager::handOutNext() {
    IAPSavedData& story = history();
    const auto& groups = config()->groups;
    if (groups.empty()) return false;
    const auto groupOf = [&](int id) {
        const SpecialGroup* group = findGroup(id);
        return group ? group : findGroup(groups.front().id);
    };
    const SpecialGroup* group = groupOf(story.lastGroupId);
    size_t index = size_t(std::max(story.lastOfferIndex, -1) + 1);
    if (index >= group->offers.size()) {
        const bool wasBought = !group->offers.empty() && !story.boughtIAPIds.empty() &&
                               group->offers.back().product == story.boughtIAPIds.back();
        const SpecialGroup* below = groupOf(std::max(group->id - 1, 0));
        if (!wasBought && !below->offers.empty()) group = below;
        index = 0;
    }
    if (group->offers.empty()) return false;
    story.lastGroupId = group->id;
    story.lastOfferIndex = int(index);
    story.lastShowTime = TimeUtils::now();
    story.isFirstShow = false;
    story.showedOffersList.push_back({story.lastShowTime, group->id, int(index)});
    app().data().write();
    return true;
}

void SpecialOffersManager::saveIAPPurchase(const BoughtProduct& bought) {
    IAPSavedData& story = history();
    story.boughtIAPIds.push_back(bought.item.id);
    story.boughtIAPPrices.push_back(bought.item.getPrice());
    story.lastIAPTime = TimeUtils::now();
    story.lastShowTime = TimeUtils::NEVER;
    story.lastOfferIndex = -1;
    if (!config()) return;
    std::erase_if(story.showedOffersList, [&](const auto& shown) {
        const SpecialOfferConfig* offer = offerOf(shown);
        return offer && offer->product == bought.item.id;
    });
    const auto& prices = story.boughtIAPPrices;
    const double mean = std::accumulate(prices.begin(), prices.end(), 0.0) / double(prices.size());
    const double pays = std::max(mean, prices.back());
    for (const SpecialGroup& group : config()->groups)
        if (group.from <= pays && pays <= group.to) story.lastGroupId = group.id;
}

std::optional<IAPData> SpecialOffersManager::getAwesomeDealOffer() const {
    if (!Offered::purchases()) return {};
    const DealConfig* deal = app().get<RIZizuzuRever>().getIAPDealData();
    if (!deal || app().data().maxDoneLevel < deal->level) return {};
    const IAPItemData* item = IAPItemData::getDataByProduct(IAPItemData::withoutSale(deal->product));
    if (!item || item->contents.empty() || item->isBought) return {};

    IAPData sale{.product = deal->product,
                 .contents = item->contents,
                 .discount = int(deal->discount),
                 .priceNew = "$" + deal->newprice,
                 .priceOld = deal->oldprice.empty() ? "" : "$" + deal->oldprice,
                 .end = *TimeUtils::fromIso(deal->end)};
    setStorePrices(sale, 0);
    const std::string news = app().get<AdManager>().hasAds() ? Language::getText("extra_awesome_deal_txt") : "";
    for (const std::string& line : {deal->text1.empty() ? deal->text : deal->text1, deal->text2, news})
        if (!line.empty()) sale.text += (sale.text.empty() ? "" : "\n") + line;
    return sale;
}
