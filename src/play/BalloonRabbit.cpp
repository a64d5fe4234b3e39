#include "play/BalloonRabbit.hpp"

#include "play/GameLocation.hpp"
#include "ui/Dialog.hpp"

void BalloonRabbit::board(Movie* balloon) {
    _balloon = balloon;
    if (!balloon) return;
    balloon->completeEvent.addListener<&BalloonRabbit::goOn>(this);
    _mood = Mood::watches;
    goOn();
}

void BalloonRabbit::step() {
    const BoardState& state = _level.state();
    const bool isShown = state.tip.isTip || (_level.board().phase() != Phase::play && !Dialog::openedDialogs.empty());
    const Mood mood = state.isContinuing     ? Mood::cheers // while the panel still leaves
                      : isShown              ? Mood::away
                      : state.isCompleted    ? Mood::cheers
                      : state.leftMoves <= 1 ? Mood::fears
                                             : Mood::watches;
    const Mood before = std::exchange(_mood, mood);
    if (mood == before || !_balloon) return;
    switch (mood) {
    case Mood::watches: return before == Mood::away ? play("back", Timeline::LAST_FRAME) : goOn();
    case Mood::fears: return play("cover", "coveredEnd");
    case Mood::cheers: return play("cheer", "cheerEnd");
    case Mood::away: return play("duck", "empty");
    }
}

// Both balloons drift to the right, and back again.
void BalloonRabbit::giveWay(double seconds) {
    constexpr double ASIDE = 340, DRIFT = 0.8; // design units; seconds
    if (!_balloon) return;
    Container* sky = _balloon->parent();
    const double x = sky->x();
    _level.gameClock().tween(sky, DRIFT, Ease::inOutSine).to(Property::x, x + adaptSize(ASIDE));
    _level.gameClock().tween(sky, DRIFT, Ease::inOutSine).delay(seconds).to(Property::x, x);
}

void BalloonRabbit::play(const char* from, const char* to) {
    _balloon->goTo(from).playTo(to);
}

void BalloonRabbit::goOn() {
    if (_mood == Mood::fears)
        play("covered", "coveredEnd");
    else if (_mood != Mood::away)
        play("look", "lookEnd");
}
