#pragma once

// The garland of leaves that joins the levels: in bloom behind the player, in bud ahead.

#include "map/LevelPosData.hpp"
#include "platform/display/Image.hpp"

#include <vector>

namespace Garland {

constexpr int BEGIN = -1, END = 4805; // in levels: it begins before the first one, and goes on behind the last

// Its links and flowers from one level to the next, in drawing order.
struct Leaf {
    Ref<Image> image;
    double way; // from 0 at the level to 1 at the next one
};
std::vector<Leaf> createGap(const LevelPosData& places, int level, bool isInBloom);

// What else hangs on this gap: the cloud that carries it, the bow at an end. Drawn below the links, and above.
Ref<Image> createCloud(const LevelPosData& places, int level); // null for most
Ref<Image> createBow(const LevelPosData& places, int level);   // null for most

} // namespace Garland
