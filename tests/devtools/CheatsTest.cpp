// The makers' tools as impatient people use them: anywhere, at any moment, twice.

#include "Game.hpp"

#include "base/Random.hpp"
#include "cloud/CloudTest.hpp"
#include "devtools/Cheats.hpp"
#include "devtools/LayoutHelper.hpp"
#include "devtools/MemoryTracker.hpp"
#include "events/SavedEvents.hpp"
#include "platform/window/Key.hpp"
#include "play/GameLocation.hpp"
#include "play/GameModes.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "ui/Dialog.hpp"

namespace {

using Captions = std::vector<std::string>;

// Of all buttons below it, from top to bottom.
void collect(DisplayObject& object, Captions& captions) {
    // Buttons without a caption are left out, because the tests tap by caption.
    if (object.kind() == "button" && !object.text().empty()) captions.push_back(object.text());
    // The cast gives null for anything that holds no children, which ends the descent there.
    if (auto* container = dynamic_cast<Container*>(&object))
        for (int i = 0; i < container->numChildren(); ++i) collect(*container->childAt(i), captions);
}

} // namespace

// Brings the game to a place and works the cheats menu there by its captions. goTo travels and
// waits for the screen, menu opens the cheats and reads what they offer, and press taps one of
// them after clearing away whatever would catch the tap.
struct CheatsTest : GameTest {
    CheatsTest() {
        // Read when the game starts, so it has to be set before startAndAccept.
        launch.makeTools = make<Cheats>;
        launch.hasEvents = true;
    }

    bool isSeen(const std::string& name) { return !play("tree " + name)["objects"].empty(); }
    void closeNews() { // of errors
        // Several errors may have piled up, so this goes on until the overlay is gone. Time has to
        // run around each tap, or the overlay would not have changed by the next look.
        while (isSeen("devOverlay")) {
            play("run 0.6");
            play("tapon OK");
            play("run 0.6");
        }
    }
    void press(const std::string& caption) {
        closeNews();
        if (Screen* screen = app().screens().currentScreen()) // what covers everything covers the menu, too
            while (screen->isHaveActiveDialogs() && screen->dialogs().back()->isSuperDialog())
                screen->onRemoveDialog(screen->dialogs().back().get());
        // Ctrl toggles the menu, so pressing it while the menu is open would close it.
        if (!isSeen("cheatsMenu")) play("key Ctrl");
        // The tap takes the number of the match, counted from 1. The count itself therefore names
        // the last match, the one in the menu: with two buttons of the same caption it taps number
        // 2.
        const size_t last = play("tree " + caption)["objects"].size(); // what lies below may say the same
        play("tapon " + caption + " " + std::to_string(last));
    }
    Captions menu() {
        if (!isSeen("cheatsMenu")) play("key Ctrl");
        Captions captions;
        // Searches the cheats' own layer only, so buttons of the screen below do not get in. The
        // menu is left open.
        collect(*app().layers().cheat, captions);
        return captions;
    }
    void go(const std::function<bool()>& way, const std::string& there) {
        closeNews();
        while (!way()) play("run 0.1"); // another change may be under way
        play("until screen " + there);
        play("run 1");
    }
    void makeMove() { // that of the lesson, if there is one; and look at it until the tiles fall
        // A copy, so the cells stay as they were while the swap changes the state. Without a
        // lesson the first possible swap is made, and with none possible only time passes.
        const std::vector<Cell> lesson = loc()->state().tip.movePoints;
        const auto swaps = loc()->board().getSwaps();
        if (lesson.size() == 2)
            loc()->board().swap(lesson[0], lesson[1]);
        else if (!swaps.empty())
            loc()->board().swap(swaps[0].first, swaps[0].second);
        play("run 0.6");
    }
    void goTo(const std::string& place) {
        if (place == "MainMenu") return go(Ways::toMenu, place);
        if (place == "LevelPack") return go([] { return Ways::toMap(); }, place);
        if (place == "BuildEventLocationScreen") return go([] { return Ways::toGarden(); }, place);
        // Any other place must be a level number, as stoi throws on other text. The number also
        // decides the mode, and the mode decides which screen to wait for.
        const LevelRun run = GameModes::fromNum(std::stoi(place));
        go([run] { return Ways::toLevel(run); },
           run.mode == GameMode::BUILD_EVENT ? "BuildLevelScreen" : "LevelScreen");
    }
};

