#pragma once

// Around advertisements: the offer to be rid of them, and a film for a diamond when the player leaves the shop without one.

#include "ui/Dialog.hpp"

class NoAdsDialog : public Dialog {
public:
    bool isSuperDialog() const override { return true; }

private:
    void onMake() override;
    void openShop();
};

class WatchAdDialog : public Dialog {
public:
    bool isSuperDialog() const override { return true; }

private:
    void onMake() override;
    void watch();
};
