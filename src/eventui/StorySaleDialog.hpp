#pragma once

// The story sale: three packs lie over a picture. Each that the player takes uncovers its part of it.

#include "events/StorySaleEventManager.hpp"
#include "shop/SellingDialog.hpp"

class StorySaleDialog : public SellingDialog {
public:
    // One that the makers' server has sent; empty when it hasn't come.
    static Ref<DisplayObject> createPicture(const std::string& name, const SalePlace& place);

private:
    void onMake() override;
    double getPhoneScale() const override;
    double getTabletScale() const override { return 0.7 * IPHONE_SCALE; }
    void createDecorations();
    void createTexts();
    void createPack(int pack);
    void take(int pack, const StorySalePack::Offer& offer);
    void onTaken(int pack);

    Ref<DisplayObject> _bottomText;
    Ref<Container> _packs[3];
};
