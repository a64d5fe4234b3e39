// Levels played by touch, as they are seen: the pictures must agree with the rules whenever the board rests.

#include "Game.hpp"

#include "app/Application.hpp"
#include "base/Random.hpp"
#include "board/BoardTiles.hpp"
#include "board/LevelLayers.hpp"
#include "board/TileFactory.hpp"
#include "play/GameLocation.hpp"
#include "play/GameMenu.hpp"
#include "play/GameModes.hpp"
#include "play/LevelResults.hpp"
#include "play/LevelScreen.hpp"
#include "play/MoveProgress.hpp"
#include "play/PauseDialog.hpp"
#include "player/AppData.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"

#include <set>

// Writes a file with a single level, starts the game on it and plays by text commands, mixed with
// direct calls to the board. Its helpers compare the pictures with the board's state and make
// moves, so a test can disturb the game at some moment and then ask whether both still agree.
struct LevelPlayTest : GameTest {
    // A levels file with one level: rows of cell codes, further elements, and attributes in place of the usual ones.
    void startLevel(const std::string& rows, const std::string& items = "", const std::string& attributes = "",
                    int moves = 30) {
        std::ofstream file(folder / "levels.xml");
        // Without attributes the goal is 900, far beyond 30 moves, so the level isn't won by the
        // way. The number 60 is what the tests of saved data rely on.
        file
            << R"(<levels count="1"><level num="60" levelId="0" name="1" version="1" moveCount=")" << moves << R"(" )"
            << R"(colors="1,2,3,4,5" percents="100,125,150" dropDownCount="0" minMoves="0" maxMoves="0" maxOnStage="0" )"
            << (attributes.empty() ? R"(elementTasks="1:900")" : attributes) << ">";
        // Blanks separate the rows, so "4,4 4,4" becomes two row elements.
        std::istringstream lines(rows);
        for (std::string row; lines >> row;) file << "<row>" << row << "</row>";
        file << items << "</level></levels>";
        // Closed before the start, so that what the stream still buffers is in the file when the
        // game reads it.
        file.close();
        launch.levels = folder / "levels.xml";
        startAndAccept();
        play("level 60");
        play("until rest");
    }

    // Tiles of these colours, a string for each row; 0 leaves the cell to others.
    static std::string tiles(const std::vector<std::string>& colors) {
        // The place of a digit is its cell: in {"45", "03"} the 3 gives i="1" j="1" colorNum="3",
        // and the 0 gives nothing.
        std::string items;
        for (size_t i = 0; i < colors.size(); ++i)
            for (size_t j = 0; j < colors[i].size(); ++j)
                if (colors[i][j] != '0')
                    items += R"(<tile type="fixedTile" i=")" + std::to_string(i) + R"(" j=")" + std::to_string(j) +
                             R"(" colorNum=")" + colors[i][j] + R"("/>)";
        return items;
    }

    // Every tile is seen once, at its place and as what it is.
    void expectPicturesFollowRules() {
        play("run 1"); // landings settle, bursts end
        const BoardState& state = loc()->state();
        Container& layer = *loc()->layers().tile;
        // Multisets, so that a tile drawn twice at one place is noticed as well as one that is
        // missing.
        std::multiset<std::pair<int, int>> seen, wanted;
        for (int i = 0; i < layer.numChildren(); ++i) {
            const auto* view = dynamic_cast<TileView*>(layer.childAt(i));
            if (!view || !view->isVisible()) continue;
            // A shown hint may scale the tiles, so size is checked strictly when there is none.
            EXPECT_TRUE(view->body()->scaleX() == 1 || state.isHintShown);
            EXPECT_EQ(view->body()->position(), Point{});
            EXPECT_EQ(view->body()->rotation(), 0);
            // Counted in half blocks, where the centre of a cell is an odd number: row 3 has its
            // centre at 3.5 blocks, which gives 7, and 7 / 2 leads back to 3. A tile stuck halfway
            // between two rows gives an even number, which matches nothing wanted.
            const int row = int(std::lround(view->y() / loc()->blockSize() * 2));
            const int column = int(std::lround(view->x() / loc()->blockSize() * 2));
            seen.insert({row, column});
            const Tile* tile = state.tileAt({row / 2, column / 2});
            if (!tile || !tile->isColor()) continue;
            ASSERT_TRUE(view->picture()) << row / 2 << " " << column / 2;
            EXPECT_EQ(view->picture()->texture(),
                      app().commonAtlas()->texture(TileFactory::getTileStrByNum(tile->tileNum, loc()->run().mode)));
            EXPECT_EQ(view->picture()->alpha(), 1);
        }
        // A large piece stands in several cells of the matrix; it is wanted once, at the cell it
        // calls its own.
        for (int i = 0; i < state.rowCount(); ++i)
            for (int j = 0; j < state.colCount(); ++j)
                if (const Tile* tile = state.tileMatrix.getValue(i, j); tile && tile->cell() == Cell{i, j})
                    wanted.insert({2 * i + 1, 2 * j + 1});
        EXPECT_EQ(seen, wanted);
    }

    // The first possible swap, by touch.
    bool playAnySwap(const std::string& then = "until rest 60") {
        const Json swaps = play("swaps")["swaps"];
        // No swap on offer also gives false, and then moveCount stays as it was.
        if (swaps.empty()) return false;
        // The counter varies the choice from move to move: with 7 counted and 5 swaps on offer,
        // the one at 2 is taken. A refused swap counts too.
        const Json& s = swaps[size_t(moveCount++) % swaps.size()];
        const auto number = [&](int a, int b) { return std::to_string(s[size_t(a)][size_t(b)].get<int>()) + " "; };
        // The answer is kept before time runs on, so the result tells whether the touch was
        // accepted, whatever follows from it.
        const Json answer = play("swap " + number(0, 0) + number(0, 1) + number(1, 0) + number(1, 1));
        play(then);
        return answer["accepted"];
    }
    int moveCount = 0;
};