TEST_F(CheatsTest, EveryButtonCanBePressedTwiceAnywhere) {
    for (const std::string place :
         {"MainMenu", "LevelPack", "1", "20", "10001", "BuildEventLocationScreen"}) { // a lesson, and the garden
        startAndAccept();
        goTo(place);
        // Read once before any press, since the buttons may change what the menu shows.
        const Captions captions = menu();
        EXPECT_GT(captions.size(), 30u);
        for (const std::string& caption : captions) {
            SCOPED_TRACE(place + ": " + caption);
            // Outside of levels loc() is null. In a level a move is made first, so that the cheat
            // strikes a board in motion.
            if (loc() && loc()->board().phase() == Phase::play) {
                makeMove();
            }
            press(caption);
            play("run 0.1");
            // By now the first press may have opened a dialog or left the screen; press clears the
            // way and opens the menu again if need be.
            press(caption);
            play("run 1.5");
            EXPECT_FALSE(game->isOver());
            if (isSeen("cheatsMenu")) play("key Ctrl");
            // A button may lead anywhere, so each caption starts from the same place again.
            goTo(place);
        }
        // One of the buttons raises an error on purpose. Its messages are the only ones allowed.
        const Json errors = play("errors");
        for (const std::string error : errors["errors"]) EXPECT_TRUE(error.starts_with("touch: test Error ")) << error;
    }
}

TEST_F(CheatsTest, ALevelEndsOnceHoweverItIsBroughtThere) {
    using Cheat = Board::Cheat;
    // Each entry brings a fresh level to some moment before the cheat strikes. Two levels, seven
    // moments and six cheats make 84 rounds.
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"as it begins", [] {}},
        {"in a cascade", [&] { makeMove(); }},
        {"in a pause", [&] { play("run 2"), play("key back"), play("run 1"); }},
        {"out of moves", [&] { cheatLevel(Cheat::useUpMoves), play("run 2"); }},
        {"just out of moves", [&] { play("run 2"), cheatLevel(Cheat::useUpMoves), play("run 0.1"); }},
        {"in the finale", [&] { cheatLevel(Cheat::startFinale), play("run 4"); }},
        {"after the end", [&] { cheatLevel(Cheat::win), play("run 2"); }},
    };
    startAndAccept();
    for (const std::string place : {"1", "20"})
        for (const auto& [moment, wait] : moments)
            for (const Cheat what : {Cheat::win, Cheat::winThreeStars, Cheat::startFinale, Cheat::lose,
                                     Cheat::useUpMoves, Cheat::reshuffle}) {
                SCOPED_TRACE(place + " " + moment + " " + std::to_string(int(what)));
                goTo(place);
                int ends = 0;
                // Attached before wait(), because one of the moments already ends the level and
                // that end has to be counted, too.
                loc()->completedEvent.addListener(game.get(), [&] { ++ends; });
                loc()->defeatEvent.addListener(game.get(), [&] { ++ends; });
                wait();
                cheatLevel(what);
                play("run 0.1");
                cheatLevel(what);
                // Gives the level up to a minute but stops at the first end, so most of the
                // waiting is saved.
                for (int i = 0; i < 60 && ends == 0; ++i) play("run 1");
                const bool goesOn = ends == 0;
                if (goesOn) {
                    // Relies on the order of the enum: the cheats declared before useUpMoves must
                    // end the level, while that one and those after it may let it go on.
                    EXPECT_GE(what, Cheat::useUpMoves);
                    if (what == Cheat::reshuffle && loc()->board().phase() == Phase::play) {
                        if (loc()->isPaused()) play("key back"), play("run 1"), play("until rest");
                        const int moves = loc()->state().leftMoves;
                        for (int i = 0; i < 2; ++i) makeMove(); // that of a lesson may lead to nothing now
                        // Two moves are tried and at least one has to cost something, which shows
                        // that the board still takes input after a reshuffle.
                        EXPECT_LT(loc()->state().leftMoves, moves) << "the player plays on";
                    }
                    // A level still going on is ended here, so that the checks below hold for
                    // every cheat alike.
                    cheatLevel(Cheat::lose);
                }
                // Time for a second end or a second dialog to turn up, if there were one.
                play("run 10");
                EXPECT_EQ(ends, 1);
                EXPECT_EQ(play("state")["dialogs"].size(), 1) << "the result, and nothing else";
            }
}

