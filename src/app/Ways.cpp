// The one place that knows all screens by their class.

#include "screens/Ways.hpp"

#include "app/Application.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "garden/BuildLevelScreen.hpp"
#include "map/LevelPack.hpp"
#include "menu/MainMenu.hpp"
#include "menu/Story.hpp"
#include "play/ChestEventLevelScreen.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"

Owned<Screen> Ways::home() {
    return make<MainMenu>();
}
bool Ways::toMenu() {
    return app().screens().changeScreen(home());
}
bool Ways::toMap(const LevelPackInitVO& arrival) {
    return app().screens().changeScreen(make<LevelPack>(arrival));
}
Owned<Screen> Ways::levelScreen(LevelRun run) {
    switch (run.mode) {
    case GameMode::BUILD_EVENT: return make<BuildLevelScreen>(run);
    case GameMode::CHEST_EVENT: return make<ChestEventLevelScreen>(run);
    default: return make<LevelScreen>(run);
    }
}
bool Ways::toLevel(LevelRun run) {
    if (!app().screens().changeScreen(levelScreen(run))) return false;
    app().data().levelNum = run.num;
    return true;
}
bool Ways::toGarden(bool isOutOfLives) {
    return app().screens().changeScreen(make<BuildEventLocationScreen>(isOutOfLives));
}
bool Ways::toStory(StoryExit exit) {
    return app().screens().changeScreen(make<Story>(exit));
}
