#include "play/GameModes.hpp"

#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/TipFactory.hpp"

namespace {
constexpr int LAST_EASY_LEVEL = 31, EVERY_HARD = 7;

constexpr GameModeData MODES[] = {
    // log name and number, music, panels, isOnMap, hasFinale, hasScore, hasAds
    {"normal", 1, "GamePlayS", "flags_1", "bottomBack", true, true, true, true},
    {"chest", 2, "GamePlayS", "flags_chest_event", "bottomBack_chest_events", false, false, false, false},
    {"hardlevel", 3, "GamePlayS", "flags_1", "bottomBack", true, true, true, true},
    {"normal", 21, "BuildEventGamePlayS", "flags_1", "bottomBack", false, true, true, true},
    {"normal", 1, "GamePlayS", "flags_1", "bottomBack", false, true, true, false},
};
static_assert(std::size(MODES) == size_t(GameMode::END) - 1, "a line for each mode");
} // namespace

const GameModeData& GameModes::dataOf(GameMode mode) {
    return MODES[int(mode) - 1];
}

bool GameModes::isLevelHard(int levelNum) {
    return levelNum > LAST_EASY_LEVEL && levelNum % EVERY_HARD == 0 && !TipFactory::isTipInTheLevel(levelNum);
}

LevelRun GameModes::onMap(int levelNum) {
    return {levelNum, isLevelHard(levelNum) ? GameMode::HARD_LEVEL : GameMode::NORMAL};
}

// Ten levels by day, ten in the late sun, ten in the early light; at the hard ones it is getting dark.
std::string GameModes::lightOf(const LevelRun& run) {
    constexpr const char* LIGHTS[] = {"", "assets/4x/light_gold.tex", "assets/4x/light_rose.tex"};
    if (run.mode == GameMode::HARD_LEVEL) return "assets/4x/light_dusk.tex";
    return run.mode == GameMode::NORMAL ? LIGHTS[(run.num - 1) / 10 % std::size(LIGHTS)] : "";
}

LevelRun GameModes::fromNum(int levelNum) {
    if (levelNum >= LevelsFile::FIRST_EVENT_LEVEL) return {levelNum, GameMode::BUILD_EVENT};
    return onMap(levelNum);
}
