/*
 * Turns a number of bought diamonds into a few pictures that leap from the pack and then fly to
 * the counter. The bank already holds the new sum, so the counter is first set back to the old one
 * and raised with each landing. The last landing sends landedEvent; if nothing can fly, a delayed
 * call sends it instead. At the end, finished or broken off, the bank updates the count.
 */
#include "shop/DiamondFlight.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DiamondCounter.hpp"

void DiamondFlight::onMake() {
    createContent(app().layers().diamonds.get());
    content()->setTouchable(false);
    const std::optional<Point> place = DiamondCounter::landingPlace();
    // For 100 diamonds 4 + 10 = 14 pictures, for 3 only 3. Without a counter to land on there are
    // none.
    _flying = place ? std::min(_count, 4 + int(std::sqrt(_count))) : 0; // more of a larger pack
    for (int i = 0; i < _flying; ++i) launch(i, content()->globalToLocal(_from), content()->globalToLocal(*place));
    // Not sent from within onMake, where nobody can listen yet: the maker adds its listener just
    // after.
    if (_flying == 0) addDelayedCall(0, [this] { landedEvent.dispatch(); });
    DiamondCounter::showLanded(app().bonusesBank().diamondCount() - _count);
}

void DiamondFlight::launch(int number, Point from, Point to) {
    constexpr double EACH = 0.045, LEAP = 0.35, FLIGHT = 0.5; // seconds
    constexpr double TURN = 2.4;                              // radians from one to the next: they spread evenly
    const double angle = number * TURN, width = adaptSize(MathUtils::getRandom(60, 260));
    // The 0.6 lifts the ring, so tops lie between 1.6 widths above the pack and 0.4 below it.
    const Point top = from + Point{std::cos(angle) * width, (std::sin(angle) - 0.6) * width};
    const auto diamond = addChild(ImageUtil::createNewImage(app().commonAtlas(), "diamond"));
    diamond->alignPivot();
    diamond->setPosition(from);
    diamond->setScale(0);
    Clock& clock = Main::instance().clock();
    // With 14 pictures the last starts at 13 * 0.045 = 0.585 and lands 0.85 later, after about 1.4
    // seconds.
    const double start = number * EACH;
    clock.tween(diamond.get(), LEAP, Ease::outBack).delay(start).scaleTo(1.25).moveTo(top.x, top.y);
    // A fifth of the way across but three fifths of the way up or down, which bends the path.
    const Point bend{top.x + (to.x - top.x) * 0.2, top.y + (to.y - top.y) * 0.6};
    clock.tween(diamond.get(), FLIGHT, Ease::in)
        .delay(start + LEAP)
        .scaleTo(0.9)
        .flyThrough({bend, to})
        .onComplete(this, [this, diamond] {
            diamond->destroy();
            onLanded();
        });
}

void DiamondFlight::onLanded() {
    ++_landed;
    app().snd().playStep("GoalTile", _landed);
    // Multiplied before the whole-number division, so that the sum comes out exactly: of 100 in 14
    // pictures the first shows 7 and the last 100. Dividing first would end at 98.
    DiamondCounter::showLanded(app().bonusesBank().diamondCount() - _count + _count * _landed / _flying);
    if (_landed == _flying) landedEvent.dispatch();
}

void DiamondFlight::onDestroy() {
    View::onDestroy();
    app().bonusesBank().updateCount(DiamondId);
}