// Pieces of every kind on one board.
constexpr const char* MIXED = "5,5,5,5,5,5,5,5,5 4,4,4,4,4,4,4,4,4 4,7,4,4,4,4,4,8,4 4,4,4,4,4,4,4,4,4 "
                              "4,4,4,4,16,4,4,4,4 4,4,4,17,4,4,4,4,4 4,4,4,4,4,18,4,4,4 6,6,4,4,4,4,4,9,4 "
                              "4,4,4,4,4,4,4,4,4";
// Rows and columns count from 0 on the nine by nine cells above. Tests press {4, 1} for the sock
// and {5, 8} for the rock, so these places can't be moved without them.
constexpr const char* MIXED_PIECES =
    R"(<tile type="sock2" i="3" j="0" count="6"/><tile type="candle" i="8" j="0"/>
       <tile type="bag" i="8" j="8"/><tile type="rock3" i="5" j="8"/><tile type="firecracker" i="5" j="7"
       colorNum="32"/><tile type="snowmanPlace" i="2" j="4" hasSnowman="true" count="2"/>
       <tile type="snowmanPlace" i="7" j="5" hasSnowman="false"/><tile type="propagator" i="7" j="7"/>
       <tile type="dropDown" i="1" j="3"/><tile type="gift" i="7" j="0" colorNum="4" count="2"/>)";
// Six by six cells without fixed tiles: the game fills them itself, so tests ask for the possible
// swaps instead of naming cells.
constexpr const char* PLAIN = "4,4,4,4,4,4 4,4,4,4,4,4 4,4,4,4,4,4 4,4,4,4,4,4 4,4,4,4,4,4 4,4,4,4,4,4";

TEST_F(LevelPlayTest, SwapsByTouch) {
    startLevel(PLAIN);
    const int moves = play("board")["moves"];
    for (int i = 0; i < 6; ++i) ASSERT_TRUE(playAnySwap());
    // One move is paid for each of the six accepted swaps.
    EXPECT_EQ(play("board")["moves"], moves - 6);
    expectPicturesFollowRules();

    const std::string before = play("board")["rows"].dump();
    const Json swaps = play("swaps")["swaps"];
    // Looks along the top row for the first neighbours that are not a possible swap, and tries
    // that one pair. The pair is written as the swaps command writes its own, the left cell first,
    // or the search would miss it.
    for (int j = 0; j < 5; ++j) {
        const Json pair{{0, j}, {0, j + 1}};
        if (std::find(swaps.begin(), swaps.end(), pair) != swaps.end()) continue;
        const std::string command = "swap 0 " + std::to_string(j) + " 0 " + std::to_string(j + 1);
        EXPECT_FALSE(play(command)["accepted"]) << "no match: it goes back";
        break;
    }
    play("until rest");
    EXPECT_EQ(play("board")["rows"].dump(), before);
    expectPicturesFollowRules();
}

