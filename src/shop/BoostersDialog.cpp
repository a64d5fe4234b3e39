/*
 * Offers three pieces of one booster for its price in diamonds. The constructor looks the booster
 * up, onMake builds the dialog around it, and onBuy leaves the payment to the bonuses bank, whose
 * answer decides what follows: the shop, nothing, or a flight of the bought boosters from the
 * dish. The diamond counter is not part of the panel, so it is slid in and out beside it.
 */
#include "shop/BoostersDialog.hpp"

#include "app/Application.hpp"
#include "cloud/Locations.hpp"
#include "framework/ImageUtil.hpp"
#include "player/AppData.hpp"
#include "shop/PurchaseFlight.hpp"
#include "sound/SoundManager.hpp"
#include "ui/CounterElement.hpp"
#include "ui/DiamondCounter.hpp"
#include "ui/FeatureButtons.hpp"

#include <stdexcept>

namespace {

// The price is for the three together: it is not multiplied, neither on the button nor in what the
// bank is asked for.
constexpr int COUNT = 3; // for the price
constexpr double MIDDLE = 504;

const Good& boosterOf(const std::string& product) {
    const Good* good = Goods::find(&Good::product, product);
    // A good without a price can't be sold for diamonds. Thrown while the constructor runs, so no
    // dialog exists without a valid booster.
    if (!good || good->price <= 0) throw std::out_of_range("no such booster: " + product);
    return *good;
}

} // namespace

// Keeps a reference to the entry in Goods, not a copy.
BoostersDialog::BoostersDialog(const std::string& product) : _booster(boosterOf(product)) {}
// Stands here because the header only declares the types of the counter and the flight, and their
// owners need them complete to destroy them.
BoostersDialog::~BoostersDialog() = default;

void BoostersDialog::onMake() {
    Dialog::onMake();
    setSize(2 * MIDDLE, 1136);
    createBlackBack();
    createDialog();
    createTitle(getText("get_boosters"));
    const auto text = TextUtil::getTextSprite(getText(_booster.textId + std::string("_description")), 5,
                                              {.size = 60, .color = TEXT_COLOR});
    TextUtil::scaleXByMaxWidth(*text, 780);
    addPart(text, {MIDDLE, 204});
    createDish();
    addText(getText(_booster.textId), {MIDDLE, 790},
            {.size = 80, .color = 0x0066a6, .maxWidth = 780, .vertical = "center"});
    addButton("buy", {MIDDLE, 930},
              FeatureButtons::createSpendCoinsButton(std::to_string(_booster.price), {},
                                                     Action<>::of<&BoostersDialog::onBuy>(this)));
    createCloseButton();
    // Kept as a member, since onAnswer opens the shop through it and tweenPanelOut sends it away.
    _counter = make<DiamondCounter>(DiamondCounter::topPlace(), true);
    _counter->slideIn();
    present(Action<>::of<&BoostersDialog::onClose>(this));
}

void BoostersDialog::createDish() {
    constexpr Point PLACE{210, 200}; // of the booster on it
    constexpr double SCALE = 1.06;
    // The dish is set so far left that the booster on it comes to the middle: 504 - 210 * 1.06 =
    // 281.4, and the booster 222.6 further on.
    _dish = addPart(make<Container>(), {MIDDLE - PLACE.x * SCALE, 290});
    _dish->setScale(SCALE);
    _dish->addChild(ImageUtil::createStaticMovie("boostersStaticBack", app().uiLib()));
    const auto booster = _dish->addChild(ImageUtil::createLoopPlayMovie(_booster.movie, app().uiLib(), PLACE));
    booster->setScale(_booster.id == MittenId ? 1.3 : 1.95);
    clock().add(booster.get());
    const auto count = _dish->addChild(make<CounterElement>(std::to_string(COUNT)));
    // Relative to the dish and in pixels, hence the factor; the scale of the dish comes on top.
    count->setPosition(Point{350, 78} * DeviceAdapt::multiply());
    count->setScale(1.5);
}

void BoostersDialog::onBuy() {
    app().snd().playSound("ClickS");
    // Price and goods go to the bank in one request, so nothing is handed out here. The result
    // comes through onAnswer.
    app().bonusesBank().spend(
        {.diamonds = _booster.price, .goods = {{_booster.id, COUNT}}, .place = Locations::getLocation()}, this,
        [this](BonusesBank::Answer answer) { onAnswer(answer); });
}

void BoostersDialog::onAnswer(BonusesBank::Answer answer) {
    // The dialog stays open under the shop, so the player can try again with new diamonds.
    if (answer == BonusesBank::Answer::tooFewDiamonds) return _counter->openShop();
    if (answer != BonusesBank::Answer::paid) return;
    // Reached only when paid. The date is written at once, before the flight begins.
    app().data().lastBoostersPurchasedDate = TimeUtils::now();
    app().data().write();
    app().snd().playSound("BuyS");
    // The same point as PLACE in createDish, so keep the two equal. localToGlobal brings in the
    // scale of the dish.
    const Point from = _dish->localToGlobal(Point{210, 200} * DeviceAdapt::multiply());
    _flight = make<PurchaseFlight>(Rewards{{_booster.id, COUNT}}, from, true);
}

void BoostersDialog::tweenPanelOut() {
    _counter->slideOut();
    Dialog::tweenPanelOut();
}

void BoostersDialog::onDestroy() {
    // Flight and counter are owned by the dialog and let go before the base class takes down the
    // rest.
    _flight.reset();
    _counter.reset();
    Dialog::onDestroy();
}
