#include "rules/BoardText.hpp"

#include <gtest/gtest.h>

TEST(BoardText, DrawsWhatItHasRead) {
    const char* const text = "1 2+1 3 -1\n"
                             "16 29 29 24\n"
                             "21~2 29 29 0\n";
    std::string drawn = text;
    drawn.replace(drawn.find("29 29"), 5, "29=3 0");
    drawn.replace(drawn.rfind("29 29"), 5, "0 0");
    const Board board(readLevel(drawn).level, 1);
    EXPECT_EQ(drawBoard(board.state()), text);
}

TEST(BoardText, RefusesWhatNoBoardCouldBear) {
    for (const char* text : {"1 2\n3\n", "1 x\n", "1 99\n", "1 16+1\n", "1 29=3\n0 0\n", "1 2\n30=3 0\n",
                             "colors 1,9\n1 2\n", "colors \n1 2\n", "goals 3\n1 2\n", "speed 3\n1 2\n"})
        EXPECT_THROW(readLevel(text), std::invalid_argument) << text;
}
