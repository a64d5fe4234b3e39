#include "garden/BuildEventCurrencyChestAnimator.hpp"

#include "app/Application.hpp"
#include "garden/BuildBonusAnimator.hpp"
#include "garden/BuildCounters.hpp"
#include "garden/BuildEventChestOpenAnimation.hpp"
#include "garden/BuildLocationProgressBar.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "screens/AppLayers.hpp"
#include "ui/Shade.hpp"

namespace {                                                 // seconds
constexpr double BREATH = 0.75, BURST = 1, AFTERMATH = 0.7; // before the suns, the rewards, the next bar
constexpr int MOST_FLYING = 200;                            // suns; no level brings more, but the makers' buttons do
} // namespace

BuildEventCurrencyChestAnimator::~BuildEventCurrencyChestAnimator() = default;

void BuildEventCurrencyChestAnimator::onMake() {
    createContent();
    createBar(false);
}

void BuildEventCurrencyChestAnimator::onDestroy() {
    _bar.reset();
    if (isShowing()) end();
    View::onDestroy();
}

void BuildEventCurrencyChestAnimator::createBar(bool isMoving) {
    if (garden().eventData().isOpenLastChest()) return;
    _bar = make<BuildLocationProgressBar>();
    addChild(_bar->content());
    if (isMoving) _bar->startShowContent();
}

void BuildEventCurrencyChestAnimator::onResize() {
    if (_bar) _bar->updatePosition();
}

bool BuildEventCurrencyChestAnimator::hasSuns() const {
    return garden().eventData().animatePumpkins;
}

bool BuildEventCurrencyChestAnimator::hasChest() const {
    return garden().eventData().isNeedAnimateChest() && !_hasOpenedChest;
}

void BuildEventCurrencyChestAnimator::showSuns() {
    begin();
    addDelayedCall(BREATH, [this] { flySuns(); });
}

void BuildEventCurrencyChestAnimator::begin() {
    _stage = app().layers().diamonds->addChild(make<Container>());
    _ground = _stage->addChild(make<Container>());
    _ground->addChild(make<Shade>()); // takes the touches
    const auto dusk = _stage->addChild(make<Container>());
    _animator = make<BuildBonusAnimator>(_stage, dusk, [this](const std::string& bonusName) {
        return bonusName == BuildResourcesConfig::currencyIcon ? _suns.landingPlace() : _lives.landingPlace();
    });
}

void BuildEventCurrencyChestAnimator::end() {
    _animator.reset();
    _chest.reset();
    if (_stage) std::exchange(_stage, nullptr)->destroy();
}

void BuildEventCurrencyChestAnimator::flySuns() {
    const BuildEventData& event = garden().eventData();
    const int suns = event.currencyCount - event.viewCurrency();
    if (suns <= 0) return fillBar();
    const int flying = std::min(suns, MOST_FLYING);
    if (flying < suns) garden().addViewCurrency(suns - flying);
    const Ref<Container> counter = _suns.content(), home(counter->parent());
    _stage->addChild(counter); // it stays bright
    _animator->EventBonusesEndFly.addListener(this, [this, counter, home] {
        home->addChild(counter);
        fillBar();
    });
    _animator->showAll({{.bonusName = BuildResourcesConfig::currencyIcon, .count = flying}});
}

void BuildEventCurrencyChestAnimator::fillBar() {
    BuildEventManager& event = garden();
    event.eventData().clearViewCurrency();
    event.currencyViewChanged.dispatch(event.eventData().viewCurrency());
    if (!_bar) return end();
    _bar->filledEvent.addListener(this, [this] { end(); });
    _bar->animate();
}

void BuildEventCurrencyChestAnimator::showChest() {
    _hasOpenedChest = true;
    begin();
    _bar->startHideContent(Action<>(this, [this] {
        _bar.reset();
        _chest = make<BuildEventChestOpenAnimation>();
        _ground->addChild(_chest->content());
        _chest->openedEvent.addListener(this, [this] {
            _animator->showBoosters(); // which have yet to see what they get
            garden().openChest();
            addDelayedCall(BURST, [this] { showRewards(); });
        });
    }));
}

void BuildEventCurrencyChestAnimator::showRewards() {
    std::vector<GiftBoosterData> gifts;
    for (const auto& [bonusName, count] : garden().eventData().chestsData.getPreviousReward())
        gifts.push_back({.bonusName = bonusName, .count = count});
    _animator->EventBonusesEndFly.addListener<&BuildEventCurrencyChestAnimator::onRewardsLanded>(this);
    _animator->showAll(std::move(gifts));
}

void BuildEventCurrencyChestAnimator::onRewardsLanded() {
    _animator->hideBoosters();
    addDelayedCall(AFTERMATH, [this] {
        end();
        createBar(true);
    });
}
