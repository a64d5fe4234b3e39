/*
 * Turns matches and single cells into actions and keeps these in one list until they have ended.
 * handle() lets the neighbours react, lists the main action and, for a large match, the creation
 * of a bonus; startListed() then starts whatever is waiting. An action that ends is only marked:
 * endStep() removes it later, and tells the turn when the list has become empty or the fall
 * manager when its end is near.
 */
#include "rules/ActionHandler.hpp"

#include "rules/BombActions.hpp"
#include "rules/BombPairActions.hpp"
#include "rules/MatchActions.hpp"
#include "rules/PieceActions.hpp"
#include "rules/PieceHits.hpp"
#include "rules/Rules.hpp"

#include <algorithm>
#include <utility>

void ActionHandler::handleMatches(Matches matches, MatchTypes type, bool manually, bool withTileEffect) {
    for (MatchData& match : matches) handle(match, type, manually, withTileEffect);
    // Comes after the loop, so that the matches are handled together before the list is gone
    // through.
    startListed();
}

void ActionHandler::handleCell(int kind, Cell cell, MatchTypes type, bool withTileEffect) {
    MatchData match{kind, {cell}};
    handle(match, type, true, withTileEffect);
    startListed();
}

void ActionHandler::handle(MatchData& match, MatchTypes type, bool manually, bool withTileEffect) {
    // Neighbours have their share before the match's own action is chosen. The second call is left
    // out for a single cell and for tiles that go to the sock.
    if (loc.pieceCount > 0) {
        checkOnNeighborAction(loc, match, true, manually);
        if (match.goesToSock)
            takeTilesForSock(match);
        else if (match.coordinates.size() > 1)
            checkOnNeighborAction(loc, match, false, manually);
    }
    const int points = addMainAction(match, type, manually, withTileEffect);
    if (loc.log) loc.log->match(loc.timeline.now(), match, type, points);
    // Listed after the main action and therefore started after it. Four cells are enough for a
    // bonus, three are not.
    if (match.coordinates.size() > 3 && !match.goesToSock) addAction(std::make_unique<BonusCreationAction>(loc, match));
}

void ActionHandler::addAction(std::unique_ptr<TileAction> action) {
    _actions.push_back(std::move(action));
}

void ActionHandler::start(TileAction& action) {
    // Marked before doAction(), which may lead back into startListed(): otherwise the same action
    // would be started again from there.
    action.isStarted = true;
    action.doAction();
}

// Actions that start here may list others. They are all in the one list, so a call within this one also starts what
// this one hasn't come to yet: the order of the hits rests on it.
void ActionHandler::startListed() {
    // Goes by index and asks for the size each time, since doAction() may append to the list and
    // move its storage, which would break an iterator.
    for (std::size_t k = 0; k < _actions.size(); ++k) {
        if (!_actions[k]->isStarted) start(*_actions[k]);
    }
}

void ActionHandler::endStep() {
    // Taking the mark back means that the list is cleaned only in a step after something ended,
    // and that an empty list is reported once, not in every step. Actions are erased here alone,
    // so the indices in startListed() hold.
    if (std::exchange(_hasEnded, false)) {
        std::erase_if(_actions, [](const std::unique_ptr<TileAction>& action) { return action->isEnded; });
        if (_actions.empty()) return loc.turn.onAllActionsEnded();
    }
    int end = 0;
    for (const auto& action : _actions) end = std::max(end, action->endsAt);
    // The latest end counts: of actions ending at 40 and 55 only 55 matters. Being an equality, it
    // holds in the one step that lies exactly LOOSE before that end; a longer action that joins
    // earlier moves it back.
    if (end == loc.timeline.now() + Times::LOOSE) loc.fallManager.announceFall();
}

std::unique_ptr<TileAction> ActionHandler::createBombAction(const MatchData& match) {
    if (match.isOne(TILE_BOMB1)) return std::make_unique<Bomb1Action>(loc, match);
    if (match.isOne(TILE_BOMB2)) return std::make_unique<Bomb2Action>(loc, match);
    if (match.isOne(TILE_BOMB3)) return std::make_unique<Bomb3Action>(loc, match);
    if (match.isPair(TILE_BOMB1, TILE_BOMB1)) return std::make_unique<BigBomb1Action>(loc, match);
    if (match.isPair(TILE_BOMB2, TILE_BOMB2)) return std::make_unique<BigArrowAction>(loc, match);
    if (match.isPair(TILE_BOMB1, TILE_BOMB2) || match.isPair(TILE_BOMB2, TILE_BOMB1))
        return std::make_unique<BombAndArrowAction>(loc, match);
    if (match.isPair(TILE_BOMB3, TILE_BOMB3)) return std::make_unique<BigBomb3Action>(loc, match);
    if (match.isPair(TILE_BOMB1, TILE_BOMB3) || match.isPair(TILE_BOMB2, TILE_BOMB3))
        return std::make_unique<Bomb3WithBombAction>(loc, match);
    return nullptr;
}

// The cases go from the special to the general, and their order matters: a bomb fires even in a
// match that goes to the sock, and MatchAction gets only what no case before it has claimed.
int ActionHandler::addMainAction(MatchData& match, MatchTypes type, bool manually, bool withTileEffect) {
    if (match.isOne(TILE_DROPDOWN)) {
        addAction(std::make_unique<DropDownAction>(loc, loc.tileAt(match.coordinates.front())));
        return 0;
    }
    if (auto action = createBombAction(match)) {
        if (match.coordinates.size() == 2) loc.playSound(BoardSound::blastPair);
        addAction(std::move(action));
        return loc.addScore(match);
    }
    if (match.goesToSock) return 0;
    const int kind = match.colorNum;
    if (match.coordinates.size() == 1 && isFixedKind(kind) && !isSock(kind) && kind != TILE_EMPTY) {
        Tile* tile = loc.tileAt(match.coordinates.front());
        if (kind == TILE_MINION) {
            // Noted before the checks below, so it is set even when the minion is already on its
            // way out.
            if (type == MatchTypes::byMitten) loc.wasRemovedMinionByMitten = true;
            if (!tile || tile->tileNum != TILE_MINION || tile->detonated) return 0;
            // Keeps a second hit from listing another disappearance for the same minion.
            tile->detonated = true;
            addAction(std::make_unique<MinionDisappearingAction>(loc, tile));
        } else {
            tryNeighborAction(loc, tile, match, Direction::all);
        }
        return 0;
    }
    addAction(std::make_unique<MatchAction>(loc, match, withTileEffect));
    return loc.addScore(match, type, manually);
}

// Takes the tiles off before addMainAction() runs, which then lists no MatchAction for such a
// match and gives it no points. Locked tiles leave by a different call than free ones.
void ActionHandler::takeTilesForSock(const MatchData& match) {
    for (Cell cell : match.coordinates) {
        Tile* tile = loc.tileAt(cell);
        if (tile && tile->lockNum > 0)
            loc.tileManager.removeTile(tile);
        else
            loc.tileManager.manuallyRemoveTile(tile);
    }
}
