/*
 * Works out which day's present is due from the day last taken and its date, and hands it out
 * through the bank.
 */
#include "player/SmartDailyBonus.hpp"

#include "app/Application.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"

namespace {
constexpr int FROM_LEVEL = 14, DAYS = std::size(SmartDailyBonusConfig);
}

int SmartDailyBonus::dueDay() {
    const AppData& data = app().data();
    const int passed = TimeUtils::getDaysBetween(data.lastSmartDailyBonusDate, TimeUtils::now());
    if (data.maxDoneLevel < FROM_LEVEL || passed == 0) return 0;
    // After day 3 yesterday comes 4; after day 7, or two days away, 1.
    return passed == 1 && data.smartDailyBonusIndex < DAYS ? data.smartDailyBonusIndex + 1 : 1;
}

// Takes 1 to 7, never the 0 of dueDay(). Both fields are set first, so that the write in grant()
// includes them.
void SmartDailyBonus::take(int day) {
    AppData& data = app().data();
    data.smartDailyBonusIndex = day;
    data.lastSmartDailyBonusDate = TimeUtils::now();
    app().bonusesBank().grant({SmartDailyBonusConfig[day - 1]}, {Economy::GOT, Economy::DAILYBONUS}, false);
}