TEST_F(CheatsTest, DialogsOfButtonsDoWhatTheySay) {
    startAndAccept();
    const struct {
        const char *place, *name;
        size_t buttons;
    } cases[] = {{"LevelPack", "SpecialOffers", 2},
                 {"LevelPack", "OtherDialogs", 17},
                 {"LevelPack", "Events", 3},
                 {"LevelPack", "LevelUp", 7},
                 {"20", "LevelUp", 7},
                 {"LevelPack", "Build Event", 23},
                 {"BuildEventLocationScreen", "Build Event", 23}};
    for (const auto& [place, name, buttons] : cases) {
        const auto open = [&, place = place, name = name] { // over whatever greets the player there
            BuildEventData& garden = app().data().buildEvent.data;
            // Must be read before the flags are set below. A lesson that was still due may have
            // begun already, and then the place has to be entered anew even if the screen is the
            // right one.
            const bool hasLesson = !garden.isTutorOneShowed || !garden.isTutorTwoShowed || !garden.isTutorThreeShowed;
            garden.isTutorOneShowed = garden.isTutorTwoShowed = garden.isTutorThreeShowed = true;
            if (screen() != place || hasLesson) goTo(place);
            // Taken only after goTo, which may have put another screen in place of the former one.
            Screen& here = *app().screens().currentScreen();
            while (here.isHaveActiveDialogs()) here.onRemoveDialog(here.dialogs().back().get());
            if (screen() == "BuildEventLocationScreen") play("until rest 60"); // suns fly, chests open
            press(name);
            play("run 1");
            Captions captions;
            // The dialog opened last is at the back of the list, and only the buttons in its
            // content are collected.
            collect(*here.dialogs().back()->content(), captions);
            return captions;
        };
        const Captions captions = open();
        EXPECT_EQ(captions.size(), buttons) << name;
        for (const std::string& caption : captions) {
            SCOPED_TRACE(caption);
            // Opened anew for each caption, as the button before it may have closed the dialog or
            // left the screen.
            open();
            play("tapon " + caption + " " + std::to_string(play("tree " + caption)["objects"].size()));
            play("run 1.5");
        }
    }
    EXPECT_EQ(app().data().smartDailyBonusIndex, 1);
}

TEST_F(CheatsTest, TheWingedChestMovesOnceItIsThere) {
    startAndAccept();
    // A reference into the save, so a value set here is what the button finds, and its change can
    // be read back directly.
    int& begin = app().data().levelUp.data.levelStartNum;
    // The value in fresh data stands for no chest at all. The button must leave it alone, while 20
    // becomes 21.
    constexpr int NONE = LevelUpData().levelStartNum;
    press("LevelUp");
    play("run 1");
    for (const auto& [before, after] : {std::pair(NONE, NONE), std::pair(20, 21)}) {
        begin = before;
        play("tapon ChestLevel+");
        EXPECT_EQ(begin, after);
    }
}

TEST_F(CheatsTest, ProgressIsOpenedAndTakenBack) {
    startAndAccept();
    goTo("LevelPack");
    AppData& data = app().data();
    // Opened levels get three stars each. From 4790, "open 20" stops at the map's end of 4800, and
    // its 60 stars are those of twenty levels. "open 200" sets the progress to 200 even from 300,
    // and "Defeat" goes back one level but not below 1.
    const struct {
        int before;
        const char* button;
        int after, stars; // of all levels
    } cases[] = {{0, "next level", 1, 3},     {1, "win level", 2, 6},       {2, "open 20", 22, 66},
                 {4790, "open 20", 4800, 60}, {300, "open 200", 200, 600},  {0, "Defeat", 1, 0},
                 {9, "Defeat", 8, 0},         {0, "open all", 4800, 14400}, {0, "open all -1", 4799, 14397}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.button);
        data.clearProgress();
        data.maxDoneLevel = one.before;
        // clearProgress has taken all stars away, so the levels done before the press get theirs
        // back by hand: 3 + 3 = 6 for "win level", and 6 + 20 * 3 = 66 for "open 20".
        if (one.after == 2) data.stars[0] = 3;
        if (one.after == 22) data.stars[0] = data.stars[1] = 3;
        press(one.button);
        play("run 1");
        EXPECT_EQ(data.maxDoneLevel, one.after);
        EXPECT_EQ(data.getTotalStarCount(), one.stars);
        EXPECT_FALSE(isSeen("cheatsMenu"));
        EXPECT_EQ(screen(), "LevelPack");
    }
}