// Played until many pieces have gone.
TEST_F(LevelPlayTest, EveryPieceIsShownAsTheRulesSay) {
    startLevel(MIXED, MIXED_PIECES);
    EXPECT_EQ(play("board")["pieces"].size(), 9);
    expectPicturesFollowRules();
    // playAnySwap raises the counter, so this ends after twenty accepted swaps.
    while (moveCount < 20) {
        ASSERT_TRUE(playAnySwap());
        expectPicturesFollowRules();
    }
}

// Whatever the phone and the fingers do in the middle of a movement.
TEST_F(LevelPlayTest, StrangeMomentsLeaveTheBoardAsTheRulesSay) {
    startLevel(MIXED, MIXED_PIECES);
    // A short time brings hints into the middle of the disturbances too.
    loc()->board().setHintTime(2);
    // A fixed seed repeats the same sixty rounds, so the round named by a failure can be played
    // again.
    Random random(1);
    Stage& stage = game->main().stage();
    const auto pixel = [&](Cell cell) { return loc()->layers().tile->localToGlobal(loc()->layers().centre(cell)); };
    // With 60 this runs between 0 and 59 sixtieths of a second; the dot in 60. keeps the division
    // from cutting to whole seconds.
    const auto wait = [&](int most) { play("run " + std::to_string(random.below(most) / 60.)); };
    for (int round = 0; round < 60 && play("board")["phase"] == "play"; ++round) {
        SCOPED_TRACE("round " + std::to_string(round));
        const auto swaps = loc()->board().getSwaps();
        const auto& [from, to] = swaps[random.below(int(swaps.size()))];
        // Worked out before anything is disturbed: after a resize the fingers are still lifted at
        // the old places.
        const Point start = pixel(from), end = pixel(to);
        stage.press(0, start.x, start.y);
        if (random.below(2)) stage.press(1, end.x, end.y);
        wait(10);
        stage.move(0, end.x, end.y);
        // The second finger goes the opposite way, and its move and release are sent even if it
        // never came down.
        stage.move(1, start.x, start.y);
        // Takes one of the boosters 1 to 4 in about half the rounds. The board may refuse, so the
        // answer is kept, and below a booster is given back only if it was taken.
        const bool takesBooster = random.below(2) && loc()->board().takeBooster(1 + random.below(4));
        wait(60);
        switch (random.below(5)) {
        case 0: play("resize 768x" + std::to_string(900 + random.below(700))); break;
        case 1: play("background 1"); break; // it comes back paused
        case 2: play("key back"); break;
        case 3: play("focus off"), wait(60), play("focus on"); break;
        case 4: stage.cancelTouches(); break;
        }
        wait(60);
        stage.release(1, start.x, start.y);
        stage.release(0, end.x, end.y);
        if (takesBooster) loc()->board().giveBackBooster();
        // Some of the cases leave a pause behind. Each back key gets 0.6 seconds to take effect,
        // and nine tries keep a pause that won't end from hanging the test.
        for (int tries = 0; loc()->isPaused() && tries < 9; ++tries) play("key back"), play("run 0.6");
        play("until rest 60");
        expectPicturesFollowRules();
    }
}

TEST_F(LevelPlayTest, TouchThatIsTakenAwayUsesNoBooster) {
    startLevel(PLAIN);
    Stage& stage = game->main().stage();
    for (const bool isPaused : {false, true}) {
        const auto [from, to] = loc()->board().getSwaps()[0];
        // The swap sets tiles falling, so that the press comes while the board is still busy.
        loc()->board().swap(from, to);
        play("run 0.3");
        loc()->board().takeBooster(1);
        const Point place = loc()->layers().tile->localToGlobal(loc()->layers().centre({2, 2}));
        stage.press(0, place.x, place.y); // before the last tile has landed
        play("until rest");
        // Two ways to lose a touch: the pause opens while the finger is down and it lifts over the
        // paused board, or the system cancels it.
        if (isPaused)
            play("key back"), stage.release(0, place.x, place.y);
        else
            stage.cancelTouches();
        // -1 would mean that no booster is in the hand any more, so it must still be held.
        EXPECT_NE(loc()->state().takenBombNum, -1);
        loc()->board().giveBackBooster();
    }
}

