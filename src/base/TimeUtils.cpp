#include "base/TimeUtils.hpp"

#include <chrono>
#include <cmath>
#include <cstdio>
#include <ctime>

namespace {

std::function<Date()> nowSource;

std::tm local(Date date) {
    const std::time_t seconds = std::time_t(std::floor(double(date) / 1000));
    std::tm t{};
    localtime_r(&seconds, &t);
    return t;
}

Date midnight(Date date) {
    std::tm t = local(date);
    t.tm_hour = t.tm_min = t.tm_sec = 0;
    t.tm_isdst = -1;
    return Date(std::mktime(&t)) * 1000;
}

} // namespace

namespace TimeUtils {

Date now() {
    using namespace std::chrono;
    if (nowSource) return nowSource();
    return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

void setNow(std::function<Date()> source) {
    nowSource = std::move(source);
}

bool hasPassed(double length, Date since, Date moment) {
    const Date passed = moment - since;
    const bool wasClockAhead = passed < -HOUR; // less may be its own correction
    return wasClockAhead || double(passed) >= length;
}

Date addDays(Date date, int days) {
    std::tm t = local(date);
    t.tm_mday += days;
    t.tm_isdst = -1;
    return Date(std::mktime(&t)) * 1000 + date % 1000;
}

int getDaysBetween(Date d1, Date d2) {
    return int(std::floor(double(midnight(d2) - midnight(d1)) / DAY + 0.5));
}

bool isTheSameDays(Date d1, Date d2) {
    const std::tm a = local(d1), b = local(d2);
    return b.tm_year == a.tm_year && b.tm_mon == a.tm_mon && b.tm_mday == a.tm_mday;
}

int hoursBehindUTC() {
    return int(std::lround(-double(local(now()).tm_gmtoff) / 3600));
}

std::string toIso(Date date) {
    const std::time_t seconds = date / 1000;
    std::tm t{};
    gmtime_r(&seconds, &t);
    char text[32], whole[40];
    std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S", &t);
    std::snprintf(whole, sizeof whole, "%s.%03dZ", text, int(date % 1000));
    return whole;
}

std::optional<Date> fromIso(const std::string& text) {
    std::tm t{};
    const char* rest = strptime(text.c_str(), "%Y-%m-%d", &t);
    if (!rest || (*rest != 'T' && *rest != ' ')) return {};
    rest = strptime(rest + 1, "%H:%M", &t);
    if (rest && *rest == ':') rest = strptime(rest + 1, "%S", &t);
    if (!rest) return {};
    double fraction = 0;
    if (*rest == '.') {
        char* end = nullptr;
        fraction = std::strtod(rest, &end);
        rest = end;
    }
    std::tm zone{};
    if (*rest) rest = strptime(rest, "%z", &zone);
    if (!rest || *rest) return {};
    return (Date(timegm(&t)) - zone.tm_gmtoff) * 1000 + std::lround(fraction * 1000);
}

std::string getTimeStringFromSeconds(int seconds) {
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d", seconds / 60, seconds % 60);
    return text;
}

} // namespace TimeUtils
