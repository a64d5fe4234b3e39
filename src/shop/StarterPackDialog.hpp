#pragma once

// Packs of diamonds and boosters in three looks: the rabbit shows what his vessel holds.

#include "shop/ShopDiscountsDialogBase.hpp"

class StarterPackDialog : public ShopDiscountsDialogBase {
public:
    explicit StarterPackDialog(const IAPData& sale) : ShopDiscountsDialogBase(sale) {}

protected:
    void onMake() override;
    virtual void createNoAdsText(); // for a first purchase

private:
    void createContents();
    void createPrices();
    double getPhoneScale() const override { return 1.1; }
    double getTabletScale() const override { return 0.9; }
    int getPlace() const override;
    Point heapPlace() const override;
};

// For players who have bought before.
class SpecialOffersDialog : public StarterPackDialog {
public:
    using StarterPackDialog::StarterPackDialog;

private:
    void onMake() override;
    void createNoAdsText() override {}
};
