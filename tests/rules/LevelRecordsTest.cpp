#include "rules/LevelRecords.hpp"

#include <gtest/gtest.h>

TEST(LevelRecords, KeepTheBestAndCountFailures) {
    std::vector<int> scores(4800), stars(4800), loses(4800);
    int maxDoneLevel = 49;
    const LevelRecords records{scores, stars, loses, maxDoneLevel};

    EXPECT_EQ(writeLoss(records, 50), 1);
    EXPECT_EQ(writeLoss(records, 50), 2);
    EXPECT_EQ(loses[50], 2);
    EXPECT_TRUE(writeWin(records, 50, 900, 2));
    EXPECT_FALSE(writeWin(records, 50, 800, 3));
    EXPECT_EQ(scores[49], 900);
    EXPECT_EQ(stars[49], 3);
    EXPECT_EQ(maxDoneLevel, 50);
    clearLoses(records, 50);
    EXPECT_EQ(getLoses(records, 50), 0);

    // The last level and those of events lie beyond the end of a saved list.
    EXPECT_EQ(getLoses(records, 4800), 0);
    EXPECT_EQ(writeLoss(records, 4800), 1);
    EXPECT_EQ(writeLoss(records, 10055), 1);
}
