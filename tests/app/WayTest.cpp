// The way from level to level, as a player goes it: by touch, by the back key, and by two fingers at once.

#include "Game.hpp"

#include "app/Application.hpp"
#include "map/LevelPack.hpp"
#include "play/GameLocation.hpp"
#include "play/PreLevelDialog.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "rules/BoardState.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/RIZizuzuRever.hpp"
#include "shop/DiamondsDialog.hpp"
#include "ui/InfoDialogs.hpp"

// Plays the running game from level to level through text commands and checks which screens and
// dialogs a player meets on the way. Launch settings are chosen first, then startAndAccept()
// brings the game up, and only after that is the progress in data() set, since it's reached
// through the running app. play() sends taps, key presses and waits, while dialogs(), screen() and
// board() read back what came of them. useShortLevels() writes levels that one known swap decides
// and playShortLevel() makes that swap; playLevel() has to search for its swaps.
struct WayTest : GameTest {
    AppData& data() { return app().data(); }
    Json dialogs() { return play("state")["dialogs"]; }
    std::string board(const char* key) { return play("board")[key].dump(); }

    // Flattens the pair of cells into one command: [[0,2],[1,2]] becomes "swap 0 2 1 2".
    void swap(const Json& cells) {
        std::string line = "swap";
        for (const Json& cell : cells)
            for (const Json& number : cell) line += " " + number.dump();
        play(line);
    }

    // Levels that one swap wins or loses; the first move is always there.
    void useShortLevels(std::vector<int> levels, int need) {
        // The path goes into the launch settings, so the tests call this before startAndAccept().
        // The stream closes when the function returns, and by then the file is written out.
        launch.levels = folder / "levels.xml";
        std::ofstream file(launch.levels);
        file << R"(<levels count=")" << levels.size() << R"(">)";
        for (const int num : levels) {
            // There is one move, and the task is to gather as many tiles of colour 1 as need says:
            // with 3 the first swap wins the level, with 900 it's lost.
            file << R"(<level num=")" << num
                 << R"(" levelId="0" name="1" version="1" moveCount="1" colors="1,2,3,5,6" )"
                 << R"(percents="100,165,200" elementTasks="1:)" << need
                 << R"(" dropDownCount="0" minMoves="0" maxMoves="0" maxOnStage="0">)";
            for (int row = 0; row < 6; ++row) file << "<row>4,4,4,4,4,4</row>";
            // Colour 1 stands at (1,0), (1,1) and (0,2). Swapping (0,2) with (1,2) puts three of
            // them in one line, and that is the swap playShortLevel() makes, so the two have to
            // change together.
            for (const auto& [i, j] : {std::pair(1, 0), {1, 1}, {0, 2}})
                file << R"(<tile type="fixedTile" i=")" << i << R"(" j=")" << j << R"(" colorNum="1"/>)";
            file << "</level>";
        }
        file << "</levels>";
    }
    // Turns down the offer of more moves that comes before a defeat; DefeatDialog follows only
    // after this.
    void declineMoreMoves() {
        play("until dialog PreDefeatDialog 60");
        play("run 1");
        play("tapon close");
    }
    // Expects a level that is already on its way to the screen, and returns when the dialog named
    // by end is open. For DefeatDialog it first turns down PreDefeatDialog; with PreDefeatDialog
    // as the end it stops there and leaves the choice to the caller.
    void playShortLevel(const char* end) {
        play("until screen LevelScreen");
        play("run 2.6");
        // The answer is dropped on purpose, so a level that has no lesson to skip goes on just the
        // same.
        game->answer("tapon skip");
        play("until rest");
        // An ASSERT leaves only this helper, not the test that called it: after a refused swap the
        // caller carries on, with the failure on record.
        ASSERT_TRUE(play("swap 0 2 1 2")["accepted"]);
        if (end == std::string("DefeatDialog")) declineMoreMoves();
        play(std::string("until dialog ") + end + " 60");
    }

    // The swaps that move most of what is missing, until the level has ended; another of them each time.
    void playLevel(int tries) {
        play("until screen LevelScreen");
        play("run 2.6");
        game->answer("tapon skip"); // the lessons
        while (loc()->board().phase() == Phase::play) {
            // Fetched anew each round, since the last swap has changed the tiles and what is still
            // missing.
            const BoardState& state = loc()->state();
            // True if the tile in the cell has the colour of a task that isn't finished; a cell
            // without a tile counts as false.
            const auto isMissing = [&](const Json& cell) {
                const Tile* tile = state.tileAt({cell[0], cell[1]});
                return tile && std::any_of(state.goals.taskCells.begin(), state.goals.taskCells.end(),
                                           [&](const TaskCell& task) {
                                               return task.colorNum == tile->tileNum && !task.isFinished();
                                           });
            };
            // The index, 0 to 2, is how many of the swap's two cells hold a missing colour.
            // Searching from the back finds the best group that isn't empty.
            std::array<std::vector<Json>, 3> swaps; // by their worth
            const Json all = play("swaps")["swaps"];
            for (const Json& swap : all) swaps[size_t(isMissing(swap[0]) + isMissing(swap[1]))].push_back(swap);
            const auto best = std::find_if(swaps.rbegin(), swaps.rend(), [](auto& equal) { return !equal.empty(); });
            // With three equal swaps, try 4 takes index 1 and try 5 index 2, so a level that was
            // lost can go another way next time. If there is no swap at all, none is made and the
            // loop just waits.
            if (best != swaps.rend()) swap((*best)[size_t(tries) % best->size()]);
            // The next round needs a board at rest. The phase is watched as well, because the last
            // turn ends the level.
            game->until(
                "the end of the turn",
                [] { return loc()->board().isAtRest() || loc()->board().phase() != Phase::play; }, 60);
        }
    }
};

