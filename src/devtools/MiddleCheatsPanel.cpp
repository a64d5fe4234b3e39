/*
 * Fills the middle column of cheat buttons, which finish, lose or open levels and give diamonds.
 * The win and lose buttons depend on where the player is: on the map they move his progress by one
 * level, in a level they play the cheat there and hide the panel. Progress changes are written to
 * the stored data before the screen is updated.
 */
#include "app/Application.hpp"
#include "devtools/CheatPanels.hpp"
#include "devtools/Cheats.hpp"
#include "play/GameLocation.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/ScreenManager.hpp"

namespace {

using Cheat = Board::Cheat;

bool isOnMap() {
    const Screen* screen = app().screens().currentScreen();
    return screen && screen->name() == ScreenNames::LEVEL_PACK;
}

} // namespace

void MiddleCheatsPanel::onMake() {
    CheatView::onMake();
    iteratorX = 1;
    createNewButton("restart", TXT_BROWN, [this] { updateScreen(); });
    createNewButton("win level", TXT_BLUE, [this] { onWinLevel(Cheat::win); });
    createNewButton("win 3 star", TXT_BLUE, [this] { onWinLevel(Cheat::winThreeStars); });
    createNewButton("PreDefeat", TXT_BLUE, [this] {
        cheatLevel(Cheat::useUpMoves);
        if (loc()) hideCheats();
    });
    createNewButton("Defeat", TXT_BLUE, [this] { onLooseLevel(); });
    createNewButton("Precomplete", TXT_BLUE, [this] {
        cheatLevel(Cheat::startFinale);
        if (loc()) hideCheats();
    });
    addSeparator();
    createNewButton("next level", TXT_BLACK, [this] { openNext(1); });
    createNewButton("open 20", TXT_BLACK, [this] { openNext(20); });
    createNewButton("open 200", TXT_BLUE, [this] { openLevels(1, 200); });
    createNewButton("open all", TXT_BROWN, [this] { openLevels(1, AppData::LEVEL_COUNT); });
    createNewButton("open all -1", TXT_BLUE, [this] { openLevels(1, AppData::LEVEL_COUNT - 1); });
    addSeparator();
    createNewButton("+200 Diamonds", TXT_BLUE, [] { // nothing that the makers' statistics should count
        constexpr int DIAMONDS = 200;
        BonusesBank& bank = app().bonusesBank();
        bank.setDiamondCount(bank.diamondCount() + DIAMONDS);
        app().data().extraDiamondCount += DIAMONDS;
        app().data().write();
        bank.diamondsOwedEvent.dispatch();
    });
    createNewButton("Dev LOGs", TXT_BLUE, [this] {
        cheats().showLogs();
        hideCheats();
    });
}

void MiddleCheatsPanel::onWinLevel(Cheat how) {
    if (isOnMap()) return openNext(1);
    if (!loc()) return;
    cheatLevel(how);
    hideCheats();
}

void MiddleCheatsPanel::onLooseLevel() {
    if (isOnMap()) {
        AppData& data = app().data();
        // Progress never falls below 1, and the scores and stars of the level given up stay as
        // they were.
        data.maxDoneLevel = std::max(data.maxDoneLevel - 1, 1);
        data.write();
        return updateScreen();
    }
    if (!loc()) return;
    cheatLevel(Cheat::lose);
    hideCheats();
}

void MiddleCheatsPanel::openNext(int count) {
    AppData& data = app().data();
    // With 10 levels done, a count of 20 gives last 30 and opens 11 to 30. Near the end the range
    // is moved back instead of shortened: it stops at the last level and fills some finished ones
    // again.
    const int last = std::min(data.maxDoneLevel + count, AppData::LEVEL_COUNT);
    openLevels(last - count + 1, last);
}

void MiddleCheatsPanel::openLevels(int first, int last) {
    AppData& data = app().data();
    // This can also lower the progress: someone at level 300 who opens 200 is back at 200.
    data.maxDoneLevel = last;
    // Level n is kept at index n - 1, so levels 11 to 30 fill indexes 10 to 29. The caller must
    // give a first level of at least 1.
    std::fill(data.scores.begin() + first - 1, data.scores.begin() + last, 1000);
    std::fill(data.stars.begin() + first - 1, data.stars.begin() + last, 3);
    data.write();
    updateScreen();
}
