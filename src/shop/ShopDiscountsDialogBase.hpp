#pragma once

// The base of all dialogs that sell one thing for a short time. They count down and close when it is over, or when the player
// has bought.

#include "shop/SellingDialog.hpp"
#include "store/IAPData.hpp"

class TimerBlockWithBack;

class ShopDiscountsDialogBase : public SellingDialog {
public:
    static Owned<ShopDiscountsDialogBase> create(const IAPData& sale);
    ~ShopDiscountsDialogBase() override;

protected:
    explicit ShopDiscountsDialogBase(const IAPData& sale);
    void onDestroy() override;
    void tweenDialog() override;

    void createTimeContainer(Point place);
    void onYes();                        // buys
    virtual int getPlace() const = 0;    // of a purchase, in the makers' statistics
    virtual Point heapPlace() const = 0; // where the diamonds lie, in the panel's design units
    // Pops up when its time has come, seconds after the dialog has opened.
    void pop(const Ref<DisplayObject>& part, double delay);

    const IAPData _sale;

private:
    void onBought();

    Owned<TimerBlockWithBack> _eventTimer;
};
