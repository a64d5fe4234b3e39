#include "platform/files/Records.hpp"
#include "platform/files/TemporaryFolder.hpp"
#include "player/AppData.hpp"

#include <gtest/gtest.h>

TEST(LevelRecords, KeepTheBestAndCountFailures) {
    const TemporaryFolder folder;
    const auto records = make<Records>(folder);
    const auto data = make<AppData>(*records);
    data->initialize();
    data->maxDoneLevel = 49;

    EXPECT_EQ(data->writeLoss(50), 1);
    EXPECT_EQ(data->writeLoss(50), 2);
    EXPECT_EQ(data->loses[50], 2);
    EXPECT_TRUE(data->writeWin(50, 900, 2));
    EXPECT_FALSE(data->writeWin(50, 800, 3));
    EXPECT_EQ(data->scores[49], 900);
    EXPECT_EQ(data->getStarCount(50), 3);
    EXPECT_EQ(data->maxDoneLevel, 50);
    data->clearLoses(50);
    EXPECT_EQ(data->getLoses(50), 0);

    // The last level and those of events lie beyond the end of a saved list.
    EXPECT_EQ(data->getLoses(4800), 0);
    EXPECT_EQ(data->writeLoss(4800), 1);
    EXPECT_EQ(data->writeLoss(10055), 1);
}
