#pragma once

// The garden's rewards: suns that were won, and what a chest brings. They shine in golden light and fly to what counts them.

#include "ui/BonusAnimator.hpp"

class BuildBonusAnimator : public BonusAnimator {
public:
    // The place of a counter in the garden, in pixels of the screen, where the rewards that only the garden knows land.
    using LandingPlace = std::function<Point(const std::string& bonusName)>;
    BuildBonusAnimator(Ref<Container> parentContent, Ref<Container> panel, LandingPlace landingPlace)
        : BonusAnimator(parentContent, std::move(panel)),
          _layer(std::move(parentContent)),
          _landingPlace(std::move(landingPlace)) {}

    void showAll(std::vector<GiftBoosterData> gifts); // around the middle of the screen

private:
    std::string getImageName(const std::string& bonusName) const override;
    Owned<OpeningBonus> createOpening(const std::string& image, int count) override;
    Owned<FlyingBonusParticle> createParticle() override;
    double getDelay() const override { return 0.8; }
    std::optional<Point> getEndPoint(const std::string& bonusName) const override;

    Ref<Container> _layer;
    LandingPlace _landingPlace;
};
