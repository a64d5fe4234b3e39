// The one place that knows all screens by their class.

#include "screens/Ways.hpp"

#include "app/Application.hpp"
#include "garden/BuildEventLocationScreen.hpp"
#include "garden/BuildLevelScreen.hpp"
#include "map/LevelPack.hpp"
#include "menu/MainMenu.hpp"
#include "menu/Story.hpp"
#include "play/LevelScreen.hpp"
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
bool Ways::toLevel(LevelRun run) {
    Owned<Screen> level = run.mode == GameMode::BUILD_EVENT ? Owned<Screen>(make<BuildLevelScreen>(run))
                                                            : Owned<Screen>(make<LevelScreen>(run));
    if (!app().screens().changeScreen(std::move(level))) return false;
    app().data().levelNum = run.num;
    return true;
}
bool Ways::toGarden(bool isOutOfLives) {
    return app().screens().changeScreen(make<BuildEventLocationScreen>(isOutOfLives));
}
bool Ways::toStory(StoryExit exit) {
    return app().screens().changeScreen(make<Story>(exit));
}
