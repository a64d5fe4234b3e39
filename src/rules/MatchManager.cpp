#include "rules/MatchManager.hpp"

#include <algorithm>

namespace {

// Windows of three, each on its own: a longer line gives one for each cell it can start in.
void searchAllMatch3(const TileMatrix& tiles, Matches& matches) {
    static constexpr Cell WAYS[] = {{1, 0}, {0, 1}, {0, -1}};
    for (Cell cell : tiles.cells()) {
        const Tile* tile = tiles.getValue(cell);
        if (!tile || !tile->isColor()) continue;
        for (Cell way : WAYS) {
            const Cell second = cell + way, third = second + way;
            const Tile* next = tiles.getValue(second);
            if (!next || next->tileNum != tile->tileNum) continue;
            const Tile* last = tiles.getValue(third);
            if (!last || last->tileNum != tile->tileNum) continue;
            matches.push_back({tile->tileNum, {cell, second, third}});
        }
    }
}

bool shareCell(const MatchData& a, const MatchData& b) {
    return std::find_first_of(a.coordinates.begin(), a.coordinates.end(), b.coordinates.begin(), b.coordinates.end()) !=
           a.coordinates.end();
}

// One pass only: runs that come to share a cell through a third one compared earlier stay apart.
void concatSimilarMatches(Matches& matches) {
    for (auto& a : matches) {
        for (auto& b : matches) {
            if (&a == &b || a.coordinates.empty() || b.coordinates.empty() || !shareCell(a, b)) continue;
            a.coordinates.insert(a.coordinates.end(), b.coordinates.begin(), b.coordinates.end());
            b.coordinates.clear();
        }
    }
    std::erase_if(matches, [](const MatchData& match) { return match.coordinates.empty(); });
}

void removeSimilarCooInMatches(Matches& matches) {
    for (MatchData& match : matches) {
        Cells once;
        for (Cell cell : match.coordinates) {
            if (std::find(once.begin(), once.end(), cell) == once.end()) once.push_back(cell);
        }
        match.coordinates = std::move(once);
    }
}

void searchBonusMatches(const TileMatrix& tiles, const SwappedPair& swapped, Matches& matches) {
    const Tile* first = tiles.getValue(swapped.first);
    const Tile* second = tiles.getValue(swapped.second);
    if (!first || !second || (!first->isBonus() && !second->isBonus())) return;
    if (first->isFixed() || second->isFixed()) return;

    const int a = first->tileNum, b = second->tileNum;
    const Cells both{swapped.first, swapped.second};
    if (first->isBonus() && second->isBonus()) {
        // A colour bomb is always the partner of the other one.
        if (a == TILE_BOMB3)
            matches.push_back({b, both, a});
        else
            matches.push_back({a, both, b});
    } else if (first->isDropDown() || second->isDropDown()) {
        matches.push_back(first->isBonus() ? MatchData{a, {swapped.first}} : MatchData{b, {swapped.second}});
    } else {
        if (first->isBonus() && !first->detonated) matches.push_back({a, {swapped.first}, b});
        if (second->isBonus() && !second->detonated) matches.push_back({b, {swapped.second}, a});
    }
}

void searchDropDownInBottom(const TileMatrix& tiles, Matches& matches) {
    const int i = tiles.rowCount() - 1;
    for (int j = 0; j < tiles.colCount(); ++j) {
        const Tile* tile = tiles.getValue(i, j);
        if (tile && tile->isDropDown()) matches.push_back({TILE_DROPDOWN, {{i, j}}});
    }
}

} // namespace

Matches searchMatch3(const TileMatrix& tiles, const SwappedPair* swapped) {
    Matches matches;
    searchAllMatch3(tiles, matches);
    concatSimilarMatches(matches);
    removeSimilarCooInMatches(matches);
    if (swapped) searchBonusMatches(tiles, *swapped, matches);
    if (!swapped || !matches.empty()) searchDropDownInBottom(tiles, matches);
    for (MatchData& match : matches) match.defineBonus();
    return matches;
}