TEST_F(CheatsTest, HeldKeysActOnceButTheLayoutHelpersArrowsGoOn) {
    startAndAccept();
    // A held key reports itself again and again. Only its first report may act on the menu, and
    // letting go must not act either.
    for (const char* key : {"key hold Ctrl", "key hold Ctrl", "key hold Ctrl"}) play(key);
    EXPECT_TRUE(isSeen("cheatsMenu"));
    play("key release Ctrl");
    EXPECT_TRUE(isSeen("cheatsMenu"));

    const auto object = make<Container>();
    LayoutHelper::objectToOperate = object.get();
    play("key 1"); // steps of a pixel
    play("key hold Right");
    play("key hold Right");
    // Unlike Ctrl, each repeat of a held arrow counts: two reports of one pixel each.
    EXPECT_EQ(object->x(), 2);
    play("key F2");
    object->setScale(0.05);
    play("key Up");
    // A step changes the scale by one percent: 0.05 * 1.01 = 0.0505, which is cut to two places.
    // From 1 the step down gives 0.99.
    EXPECT_DOUBLE_EQ(object->scaleX(), 0.05) << "0.0505 is cut";
    object->setScale(1);
    play("key Down");
    EXPECT_DOUBLE_EQ(object->scaleY(), 0.99);
    play("key F3");
    play("key 4");
    play("key Left");
    // Thirty degrees to the left, in radians.
    EXPECT_NEAR(object->rotation(), -0.5236, 0.0001);
    EXPECT_THROW(make<LayoutHelper>(), std::logic_error);
}

TEST_F(CheatsTest, TheMemoryTrackerNamesWhatIsStillAlive) {
    struct Single : Object {
        bool isSingleInstance = true;
    };
    startAndAccept();
    const auto text = make<TextField>("", TextFormat{});
    MemoryTracker::debugTextField = text.get();
    play("key M");
    EXPECT_TRUE(text->text().starts_with("Please set the Stage")) << text->text();
    MemoryTracker::stage = &game->main().stage();
    std::string twice;
    // Called when another object is tracked under a label whose holder is still alive, provided
    // the class marks itself as single. The two named "one" set it off, "other" does not.
    MemoryTracker::onInstanceExists = [&](const std::string& label) { twice += label; };
    auto first = make<Single>(), second = make<Single>(), other = make<Single>();
    MemoryTracker::track(first.get(), "one");
    MemoryTracker::track(other.get(), "other");
    MemoryTracker::track(second.get(), "one");
    EXPECT_EQ(twice, "one");
    // The tracker must not keep what it tracks alive. With this one released, the report below
    // counts two and not three.
    other.reset();
    play("key M");
    play("run 0.2");
    EXPECT_NE(text->text().find("Single, label:''\n  Found reference to Single, label:'one'\nCount:2--"),
              std::string::npos)
        << text->text();
    // The callback is static and refers to the local string above, so it is taken away before that
    // string goes.
    MemoryTracker::onInstanceExists = nullptr;
}

// Built on the cloud fixture, because this cheat is also judged by the rows it leaves on the
// server.
struct ClearDataTest : CloudTest {};

// The old player's progress may be on its way while it is cleared.
TEST_F(ClearDataTest, NothingComesBackAndTheCloudGoesOn) {
    win(50, 700, 2);
    sync();
    const Json old = player()["objectId"];
    // The tools are made when the game starts, hence the second start after the progress is on the
    // server.
    launch.makeTools = make<Cheats>;
    start();
    play("until screen MainMenu");
    play("hold classes/Player");
    // With the player's replies held, this sync is still under way when the data is cleared.
    app().get<CloudManager>().sync();
    play("key Ctrl");
    play("tapon clear data");
    EXPECT_EQ(app().data().maxDoneLevel, 0);
    EXPECT_EQ(app().data().diamondCount, 30);
    play("deliver");
    play("run 1");
    // The old player's reply has arrived by now. It must not bring level 50 back into the cleared
    // save.
    EXPECT_EQ(app().data().maxDoneLevel, 0);
    play("answer 0"); // a new player is asked for their consent

    win(1, 100, 1);
    play("run 1");
    // Just one row, and with another id than before: the old player is gone from the server and
    // the new one has taken its place.
    ASSERT_EQ(backend.rows("Player").size(), 1);
    EXPECT_NE(player()["objectId"], old);
    EXPECT_EQ(player()["maxDoneLevel"], 1);
    EXPECT_EQ(app().data().playerId, player()["objectId"]);
    // Whatever level rows are left must belong to the new player.
    for (const auto& level : backend.rows("LevelData"))
        EXPECT_EQ(Json(level["playerId"]["objectId"]), player()["objectId"]);
}