// Its own movements end with a level; what flies on over it must not miss it.
TEST_F(LevelPlayTest, LevelMayEndInTheMiddleOfAnything) {
    startLevel(MIXED, MIXED_PIECES);
    // Every round breaks off the running level at another moment and enters it anew; the next
    // round then disturbs that fresh board.
    for (const double moment : {0.1, 0.4, 0.9, 1.3, 1.8, 2.5}) {
        SCOPED_TRACE(moment);
        loc()->board().takeBooster(4);
        // The cell of the rock, so that the booster's effects are under way when the swap follows.
        loc()->board().press({5, 8});
        play("run 1.2");
        play("swap 4 4 5 4");
        play("run " + std::to_string(moment));
        Ways::toLevel(GameModes::onMap(app().data().levelNum));
        play("run 3");
        play("until rest");
        expectPicturesFollowRules();
    }
}

TEST_F(LevelPlayTest, RefusedBoosterIsCrossedOutInTheMiddleOfThePiece) {
    startLevel(MIXED, MIXED_PIECES);
    loc()->board().takeBooster(4);
    loc()->board().press({4, 1}); // the lower right cell of a sock
    const Container& layer = *loc()->layers().score;
    ASSERT_GT(layer.numChildren(), 0);
    // The sock covers rows 3 and 4 and columns 0 and 1, so its middle is (3.5, 0.5), although the
    // press was at {4, 1}. The cross is the newest child of the layer, hence the last.
    EXPECT_EQ(layer.childAt(layer.numChildren() - 1)->position(), loc()->layers().centre(3.5, 0.5));
}

TEST_F(LevelPlayTest, BoosterGlowsOnlyWhileItCanHelp) {
    // Five moves instead of 30: one swap leaves four, and then icon2Anim must be on the screen.
    // Once the finale starts, nothing of it may remain.
    startLevel(PLAIN, "", "", 5);
    ASSERT_TRUE(playAnySwap());
    EXPECT_FALSE(play("tree icon2Anim")["objects"].empty());
    loc()->board().cheat(Board::Cheat::startFinale);
    play("run 0.1");
    EXPECT_TRUE(play("tree icon2Anim")["objects"].empty());
}

TEST_F(LevelPlayTest, HintsThatComeDuringASwapEndWithIt) {
    startLevel(PLAIN);
    loc()->board().setHintTime(2);
    while (moveCount < 25) {
        // 0.9 seconds here and the one in expectPicturesFollowRules make 1.9, so a hint time of 2
        // runs out during the swap that follows.
        play("run 0.9"); // and the second of the last comparison
        ASSERT_TRUE(playAnySwap());
        expectPicturesFollowRules();
    }
}

TEST_F(LevelPlayTest, CascadesAndLandingGoalsRingHigherEachTime) {
    // Three of colour 1 go; three of colour 2 meet behind them.
    startLevel("4,4,4,4,4 4,4,4,4,4 4,4,4,4,4 4,4,4,4,4 4,4,4,4,4",
               tiles({"34543", "53435", "45354", "32243", "11215"}));
    // Asking for the sounds also empties their list, so those of the start don't mix with the
    // swap's.
    play("sounds");
    // The last row 11215 becomes 11125. Its three 1s go, the columns above them fall by one, and
    // the row reads 32225: the 2s make the first cascade. The 1s are the goal, which gives three
    // landings.
    ASSERT_EQ(play("swap 4 2 4 3")["accepted"], true);
    play("run 4");
    const Json heard = play("sounds")["effects"];
    for (const char* sound : {"GoalTile1S", "GoalTile2S", "GoalTile3S", "Cascade1S"})
        EXPECT_NE(std::find(heard.begin(), heard.end(), sound), heard.end()) << sound << " in " << heard;
}

TEST_F(LevelPlayTest, ButterflyTakesTheSeatOfOneThatLeavesInTheSameStep) {
    startLevel("4,4,4,4,4 4,4,4,4,4 4,4,4,4,4 4,4,4,4,4",
               tiles({"45454", "05233", "22340", "54545"}) +
                   R"(<tile type="snowmanPlace" i="1" j="0" hasSnowman="true" count="3"/>
                      <tile type="snowmanPlace" i="2" j="4" hasSnowman="true" count="1"/>)");
    // The swap turns row 1 into 5333 beside the first place and row 2 into 2224 beside the second.
    // The 2s touch the place at {1, 0}, whose count falls from 3 to 2; the 3s touch the one at {2,
    // 4}, whose count of 1 runs out. The first butterfly then moves to the seat that has become
    // free.
    ASSERT_EQ(play("swap 1 2 2 2")["accepted"], true); // a match beside each, the leaving one's first
    play("until rest");
    play("run 2");
    EXPECT_TRUE(loc()->state().tileAt({2, 4})->hasSnowman);
    const Container& layer = *loc()->layers().effect;
    ASSERT_EQ(layer.numChildren(), 1);
    EXPECT_EQ(layer.childAt(0)->position(), loc()->layers().centre({2, 4}));
    const auto& butterfly = dynamic_cast<const Container&>(*layer.childAt(0));
    const auto& counter = dynamic_cast<const Container&>(*butterfly.childAt(1));
    EXPECT_EQ(counter.childAt(1)->text(), "2");
}

