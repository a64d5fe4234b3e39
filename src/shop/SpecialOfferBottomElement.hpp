#pragma once

// A drawer that slides out below a level's dialog: the sale of the moment in one line, to be bought at once.

#include "framework/View.hpp"
#include "store/IAPData.hpp"

class LibraryKinora;
class PurchaseFlight;

class SpecialOfferBottomElement : public View {
public:
    static constexpr double ROOM = 220; // that it takes below the panel, design units

    // Its back comes from the interface's library, or from another that has the same.
    SpecialOfferBottomElement(const IAPData& sale, const LibraryKinora& art) : _sale(sale), _art(art) {}
    ~SpecialOfferBottomElement() override;

    // Behind all else on a panel of that size, in stage units. Null when there is no sale.
    static Owned<SpecialOfferBottomElement> createBelow(Container& panel, Point size, double scale,
                                                        const LibraryKinora* art = nullptr);

private:
    void onMake() override;
    void onDestroy() override;
    void createContents();
    void onBuyTouched();
    void onBought();
    void slideTo(double y, Easing easing, double delay);
    void close();

    const IAPData _sale;
    const LibraryKinora& _art;
    Ref<Container> _drawer;
    Owned<PurchaseFlight> _flight;
};
