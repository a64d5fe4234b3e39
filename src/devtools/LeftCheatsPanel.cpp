/*
 * Fills the left cheat panel with buttons and defines what they do: open the level editor and
 * cheat dialogs, change screens, throw test errors and switch ads. onMake() creates them in the
 * order in which they are listed. The handlers run later, on touch, so they capture this or small
 * copies and not references to locals.
 */
#include "app/Application.hpp"
#include "app/Config.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "cloud/ParseDB.hpp"
#include "devtools/CheatDialogs.hpp"
#include "devtools/CheatPanels.hpp"
#include "devtools/Cheats.hpp"
#include "devtools/LanguageCheatButton.hpp"
#include "devtools/MemoryTracker.hpp"
#include "devtools/editor/EmptyScreen.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "devtools/editor/Levels.hpp"
#include "devtools/editor/PersonDialog.hpp"
#include "devtools/editor/TestScreen.hpp"
#include "framework/DeviceUtils.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/Banner.hpp"
#include "store/PurchaseManager.hpp"

#include <nlohmann/json.hpp>

// The button opens a D first and hides the cheats after that.
template <class D> void LeftCheatsPanel::addDialog(const char* caption, CheatColor color) {
    createNewButton(caption, color, [this] {
        openDialog<D>();
        hideCheats();
    });
}

void LeftCheatsPanel::onMake() {
    CheatView::onMake();
    // Nothing here catches the exception, so it leaves the button's handler as an error in real
    // use would.
    const auto throwError = [](int number) { throw std::runtime_error("test Error " + std::to_string(number)); };
    iteratorY = 1; // the corner that opens the menu stays free
    const auto show = [](Owned<Screen> screen) { app().screens().changeScreen(std::move(screen)); };
    createNewButton("edit level", TXT_BLACK, [this] {
        hideCheats();
        LevelWorkshop::instance().edit();
    });
    createNewButton("levels", TXT_BLACK, [show] { show(make<Levels>()); });
    createNewButton("new level", TXT_BLACK, [] { LevelWorkshop::instance().createNew(); });
    createNewButton("Change User", TXT_BLACK,
                    [this] { openDialog<PersonDialog>(Action<>::of<&Cheats::updateScreen>(&cheats())); });
    addSeparator();
    createNewButton("main menu", TXT_BROWN, [this] {
        hideCheats();
        Ways::toMenu();
    });
    createNewButton("level pack", TXT_BROWN, [this] {
        hideCheats();
        // The level number is passed on only when a level is being played in a mode that is on the
        // map; otherwise it is -1. loc() is tested first because it may be null.
        Ways::toMap({.fromLevelNum = loc() && GameModes::dataOf(loc()->run().mode).isOnMap ? loc()->run().num : -1});
    });
    createNewButton("testSCR", TXT_BROWN, [show] { show(make<TestScreen>()); });
    addDialog<CheatDialogAllEvents>("Events", TXT_VIOLET);
    addDialog<BuildEventCheatDialog>("Build Event", TXT_VIOLET);
    addDialog<LevelUpCheatDialog>("LevelUp", TXT_VIOLET);
    addDialog<SpecialOffersCheatDialog>("SpecialOffers", TXT_BROWN);
    addSeparator();
    createNewButton("dummy Error1", TXT_BLACK, [throwError] { throwError(1); });
    createNewButton("rand Error", TXT_BLACK, [throwError] { throwError(MathUtils::getRandomInt(2, 5)); });
    createNewButton("FPS", TXT_BLACK, [this] { cheats().toggleStats(); });
    createNewButton(app().data().playerId, TXT_BLACK, [] {});
    // The caption is chosen once, when the panel is made, and switchAds() does not change it.
    createNewButton(DeviceUtils::isBanner ? "Ads OFF" : "Ads ON", TXT_BLACK, [this] { switchAds(); });
    createNewButton("track mem", TXT_BLACK, MemoryTracker::gcAndCheck);
    createNewButton("emprty", TXT_BLACK, [show] { show(make<EmptyScreen>()); });

    const auto language = addChild(make<LanguageCheatButton>());
    language->alignPivot("center", "top");
    // This button is not made by createNewButton(), so it is placed by hand at the height
    // getButtonPosition() gives after the last one, scaled to the device.
    language->setPosition(Point{150, getButtonPosition().y} * DeviceAdapt::multiply());
}

// As if the player had bought something, or never had.
void LeftCheatsPanel::switchAds() {
    hideCheats();
    AppData& data = app().data();
    // The flag is flipped first, and all that follows reads the new value: true disables ads,
    // false clears the paid setting and shows the banner again.
    data.wasAnyPurchase = !data.wasAnyPurchase;
    if (data.wasAnyPurchase) {
        app().get<PurchaseManager>().disableAds();
    } else {
        Config::CONFIG.paid = false;
        Banner::show();
    }
    // Sent after the ads have been switched, so that listeners lay themselves out for the new
    // state.
    Main::instance().stage().resizeEvent.dispatch(); // everything has more room now, or less
    data.write();
    // The server's record gets the same value that was just written locally.
    app().get<ParseDB>().updatePlayer({{"isPaid", data.wasAnyPurchase}});
}
