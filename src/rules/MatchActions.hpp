#pragma once

#include "rules/TileAction.hpp"

// Takes the tiles of a run, or one that was hit, off the board. Those of a goal colour fly to the panel one by one.
class MatchAction : public TileAction {
public:
    MatchAction(Rules& rules, const MatchData& match, bool withTileEffect)
        : TileAction(rules), _match(match), _withTileEffect(withTileEffect) {}

    const char* name() const override { return "MatchAction"; }
    void doAction() override;

private:
    MatchData _match;
    bool _withTileEffect;
};

// Puts the special tile that a long run has earned into one of its cells.
class BonusCreationAction : public TileAction {
public:
    BonusCreationAction(Rules& rules, const MatchData& match) : TileAction(rules), _match(match) {}

    const char* name() const override { return "BonusCreationAction"; }
    void doAction() override;

private:
    Cell chooseCell() const;

    MatchData _match;
};
