#pragma once

// The makers' deal of the moment: a heap of diamonds for less.

#include "shop/ShopDiscountsDialogBase.hpp"

class AwesomeDealDialog : public ShopDiscountsDialogBase {
public:
    explicit AwesomeDealDialog(const IAPData& sale) : ShopDiscountsDialogBase(sale) {}

private:
    void onMake() override;
    void createPack();
    double getPhoneScale() const override;
    double getTabletScale() const override { return 0.95; }
    int getPlace() const override;
    Point heapPlace() const override;
    double raised() const; // design units
};