TEST_F(WayTest, FromTheFirstStartToLevelTwelve) {
    startAndAccept();
    play("run 1");
    play("tapon play");
    play("until screen Story");
    // How many taps the story takes isn't fixed here, so it's tapped until the level is on the
    // screen.
    while (screen() != "LevelScreen") {
        play("tap 384 600");
        play("run 0.5");
    }
    // tries counts wins and losses alike and changes which swaps playLevel() picks. If 50 of them
    // don't lead to level 12, the loop gives up and the checks below fail.
    for (int level = 1, tries = 0; level < 12 && tries < 50; ++tries) {
        playLevel(tries);
        ASSERT_EQ(data().levelNum, level);
        game->until(
            "the result", [&] { return !dialogs().empty(); }, 60);
        // A win brings CompleteDialog, while a loss first brings the offer of more moves, which
        // has to be declined before DefeatDialog comes.
        const bool isWon = dialogs()[0] == "CompleteDialog";
        if (!isWon) declineMoreMoves();
        play(isWon ? "until dialog CompleteDialog" : "until dialog DefeatDialog");
        play(isWon ? "tapon next_word" : "tapon icon_restart");
        // After a loss the && stops early, so level goes up only with a win. Wins at levels 1 to 3
        // lead straight to the next PreLevelDialog; from level 4 on the map comes in between.
        if (isWon && level++ >= 4) play("until screen LevelPack");
        play("until dialog PreLevelDialog");
        play("tapon txt_play");
        play("run 1");
    }
    play("until screen LevelScreen");
    EXPECT_EQ(board("level"), "12");
    EXPECT_EQ(data().maxDoneLevel, 11);
}

