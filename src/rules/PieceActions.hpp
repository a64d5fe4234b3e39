#pragma once

#include "rules/Tile.hpp"
#include "rules/TileAction.hpp"

// What goal pieces and blockers do once they are hit. Who is hit, and how often, stands in PieceHits.

// An action of one piece on the board.
class PieceAction : public TileAction {
public:
    PieceAction(Rules& rules, Tile* tile);

protected:
    // Takes the piece away, sends it to its goal and counts it.
    void flyToGoal(int goal);

    TileRef _tile;
    Cell _cell;
};

// A drop-down in the last row leaves through the chimney under it.
class DropDownAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "DropDownAction"; }
    void doAction() override;

private:
    void hide();
    void leave();
};

// The tiles of a match fly into a sock beside it, one after the other.
class SockAction : public PieceAction {
public:
    SockAction(Rules& rules, Tile* sock, const Cells& cells);
    const char* name() const override { return "SockAction"; }
    void doAction() override;

private:
    struct SockMatchData {
        int colorNum = 0;
        Cell cell;
    };

    void feed();
    void arrive();
    void endFeeding();

    int _sockId;
    PoolVector<SockMatchData> _tiles;
};

// A sock has all its tiles.
class FlyingSockAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "FlyingSockAction"; }
    void doAction() override;
};

class FlyingBagAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "FlyingBagAction"; }
    void doAction() override;
};

class FirecrackerAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "FirecrackerAction"; }
    void doAction() override;

private:
    void takeOff();
};

// No cell of a gift has snow any more.
class FlyingGiftAction : public TileAction {
public:
    FlyingGiftAction(Rules& rules, int gift, int delay) : TileAction(rules), _gift(gift), _delay(delay) {}
    const char* name() const override { return "FlyingGiftAction"; }
    void doAction() override;

private:
    void leave();

    int _gift; // index
    int _delay;
};

// One hit on a rock.
class MatchNearTreeAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "MatchNearTreeAction"; }
    void doAction() override;
};

// A snowman that has been hit moves to another seat.
class NewPlaceForSnowmanAction : public PieceAction {
public:
    NewPlaceForSnowmanAction(Rules& rules, Tile* from, Tile* to) : PieceAction(rules, from), _to(to) {}
    static Tile* chooseSeat(Rules& rules); // null when every seat is taken
    const char* name() const override { return "NewPlaceForSnowmanAction"; }
    void doAction() override;

private:
    Tile* _to;
};

// A snowman has had its last hit.
class FlyingSnowmanElementAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "FlyingSnowmanElementAction"; }
    void doAction() override;
};

// A propagator turns the first cell around it that suits into a minion.
class NewMinionAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "NewMinionAction"; }
    void doAction() override;

    static Cells findTargets(const Rules& rules, Cell propagator);

private:
    void shoot();
    void createMinion(Cell cell);
};

class MinionDisappearingAction : public PieceAction {
public:
    using PieceAction::PieceAction;
    const char* name() const override { return "MinionDisappearingAction"; }
    void doAction() override;

private:
    void vanish();
};
