#pragma once

#include "rules/TileAction.hpp"

#include <memory>

// The hub through which every match becomes actions: it lets the pieces beside a match have their share, chooses what
// resolves the match itself, and says when nothing is left to wait for.
class ActionHandler : public RulesPart {
public:
    using RulesPart::RulesPart;

    // manually is false for the matches of a fall. Without withTileEffect tiles go without bursting.
    void handleMatches(Matches matches, MatchTypes type = MatchTypes::none, bool manually = true,
                       bool withTileEffect = true);
    void handleCell(int kind, Cell cell, MatchTypes type, bool withTileEffect = true);

    void addAction(std::unique_ptr<TileAction> action); // started once the match that it is for has been handled
    template <class A, class... Args> void startAction(Args&&... args) {
        addAction(std::make_unique<A>(loc, std::forward<Args>(args)...));
        start(*_actions.back());
    }
    void onActionEnded() { _hasEnded = true; }
    void endStep(); // once in a step: looks for an empty list, or for its near end
    bool isRemovingProcess() const { return !_actions.empty(); }
    const PoolVector<std::unique_ptr<TileAction>>& actions() const { return _actions; }

private:
    void handle(MatchData& match, MatchTypes type, bool manually, bool withTileEffect);
    void start(TileAction& action);
    void startListed();
    void takeTilesForSock(const MatchData& match);
    std::unique_ptr<TileAction> createBombAction(const MatchData& match); // null: no bomb fires
    // The points; 0 when the match isn't scored.
    int addMainAction(MatchData& match, MatchTypes type, bool manually, bool withTileEffect);

    PoolVector<std::unique_ptr<TileAction>> _actions;
    bool _hasEnded = false;
};
