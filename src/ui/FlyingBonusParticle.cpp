#include "ui/FlyingBonusParticle.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "sound/SoundManager.hpp"
#include "ui/GiftBoosterData.hpp"

double FlyingBonusParticle::SPEED() {
    return adaptSize(1600);
}

int FlyingBonusParticle::flyingCount(int good) {
    int count = 0;
    for (const FlyingBonusParticle* particle : _particles)
        if (particle->_iconName == Goods::of(good).bonusName) count += particle->_addCount;
    return count;
}

void FlyingBonusParticle::onMake() {
    createContent();
    _particles.push_back(this);
}

void FlyingBonusParticle::onDestroy() {
    std::erase(_particles, this);
    View::onDestroy();
}

void FlyingBonusParticle::create(std::string iconName, int addCount, double delay, Point start,
                                 std::optional<Point> end) {
    _iconName = std::move(iconName);
    _addCount = addCount;
    _endPos = end.value_or(start);
    content()->setPosition(start);
    addDelayedCall(delay, [this] {
        if (!_isFollowing) createParticleSound();
        addChild(createFlyingIcon());
        createDirection();
    });
}

void FlyingBonusParticle::createParticleSound() {
    app().snd().playSound("AddBoosterS");
}

Ref<DisplayObject> FlyingBonusParticle::createFlyingIcon() {
    const auto icon = ImageUtil::createStaticMovie(GiftBoosterData::getPicture(_iconName), app().uiLib());
    ImageUtil::scaleImage(*icon, 150);
    icon->alignPivot();
    return icon;
}

void FlyingBonusParticle::createDirection() {
    const double distance = std::floor((_endPos - content()->position()).length());
    if (distance == 0) return onEndPoint();
    content()->setScale(1.5);
    Main::instance()
        .clock()
        .tween(content().get(), distance / SPEED())
        .scaleTo(1)
        .moveTo(_endPos.x, _endPos.y)
        .onComplete(this, [this] { onEndPoint(); });
}

void FlyingBonusParticle::onEndPoint() {
    addBonusByIconName();
    onEndPosEvent.dispatch();
}

void FlyingBonusParticle::addBonusByIconName() {
    _addCount = 0;
    if (const Good* good = Goods::find(&Good::bonusName, _iconName)) app().bonusesBank().updateCount(good->id);
}
