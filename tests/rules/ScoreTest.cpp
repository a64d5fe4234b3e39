#include "rules/Score.hpp"

#include <gtest/gtest.h>

TEST(Score, OfEveryMatchAndHit) {
    const auto run = [](int size) { return MatchData{1, Cells(size)}; };
    const auto pair = [](int a, int b) { return MatchData{a, Cells(2), b}; };
    using enum MatchTypes;
    const struct {
        MatchData match;
        MatchTypes type;
        bool manually;
        int points;
    } cases[] = {
        {run(3), none, true, 45},          {run(3), none, false, 75},
        {run(4), none, true, 80},          {run(4), none, false, 160},
        {run(5), none, false, 275},        {{16, {{}}}, none, true, 150},
        {{17, {{}}}, none, true, 200},     {{18, {{}}}, none, true, 300},
        {pair(16, 16), none, true, 600},   {pair(17, 17), none, true, 800},
        {pair(18, 18), none, true, 1200},  {pair(17, 16), none, true, 700},
        {pair(16, 18), none, true, 900},   {pair(17, 18), none, true, 1000},
        {run(1), byMitten, true, 5},       {run(1), byBomb1, true, 5},
        {run(1), byArrow, true, 10},       {run(1), byColorBomb, true, 15},
        {run(1), byDoubleBomb1, true, 20}, {run(1), byBomb1AndArrow, true, 30},
        {run(1), byDoubleArrow, true, 40}, {run(1), byDoubleDoubleColorBomb, true, 60},
    };
    for (const auto& [match, type, manually, points] : cases) {
        EXPECT_EQ(getScore(match, type, manually), points)
            << match.colorNum << " of " << match.coordinates.size() << " " << getMatchTypeName(type);
    }
}
