#pragma once

// A drawer that slides out below a level's dialog: the sale of the moment in one line, to be bought at once.

#include "framework/View.hpp"
#include "store/IAPData.hpp"

class PurchaseFlight;

class SpecialOfferBottomElement : public View {
public:
    static constexpr double ROOM = 220; // that it takes below the panel, design units

    explicit SpecialOfferBottomElement(const IAPData& sale) : _sale(sale) {}
    ~SpecialOfferBottomElement() override;

    // Behind all else on a panel of that size, in stage units. Null when there is no sale.
    static Owned<SpecialOfferBottomElement> createBelow(Container& panel, Point size, double scale);

private:
    void onMake() override;
    void onDestroy() override;
    void createContents();
    void onBuyTouched();
    void onBought();
    void slideTo(double y, Easing easing, double delay);
    void close();

    const IAPData _sale;
    Ref<Container> _drawer;
    Owned<PurchaseFlight> _flight;
};