TEST_F(LevelPlayTest, BellsClimbFromTheFirstMoveLeftToTheLast) {
    // A goal of three is met early, so that many moves are left for the finale.
    startLevel(PLAIN, "", R"(elementTasks="1:3")");
    while (play("board")["phase"] == "play") ASSERT_TRUE(playAnySwap("run 3"));
    const int moves = play("board")["moves"];
    // The bells have eight tones, so fewer moves could not climb through them.
    ASSERT_GT(moves, 8);
    std::vector<std::string> bells;
    while (play("board")["moves"] > 0) {
        // The cascades of the winning move sound the same as the bells, so whatever was heard
        // before the bombs phase is dropped.
        if (play("board")["phase"] != "bombs") bells.clear(); // earlier cascades
        play("run 0.02");
        const Json heard = play("sounds")["effects"];
        for (const std::string effect : heard)
            if (effect.starts_with("Cascade")) bells.push_back(effect);
    }
    ASSERT_EQ(int(bells.size()), moves);
    // The names differ in a single digit, so the order of the texts is the order of the tones.
    EXPECT_TRUE(std::is_sorted(bells.begin(), bells.end()));
    EXPECT_EQ(bells.front(), "Cascade1S");
    EXPECT_EQ(bells.back(), "Cascade8S");
    // The climb must be spread over the moves instead of staying on the top tone: with 20 left,
    // Cascade8S may sound at most 20 / 8 + 1 = 3 times.
    EXPECT_LE(std::count(bells.begin(), bells.end(), bells.back()), moves / 8 + 1);
}

TEST_F(LevelPlayTest, WonLevelLeadsToTheNext) {
    startLevel(PLAIN, "", R"(elementTasks="1:3")");
    while (play("board")["phase"] == "play") ASSERT_TRUE(playAnySwap("run 3"));
    play("key back");
    EXPECT_EQ(play("state")["dialogs"], Json::array()) << "nothing may open under the result";
    play("until dialog CompleteDialog 60");
    EXPECT_EQ(play("board")["phase"], "complete");
    // Scores are kept from index 0, so level 60 has its own at 59.
    EXPECT_GT(saved()["scores"][59], 0);
    EXPECT_EQ(saved()["maxDoneLevel"], 60);
    play("key back");
    play("until screen LevelPack");
}

TEST_F(LevelPlayTest, TapsHurryTheFinale) {
    // Starts a game of its own for each call and measures in the game's time, from the end of play
    // to the first dialog, so the speed of the machine doesn't matter.
    const auto secondsOfFinale = [this](bool isTapped) {
        startLevel(PLAIN, "", R"(elementTasks="1:3")");
        while (play("board")["phase"] == "play") playAnySwap("run 3");
        const double start = play("state")["time"];
        while (play("state")["dialogs"].empty()) {
            if (isTapped) play("tap 384 700");
            play("run 0.1");
        }
        return double(play("state")["time"]) - start;
    };
    EXPECT_LT(secondsOfFinale(true), secondsOfFinale(false) / 2);
}

TEST_F(LevelPlayTest, PanelAndResultShowAllThatWasCollected) {
    startLevel(PLAIN, "", R"(elementTasks="1:3")");
    while (play("board")["phase"] == "play") playAnySwap("run 3");
    while (play("state")["dialogs"].empty()) {
        play("tap 384 700"); // the rules hurry, what flies to the panel doesn't
        play("run 0.1");
    }
    // Gives what is still flying the time to land before the panel is read.
    play("run 2");
    const int have = play("board")["goals"][0]["have"];
    EXPECT_GT(have, 3);
    // With 7 collected the text is "7/3", and it must be found twice: on the panel and in the
    // result. More than 3 is expected because the finale goes on collecting.
    EXPECT_EQ(play("tree " + std::to_string(have) + "/3")["objects"].size(), 2) << have;
}

