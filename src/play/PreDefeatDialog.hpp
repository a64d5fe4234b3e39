#pragma once

// Out of moves: the rabbit lets down a life ring, five more moves for diamonds, with bombs from the second offer of a level
// on. Giving up closes it and loses the level.

#include "play/PreDefeatConfig.hpp"
#include "ui/Dialog.hpp"

class AdditionalMovesEffect;
class Movie;
class MovesOffer;
class SpecialOfferBottomElement;

class PreDefeatDialog : public Dialog {
public:
    explicit PreDefeatDialog(GameLocation& level);
    ~PreDefeatDialog() override;

protected:
    void onDestroy() override;
    virtual void onUseContinue();
    virtual void onGiveUp();

    Ref<TouchButton> _useBtn; // buys the moves

private:
    void onMake() override;
    void onRemove() override;
    void adaptDialogSize(double extraSize1, double extraSize2) override;
    double getPhoneScale() const override;

    void createRescue();
    Point rabbitPlace() const; // above the title
    void createBombs();
    void createAdButton(); // a diamond for a film
    void swing(int side);
    void onPaid();
    void leave();

    Link<GameLocation> _level;
    const int _offer; // of this level, from 1
    const PreDefeatConfig& _config;
    Ref<Container> _rope; // the ring hangs on it
    Ref<Movie> _rabbit;
    Owned<AdditionalMovesEffect> _moves;
    Owned<MovesOffer> _around;
    Owned<SpecialOfferBottomElement> _sale; // below the first offer
    bool _giveUpIsSelected = false;
};
