#include "map/LevelPack.hpp"

#include "app/AppData.hpp"
#include "app/Application.hpp"
#include "app/LevelScreen.hpp"

Owned<Screen> LevelPack::create() {
    AppData& data = app().data();
    data.levelNum = std::min(data.maxDoneLevel + 1, AppData::LEVEL_COUNT);
    return make<LevelScreen>();
}
