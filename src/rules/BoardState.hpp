#pragma once

#include "rules/Gift.hpp"
#include "rules/Goals.hpp"
#include "rules/Tile.hpp"
#include "rules/levels/LevelData.hpp"

#include <array>
#include <string>
#include <vector>

// Where a level stands, from its first fall to its result.
enum class Phase { play, won, finale, bombs, waiting, complete, offer, lost };

const char* getPhaseName(Phase phase);

// What a shown tutorial tip leaves to the player.
struct TipRule {
    bool isTip = false;
    std::vector<Cell> movePoints; // two: the only swap; one: the only bomb to fire by a double tap, and no swap
    bool disableHints = false;
    double delay = 0; // seconds to the hint
};

// All there is to know about a running level, as plain data. Only the rules change it.
struct BoardState {
    LevelData levelData;
    TileMatrix tileMatrix;
    BackMatrix backMatrix;
    std::vector<Gift> gifts;          // the freed ones stay in the list
    std::vector<Tile*> snowmanPlaces; // every seat, in the order of the level
    int pieceCount = 0;               // goal pieces, blockers and fillers on the board

    Goals goals;
    int startMoves = 0;
    int leftMoves = 0;
    int leftMovesAfterWinMove = 0; // when the goals were met
    bool wasOneMove = false;       // made, and others were left
    int levelScore = 0;

    // What keeps the player from touching the board
    bool isChangingProcess = false; // two tiles swap
    bool isFallingProcess = false;  // tiles fall, or will
    bool isShufflingProcess = false;
    bool isShufflingViewShown = false; // the word still covers the board
    bool isHammerProcess = false;      // the mitten is about to strike
    bool isContinuing = false;         // bought moves and bombs arrive

    // The end of the level
    bool isCompleted = false;          // every goal is met
    bool forceBombExplode = false;     // the finale runs
    bool allMovesAreToBombs = false;   // none is left to become one
    bool isWaitingForComplete = false; // for the last flight
    bool isWon = false;                // nothing is left to wait for
    bool isPreDefeated = false;        // the continue is offered
    int preDefeatCount = 0;            // offers made
    bool isDefeated = false;
    bool isDefeatAfter5Shuffling = false;
    int leftMovesAfterWin = 0;      // when they began to become bombs
    int leftMovesAfterWinIndex = 0; // counts down from there: a long finale shows every other explosion
    int flyingTileCount = 0;        // on their way to the panel

    int actIndex = 0;                      // finished steps of actions
    bool wasMoveMade = false;              // and the propagators haven't answered it yet
    bool wasRemovedMinionByMitten = false; // since the last match: the propagators let a move pass
    int shufflingCount = 0;                // reshuffles in a row

    // Boosters
    int takenBombNum = -1; // kind of the bomb in the player's hand
    bool isTakenMitten = false;
    bool isUsedAtLeastABooster = false;
    int continuesUsed = 0;
    int movesCountAddedByAd = 0;
    std::array<int, 4> boostersUsed{}; // bomb, cross bomb, colour bomb, mitten

    // Drop-downs
    int dropDownOnStageCount = 0;
    int leftAdditionDropDownCount = 0; // still to come from above
    int dropDownIndex = 0;             // tiles refilled since the last one came or went
    int dropDownValue = 0;             // to wait for before the next

    // How far the player came, in hits, tiles and layers of snow: for the report of a lost level
    int bagCountIndexGoal = 0, bagCountIndexGrabbed = 0;
    int sockCountIndexGoal = 0, sockCountIndexGrabbed = 0;
    int firecrackerCountIndexGoal = 0, firecrackerCountIndexGrabbed = 0;
    int snowmanCountIndexGoal = 0, snowmanCountIndexGrabbed = 0;
    int giftCountIndexGoal = 0;

    TipRule tip;
    std::vector<Cell> hintPoints; // of the last search: two cells to swap, or a bomb to tap twice
    bool isHintShown = false;

    int doneMoveCount() const { return startMoves - leftMoves; }
    int rowCount() const { return tileMatrix.rowCount(); }
    int colCount() const { return tileMatrix.colCount(); }
    GridCells cells() const { return tileMatrix.cells(); }
    Tile* tileAt(Cell cell) const { return tileMatrix.getValue(cell); }
    bool isPlayable(Cell cell) const { return backMatrix.getValue(cell).isPlayable; }
    bool isPlayable(int i, int j) const { return isPlayable({i, j}); }
    template <class F> Cells findTiles(F isWanted) const {
        Cells found;
        for (Cell cell : cells()) {
            const Tile* tile = tileAt(cell);
            if (tile && isWanted(*tile)) found.push_back(cell);
        }
        return found;
    }
    int snowUnder(const Gift& gift) const;
    // The most frequent colour, the lowest of several; 1 on a board without colours.
    int getDominateColorOnStage(bool shouldBeFree) const;
    // How far the player came, in percent over all goals.
    int calculateFUUUFactor() const;
};
