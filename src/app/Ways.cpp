// The one place that knows all screens by their class.

#include "screens/Ways.hpp"

#include "app/Application.hpp"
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
    app().data().levelNum = run.num;
    return app().screens().changeScreen(make<LevelScreen>(run));
}
bool Ways::toStory(StoryExit exit) {
    return app().screens().changeScreen(make<Story>(exit));
}
