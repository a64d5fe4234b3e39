/*
 * Holds one wished cheat until the board is at rest, then carries it out through the other parts
 * of the rules. A wish that finds the level completed or defeated by then is dropped.
 */
#include "rules/BoardCheats.hpp"

#include "rules/Rules.hpp"

#include <utility>

using Cheat = Board::Cheat;

void BoardCheats::ask(Cheat what) {
    // An older wish has its call under way already, so the new one just takes its place.
    if (std::exchange(_wish, what) == Cheat::none)
        callLater(1, [this] { actAtRest(); }); // not while the level is paused
}

void BoardCheats::actAtRest() {
    // Asks again a step later, and leaves the wish in place so that it can still be changed.
    if (loc.isBusy() || loc.isShufflingViewShown || loc.isHammerProcess) return callLater(1, [this] { actAtRest(); });
    const Cheat what = std::exchange(_wish, Cheat::none);
    if (loc.isCompleted || loc.isDefeated) return;
    switch (what) {
    case Cheat::winThreeStars:
        loc.goals.starCount = 3;
        loc.tell(&BoardShow::starsChanged);
        [[fallthrough]];
    case Cheat::win: return win(false);
    case Cheat::startFinale: return win(true);
    case Cheat::lose: return loc.endOfLevel.defeat();
    case Cheat::useUpMoves:
        if (loc.isPreDefeated) return;
        loc.setLeftMoves(1);
        loc.turn.spendMove();
        return loc.endOfLevel.checkOnLevelFinishing();
    case Cheat::reshuffle:
        if (loc.isPreDefeated) return;
        loc.hintManager.onPlayerTurn();
        return loc.shufflingManager.start();
    case Cheat::none: return;
    }
}

void BoardCheats::win(bool hasFinale) {
    // Unlike useUpMoves and reshuffle, a win is also possible while the continue is offered, so
    // the offer is withdrawn first.
    loc.isPreDefeated = false;
    loc.hintManager.onPlayerTurn();
    loc.endOfLevel.win();
    loc.closeTip();
    if (!hasFinale) loc.endOfLevel.complete();
}