// Whoever closes the game during the greeting has won all the same; the finale's points come with the result.
TEST_F(LevelPlayTest, WinIsWrittenWhenItIsWon) {
    startLevel(PLAIN, "", R"(elementTasks="1:3")");
    int announced = 0;
    app().get<LevelResults>().wonEvent.addListener(game.get(), [&](LevelResults*, const LevelWin& win) {
        ++announced;
        EXPECT_TRUE(win.isFirst) << "though the level is written already";
    });
    while (play("board")["phase"] == "play") playAnySwap("run 0.1");
    // Short runs of 0.1 end the loop soon after the win, before the finale has added its points.
    // The score is saved by then, though not announced; with the dialog it must have grown, and
    // wonEvent must have come once.
    const int score = saved()["scores"][59];
    EXPECT_GT(score, 0);
    EXPECT_EQ(saved()["maxDoneLevel"], 60);
    EXPECT_EQ(announced, 0);
    play("until dialog CompleteDialog 60");
    EXPECT_GT(saved()["scores"][59], score);
    EXPECT_EQ(announced, 1);
}

TEST_F(LevelPlayTest, EventsAreNoWayAcrossTheMap) {
    startLevel(PLAIN, "", R"(elementTasks="1:3")");
    const Json before = saved();
    // The test's file holds level 60 alone, so the game is started again without it before level
    // 10001 is asked for.
    launch.levels.clear();
    start();
    play("until screen MainMenu");
    play("level 10001");
    const LevelRun run = loc()->run();
    EXPECT_EQ(run.mode, GameMode::BUILD_EVENT);
    // Books a win directly, without playing: the run's mode alone has to keep it out of the map's
    // progress.
    app().get<LevelResults>().book(run, loc()->state());
    app().get<LevelResults>().onWon(run, loc()->state(), false);
    for (const char* key : {"maxDoneLevel", "scores", "stars"}) EXPECT_EQ(saved()[key], before[key]) << key;
}

// A kind of level that a timed event might bring.
struct PartyScreen : LevelScreen {
    using LevelScreen::LevelScreen;
    void askBeforeGivingUp(Action<> giveUp) override {
        auto question = make<RestartLevelConfirmDialog>();
        // The lambda holds its own copy of giveUp, because the answer comes after this method has
        // returned.
        question->confirmEvent.addListener(this, [giveUp] { giveUp(); });
        addDialog(std::move(question));
    }
    void onLost() override { Ways::toMenu(); }
};

TEST_F(LevelPlayTest, KindOfLevelMayEndInItsOwnWay) {
    startLevel(PLAIN);
    app().screens().changeScreen(make<PartyScreen>(LevelRun{60, GameMode::CHEST_EVENT}));
    play("until gone gate");
    play("until rest");
    // The way out goes through the pause to this screen's own question, whose yes gives up; onLost
    // then leads to the menu, where the map's levels would show their defeat dialog.
    play("key back");
    play("until dialog PauseDialog");
    play("run 1");
    play("tapon quit");
    play("until dialog RestartLevelConfirmDialog"); // though nothing has been moved yet
    play("run 1");
    play("tapon yes");
    play("until screen MainMenu");
}

TEST_F(LevelPlayTest, RetryStaysInItsGame) {
    startLevel(PLAIN, "", R"(elementTasks="1:3")");
    const Json before = saved();
    app().screens().changeScreen(make<LevelScreen>(LevelRun{60, GameMode::CHEST_EVENT})); // with the ends of the map's
    play("until gone gate");
    play("until rest");
    // From the defeat dialog the restart leads through PreLevelDialog into a new screen, and the
    // mode has to travel along, or the retry would count for the map.
    loc()->board().giveUp();
    play("until dialog DefeatDialog");
    play("run 2");
    play("tapon icon_restart");
    play("until dialog PreLevelDialog");
    play("run 2");
    play("tapon txt_play");
    play("until gone PreLevelDialog");
    play("until gone gate");
    EXPECT_EQ(loc()->run().mode, GameMode::CHEST_EVENT);
    while (play("board")["phase"] == "play") playAnySwap();
    play("until dialog EventCompleteDialog");
    // A win in the event must leave the map's progress as it was.
    for (const char* key : {"maxDoneLevel", "scores", "stars"}) EXPECT_EQ(saved()[key], before[key]) << key;
}

TEST_F(LevelPlayTest, LostLevelSaysWhy) {
    // 999 can't be collected in 30 moves, so play ends for want of moves; closing the offer to
    // continue then leads to the defeat.
    startLevel(PLAIN, "", R"(elementTasks="1:999")");
    while (play("board")["phase"] == "play") ASSERT_TRUE(playAnySwap());
    play("until dialog PreDefeatDialog");
    play("run 1");
    play("tapon close");
    play("until dialog DefeatDialog");
    EXPECT_NE(play("tree").dump().find("Out of moves!"), std::string::npos);
    EXPECT_EQ(play("board")["moves"], 0);
}

