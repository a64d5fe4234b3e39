#include "ui/BonusAnimator.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/BoosterSlot.hpp"
#include "ui/Dialog.hpp"
#include "ui/FlyingBonusParticle.hpp"
#include "ui/OpeningBonus.hpp"
#include "ui/Shade.hpp"

namespace {

Clock& globalClock() {
    return Main::instance().clock();
}

} // namespace

const std::vector<Point>& BonusAnimator::REWARD_ELEMENTS_POSITIONS(int rewards) {
    static const std::vector<Point> POSITIONS[] = {
        {{0, 0}},
        {{-344, 0}, {344, 0}},
        {{-344, 300}, {0, -300}, {344, 300}},
        {{-344, 300}, {0, -450}, {344, 300}, {0, -75}},
        {{-344, 300}, {0, -75}, {344, 300}, {-344, -450}, {344, -450}},
    };
    return POSITIONS[std::clamp(rewards, 1, int(std::size(POSITIONS))) - 1];
}

std::vector<GiftBoosterData> BonusAnimator::adaptBonusesPositions(std::vector<GiftBoosterData> gifts) {
    const Main& main = Main::instance();
    for (GiftBoosterData& gift : gifts)
        gift.openBoosterPos =
            gift.startPos * DeviceAdapt::multiply() + Point{main.stageWidth() / 2, main.stageHeight() / 2};
    return gifts;
}

std::vector<int> BonusAnimator::getParticleCount(int count) {
    constexpr int FEW = 20, SHARE = 5;
    std::vector<int> values;
    for (const int share = count < FEW ? 1 : SHARE; count > 0; count -= share) values.push_back(std::min(count, share));
    return values;
}

void BonusAnimator::showBoosters() {
    if (!_slots.empty()) return;
    const Main& main = Main::instance();
    const bool isPhone = DeviceInfo::isPhone();
    for (int i = 0; i < Goods::BOOSTERS; ++i) {
        auto slot = make<BoosterSlot>(i + 1);
        Container& icon = *_parentContent->addChild(slot->content());
        icon.setScale(isPhone ? 1 : 0.9);
        icon.setX(adaptSize(768 + (i - 1.5) * (isPhone ? 240 : 220)) - icon.width() / 2);
        icon.setY(main.stageHeight());
        constexpr double DELAYS[] = {0.2, 0.1, 0, 0.3};
        globalClock()
            .tween(&icon, 0.4, Ease::outBack)
            .delay(DELAYS[i])
            .to(Property::y, main.stageHeight() - adaptSize(270 - 20) - bannerHeight());
        _slots.push_back(std::move(slot));
    }
}

void BonusAnimator::hideBoosters() {
    // They outlive this animator by their way down.
    auto slots = std::make_shared<std::vector<Owned<BoosterSlot>>>(std::exchange(_slots, {}));
    for (size_t i = 0; i < slots->size(); ++i) {
        constexpr double DELAYS[] = {0.3, 0.2, 0.1, 0};
        Container* icon = (*slots)[i]->content().get();
        globalClock().removeTweens(icon);
        globalClock()
            .tween(icon, 0.3, Ease::inBack)
            .delay(DELAYS[i])
            .to(Property::y, Main::instance().stageHeight())
            .onComplete(icon, [slots, i] { (*slots)[i].reset(); });
    }
}

void BonusAnimator::onSelectedPanel() {
    const Main& main = Main::instance();
    if (!_blocker) _blocker = app().layers().diamonds->addChild(make<Shade>());
    if (_shadow) _shadow->destroy();
    _shadow = ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, 0, main.stageWidth(), main.stageHeight(), false);
    _shadow->setAlpha(0);
    // Over the whole stage, whatever the panel's place and scale.
    _shadow->setPosition(-_panel->x() / _panel->scaleX(), -_panel->y() / _panel->scaleY());
    _shadow->setScaleX(_shadow->scaleX() / _panel->scaleX());
    _shadow->setScaleY(_shadow->scaleY() / _panel->scaleY());
    _panel->addChild(_shadow);
    globalClock().tween(_shadow.get(), 0.5).fadeTo(1);
}

