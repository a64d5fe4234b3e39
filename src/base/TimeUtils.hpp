#pragma once

// Dates are milliseconds since 1970 UTC; days are those of the device's local time zone.

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

using Date = std::int64_t;

namespace TimeUtils {

constexpr int MINUTE = 60'000;
constexpr int HOUR = 3'600'000;
constexpr int DAY = 86'400'000;
constexpr Date NEVER = 2010; // what the save file holds for a date that has not come yet

// The device's calendar. Tests and tools give it another source.
Date now();
void setNow(std::function<Date()> source); // null: the system's
// Whether so long has passed since then. Ask it about every moment that is saved, rather than compare: one that lies more
// than an hour ahead counts as past, since the device's clock was wrong then, and holds nothing up.
bool hasPassed(double length, Date since, Date moment = now());

Date addDays(Date date, int days); // at the same time of day, also when summer time begins or ends
// Calendar days from d1 to d2, whatever the hour; negative when d2 is the earlier day.
int getDaysBetween(Date d1, Date d2);
bool isTheSameDays(Date d1, Date d2);

int hoursBehindUTC(); // of the device's time zone; -2 lies two hours east

// 2026-04-01T12:00:00.000Z, as servers write dates. What is read may have a blank for the T, and lack seconds, their
// fraction and the zone (Z, +02:00): it's then in UTC. None when it is no date.
std::string toIso(Date date);
std::optional<Date> fromIso(const std::string& text);

// 65 gives 01:05; the minutes are not capped.
std::string getTimeStringFromSeconds(int seconds);

} // namespace TimeUtils