TEST_F(WayTest, FromTheLastLevelToTheEndOfTheMap) {
    // The file holds just the last level, and the progress set below, one short of it, makes it
    // the next one to play.
    useShortLevels({AppData::LEVEL_COUNT}, 3);
    startAndAccept();
    data().maxDoneLevel = AppData::LEVEL_COUNT - 1;
    data().needShowStory = false;
    play("tapon play");
    play("until screen LevelPack");
    play("until rest");
    EXPECT_TRUE(dialogs().empty());
    // The number is written out here, so it has to follow AppData::LEVEL_COUNT if that changes.
    play("tapon level4800");
    play("until dialog PreLevelDialog");
    play("tapon txt_play");
    playShortLevel("CompleteDialog");
    play("service notifications {}");
    // Asking for the calls also empties the list, so the "cancel all" found further down was made
    // after this point.
    play("calls");
    play("tapon next_word");
    play("until screen LevelPack");
    play("until dialog AllLevelsDoneDialog");
    EXPECT_NE(play("calls").dump().find("cancel all"), std::string::npos);
    play("tapon ok");
    play("run 1");
    EXPECT_TRUE(dialogs().empty());
    EXPECT_EQ(data().maxDoneLevel, AppData::LEVEL_COUNT);
}

TEST_F(WayTest, AReplayedLevelLeadsStraightToTheNextDialog) {
    useShortLevels({20, 21}, 3);
    startAndAccept();
    data().maxDoneLevel = 40;
    play("level 20");
    playShortLevel("CompleteDialog");
    play("tapon next_word");
    // Eight presses a tenth of a second apart fall into the change of dialogs. None of them may
    // close the dialog that is coming or send the player to the map.
    for (int i = 0; i < 8; ++i) { // while one dialog goes and the next comes
        play("key back");
        play("run 0.1");
    }
    play("until dialog PreLevelDialog");
    EXPECT_EQ(dialogs().size(), 1);
    EXPECT_EQ(screen(), "LevelScreen");
    // Only now, with the dialog up, does back lead away, to the map and the level that was to be
    // next.
    play("key back");
    play("until screen LevelPack");
    play("until shown level21");
    play("run 1");
    EXPECT_TRUE(dialogs().empty());
}

TEST_F(WayTest, EveryStartDealsAnotherBoard) {
    std::vector<std::string> boards;
    for (const int seed : {0, 0, 7, 7}) { // 0: none was asked for
        // Set before each start. Two starts without a seed have to give different rows, two with
        // seed 7 the same ones.
        launch.seed = seed;
        startAndAccept();
        play("level 20");
        play("until rest");
        boards.push_back(board("rows"));
    }
    EXPECT_NE(boards[0], boards[1]);
    EXPECT_EQ(boards[2], boards[3]);
}

TEST_F(WayTest, ALostLevelIsTriedAgainOnce) {
    useShortLevels({20}, 900);
    startAndAccept();
    data().maxDoneLevel = 40;
    play("level 20");
    playShortLevel("DefeatDialog");
    play("tapon icon_restart");
    // Two more taps and a back press follow while the first tap is still being carried out.
    // Whether the game takes them doesn't matter here, only that a single PreLevelDialog comes of
    // it all.
    game->answer("tapon icon_restart");
    game->answer("tapon icon_level_m");
    play("run 0.3");
    play("key back");
    play("until dialog PreLevelDialog");
    EXPECT_EQ(dialogs().size(), 1);
    play("tapon txt_play");
    playShortLevel("DefeatDialog");
    // Two games were lost, and each counts once, although the offer of more moves came before each
    // defeat.
    EXPECT_EQ(data().loses[20], 2);
    play("key back");
    play("until screen LevelPack");
    play("until shown level20");
}

TEST_F(WayTest, TheShopOpensOnceAndNotOnTheWayOut) {
    useShortLevels({20}, 900);
    startAndAccept();
    data().maxDoneLevel = 40;
    Ways::toMap();
    play("until screen LevelPack");
    play("tapon plus");
    play("run 1");
    play("resize 768x1200"); // the map stands anew below it
    // The shop from before the resize is still up, so this tap mustn't open a second one. The
    // comparison is with the whole list of dialogs, so one too many would fail.
    game->answer("tapon plus");
    EXPECT_EQ(dialogs(), Json{"DiamondsDialog"});

    play("level 20");
    // Stops at the offer, so that the test can decline it by itself and tap plus 0.2 seconds into
    // the way out.
    playShortLevel("PreDefeatDialog");
    play("run 1");
    play("tapon close");
    play("run 0.2");
    game->answer("tapon plus");
    play("until dialog DefeatDialog");
    EXPECT_EQ(dialogs(), Json{"DefeatDialog"});
}