void BonusAnimator::startBoostersAnimation(std::vector<GiftBoosterData> gifts) {
    _gifts = std::move(gifts);
    _openedCount = _landed = 0;
    _openingBonuses.clear();
    for (auto& particle : std::exchange(_flyingBonuses, {})) particle->addBonusByIconName(); // of an earlier show
    for (const GiftBoosterData& gift : _gifts) {
        auto opening = createOpening(getImageName(gift.bonusName), gift.count);
        opening->openedEvent.addListener<&BonusAnimator::onOpened>(this);
        _parentContent->addChild(opening->content());
        opening->content()->setPosition(gift.openBoosterPos);
        _openingBonuses.push_back(std::move(opening));
    }
    if (_gifts.empty()) finish();
}

void BonusAnimator::onOpened() {
    if (++_openedCount == int(_openingBonuses.size())) startParticles();
}

void BonusAnimator::startParticles() {
    constexpr double EACH = 0.15; // seconds between two
    const int abovePanel = _parentContent->childIndex(_panel.get()) + 1;
    for (const GiftBoosterData& gift : _gifts)
        for (const int value : getParticleCount(gift.count)) {
            auto particle = createParticle();
            particle->onEndPosEvent.addListener<&BonusAnimator::onLanded>(this);
            _parentContent->addChild(particle->content(), abovePanel);
            if (!_flyingBonuses.empty()) particle->follow();
            particle->create(gift.bonusName, value, getDelay() + EACH * _flyingBonuses.size(), gift.openBoosterPos,
                             getEndPoint(gift.bonusName));
            _flyingBonuses.push_back(std::move(particle));
        }
    _launched = int(_flyingBonuses.size());
    if (_launched == 0) finish(); // nothing to fly: no reward has a count
}

void BonusAnimator::onLanded(FlyingBonusParticle* particle) {
    app().snd().playLanding(_landed++, _launched);
    std::erase_if(_flyingBonuses, [&](auto& p) { return p.get() == particle; });
    if (_flyingBonuses.empty()) finish();
}

void BonusAnimator::finish() {
    if (_blocker) std::exchange(_blocker, nullptr)->destroy();
    if (_shadow) globalClock().tween(_shadow.get(), 0.5).fadeTo(0);
    for (auto& opening : _openingBonuses) {
        opening->removeEvent.addListener(this, [this](OpeningBonus* gone) {
            std::erase_if(_openingBonuses, [&](auto& o) { return o.get() == gone; });
        });
        opening->startRemove();
    }
    EventBonusesEndFly.dispatch();
}

std::string BonusAnimator::getImageName(const std::string& bonusName) const {
    return GiftBoosterData::getPicture(bonusName);
}

Owned<FlyingBonusParticle> BonusAnimator::createParticle() {
    return make<FlyingBonusParticle>();
}

Owned<OpeningBonus> BonusAnimator::createOpening(const std::string& image, int count) {
    constexpr double SCALE = 1.4;
    auto opening = make<OpeningBonus>(image, count);
    opening->content()->setScale(SCALE);
    return opening;
}

std::optional<Point> BonusAnimator::getEndPoint(const std::string& bonusName) const {
    const Point middle{adaptSize(70), adaptSize(70)}; // of an icon
    const double y = std::floor(adaptSize(74) + (DeviceInfo::isPhoneLong() ? DeviceInfo::safeZoneTop() : 0));
    if (bonusName == "candyIcon") return Point{adaptSize(80), y};
    const Good* good = Goods::find(&Good::bonusName, bonusName);
    if (good && good->id == DiamondId) return Point{adaptSize(1042), y} + middle;
    if (!good || _slots.empty()) return {};
    return _slots[size_t(good->id) - 1]->content()->position() + middle;
}

void BonusAnimator::onDestroy() {
    _flyingBonuses.clear();
    _openingBonuses.clear();
    hideBoosters();
    if (_blocker) _blocker->destroy();
    if (_shadow) _shadow->destroy();
    View::onDestroy();
}
