#include "rules/MatchData.hpp"

const char* getMatchTypeName(MatchTypes type) {
    static constexpr const char* NAMES[] = {"none",
                                            "byArrow",
                                            "byBomb1",
                                            "byColorBomb",
                                            "byDoubleBomb1",
                                            "byDoubleArrow",
                                            "byDoubleDoubleColorBomb",
                                            "byBomb1AndArrow",
                                            "byMitten"};
    return NAMES[int(type)];
}

void MatchData::defineBonus() {
    const auto size = coordinates.size();
    bonusNum = size < 4 ? -1 : size == 4 ? TILE_BOMB1 : size == 5 ? TILE_BOMB2 : TILE_BOMB3;
}
