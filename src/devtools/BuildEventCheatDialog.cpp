/*
 * A developer's dialog whose buttons change the state of the garden event directly. Each button is
 * a caption with a small function on BuildEventData; add wraps it so that saving, telling the
 * lives display and reloading or closing happen in the same way for all. The helpers above the
 * class make the larger changes, and onMake lays the buttons out in three columns. Several changes
 * work only while the garden is the current screen, because that screen has to play them out.
 */
#include "devtools/CheatDialogs.hpp"
#include "devtools/Gallery.hpp"
#include "events/BuildEventLivesData.hpp"
#include "events/BuildEventManager.hpp"
#include "events/SavedEvents.hpp"
#include "events/SpecialEventsManager.hpp"
#include "garden/BuildCompleteDialog.hpp"
#include "garden/Garden.hpp"
#include "play/GameLocation.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

namespace {

bool isInGarden() {
    const Screen* screen = app().screens().currentScreen();
    return screen && screen->name() == ScreenNames::BUILD_EVENT;
}

// Also drops reserved lives and unlimited time, so that the given count is the whole truth. The
// date is the moment from which lives are missing, or 0 when they are full.
void setLives(BuildEventData& event, int count, Date missingSince) {
    event.lives = count;
    event.reservedLives = 0;
    event.livesTimeLeft = missingSince;
    event.livesUnlimitedTime = 0;
}

// The balance and the total grow together, and currencyDifferent holds the part still to be shown
// by the animation.
void win(BuildEventData& event, int suns) {
    event.animatePumpkins = true;
    event.currencyCount += suns;
    event.totalCurrency += suns;
    event.currencyDifferent += suns;
}

void raiseLevel(BuildEventData& event, int level) {
    event.maxDoneLevel = std::max(event.maxDoneLevel, level);
}

// The chest opened last is due once more.
void closeChest(BuildEventChestData& chests) {
    if (chests.lastOpenId < 1) return;
    // With chest 3 opened last, 3 becomes current again and 2 the last one opened. With chest 1
    // there is none before it, which is written as -1. If no chest was opened, nothing changes.
    chests.currentId = chests.lastOpenId;
    chests.lastOpenId = chests.currentId > 1 ? chests.currentId - 1 : -1;
}

void finish(BuildEventData& event) {
    constexpr int SUNS = 2420;
    for (BuildEventUpgradeObjData& object : event.upgradeObjects) {
        // The last state in the config is the finished one. The result of find is used unchecked,
        // so each object's id has to be in the config.
        object.openStateId = BuildEventUpgradeObjectsConfig::find(object.id)->states.back().id;
        object.inBuildingState = false;
    }
    event.objectsInProgress.clear();
    event.completeEventTime = double(TimeUtils::now());
    event.isEventCompleted = true;
    event.chestsData.lastOpenId = event.chestsData.currentId = BuildEventChestConfig::MAX_CHEST_ID;
    event.currencyCount += SUNS;
    event.totalCurrency += SUNS;
    event.clearViewCurrency();
}

} // namespace

// The change comes first, then the save, then the event for whoever shows lives, so that listeners
// see the new state. REFRESH reloads the garden if it is on screen and closes the dialog, CLOSE
// only closes it, and NONE leaves it open for further presses.
void BuildEventCheatDialog::add(const char* caption, CheatColor color, End end, Change change) {
    createNewButton(caption, color, [this, end, change] {
        change(garden().eventData());
        garden().saveData();
        garden().livesData().livesUpdated.dispatch();
        if (end == REFRESH && isInGarden()) Ways::toGarden();
        if (end != NONE) startDestroy();
    });
}

void BuildEventCheatDialog::addSuns(const char* caption, int count) {
    add(caption, TXT_VIOLET, REFRESH, [count](BuildEventData& event) {
        // Elsewhere the button adds nothing, though the dialog still closes.
        if (isInGarden()) win(event, count); // which shows how they come
    });
}

