#include "map/LevelPosData.hpp"

#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/DeviceUtils.hpp"

namespace { // design units
constexpr Point PATTERN[] = {{964, 180},   {1034, 427},  {1064, 700}, {1146, 956}, {1184, 1226}, {1338, 1500},
                             {1520, 1346}, {1574, 1110}, {1604, 830}, {1590, 512}, {1636, 250}};
constexpr int COUNT = int(std::size(PATTERN));
constexpr double PERIOD = 968;                         // until the pattern repeats
constexpr double LEFT = 220, TOP = 220, HEIGHT = 1330; // of the pattern
} // namespace

LevelPosData::LevelPosData() {
    const bool isPhone = DeviceInfo::isPhone(), isLong = DeviceInfo::isPhoneLong();
    _scale = isLong ? 1.2 : isPhone ? 1 : 0.9;
    const double top = DeviceInfo::safeZoneTop() + adaptSize(390 + (isLong ? 100 : isPhone ? 50 : 0));
    const double bottom = DeviceUtils::bannerHeight() + adaptSize(360 + (isLong ? 40 : isPhone ? 20 : 0));
    const double room = Main::instance().stageHeight() - top - bottom;
    for (int i = 0; i < COUNT; ++i)
        _points[i] = {adaptSize(PATTERN[i].x + LEFT), std::trunc(top + room * (PATTERN[i].y - TOP) / HEIGHT)};
}

// Level 1 stands on the third point.
Point LevelPosData::getButtonPoint(int level) const {
    const int place = level + 1 + COUNT;
    return _points[place % COUNT] + Point{adaptSize(PERIOD) * (place / COUNT - 2), 0};
}

bool LevelPosData::isTop(int level) {
    return (level + 1 + COUNT) % COUNT == COUNT - 1;
}

Point LevelPosData::getFBIconPositionByNumber(int doneLevel) const {
    return getButtonPoint(doneLevel + 1) + Point{adaptSize(35 * _scale), adaptSize(-205)};
}
