#include "shop/PurchaseFlight.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/BonusAnimator.hpp"
#include "ui/BoosterSlot.hpp"
#include "ui/DiamondCounter.hpp"

namespace {

constexpr double EACH = 0.045, LEAP = 0.35, FLIGHT = 0.5; // seconds
constexpr int MOST_BOOSTERS = 5;                          // pictures of one kind

int picturesOf(const Reward& reward) { // more of a larger pack
    return reward.good == DiamondId ? std::min(reward.count, 4 + int(std::sqrt(reward.count)))
                                    : std::min(reward.count, MOST_BOOSTERS);
}

std::optional<Point> placeOf(int good) {
    return good == DiamondId ? DiamondCounter::landingPlace() : BoosterSlot::landingPlace(good);
}

} // namespace

void PurchaseFlight::onMake() {
    createContent(app().layers().diamonds.get());
    content()->setTouchable(false);
    const bool hasBoosters = std::ranges::any_of(
        _contents, [](const Reward& reward) { return reward.good != DiamondId && reward.count > 0; });
    if (hasBoosters && !_hasSlots) {
        _slots = make<BonusAnimator>(content(), content());
        _slots->showBoosters();
    }
    for (const Reward& reward : _contents) {
        const int pictures = picturesOf(reward);
        if (reward.good == DiamondId) _diamonds = reward.count, _flyingDiamonds = pictures;
        for (int i = 0; i < pictures; ++i) {
            const int number = _flying++;
            addDelayedCall(number * EACH, [this, good = reward.good, number] { launch(good, number); });
        }
    }
    if (_diamonds > 0) DiamondCounter::showLanded(app().bonusesBank().diamondCount() - _diamonds);
}

void PurchaseFlight::launch(int good, int number) {
    constexpr double TURN = 2.4; // radians from one to the next: they spread evenly
    const Point from = content()->globalToLocal(_from);
    const double angle = number * TURN, width = adaptSize(MathUtils::getRandom(60, 260));
    const Point top = from + Point{std::cos(angle) * width, (std::sin(angle) - 0.6) * width};
    const std::optional<Point> place = placeOf(good);
    const Point to = place ? content()->globalToLocal(*place) : top;
    const Point bend{top.x + (to.x - top.x) * 0.2, top.y + (to.y - top.y) * 0.6};

    const auto picture = addChild(ImageUtil::createStaticMovie(Goods::of(good).picture, app().uiLib()));
    picture->setPosition(from);
    picture->setScale(0);
    Clock& clock = Main::instance().clock();
    clock.tween(picture.get(), LEAP, Ease::outBack).scaleTo(1).moveTo(top.x, top.y);
    clock.tween(picture.get(), FLIGHT, Ease::in)
        .delay(LEAP)
        .scaleTo(0.7)
        .flyThrough({bend, to})
        .onComplete(this, [this, picture, good] {
            picture->destroy();
            onLanded(good);
        });
}

void PurchaseFlight::onLanded(int good) {
    app().snd().playLanding(_landed++, _flying);
    if (good == DiamondId) {
        const int flying = _diamonds - _diamonds * ++_landedDiamonds / _flyingDiamonds;
        DiamondCounter::showLanded(app().bonusesBank().diamondCount() - flying);
    } else {
        app().bonusesBank().updateCount(good);
    }
    if (_landed < _flying) return;
    if (_slots) _slots->hideBoosters();
    landedEvent.dispatch();
}

void PurchaseFlight::onDestroy() {
    _slots.reset();
    View::onDestroy();
    for (const Reward& reward : _contents)
        if (reward.count > 0) app().bonusesBank().updateCount(reward.good);
}