TEST_F(LevelPlayTest, LevelStandsStillWhilePaused) {
    startLevel(PLAIN);
    // The finger goes down before the pause and up during it, so the board doesn't see the release
    // in play.
    play("press 380 600");
    play("key back");
    play("run 1");
    play("release 380 600");
    // now() counts the board's own steps, which must stand still for a whole second of the pause
    // and go on after it.
    const int step = loc()->board().now();
    play("run 1");
    EXPECT_EQ(loc()->board().now(), step);
    play("key back");
    play("run 2");
    EXPECT_GT(loc()->board().now(), step);
    EXPECT_TRUE(playAnySwap()) << "the finger that came down before is forgotten";
}

TEST_F(LevelPlayTest, RabbitLeavesHisBasketForTheDialogAtTheEnd) {
    startLevel(PLAIN);
    const auto in = [](DisplayObject* parent, const char* name) {
        return dynamic_cast<Container&>(*parent).childByName(name);
    };
    const auto& rabbit = dynamic_cast<Movie&>(*in(in(loc()->layers().gameMenu->childAt(0), "balloons"), "near"));
    const int lookEnd = rabbit.getFrameForLabel("lookEnd");
    // Twenty seconds of waiting in play: the movie may move, but not beyond lookEnd.
    for (int i = 0; i < 4; ++i) {
        play("run 5");
        EXPECT_LE(rabbit.frame(), lookEnd);
    }
    play("key back"); // the pause is no place for him
    play("run 1");
    EXPECT_LE(rabbit.frame(), lookEnd);
    play("key back");
    play("run 1");
    loc()->board().giveUp();
    play("run 1");
    // The end of the level, unlike the pause, sends the movie on to "empty".
    EXPECT_EQ(rabbit.frame(), rabbit.getFrameForLabel("empty"));
}

TEST_F(LevelPlayTest, MissingLevelLeadsBackToTheMenu) {
    startLevel(PLAIN);
    // The file has level 60 alone, so the search for 61 fails; the error expected below names the
    // number and the count of one.
    app().data().levelNum = 61;
    Ways::toLevel(GameModes::onMap(app().data().levelNum));
    play("run 3");
    play("until screen MainMenu");
    EXPECT_FALSE(loc());
    wantedErrors = {"getLevelByNum: Strange; no have level (61) count:1"};
}

TEST_F(LevelPlayTest, WonMoveFliesToTheCounter) {
    startLevel(PLAIN);
    const DisplayObject* counter = loc()->gameMenu().moveProgress().content().get();
    // The counter may move while the extra move arrives, so its place is noted first and compared
    // at the end.
    const Point place = counter->localToGlobal({});
    loc()->board().addExtraMove();
    play("run 2");
    // After two seconds the move is still on its way and no swap is accepted; three seconds later
    // it has been counted, 30 + 1.
    EXPECT_FALSE(playAnySwap()) << "the board waits";
    play("run 3");
    EXPECT_EQ(play("board")["moves"], 31);
    EXPECT_EQ(counter->localToGlobal({}), place) << "back where it was";
    EXPECT_TRUE(playAnySwap());
}

TEST_F(LevelPlayTest, NothingOfAWonMoveOutlastsItsLevel) {
    startLevel(PLAIN);
    // Small steps stop at the moment when the move has just been counted, while its effects may
    // still be running. The level is left from there, and the gate layer must end up empty.
    loc()->board().addExtraMove();
    while (play("board")["moves"] == 30) play("run 0.05");
    play("background 1");
    play("run 1");
    play("tapon quit");
    play("until dialog DefeatDialog");
    play("tapon icon_level_m");
    play("until screen LevelPack");
    play("run 2");
    EXPECT_EQ(app().layers().gate->numChildren(), 0);
}

