#pragma once

// Which sale a player is offered, and when: starter packs on certain days before the first purchase, and then special offers,
// one after the other, for as much as they like to pay. And the makers' deal of the moment.

#include "base/Object.hpp"
#include "store/IAPData.hpp"

#include <optional>

struct BoughtProduct;
struct ShowedOfferData;
struct SpecialOfferConfig;

class SpecialOffersManager : public Object {
public:
    // When its time has come, this hands out the next special offer, which counts from then on: ask to show it, never to look.
    std::optional<IAPData> getStarterPackOrSpecialOffers();
    std::optional<IAPData> getAwesomeDealOffer() const;
    // For who looks through all sales: one of a product, whether its time has come or not; none when it isn't configured.
    std::optional<IAPData> getPushSaleByProduct(const std::string& product) const;
    std::optional<IAPData> getSpecialOfferItemByProduct(const std::string& product) const;

    // Sales that open by themselves keep their distance, whatever they offer.
    bool isTimeForDialog() const;
    void onDialogShown();
    void onBuyTouched();

private:
    void onMake() override;
    std::optional<IAPData> getStarterPack() const;
    std::optional<IAPData> getSpecialOffer();
    void dropEndedOffers();
    bool isTimeForNextOffer() const;
    bool handOutNext();
    void saveIAPPurchase(const BoughtProduct& bought);
};
