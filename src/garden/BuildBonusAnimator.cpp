#include "garden/BuildBonusAnimator.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "events/BuildEventLivesData.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "player/Goods.hpp"
#include "sound/SoundManager.hpp"
#include "ui/BoosterSlot.hpp"
#include "ui/DiamondCounter.hpp"
#include "ui/FlyingBonusParticle.hpp"
#include "ui/OpeningBonus.hpp"

namespace {

bool isBuildBooster(const std::string& name) {
    return name == BuildResourcesConfig::currencyIcon || name == BuildEventChestConfig::UNLIMITED_TIME;
}

Ref<DisplayObject> createPicture(const std::string& name) {
    const auto picture = ImageUtil::createNewImage(BuildArt::ofScreen().atlas, name);
    picture->alignPivot();
    return picture;
}

class BuildOpeningBonus : public OpeningBonus {
    using OpeningBonus::OpeningBonus;

    void onMake() override {
        constexpr double SIZE = 1.7; // it is the largest thing on the screen
        OpeningBonus::onMake();
        _bonusSprite->setScale(SIZE);
    }

    void createBonusBack() override {
        _burst = addChild(ImageUtil::createStaticMovie("effect_for_booster", BuildArt::ofScreen().library));
        _burst->setScale(1.4);
        turn();
    }

    void turn() {
        constexpr double TURN = 4; // seconds
        _burst->setRotation(0);
        Main::instance()
            .clock()
            .tween(_burst.get(), TURN)
            .to(Property::rotation, 360 * MathUtils::DEGREE)
            .onComplete(this, [this] { turn(); });
    }

    Ref<DisplayObject> createBonusIcon() override {
        return isBuildBooster(_bonusStr) ? createPicture(_bonusStr) : OpeningBonus::createBonusIcon();
    }

    std::string getCountString() const override {
        if (_bonusStr != BuildEventChestConfig::UNLIMITED_TIME) return OpeningBonus::getCountString();
        return std::to_string(BuildEventConfig::UNLIMITED_TIME / TimeUtils::MINUTE) + getText("minutes_short");
    }
};

class BuildFlyingParticle : public FlyingBonusParticle {
    bool isSun() const { return _iconName == BuildResourcesConfig::currencyIcon; }

    void createParticleSound() override {
        if (!isSun()) return FlyingBonusParticle::createParticleSound();
        app().snd().playSound("BuildEventTileCollecting" + std::to_string(MathUtils::getRandomInt(1, 5)) + "S");
    }

    Ref<DisplayObject> createFlyingIcon() override {
        return isBuildBooster(_iconName) ? createPicture(_iconName) : FlyingBonusParticle::createFlyingIcon();
    }

    // Suns swing out to the right, all else takes the shortest way.
    void createDirection() override {
        constexpr double START_SCALE = 2, CURVINESS = 1.7, SWING = 0.3;
        const Point start = content()->position();
        const double distance = std::floor((_endPos - start).length());
        if (distance == 0) return onEndPoint();
        std::vector<Point> way{_endPos};
        if (isSun()) way.insert(way.begin(), (start + _endPos) * 0.5 + Point{SWING * distance, 0});
        content()->setScale(START_SCALE);
        Main::instance()
            .clock()
            .tween(content().get(), distance / SPEED())
            .scaleTo(1)
            .flyThrough(way, CURVINESS)
            .onComplete(this, [this] { onEndPoint(); });
    }

    void addBonusByIconName() override {
        if (isSun())
            garden().addViewCurrency(_addCount);
        else if (isBuildBooster(_iconName))
            garden().livesData().livesUpdated.dispatch();
        else
            FlyingBonusParticle::addBonusByIconName();
    }
};

} // namespace

void BuildBonusAnimator::showAll(std::vector<GiftBoosterData> gifts) {
    const auto& places = REWARD_ELEMENTS_POSITIONS(int(gifts.size()));
    for (size_t i = 0; i < gifts.size(); ++i) gifts[i].startPos = places[i];
    onSelectedPanel();
    startBoostersAnimation(adaptBonusesPositions(std::move(gifts)));
}

std::string BuildBonusAnimator::getImageName(const std::string& bonusName) const {
    return isBuildBooster(bonusName) ? bonusName : BonusAnimator::getImageName(bonusName);
}

Owned<OpeningBonus> BuildBonusAnimator::createOpening(const std::string& image, int count) {
    return make<BuildOpeningBonus>(image, count);
}

Owned<FlyingBonusParticle> BuildBonusAnimator::createParticle() {
    return make<BuildFlyingParticle>();
}

std::optional<Point> BuildBonusAnimator::getEndPoint(const std::string& bonusName) const {
    std::optional<Point> place;
    if (isBuildBooster(bonusName))
        place = _landingPlace(bonusName);
    else if (const Good* good = Goods::find(&Good::bonusName, bonusName))
        place = good->id == DiamondId ? DiamondCounter::landingPlace() : BoosterSlot::landingPlace(good->id);
    return place ? std::optional(_layer->globalToLocal(*place)) : std::nullopt;
}