TEST_F(WayTest, AdvertsFollowResultsFromTheSeventhLevelOn) {
    useShortLevels({6, 7, 8}, 3);
    startAndAccept();
    play("service ads {}");
    // The same rules serve wins and defeats. They're put into the running service, so this has to
    // come after startAndAccept().
    const AdPlaceConfig rules{.networks = {{"is"}}, .interval = 0};
    app().get<RIZizuzuRever>().saved().fsadstrategy = {.interlevel = rules, .gameover = rules};
    data().maxDoneLevel = 5;
    // Lists the placements of the full-screen adverts since the last look. Each look starts a new
    // list, which is why "gameover " stands alone further down, without the "interlevel " before
    // it.
    const auto adverts = [this] {
        std::string places;
        const Json calls = play("calls")["calls"];
        for (const Json& call : calls)
            if (call["call"] == "fullscreen") places += call["placement"].get<std::string>() + " ";
        return places;
    };
    // A win at level 6 shows neither an advert nor remove_ads_btn, a win at level 7 shows both.
    for (const int level : {6, 7}) {
        play("level " + std::to_string(level));
        playShortLevel("CompleteDialog");
        EXPECT_EQ(data().maxDoneLevel, level);
        EXPECT_EQ(adverts(), level == 6 ? "" : "interlevel ");
        EXPECT_EQ(play("tree remove_ads_btn")["objects"].size(), level == 6 ? 0 : 1) << "by turns";
    }
    play("until dialog NoAdsDialog"); // after the first one
    play("tapon open_shop");
    play("until dialog DiamondsDialog");
    // Level 8 is given up from the pause without a single swap, and its defeat still brings the
    // gameover advert.
    play("level 8");
    play("until rest");
    play("key back");
    play("until dialog PauseDialog");
    play("tapon quit");
    play("until dialog DefeatDialog");
    EXPECT_EQ(adverts(), "gameover ");
    play("run 1");
    EXPECT_EQ(dialogs(), Json{"DefeatDialog"});
    play("tapon remove_ads_btn");
    play("until dialog DiamondsDialog");
}

TEST_F(WayTest, WhoeverLeavesTheShopOnTheMapMayWatchForADiamond) {
    startAndAccept();
    play("service ads {}");
    data().maxDoneLevel = 20;
    for (const char* offered : {"WatchAdDialog", ""}) { // once for each visit
        // Only the first round goes to the map afresh. The second stays on the same visit, where
        // closing the shop brings no offer.
        if (*offered) Ways::toMap();
        play("until screen LevelPack");
        play("run 3");
        app().screens().currentScreen()->addDialog(make<DiamondsDialog>());
        play("until dialog DiamondsDialog");
        play("tapon close");
        play("run 2");
        EXPECT_EQ(dialogs(), *offered ? Json{offered} : Json::array());
        if (!*offered) break;
        const int diamonds = data().diamondCount;
        play("tapon Watch");
        play("until dialog AdsInfoDialog");
        EXPECT_EQ(data().diamondCount, diamonds + 1);
        play("tapon ok");
        play("run 1");
    }
}

