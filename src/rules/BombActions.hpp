#pragma once

#include "rules/Tile.hpp"
#include "rules/TileAction.hpp"

// What all detonations share: the bomb, and the way they hit cells.
class BombAction : public TileAction {
public:
    BombAction(Rules& rules, const MatchData& match);

protected:
    // In the order of the list. A hit's own actions have begun before the next cell is taken.
    void explodeBonus(const Cells& cells, MatchTypes type, bool withTileEffect = true);
    void startArrows(Cell from, MatchTypes type); // four, one each way

    MatchData _match;
    TileRef _tile; // in the match's first cell
    Cell _cell;
};

// Whether blasts, arrows and rays do anything to a tile.
bool canBeHit(const Tile& tile);

// The eight cells around one, and with isBig the sixteen around those.
Cells cellsAround(Cell cell, bool isBig = false);

// The bomb: hits the eight cells around it.
class Bomb1Action : public BombAction {
public:
    using BombAction::BombAction;
    const char* name() const override { return "Bomb1Action"; }
    void doAction() override;
};

// The cross bomb: sends an arrow each way.
class Bomb2Action : public BombAction {
public:
    using BombAction::BombAction;
    const char* name() const override { return "Bomb2Action"; }
    void doAction() override;
};

// Sweeps a row or column and hits what it passes. Paired cross bombs let theirs glide to a neighbour lane first.
class ArrowAction : public TileAction {
public:
    ArrowAction(Rules& rules, Direction direction, Cell from, Cell lane, MatchTypes type);

    const char* name() const override { return "ArrowAction"; }
    void doAction() override;

private:
    struct Place {
        int x = 0;
        int y = 0;
    };
    static Place centre(Cell cell);
    void takeLine();
    void fly(); // a step
    bool hasPassed(const Tile& tile) const;
    void hitLine();

    Direction _direction;
    Cell _from;
    Cell _lane;
    MatchTypes _type;
    Place _start; // in units, from the board's top left corner
    Place _place;
    int _glideSteps = 0; // left
    PoolVector<TileRef> _line;
    int _id = 0;
};

// Sends a ray to each of its targets, leaves the board, and ends when the last ray has done its work.
class RayAction : public BombAction {
public:
    using BombAction::BombAction;

protected:
    struct Ray {
        Cell cell;
        int colorNum = 0; // the target's kind when the ray left
    };
    void startRays(Tile& bomb, const Cells& targets);
    virtual void onRay(Ray ray);
    virtual MatchTypes rayType() const { return MatchTypes::byColorBomb; }
    virtual bool leavesWithLastRay() const { return false; }
    virtual void leave(); // the snow of the cell stays
};

// The colour bomb: hits every tile of one colour.
class Bomb3Action : public RayAction {
public:
    using RayAction::RayAction;
    const char* name() const override { return "Bomb3Action"; }
    void doAction() override;

protected:
    bool leavesWithLastRay() const override { return true; }
};
