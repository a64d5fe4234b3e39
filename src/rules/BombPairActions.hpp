#pragma once

#include "rules/BombActions.hpp"

// Two swapped bombs fire as one. The match holds both cells, first that of the tile which the player moved.

class BigBomb1Action : public BombAction {
public:
    using BombAction::BombAction;
    const char* name() const override { return "BigBomb1Action"; }
    void doAction() override;
};

class BigArrowAction : public BombAction {
public:
    using BombAction::BombAction;
    const char* name() const override { return "BigArrowAction"; }
    void doAction() override;
};

class BombAndArrowAction : public BombAction {
public:
    using BombAction::BombAction;
    const char* name() const override { return "BombAndArrowAction"; }
    void doAction() override;
};

// Two colour bombs: rays to everything that they can hit.
class BigBomb3Action : public RayAction {
public:
    using RayAction::RayAction;
    const char* name() const override { return "BigBomb3Action"; }
    void doAction() override;

protected:
    MatchTypes rayType() const override { return MatchTypes::byDoubleDoubleColorBomb; }
    void leave() override;
};

// A colour bomb with one of the others: the tiles of a colour become bombs like its partner, which stays.
class Bomb3WithBombAction : public RayAction {
public:
    Bomb3WithBombAction(Rules& rules, const MatchData& match);
    const char* name() const override {
        return _match.colorNum == TILE_BOMB1 ? "Bomb3WithBomb1Action" : "Bomb3WithBomb2Action";
    }
    void doAction() override;

protected:
    void onRay(Ray ray) override;
};
