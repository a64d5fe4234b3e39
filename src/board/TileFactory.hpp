#pragma once

// What each kind looks like: its picture in the common atlas and its movies in the game's library. Empty: it has none.

#include <cstdint>

namespace TileFactory {

const char* getTileStrByNum(int kind);        // the still picture, which goals and flying copies use too
const char* getTileAnimationByNum(int kind);  // a colour bursts
const char* getTileAnimation2ByNum(int kind); // a colour jumps out for its flight to a goal
const char* getTileMovieByNum(int kind);      // stands on the board in place of the picture
std::uint32_t getTileLightByNum(int kind);    // the colour of what flies to it and out of it

} // namespace TileFactory
