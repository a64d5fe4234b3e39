#pragma once

#include "rules/TileAction.hpp"

#include <memory>
#include <vector>

struct Tile;

// The hub through which every match becomes actions: it lets the pieces beside a match have their share, chooses what
// resolves the match itself, and says when nothing is left to wait for.
class ActionHandler {
public:
    explicit ActionHandler(Rules& rules) : loc(rules) {}

    // manually is false for the matches of a fall. Without withTileEffect tiles go without bursting.
    void handleMatches(std::vector<MatchData> matches, MatchTypes type = MatchTypes::none, bool manually = true,
                       bool withTileEffect = true);
    void handleCell(int kind, Cell cell, MatchTypes type, bool withTileEffect = true);
    // Hits a piece from a side. Does nothing to what isn't a piece.
    void tryNeighborAction(Tile* tile, MatchData& match, Direction side, bool manually = false);

    void addAction(std::unique_ptr<TileAction> action); // started by the next sweep
    template <class A, class... Args> void startAction(Args&&... args) {
        addAction(std::make_unique<A>(loc, std::forward<Args>(args)...));
        start(*_actions.back());
    }
    void startBombAction(const MatchData& bomb); // that the player has fired
    void startActionsAfterTurn();
    void onActionEnded() { _hasEnded = true; }
    void endStep(); // looks for an empty list, once in a step
    bool isRemovingProcess() const { return !_actions.empty(); }
    const std::vector<std::unique_ptr<TileAction>>& actions() const { return _actions; }
    void call(TileAction& action, int what, int arg); // its time has come

private:
    // A callback that fails ends its action, or the board would wait for it for ever.
    template <class F> void guard(TileAction& action, F callback);
    void start(TileAction& action);
    void startListed();
    void checkOnNeighborAction(MatchData& match, bool areSocks, bool manually);
    void takeTilesForSock(const MatchData& match);
    std::unique_ptr<TileAction> createBombAction(const MatchData& match); // null: no bomb fires
    int addMainAction(MatchData& match, MatchTypes type, bool manually,
                      bool withTileEffect); // points, 0 when not scored
    void propagatorActions();

    Rules& loc;
    std::vector<std::unique_ptr<TileAction>> _actions;
    bool _hasEnded = false;
    bool _actionsAfterTurn = false;
};
