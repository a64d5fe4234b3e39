#pragma once

// The way to the level map. Until the map stands, it leads to the first unfinished level.

#include "screens/Screen.hpp"

namespace LevelPack {
Owned<Screen> create();
}
