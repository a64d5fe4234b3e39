#pragma once

// Where in the game something happens, as the makers' statistics name it.

#include <string>

namespace Locations {

int getLocation(); // 2 on the map, else 1; 43 in a level of the garden, 44 in the garden itself

// Of purchases. What isn't known counts as in a level.
int getLocationByName(const std::string& name);
const char* getLocationName(int code);

} // namespace Locations