// The reward is the player's, whatever the dialog does meanwhile; but only an open dialog starts the level.
TEST_F(WayTest, AMoveForAnAdvertComesWithTheNextLevel) {
    useShortLevels({20, 21}, 900);
    for (const bool isClosedMeanwhile : {false, true}) {
        SCOPED_TRACE(isClosedMeanwhile);
        startAndAccept();
        play("service ads {}");
        data().maxDoneLevel = 40;
        // Each round starts the game again and sets this back, so the 1 at the end is this round's
        // own advert.
        data().adForMovesShownCount = 0;
        play("level 20");
        playShortLevel("DefeatDialog");
        play("tapon icon_restart");
        play("until dialog PreLevelDialog");
        // This setting holds while the game is in the background and, in the second round, while
        // the dialog is removed. The next service line lifts it, so the reward finds the dialog
        // open in one round and gone in the other.
        play(R"(service ads {"wait": "closed"})");
        play("tapon watch");
        play("run 0.1");
        play("background 60");
        if (isClosedMeanwhile) app().screens().currentScreen()->removeDialogByClass<PreLevelDialog>();
        play("service ads {}");
        if (isClosedMeanwhile) {
            play("run 3");
            EXPECT_TRUE(dialogs().empty());
            // With the dialog gone no level starts by itself, so the test picks one. It's another
            // level than the one lost, and the extra move comes all the same.
            play("level 21");
        } else {
            play("until dialog AdsInfoDialog");
            play("tapon ok");
        }
        play("run 1");
        play("until screen LevelScreen");
        play("run 5");
        // The level's own single move and the one for the advert.
        EXPECT_EQ(play("board")["moves"], 2);
        EXPECT_EQ(data().adForMovesShownCount, 1);
    }
}

TEST_F(WayTest, ADiamondForAnAdvertMayBeTheLastOneNeeded) {
    useShortLevels({20}, 900);
    startAndAccept();
    play("service ads {}");
    data().maxDoneLevel = 40;
    // Eight and the advert's one make nine, and the 0 at the end shows that going on costs all of
    // them.
    app().bonusesBank().setDiamondCount(8);
    play("level 20");
    playShortLevel("PreDefeatDialog");
    play("tapon watch");
    play("until dialog AdsInfoDialog");
    play("tapon ok");
    play("run 1");
    EXPECT_FALSE(game->answer("tapon watch")["ok"]) << "once";
    play("tapon continue");
    play("until rest");
    // The level's only move was spent before the offer, so these five come from going on.
    EXPECT_EQ(play("board")["moves"], 5);
    EXPECT_EQ(data().diamondCount, 0);
}

TEST_F(WayTest, ALevelGivenUpInAPauseStandsStillForGood) {
    startAndAccept();
    play("level 20");
    play("until rest");
    play("key back");
    play("until dialog PauseDialog");
    play("tapon quit");
    play("until dialog DefeatDialog");
    // Taken once the defeat is shown. From here on the board's time mustn't move, neither behind
    // the dialogs nor while the level is being left.
    const int step = loc()->board().now();
    play("tapon icon_restart");
    play("until dialog PreLevelDialog");
    play("tapon close");
    // loc() is asked anew each time, because it turns null when the level has gone, and that is
    // what ends the loop.
    while (loc()) {
        EXPECT_EQ(loc()->board().now(), step);
        play("run 0.1");
    }
    play("until screen LevelPack");
}

TEST_F(WayTest, OnTheMapADialogIsMadeWhenItsTurnComes) {
    startAndAccept();
    data().maxDoneLevel = 20;
    Ways::toMap();
    play("until screen LevelPack");
    // The cast isn't checked when it runs; it holds because the line above has waited for
    // LevelPack.
    auto& map = static_cast<LevelPack&>(*app().screens().currentScreen());
    play("tapon level21");
    std::string made;
    // Both are asked for after the level was tapped, so they have to wait behind PreLevelDialog.
    // Each adds its letter when it's made, which shows when that happens and for which of them.
    // made is held by reference and has to outlive the queue; name is copied, as it changes with
    // each round.
    for (const char name : {'a', 'b'})
        map.addDialogAndShowInQueue([&made, name] {
            made += name;
            return make<InfoSimpleDialog>("");
        });
    play("until dialog PreLevelDialog");
    EXPECT_EQ(made, "");
    play("key back");
    play("until dialog InfoSimpleDialog");
    EXPECT_EQ(made, "b") << "the newer one has taken its place";
    play("key back");
    play("run 0.55");
    play("key back"); // it hasn't left yet
    play("run 1");
    EXPECT_TRUE(dialogs().empty());
}
