#pragma once

// A garden level has run out of moves: the rabbit trembles for the suns that would be lost, and more moves are for sale.
// Whoever wants to give up is asked once more.

#include "garden/BuildDialogs.hpp"

class BuildContinueOffer;
class BuildProgressBar;
class GameLocation;
class MovesOffer;
class SpecialOfferBottomElement;

class BuildPreDefeatDialog : public BuildBaseDialog {
public:
    explicit BuildPreDefeatDialog(GameLocation& level);
    ~BuildPreDefeatDialog() override;

private:
    void onMake() override;
    void onDestroy() override;
    void onRemove() override;
    int titleWidth() const override { return 560; }
    void createProgressBar();
    void onGiveUp();
    void onUseContinue();
    void onPaid();
    void leave();

    Link<GameLocation> _level;
    Owned<BuildProgressBar> _progressBar;
    Owned<BuildContinueOffer> _offer;
    Owned<MovesOffer> _around;
    Owned<SpecialOfferBottomElement> _sale; // below the first offer
    bool _giveUpIsSelected = false;
};
