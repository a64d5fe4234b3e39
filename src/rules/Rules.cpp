/*
 * Changes the level's score, moves, goals, tip and sound pauses, and tells the shows after each
 * change, so that they find the new state.
 */
#include "rules/Rules.hpp"

#include "rules/Score.hpp"

int Rules::addScore(const MatchData& match, MatchTypes type, bool manually) {
    const int points = getScore(match, type, manually);
    levelScore += points;
    tell(&BoardShow::scoreChanged);
    // The middle cell of the match marks the points: of 4 cells it is index 2. The match needs at
    // least one cell.
    tell(&BoardShow::scored, match.coordinates[match.coordinates.size() / 2], points);
    return points;
}

void Rules::setLeftMoves(int moves) {
    // Going from 5 to 4 sets the flag; extra moves or a drop to 0 leave it as it was.
    if (moves > 0 && moves < leftMoves) wasOneMove = true;
    leftMoves = moves;
    tell(&BoardShow::movesChanged);
}

int Rules::addCountToOtherTask(int colorNum, bool isView, bool isData) {
    int count = 0;
    for (int k = 0; k < int(goals.taskCells.size()); ++k) {
        TaskCell& task = goals.taskCells[k];
        if (task.colorNum != colorNum) continue;
        ++count;
        task.grabbedDataCount += isData;
        task.grabbedViewCount += isView;
        if (isData) tell(&BoardShow::goalCounted, k, false);
        if (isView) tell(&BoardShow::goalCounted, k, true);
    }
    return count;
}

void Rules::addCountToElementTask(int colorNum) {
    // Two goals that ask for the same colour add 2 to the total.
    goals.totalGrabbedCount += addCountToOtherTask(colorNum, false, true);
    goals.updateStars();
    tell(&BoardShow::starsChanged);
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
    // A pause of 10 set at step 100 gives 111, so the sound is silent up to step 110.
    if (coolDown > 0) until = timeline.now() + coolDown + 1;
    tell(&BoardShow::sound, sound);
}
