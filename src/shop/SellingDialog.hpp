#pragma once

// The base of dialogs that sell something for money. The player's diamonds are in view, and what was bought flies to where it
// is counted.

#include "player/Goods.hpp"
#include "ui/Dialog.hpp"

class DiamondCounter;
class PurchaseFlight;

class SellingDialog : public Dialog {
protected:
    void onDestroy() override;
    void startDestroy() override;

    void createCounter(); // where the screen has none
    // From a place in the panel, in design units.
    PurchaseFlight& fly(const Rewards& contents, Point from);
    void flyAndClose(const Rewards& contents, Point from);

private:
    Owned<DiamondCounter> _diamondCounter;
    Owned<PurchaseFlight> _flight;
};