TEST_F(LevelPlayTest, BoardFitsEveryScreen) {
    for (const auto& [width, height] : {std::pair{768, 1024}, {1080, 2340}, {640, 960}, {1536, 2048}}) {
        // The size has to be set before startLevel, which starts the game with it.
        launch.width = width, launch.height = height;
        startLevel("4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4 "
                   "4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4 4,4,4,4,4,4,4,4,4");
        // Four fifths of the height stand for a window that shrinks during play: 1024 becomes 819.
        for (const int newHeight : {height, height * 4 / 5}) {
            play("resize " + std::to_string(width) + "x" + std::to_string(newHeight));
            const Main& main = game->main();
            // Measured in the root's coordinates, the ones in which the stage's width and height
            // are given.
            const Rect board = loc()->layers().tileBack->bounds(&game->main().root());
            EXPECT_GE(board.x, 0);
            EXPECT_LE(board.right(), main.stageWidth());
            EXPECT_GT(board.y, adaptSize(230)) << "the panel above";
            EXPECT_LT(board.bottom(), main.stageHeight() - View::bannerHeight() - adaptSize(230));
        }
        EXPECT_TRUE(playAnySwap()) << "touches follow the board";
    }
}

TEST_F(LevelPlayTest, BackKeyEndsAPauseAmongBoughtMoves) {
    startLevel(PLAIN, "", "", 1);
    // 9 diamonds are exactly the price of the first offer. The app goes to the background while
    // the five bought moves are arriving, and after the pause they must still be there in full.
    app().bonusesBank().setDiamondCount(9);
    ASSERT_TRUE(playAnySwap());
    play("until dialog PreDefeatDialog");
    play("run 1");
    play("tapon continue");
    play("run 1");
    play("background 1");
    play("until dialog PauseDialog");
    play("run 1");
    play("key back");
    play("until rest 10");
    EXPECT_EQ(loc()->state().leftMoves, 5);
}

// Each offer of a level has its price; the moves and bombs that it names arrive, and the level goes on.
TEST_F(LevelPlayTest, PlayerOutOfMovesMayBuyFiveMore) {
    startLevel(PLAIN, "", "", 1);
    // The five offers cost 101 of the 128 diamonds. The 27 that remain are one short of 28, which
    // sends the sixth try to the shop.
    app().bonusesBank().setDiamondCount(9 + 15 + 21 + 28 + 28 + 27);
    ASSERT_TRUE(playAnySwap());
    struct {
        int price;
        std::array<int, 3> bombs;
    } const OFFERS[] = {{9, {0, 0, 0}}, {15, {0, 1, 0}}, {21, {2, 1, 0}}, {28, {2, 1, 1}}, {28, {2, 1, 1}}};
    for (const auto& offer : OFFERS) {
        SCOPED_TRACE(offer.price);
        play("until dialog PreDefeatDialog");
        play("run 1");
        // Read again for each offer, so that the price is checked against what the player has at
        // that moment.
        const int diamonds = app().bonusesBank().diamondCount();
        play("log");
        play("tapon continue");
        EXPECT_EQ(saved()["diamondCount"], diamonds - offer.price) << "paid at once";
        for (int i = 0; i < 4; ++i) { // the back key keeps still from the first frame to the last
            play("key back");
            play("run 0.5");
        }
        EXPECT_EQ(play("state")["dialogs"], Json::array());
        play("until rest 30");
        EXPECT_EQ(loc()->state().leftMoves, 5);
        while (loc()->board().phase() == Phase::play) ASSERT_TRUE(playAnySwap());
    }
    EXPECT_EQ(loc()->state().continuesUsed, 5);

    play("until dialog PreDefeatDialog");
    play("run 1");
    // The script has no store until it is given one; the empty section is enough for the shop to
    // sell.
    play("service store {}");
    play("service attribution {}");
    play("tapon continue"); // 27 don't buy it: the shop sells more
    play("until dialog DiamondsDialog");
    play("run 1");
    play("tapon buy fv_pack2");
    play("run 4");
    EXPECT_EQ(play("state")["dialogs"], Json{"PreDefeatDialog"}) << "the offer is there again";
    // The pack adds 55 to the 27, and nothing is paid for the offer until continue is tapped
    // again.
    EXPECT_EQ(app().bonusesBank().diamondCount(), 27 + 55);
    play("tapon continue");
    play("until rest 30");
    EXPECT_EQ(loc()->state().leftMoves, 5);
    while (loc()->board().phase() == Phase::play) ASSERT_TRUE(playAnySwap());
    play("until dialog PreDefeatDialog");
    play("run 1");
    play("key back"); // gives up
    play("run 2");
    EXPECT_EQ(loc()->board().phase(), Phase::lost);
    // Five continued defeats and a sixth after the shop left no trace: the level counts one loss,
    // the one that was accepted.
    EXPECT_EQ(app().data().getLoses(60), 1);
}
