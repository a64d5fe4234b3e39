#pragma once

// Hands on what the rules tell: to the tiles, the pieces, the bombs, the menu, the sound, and as events of the level.

#include "board/GameLocation.hpp"
#include "rules/BoardShow.hpp"

class LevelShow final : public BoardShow {
public:
    explicit LevelShow(GameLocation& level) : _level(level) {}

    void update(); // after each step of the rules: what changes many times in one is shown once

    void tileMade(const Tile& tile, Entry entry) override;
    void tileFalls(const Tile& tile, Cell from) override;
    void tileLands(const Tile& tile) override;
    void tilesSwap(const Tile& top, const Tile& below) override;
    void tileGone(const Tile& tile, Exit exit) override;
    void lockBroken(const Tile& tile) override;
    void snowCleared(Cell cell, int left) override;
    void tileRecolored(const Tile& tile, int delay) override;
    void tileLit(const Tile& tile, bool on) override;
    void tileStarred(const Tile& tile, bool on) override;
    void notAllowed(Cell cell) override;
    void hintShown(Cell cell, const Cell* partner) override;
    void hintHidden() override;
    void scored(Cell middle, int points) override;

    void bombExplodes(Cell cell, bool isBig) override;
    void crossBombExplodes(Cell cell) override;
    void arrowStarts(int arrow, Direction direction, Cell from, Cell lane, bool isGliding) override;
    void arrowHits(int arrow, const Tile& tile) override;
    void arrowGone(int arrow) override;
    void colorBombStarts(const Tile& bomb) override;
    void rayStarts(Cell from, Cell to, int delay, int steps) override;

    void candleLit(const Tile& tile) override;
    void bagHit(const Tile& tile) override;
    void rockHit(const Tile& tile) override;
    void firecrackerLit(const Tile& tile) override;
    void firecrackerFlies(const Tile& tile) override;
    void dropDownLeaves(const Tile& tile) override;
    void tileFliesIntoSock(const Tile& sock, int colorNum, Cell from, int delay) override;
    void sockCounted(const Tile& sock) override;
    void snowmanHit(const Tile& seat) override;
    void snowmanMoves(const Tile& from, const Tile& to, int steps) override;
    void snowmanLeaves(const Tile& seat) override;
    void propagatorHit(const Tile& tile, bool wasAwake) override;
    void propagatorWakes(const Tile& tile) override;
    void propagatorShoots(const Tile& tile, Cell target) override;
    void minionVanishes(const Tile& tile) override;
    void giftMoves(const Gift& gift) override;
    void giftFreed(const Gift& gift) override;

    void flightStarts(const Flight& flight) override;
    void goalCounted(int goal, bool isView) override;
    void starsChanged() override;
    void movesChanged() override;
    void scoreChanged() override;

    void handChanged() override;
    void mittenStarts(Cell cell) override;
    void continueStarts(int moves) override;
    void continueMoveAdded() override;
    void continueEnded() override;

    void turnEnded() override;
    void tipAnswered() override;
    void boosterHintDue() override;
    void fiveMovesLeft() override;
    void shufflingStarts() override;
    void shufflingEnded() override;
    void preCompleted() override;
    void finaleDue() override;
    void moveToBombStarts(Cell to, int steps) override;
    void completed() override;
    void preDefeated() override;
    void defeated() override;

    void sound(BoardSound sound) override;
    void failed(std::string_view error) override;

private:
    GameLocation& _level;
    bool _isScoreStale = false;
    bool _hasFallen = false; // since the last match
    int _cascade = 0;        // matches of this turn that came by falling
};
