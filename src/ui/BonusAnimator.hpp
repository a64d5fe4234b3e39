#pragma once

// Shows rewards in two acts: each pops open in its place, then its items fly, one after the other, to the counters that
// hold them. The rewards are in the bank before: a landing only lets the counters redraw. An event that grants as they
// land makes particles of its own.
//
//     animator->EventBonusesEndFly.addListener<&ChestDialog::onRewardsShown>(this);
//     animator->showBoosters();       // the counters slide up from below, when there are boosters among the rewards
//     animator->onSelectedPanel();    // darkens the panel, and nothing can be touched until the end
//     animator->startBoostersAnimation(BonusAnimator::adaptBonusesPositions(gifts));

#include "framework/View.hpp"
#include "ui/GiftBoosterData.hpp"

class BoosterSlot;
class FlyingBonusParticle;
class OpeningBonus;
class Shade;

class BonusAnimator : public View {
public:
    // Both belong to the owner: what the rewards are drawn into, and the panel below them.
    BonusAnimator(Ref<Container> parentContent, Ref<Container> panel)
        : _parentContent(std::move(parentContent)), _panel(std::move(panel)) {}

    // From the middle of the stage, by the number of rewards; design units.
    static const std::vector<Point>& REWARD_ELEMENTS_POSITIONS(int rewards);
    static std::vector<GiftBoosterData> adaptBonusesPositions(std::vector<GiftBoosterData> gifts);
    static std::vector<int> getParticleCount(int count); // how many items fly, and what each stands for

    void showBoosters();
    void hideBoosters();
    void onSelectedPanel();
    void startBoostersAnimation(std::vector<GiftBoosterData> gifts);
    EventSender<BonusAnimator> EventBonusesEndFly{this}; // the last one has landed

protected:
    void onDestroy() override;

    virtual std::string getImageName(const std::string& bonusName) const;
    virtual Owned<OpeningBonus> createOpening(const std::string& image, int count);
    virtual Owned<FlyingBonusParticle> createParticle();
    virtual double getDelay() const { return 0.2; }                               // of the first item, seconds
    virtual std::optional<Point> getEndPoint(const std::string& bonusName) const; // none: it lands where it is

private:
    void onOpened();
    void startParticles();
    void onLanded(FlyingBonusParticle* particle);
    void finish();

    Ref<Container> _parentContent, _panel;
    std::vector<Owned<BoosterSlot>> _slots; // bomb, cross bomb, colour bomb, mitten
    Ref<Shade> _blocker;                    // of all touches, during the show
    Ref<DisplayObject> _shadow;
    std::vector<GiftBoosterData> _gifts;
    std::vector<Owned<OpeningBonus>> _openingBonuses;
    std::vector<Owned<FlyingBonusParticle>> _flyingBonuses;
    int _openedCount = 0, _launched = 0, _landed = 0;
};
