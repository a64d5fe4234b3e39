#pragma once

// Where a player can go. Each answers whether the change has begun, as ScreenManager::changeScreen() does.

#include "base/Object.hpp"
#include "player/LevelRun.hpp"
#include "screens/LevelPackInitVO.hpp"

class Screen;

namespace Ways {

enum class StoryExit { menu, level, levelPack }; // where the story leads: back, to level 1, or to the map

Owned<Screen> home();                    // the main menu, also when another screen can't be loaded
Owned<Screen> levelScreen(LevelRun run); // of its kind
bool toMenu();
bool toMap(const LevelPackInitVO& arrival = {});
bool toLevel(LevelRun run); // which becomes the level chosen last
bool toStory(StoryExit exit);
bool toGarden(bool isOutOfLives = false); // which the player hears there first of all

} // namespace Ways
