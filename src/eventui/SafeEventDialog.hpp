#pragma once

// The diamond safe: how much it holds, and the way to buy it.

#include "shop/SellingDialog.hpp"

class TimerElement;

class SafeEventDialog : public SellingDialog {
    void onMake() override;
    void onDestroy() override;
    double getPhoneScale() const override { return 1.2; }
    void createProgressBar();
    void createCountdown();
    void onInfo();
    void onBuy();
    void onBought();

    int _diamonds = 0;
    Owned<TimerElement> _timer;
};
