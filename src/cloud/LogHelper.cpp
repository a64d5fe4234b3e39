#include "cloud/LogHelper.hpp"

#include "app/Application.hpp"
#include "events/BuildEventManager.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "play/LevelResults.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"
#include "services/RIZizuzuRever.hpp"

namespace {

constexpr int TUTORIAL_END = 14, ACHIEVEMENT = 30;
constexpr int MILESTONES[] = {50, 70, 100};

void report(const std::string& event, const std::string& value = "") {
    app().get<RIZizuzuRever>().registerAttributionEvent(event, value);
}

} // namespace

void LogHelper::onMake() {
    app().screens().onScreenChanged.addListener(this, [this](ScreenManager*, const Screen* screen) {
        if (loc()) _last = loc()->run();
        if (screen->name() == ScreenNames::BUILD_EVENT) _last.mode = GameMode::BUILD_EVENT;
        if (loc() || _last.mode == GameMode::BUILD_EVENT) _lastLevelMode = getLevelMode(_last);
    });
    app().get<LevelResults>().wonEvent.addListener(this, [](LevelResults*, const LevelWin& win) { onWon(win); });
    app().bonusesBank().economyEvent.addListener(this, [](BonusesBank*, const Economy::Entry& entry) {
        const bool isForGarden = entry.boughtItem == Economy::LIVES || entry.boughtItem == Economy::SPEED_UP;
        if (entry.action == Economy::SPENT && isForGarden) report("diamonds_spent");
    });
}

int LogHelper::lastPlayedLevel() const {
    if (_last.mode == GameMode::BUILD_EVENT)
        return app().get<SpecialEventsManager>().buildEvent().eventData().maxDoneLevel + (loc() ? 1 : 0);
    return _last.num ? _last.num : app().data().maxDoneLevel;
}

// On the way to the chest of the level-up event, or to its key, a level of the map has another number.
int LogHelper::getLevelMode(LevelRun run) {
    const auto& levelUp = app().get<SpecialEventsManager>().levelUp();
    const GameModeData& mode = GameModes::dataOf(run.mode);
    const bool isHard = run.mode == GameMode::HARD_LEVEL;
    if (mode.isOnMap && levelUp.isLevelInChestRange(run.num)) return isHard ? 42 : 41;
    if (mode.isOnMap && levelUp.isLevelInKeyRange(run.num)) return isHard ? 46 : 45;
    return mode.logNumber;
}

void LogHelper::onWon(const LevelWin& win) {
    if (win.run.mode == GameMode::CHEST_EVENT) report("winChestLevel");
    if (!win.isFirst) return;
    report("winNewLevel");
    if (win.run.num == TUTORIAL_END) report("af_tutorial_completion");
    if (win.run.num == ACHIEVEMENT) report("af_level_achieved", R"({"af_level":30})");
    for (const int level : MILESTONES)
        if (win.run.num == level) report("level" + std::to_string(level));
}
