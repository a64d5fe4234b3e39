/*
 * Checks the helpers for geometry, angles, random picks, dates, JSON and required fields against
 * fixed results. The tests are independent of each other, but the calendar test changes the time
 * zone of the whole process and clears it at its end. Dates are counted in milliseconds since
 * 1970.
 */
#include "base/Geometry.hpp"
#include "base/Json.hpp"
#include "base/MathUtils.hpp"
#include "base/Require.hpp"
#include "base/TimeUtils.hpp"

#include <cstdlib>
#include <ctime>
#include <gtest/gtest.h>

TEST(Geometry, InverseUndoesAMatrix) {
    const Matrix m{2, 0.5, -1, 3, 10, -4};
    const Point p = m.inverted() * (m * Point{7, -3});
    EXPECT_NEAR(p.x, 7, 1e-12);
    EXPECT_NEAR(p.y, -3, 1e-12);
    // A quarter turn takes (x, y) to (-y, x), so a box 2 wide and 1 high becomes 1 wide and 2
    // high, starting at x = -1.
    EXPECT_EQ((Matrix{0, 1, -1, 0, 0, 0}.bounds({0, 0, 2, 1})), (Rect{-1, 0, 1, 2}));
}

TEST(MathUtils, AnglesAndPicks) {
    // The angle is that of the first point as seen from the second, from 0 up to 360: (0, 0) lies
    // to the left of (1, 0), hence 180.
    EXPECT_DOUBLE_EQ(MathUtils::getAngle(0, 0, 1, 0), 180);
    EXPECT_DOUBLE_EQ(MathUtils::getAngle(0, 0, 0, 1), 270);
    EXPECT_DOUBLE_EQ(MathUtils::getAngle(1, 1, 0, 0), 45);
    EXPECT_DOUBLE_EQ(MathUtils::getAngle(1, 0, 0, 0), 0);
    bool seen[7] = {};
    // Both ends are included. That one of six numbers fails to come up in 1000 picks is
    // practically impossible.
    for (int i = 0; i < 1000; ++i) seen[MathUtils::getRandomInt(1, 6)] = true;
    for (int i = 1; i <= 6; ++i) EXPECT_TRUE(seen[i]) << i;
    EXPECT_EQ(MathUtils::getNumWithProbability2({0, 100}), 1);
}

TEST(TimeUtils, CalendarDays) {
    setenv("TZ", "Europe/Berlin", 1);
    tzset();
    auto at = [](int year, int month, int day, int hour, int minute) {
        std::tm t{};
        t.tm_year = year - 1900, t.tm_mon = month - 1, t.tm_mday = day, t.tm_hour = hour, t.tm_min = minute;
        // With -1, mktime finds out itself whether summer time holds on that day.
        t.tm_isdst = -1;
        return Date(std::mktime(&t)) * 1000;
    };
    EXPECT_EQ(TimeUtils::getDaysBetween(at(2026, 3, 28, 23, 59), at(2026, 3, 30, 0, 1)),
              2); // a day of 23 hours between
    EXPECT_EQ(TimeUtils::getDaysBetween(at(2026, 5, 2, 0, 1), at(2026, 5, 1, 23, 59)), -1);
    EXPECT_EQ(TimeUtils::addDays(at(2026, 1, 30, 21, 30), 28), at(2026, 2, 27, 21, 30));
    // The clock time stays at 21:30 although only 23 hours pass, so adding 24 hours would be
    // wrong.
    EXPECT_EQ(TimeUtils::addDays(at(2026, 3, 28, 21, 30), 1), at(2026, 3, 29, 21, 30));
    EXPECT_TRUE(TimeUtils::isTheSameDays(at(2026, 2, 10, 0, 0), at(2026, 2, 10, 23, 59)));
    // 7507 is 125 * 60 + 7; minutes aren't carried into hours.
    EXPECT_EQ(TimeUtils::getTimeStringFromSeconds(7507), "125:07");
    unsetenv("TZ");
    tzset();
}

TEST(TimeUtils, DatesOfServersAndMakers) {
    const Date noon = *TimeUtils::fromIso("2026-04-01T12:00:00.000Z");
    EXPECT_EQ(TimeUtils::toIso(noon), "2026-04-01T12:00:00.000Z");
    for (const char* same :
         {"2026-04-01T12:00:00", "2026-04-01T14:00:00+02:00", "2026-04-01T07:30:00-0430", "2026-04-01T12:00:00.000+00",
          "2026-04-01 12:00:00", "2026-04-01 12:00", "2026-04-01T14:00+02:00"})
        EXPECT_EQ(TimeUtils::fromIso(same), noon) << same;
    EXPECT_EQ(TimeUtils::fromIso("2026-04-01T14:00:00.25+02:00"), noon + 250);
    for (const char* none :
         {"", "tomorrow", "2026-04-01", "2026-04-01T12", "2026-04-01T12:00:", "2026-04-01T12:00:00 or so"})
        EXPECT_FALSE(TimeUtils::fromIso(none)) << none;
}

TEST(Json, IsReadUnlessItIsTooDeep) {
    const auto nested = [](size_t depth) { return std::string(depth, '[') + std::string(depth, ']'); };
    EXPECT_TRUE(readJson(nested(100)).is_array());
    EXPECT_TRUE(readJson(nested(101)).is_discarded());
    EXPECT_TRUE(readJson("[1").is_discarded());
    // The escaped quote and backslash check that the depth count finds the true end of a text.
    const nlohmann::json words{std::string(200, '[') + "\"\\", std::string(200, '{')};
    EXPECT_EQ(readJson(words.dump()), words) << "brackets in words don't count";
}

TEST(Require, NamesWhatIsMissing) {
    const nlohmann::json record = {{"a", nullptr}};
    EXPECT_TRUE(require(record, "a").is_null());
    try {
        require(record, "b");
        FAIL();
    } catch (const std::exception& e) {
        EXPECT_STREQ(e.what(), "Required field 'b' not present in {\"a\":null}");
    }
}
