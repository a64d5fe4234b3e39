#pragma once

// Three of one booster for diamonds, for a player who has run out of it in a level.

#include "player/BonusesBank.hpp"
#include "ui/Dialog.hpp"

class DiamondCounter;
class PurchaseFlight;

class BoostersDialog : public Dialog {
public:
    explicit BoostersDialog(const std::string& product); // of Goods; throws for another
    ~BoostersDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void tweenPanelOut() override;
    void createDish();
    void onBuy();
    void onAnswer(BonusesBank::Answer answer);

    const Good& _booster;
    Ref<Container> _dish;
    Owned<DiamondCounter> _counter;
    Owned<PurchaseFlight> _flight;
};
