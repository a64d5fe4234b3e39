#include "garden/BuildEventUpgradeElement.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/BuildEventUpgradeLocation.hpp"
#include "garden/BuildEventUpgradeTimer.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/BuildShareDialogs.hpp"
#include "garden/Garden.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/PlayOnce.hpp"

namespace {
constexpr double BREATH = 0.4;     // seconds before it changes
constexpr double ADMIRED = 3;      // and after its last change: who lives there comes home, before the card covers it
constexpr double HOPS_EVERY = 3.2; // of a button that can be pressed …
constexpr double HOPS_AFTER = 0.4; // … and from one to the next
constexpr double TIMER_SCALE = 0.9;
constexpr const char* LIVES = "lives";
constexpr double EFFECT_HEIGHT = 250; // above the ground; design units, as all that follow
constexpr Rect LOCKED{-95, -270, 190, 230};
constexpr double LOCKED_POPUP = -250, POOR_POPUP = -70;
constexpr double HOP_HEIGHT = 34;
} // namespace

BuildEventUpgradeObjData& BuildEventUpgradeElement::data() const {
    return *garden().eventData().getObjectUpgradeData(_config.id);
}

void BuildEventUpgradeElement::onMake() {
    createContent();
    content()->setName(_config.name);
    setPosition(_config.position);
    _buttonHolder = _location.buttons().addChild(make<Container>());
    _buttonHolder->setPosition((_config.position + _config.buyButtonPosition) * DeviceAdapt::multiply());
    const Point popUp = _config.positionPopUp;
    _lockedArea = addChild(
        ButtonUtil::createInvisibleButton({popUp.x + LOCKED.x, popUp.y + LOCKED.y, LOCKED.width, LOCKED.height},
                                          Action<>::of<&BuildEventUpgradeElement::onLocked>(this)));
    _shownState = data().openStateId;
    showMovie(false);
    movieClock().add(_movie.get());
    update();
    addDelayedCall(_config.id * HOPS_AFTER, [this] {
        hop();
        addDelayedCall(
            HOPS_EVERY, [this] { hop(); }, 0);
    });
}

void BuildEventUpgradeElement::onDestroy() {
    _timer.reset();
    View::onDestroy();
}

// It begins with those who live there coming home, and goes on from its label.
void BuildEventUpgradeElement::showMovie(bool isNew) {
    if (_movie) _movie->destroy();
    _movie = ImageUtil::createLoopPlayMovie(_config.getStateById(_shownState)->resource, BuildArt::locationLibrary());
    content()->addChild(_movie, 0);
    if (!_movie->hasLabel(LIVES)) return;
    if (!isNew) _movie->goTo(LIVES);
    _movie->labelPassed.addListener(this, [](Timeline* movie, const std::string& label) {
        if (label == Timeline::LAST_FRAME) movie->goTo(LIVES);
    });
}

bool BuildEventUpgradeElement::hasNews() const {
    return data().openStateId != _shownState || garden().isFinishedBuilding(_config.id);
}

void BuildEventUpgradeElement::update() {
    const BuildEventUpgradeObjData& object = data();
    const bool isBuilding = object.inBuildingState && !_isChanging && !hasNews();
    if (!isBuilding) _timer.reset();
    if (isBuilding && !_timer) {
        _timer = make<BuildEventUpgradeTimer>(_config.id, Action<>::of<&BuildEventUpgradeElement::onSpeedUp>(this));
        _timer->content()->setScale(TIMER_SCALE);
        _buttonHolder->addChild(_timer->content());
        garden().playLoopedBuildingSound();
    }
    const bool isIdle = !object.inBuildingState && !_isChanging && !hasNews() && object.nextState();
    const bool isForSale = isIdle && garden().eventData().canCreateButton(object);
    if (_buyButton && !isForSale) std::exchange(_buyButton, nullptr)->destroy();
    if (isForSale && !_buyButton) createButton(object.nextState()->cost);
    if (_buyButton) _buyButton->setBWFilter(!garden().eventData().canBuyItem(object));
    _lockedArea->setVisible(isIdle && !isForSale && _shownState == _config.states.front().id);
}

void BuildEventUpgradeElement::createButton(int cost) {
    _buyButton = BuildButtons::createBuyUpgradeButton(BuildArt::ofScreen().atlas, cost,
                                                      Action<>::of<&BuildEventUpgradeElement::onBuy>(this));
    _buyButton->setName("buy" + std::to_string(_config.id));
    _buttonHolder->addChild(_buyButton);
    _buyButton->setScale(0);
    Main::instance().clock().tween(_buyButton.get(), 0.3, Ease::outBack).scaleTo(1);
}

