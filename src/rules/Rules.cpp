#include "rules/Rules.hpp"

#include "rules/Score.hpp"

int Rules::addScore(const MatchData& match, MatchTypes type, bool manually) {
    const int points = getScore(match, type, manually);
    levelScore += points;
    show.scoreChanged();
    show.scored(match.coordinates[match.coordinates.size() / 2], points);
    return points;
}

void Rules::setLeftMoves(int moves) {
    if (moves > 0 && moves < leftMoves) wasOneMove = true;
    leftMoves = moves;
    show.movesChanged();
}

void Rules::tell(void (BoardShow::*event)()) {
    try {
        (show.*event)();
    } catch (const std::exception& error) {
        show.failed(error.what());
    }
}

void Rules::closeTip() {
    if (!tip.isTip) return;
    tip = {};
    tell(&BoardShow::tipAnswered);
}

void Rules::playSound(BoardSound sound) {
    const int coolDown = BOARD_SOUNDS[int(sound)].coolDown;
    int& until = silentUntil[int(sound)];
    if (timeline.now() < until) return;
    if (coolDown > 0) until = timeline.now() + coolDown + 1;
    show.sound(sound);
}