void BuildEventCheatDialog::addDialog(const char* caption, const char* name) {
    // The lambda keeps only the pointer, so the name has to outlive the dialog, as a string
    // literal does. A name that the gallery does not know opens nothing.
    add(caption, TXT_VIOLET, CLOSE, [name](BuildEventData&) {
        if (gallery().contains(name)) openFromGallery(name);
    });
}

void BuildEventCheatDialog::onMake() {
    using Event = BuildEventData;
    CheatsDialog::onMake();
    for (const auto& [caption, suns] :
         {std::pair{"+25 pumpkins", 25}, {"+100 pumpkins", 100}, {"+200 pumpkins", 200}, {"+500 pumpkins", 500}})
        addSuns(caption, suns);
    addSeparator();
    add("clear pumpkins", TXT_VIOLET, REFRESH, [](Event& event) {
        event.currencyCount = event.totalCurrency = 0;
        event.clearViewCurrency();
    });
    add("clear progress", TXT_VIOLET, REFRESH, [](Event& event) {
        setLives(event, BuildEventConfig::LIVES_MAX_COUNT, 0);
        event.startEvent();
    });
    // The waiting time for new lives counts from the press.
    add("Lives 0", TXT_BLUE, REFRESH, [](Event& event) { setLives(event, 0, TimeUtils::now()); });
    add("clearEnd", TXT_BLUE, CLOSE, [](Event& event) { event.isFarewellShowed = false; });

    addNewColumn();
    add("openChest", TXT_VIOLET, REFRESH, [](Event& event) {
        if (isInGarden()) closeChest(event.chestsData); // it opens it
    });
    addSuns("animatePumpkins", 58);
    addSeparator();
    add("reNewLives", TXT_BLUE, REFRESH, [](Event&) { garden().livesData().renewLives(true); });
    add("unlimited", TXT_BLUE, NONE, [](Event&) { garden().livesData().setUnlimitedTime(); });
    add("clear unlimited", TXT_BLUE, NONE, [](Event& event) { event.livesUnlimitedTime = 0; });
    add("lower lives time", TXT_BLUE, NONE, [](Event&) { // counts when it is read again
        nlohmann::json& config = app().data().buildEvent.config;
        // The value is in hours, so 1.0 / 60 makes one minute. Without a loaded config there is
        // nothing to change.
        if (config.is_object()) config["attemptsRestore"] = 1.0 / 60; // a minute
    });

    addNewColumn();
    addDialog("Welcome", "BuildWelcomeDialog");
    addDialog("UpgradeFinish", "BuildEventUpgradeFinishedDialog");
    add("Complete", TXT_VIOLET, CLOSE, [](Event&) { // its art is there only
        if (isInGarden() || (loc() && loc()->run().mode == GameMode::BUILD_EVENT)) openDialog<BuildCompleteDialog>();
    });
    addDialog("EndEvent", "BuildEventEndedDialog");
    addSeparator();
    // The suns need the garden on screen, but the level is raised from anywhere. raiseLevel never
    // lowers: a player at level 18 stays at 18.
    add("openForBuild", TXT_VIOLET, REFRESH, [](Event& event) {
        if (isInGarden()) win(event, 5000);
        raiseLevel(event, 15);
    });
    add("open20level", TXT_VIOLET, CLOSE, [](Event& event) { raiseLevel(event, 20); });
    // Goes up in steps of five, from 12 to 17 for example, and stops one below the number of
    // levels.
    add("next5Level", TXT_BLUE, REFRESH,
        [](Event& event) { event.maxDoneLevel = std::min(event.maxDoneLevel + 5, BuildEventConfig::LEVEL_COUNT - 1); });
    add("open45Level", TXT_VIOLET, REFRESH, [](Event& event) { raiseLevel(event, 45); });
    add("openAll", TXT_BLUE, REFRESH, finish);
    addNote("Black text buttons has commented\nand not working code");
    // Comes after all buttons, columns and the note have been added.
    present({});
}