// Twice, the second time lower: it wants to be pressed.
void BuildEventUpgradeElement::hop() {
    if (!_buyButton || _buyButton->hasBWFilter() || _buyButton->isPressed()) return;
    Clock& clock = Main::instance().clock();
    double start = 0;
    for (const double height : {1.0, 0.45}) {
        const double time = 0.2 * std::sqrt(height);
        const auto phase = [&](double seconds, Easing easing, double y, double scaleX, double scaleY) {
            clock.tween(_buyButton.get(), seconds, easing)
                .delay(start)
                .to(Property::y, adaptSize(y))
                .to(Property::scaleX, scaleX)
                .to(Property::scaleY, scaleY);
            start += seconds;
        };
        phase(time, Ease::out, -HOP_HEIGHT * height, 0.97, 1.04);
        phase(time, Ease::in, 0, 1, 1);
        phase(0.07, Ease::out, 0, 1 + 0.05 * height, 1 - 0.08 * height);
        phase(0.09, Ease::inOut, 0, 1, 1);
    }
}

void BuildEventUpgradeElement::onBuy() {
    if (garden().buyItem(_config.id)) {
        app().snd().playSound("XmasFairClockS");
        return _location.update();
    }
    app().snd().playSound("ClickS");
    const Point top = _buttonHolder->position() - Point{0, _buyButton->height() / 2};
    _location.createInfoPopUp("florim_not_enough_items", top + Point{0, adaptSize(POOR_POPUP)});
}

void BuildEventUpgradeElement::onLocked() {
    app().snd().playSound("ClickS");
    _location.createInfoPopUp("florim_popup_blocked_construction",
                              (_config.position + _config.positionPopUp + Point{0, LOCKED_POPUP}) *
                                  DeviceAdapt::multiply());
}

// The countdown owns the payment: it costs nothing when the building ends by itself while the server is asked.
void BuildEventUpgradeElement::onSpeedUp() {
    if (hasNews()) return; // in this moment it is finished
    app().snd().playSound("ClickS");
    const int price = garden().getSpeedUpPrice(_config.id);
    const auto end = [this, price] {
        garden().endBuilding(_config.id, price);
        _location.update();
    };
    if (price == 0) return end();
    if (app().bonusesBank().diamondCount() < price) return _location.notEnoughDiamondsEvent.dispatch();
    app().bonusesBank().spend({.diamonds = price, .item = Economy::SPEED_UP, .place = Economy::BUILD_MAP}, _timer.get(),
                              [this, end](BonusesBank::Answer answer) {
                                  if (answer == BonusesBank::Answer::paid) end();
                                  if (answer == BonusesBank::Answer::tooFewDiamonds)
                                      _location.notEnoughDiamondsEvent.dispatch();
                              });
}

void BuildEventUpgradeElement::startAnimation() {
    garden().endBuilding(_config.id); // unless diamonds have done so
    _shownState = data().openStateId;
    _isChanging = true;
    _location.update();
    addDelayedCall(BREATH, [this] { go(&BuildEventUpgradeElement::sink); });
}

// Whatever fails on the way, the garden goes on.
void BuildEventUpgradeElement::go(Step step) {
    try {
        (this->*step)();
    } catch (...) {
        endAnimation();
        throw;
    }
}

void BuildEventUpgradeElement::play(const char* motion, Step then) {
    _motion = ImageUtil::createOPSampleMovieContRemove(motion, BuildArt::locationLibrary(), _movie, content().get(),
                                                       Action<>(this, [this, then] { go(then); }));
    movieClock().add(_motion.get());
}

void BuildEventUpgradeElement::sink() {
    Movie& puffs = playOnce("particl_bat", *content(), movieClock(), &BuildArt::ofScreen().library);
    const Rect picture = _movie->bounds();
    puffs.setPosition(adaptSize(_config.buyButtonPosition.x), picture.y + picture.height - adaptSize(EFFECT_HEIGHT));
    app().snd().playSound(BuildEventUpgradeObjectsConfig::UPGRADE_SOUND);
    play("changeStateStart", &BuildEventUpgradeElement::spring);
}

void BuildEventUpgradeElement::spring() {
    showMovie(true);
    play("changeStateEnd", &BuildEventUpgradeElement::onSprung);
}

void BuildEventUpgradeElement::onSprung() {
    movieClock().add(_movie.get());
    _location.playFireworks();
    if (data().nextState()) return endAnimation();
    addDelayedCall(ADMIRED, [this] { go(&BuildEventUpgradeElement::showCard); });
}

void BuildEventUpgradeElement::showCard() {
    endAnimation();
    app().screens().currentScreen()->addDialog(make<BuildShareDialog>(_config.shareImageName));
}

void BuildEventUpgradeElement::endAnimation() {
    _isChanging = false;
    _location.update();
}
