#pragma once

// What a goal looks like, by its number: the tile that it counts, or a picture of its own.

#include "platform/display/DisplayObject.hpp"
#include "player/LevelRun.hpp"

namespace GoalPicture {

// Around its own middle; null for a goal without a picture.
Ref<DisplayObject> createForDialog(int goal, GameMode mode = GameMode::NORMAL);
Ref<DisplayObject> createForLevel(int goal, GameMode mode); // the panel over the running board

} // namespace GoalPicture
