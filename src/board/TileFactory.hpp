#pragma once

// What each kind looks like: its picture in the common atlas and its movies in the game's library. Empty: it has none.
// In the garden's levels colour 2 is a sun.

#include "player/LevelRun.hpp"

#include <cstdint>

namespace TileFactory {

const char* getTileStrByNum(int kind, GameMode mode);        // the still picture, which goals and flying copies use too
const char* getTileAnimationByNum(int kind, GameMode mode);  // a colour bursts
const char* getTileAnimation2ByNum(int kind, GameMode mode); // a colour jumps out for its flight to a goal
const char* getTileMovieByNum(int kind);                     // stands on the board in place of the picture
std::uint32_t getTileLightByNum(int kind);                   // the colour of what flies to it and out of it

} // namespace TileFactory
