#include "map/Garland.hpp"

#include "board/FlightPath.hpp"
#include "framework/DeviceAdapt.hpp"
#include "player/AppData.hpp"
#include "screens/MapArt.hpp"

namespace {                   // design units
constexpr double LINK = 41;   // from one to the next
constexpr double FLOWER = 13; // beside the middle, at every third link
constexpr double DISC = 52;   // around a level, where nothing would be seen
constexpr double CLOUD = 40;  // below the middle of its two levels

// Somebody lives on each cloud, and on the next one somebody else.
constexpr const char* CLOUDS[] = {"garland_cloud_nap",  "garland_cloud_nest", "garland_cloud_tea",
                                  "garland_cloud_home", "garland_cloud_wash", "garland_cloud_read",
                                  "garland_cloud_pots", "garland_cloud_bath"};
const char* cloudOf(int level) {
    constexpr int COUNT = int(std::size(CLOUDS)), APART = 11; // levels from one to the next
    const int number = level / APART;
    return CLOUDS[(3 * number + number / COUNT) % COUNT]; // and no two rounds alike
}

Ref<Image> createPart(const char* name, Point place, double scale, double turn = 0) {
    auto part = make<Image>(MapArt::atlas()->texture(name));
    part->alignPivot();
    part->setPosition(place);
    part->setScale(scale);
    part->setRotation(turn);
    part->setTouchable(false);
    return part;
}

} // namespace

std::vector<Garland::Leaf> Garland::createGap(const LevelPosData& places, int level, bool isInBloom) {
    if (level < BEGIN || level >= END) return {};
    Point corners[4];
    for (int i = 0; i < 4; ++i) corners[i] = places.getButtonPoint(std::clamp(level + i - 1, BEGIN, END));
    const double unit = adaptSize(places.scale());
    const int count = std::max(3, int(std::lround((corners[2] - corners[1]).length() / (LINK * unit))));
    const auto isHidden = [&](Point place, int end) {
        return end >= 1 && end <= AppData::LEVEL_COUNT && (place - places.getButtonPoint(end)).length() < DISC * unit;
    };
    std::vector<Leaf> gap, flowers;
    Point place = corners[1];
    for (int i = 0; i < count; ++i) {
        const Point next = FlightPath::between(corners[0], corners[1], corners[2], corners[3], double(i + 1) / count);
        const Point way = next - place;
        if (!isHidden(place, level) && !isHidden(place, level + 1)) {
            const double turn = std::atan2(way.y, way.x), at = double(i) / count;
            gap.push_back({createPart(isInBloom ? "garland_leaf" : "garland_young", place, places.scale(), turn), at});
            if (i % 3 == 1) {
                const double side = ((i / 3 + level) % 2 ? FLOWER : -FLOWER) * unit / way.length();
                const Point beside = place + Point{-way.y, way.x} * side;
                flowers.push_back({isInBloom ? createPart("garland_flower", beside, places.scale(), level % 7)
                                             : createPart("garland_bud", beside, places.scale(), turn),
                                   at});
            }
        }
        place = next;
    }
    gap.insert(gap.end(), flowers.begin(), flowers.end());
    return gap;
}

Ref<Image> Garland::createCloud(const LevelPosData& places, int level) {
    const Point a = places.getButtonPoint(level), b = places.getButtonPoint(level + 1);
    if (!places.isTop(level)) return {};
    return createPart(cloudOf(level), (a + b) * 0.5 + Point{0, adaptSize(CLOUD * places.scale())}, places.scale());
}

Ref<Image> Garland::createBow(const LevelPosData& places, int level) {
    if (level != BEGIN && level != END) return {};
    return createPart("garland_bow", places.getButtonPoint(level), places.scale());
}
