// The countdown of all that ends.

#include "Game.hpp"

#include "framework/Language.hpp"
#include "ui/TimerElement.hpp"

struct TimerTest : GameTest {};

TEST_F(TimerTest, TellsWhatIsLeft) {
    startAndAccept();
    const Date MINUTE = TimeUtils::MINUTE, HOUR = TimeUtils::HOUR;
    constexpr TimerData LONG, SHORT{TimerData::TIME_VIEW_MODE_SHORT}, SHIFTED{TimerData::TIME_VIEW_MODE_LONG, 1800};
    const struct {
        Date left;
        TimerData data;
        std::string text;
    } cases[] = {
        {10'000, LONG, "00:00:10"},
        {90 * MINUTE, LONG, "01:30:00"},
        {51 * HOUR + 4 * MINUTE + 5000, LONG, "51:04:05"},
        {72 * HOUR - 1, LONG, "71:59:59"},
        {72 * HOUR, LONG, "4 " + Language::getText("days")},
        {999, LONG, "00:00:00"},
        {-1, LONG, "00:00:00"},
        {30 * MINUTE, SHORT, "30:00"},
        {65 * MINUTE, SHORT, "05:00"},
        {10'000, SHIFTED, "00:30:10"},
        {-1, SHIFTED, "00:00:00"},
    };
    for (const auto& [left, data, text] : cases) EXPECT_EQ(data.getFormattedTime(left), text) << left;
}

TEST_F(TimerTest, FollowsTheDevicesClockAndEndsOnce) {
    startAndAccept();
    auto timer = make<TimerElement>(300);
    int ends = 0;
    timer->TimerExpiredEvent.addListener(game.get(), [&] {
        ++ends;
        timer.reset(); // as its owner may
    });
    timer->StartTimer(3600'000);
    play("run 1.5");
    EXPECT_EQ(timer->content()->childAt(0)->text(), "00:59:59");
    play("background 3590"); // the game stands still meanwhile
    play("run 1.1");
    EXPECT_EQ(ends, 0);
    play("run 10");
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(timer);
}

TEST_F(TimerTest, WritesDaysAsLargeAsHours) {
    startAndAccept();
    const auto timer = make<TimerElement>(120, 80);
    const auto scale = [&](Date left) {
        timer->StartTimer(left);
        return timer->content()->childAt(0)->scaleY();
    };
    EXPECT_EQ(scale(96 * TimeUtils::HOUR), scale(TimeUtils::HOUR));
}
