#pragma once

// What the rules tell of the level as a whole: to its panels and notices, as sounds, and as events of the level. What they
// tell of single tiles is heard by those who draw these: BoardTiles, BoardGround, BoardPieces, BombEffects, BoardEffects.

#include "play/GameLocation.hpp"
#include "rules/BoardShow.hpp"

#include <array>

class LevelShow final : public BoardShow {
public:
    explicit LevelShow(GameLocation& level) : _level(level) {}

    void update(); // after each step of the rules: what changes many times in one is shown once

    void tileLands(const Tile& tile) override;
    void moveRefused(const Tile& tile, const Tile& obstacle, Cell way) override;
    void hintShown(Cell cell, const Cell* partner) override;
    void hintHidden() override;
    void scored(Cell middle, int points) override;
    void bombExplodes(Cell cell, bool isPaired) override;
    void crossBombExplodes(Cell cell, bool isPaired) override;
    void colorBombStarts(const Tile& bomb, int partner) override;
    void firecrackerFlies(const Tile& tile) override;

    void flightStarts(const Flight& flight) override;
    void goalCounted(int goal, bool isView) override;
    void starsChanged() override;
    void movesChanged() override;
    void scoreChanged() override;

    void handChanged() override;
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

    std::array<int, size_t(BoardSound::count)> _variants{}; // of each sound, heard last
};
