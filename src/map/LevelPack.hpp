#pragma once

// The way to the level map. Until the map stands, it leads to the first unfinished level.

#include "app/Screen.hpp"

namespace LevelPack {
Owned<Screen> create();
}
