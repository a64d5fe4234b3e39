#include "map/LevelPack.hpp"

#include "app/Application.hpp"
#include "play/GameModes.hpp"
#include "play/LevelScreen.hpp"
#include "player/AppData.hpp"

Owned<Screen> LevelPack::create() {
    AppData& data = app().data();
    data.levelNum = std::min(data.maxDoneLevel, AppData::LEVEL_COUNT - 1) + 1;
    return make<LevelScreen>(GameModes::onMap(data.levelNum));
}
