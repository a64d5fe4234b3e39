// The lessons of the first levels, boosters and the pause, as a player meets them.

#include "Game.hpp"

#include "app/Application.hpp"
#include "board/LevelLayers.hpp"
#include "play/GameLocation.hpp"
#include "player/AppData.hpp"
#include "rules/levels/TipFactory.hpp"

// Each test drives the game with text commands through play, then reads BoardState and AppData
// directly, so it checks the model as well as the answers. SetUp starts a game for each test;
// useLevel starts another one on a levels file of its own.
struct LessonsTest : GameTest {
    void SetUp() override { startAndAccept(); }
    void level(int num) { play("level " + std::to_string(num)); }
    // A levels file with one level of 8 x 8 cells; the elements of its record come after them.
    void useLevel(int num, const std::string& goals, const std::string& fourthRow, const std::string& items = "") {
        // The path has to be set before startAndAccept below, which starts the game on this file.
        launch.levels = folder / "levels.xml";
        std::ofstream file(launch.levels);
        file << R"(<levels count="1"><level num=")" << num << R"(" levelId="0" name="1" version="1" moveCount="20" )"
             << R"(colors="1,2,3,5,6" percents="100,165,200" elementTasks=")" << goals
             << R"(" dropDownCount="0" minMoves="0" maxMoves="0" maxOnStage="0">)";
        // Only the row with index 3 differs, so a test can knock one hole in an otherwise full
        // board.
        for (int row = 0; row < 8; ++row) file << "<row>" << (row == 3 ? fourthRow : "4,4,4,4,4,4,4,4") << "</row>";
        file << items << "</level></levels>";
        // Closing writes out what the stream still buffers; without it the game could read a file
        // cut short.
        file.close();
        startAndAccept();
        level(num);
        play("run 2");
        play("until rest");
    }
    static std::string text(Cell cell) { return std::to_string(cell.i) + " " + std::to_string(cell.j); }
    const BoardState& state() { return loc()->state(); }
    AppData& data() { return app().data(); }
    // Gives the first coloured tile without a lock, and throws if there is none, so a test can't
    // go on with a cell that doesn't exist.
    Cell plainTile() { // that takes a booster
        for (const Cell cell : state().cells())
            if (const Tile* tile = state().tileAt(cell); tile && tile->isColor() && tile->lockNum == 0) return cell;
        throw std::runtime_error("no plain tile on the board");
    }
    // Plays the first swap the game itself lists. Tests also end with it to show that the board
    // takes moves again.
    void swapFirst() {
        const auto swap = play("swaps")["swaps"][0];
        EXPECT_TRUE(play("swap " + text({swap[0][0], swap[0][1]}) + " " + text({swap[1][0], swap[1][1]}))["accepted"]);
    }
    int stock() { return data().bomb1Count + data().bomb2Count + data().bomb3Count + data().mittenCount; }
};

TEST_F(LessonsTest, WhoDoesWhatTheTipsSayGetsThroughAllOfThem) {
    const int before = stock();
    for (const int num : {1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 17, 21, 31, 41, 51, 61, 71, 81}) {
        level(num);
        int tips = 0;
        // Tips count from 1 and the lookup gives null past the last one, which ends the loop.
        for (; const TipData* tip = TipFactory::getTipDataByLevelNumAndTipNum(num, tips + 1); ++tips) {
            const std::string where = "level " + std::to_string(num) + ", tip " + std::to_string(tips + 1);
            play("run 0.1");
            play("until rest");
            play("run 0.1");
            ASSERT_TRUE(state().tip.isTip) << where;
            // Kept before the wrong touches, so that a swap slipping through the tip shows as a
            // changed move count.
            const int moves = state().doneMoveCount();
            play("tapcell 0 0"); // covered while it waits, and dark or locked after
            play("run 2");
            // The tap on cell 0 0 is tried for every kind of tip, this swap for all but
            // tapAnywhere.
            if (tip->kind != TipData::Kind::tapAnywhere) play("swap 0 0 0 1");
            ASSERT_TRUE(state().tip.isTip) << where << ": other touches are refused";
            ASSERT_EQ(state().doneMoveCount(), moves) << where;

            // The right answer comes from the tip's own data, so a lesson whose cells or booster
            // change is still followed here.
            switch (tip->kind) {
            case TipData::Kind::swap:
                play("swap " + text(tip->movingPoints()[0]) + " " + text(tip->movingPoints()[1]));
                break;
            case TipData::Kind::doubleTap:
                for (int i = 0; i < 2; ++i) play("tapcell " + text(tip->movingPoints()[0]));
                break;
            case TipData::Kind::tapOnCell:
                play("tapcell " + text(tip->ablePoints()[0]));
                play("run 1");
                break;
            case TipData::Kind::booster: play("tapon booster" + std::to_string(tip->booster)); break;
            case TipData::Kind::tapAnywhere: play("tapon continue"); break;
            }
        }
        play("until rest");
        EXPECT_FALSE(state().tip.isTip) << num;
        EXPECT_EQ(stock(), before) << "the lessons' boosters are free";
    }
}

// A board that came out otherwise than the lesson expects must not lock the player in.
TEST_F(LessonsTest, ImpossibleTipsArePassedOver) {
    // The 0 takes away the fifth cell of the fourth row, cell 3 4 counted from 0, which is where
    // ATipFollowsTheWindow places the bomb of this level.
    useLevel(7, "2:16", "4,4,4,4,0,4,4,4");
    const int before = stock();
    play("tapon booster1"); // its place is missing: the bomb goes back, and the other lessons with it
    play("run 2");
    EXPECT_FALSE(state().tip.isTip);
    // -1 means that no bomb is in the hand; together with the unchanged stock it shows that the
    // bomb was given back.
    EXPECT_EQ(state().takenBombNum, -1);
    EXPECT_EQ(stock(), before);
    swapFirst();
}

TEST_F(LessonsTest, AWonLevelTeachesNothingMore) {
    const auto tile = [](int i, int j, int color) {
        return R"(<tile type="fixedTile" i=")" + std::to_string(i) + R"(" j=")" + std::to_string(j) +
               R"(" colorNum=")" + std::to_string(color) + R"("/>)";
    };
    // Colour 2 lies at 1 1, 2 1 and 3 0. Swapping 3 0 with 3 1 brings the third one to 3 1, which
    // makes a line of three and meets the goal "2:3" in one move.
    useLevel(2, "2:3", "4,4,4,4,4,4,4,4", tile(1, 1, 2) + tile(2, 1, 2) + tile(3, 0, 2) + tile(3, 1, 1));
    ASSERT_TRUE(play("swap 3 0 3 1")["accepted"]);
    while (play("board")["phase"] == "play") play("run 0.1");
    EXPECT_FALSE(state().tip.isTip);
}

TEST_F(LessonsTest, ShadeLeavesOnlyTheLitCellsOfABoardThatShrank) {
    level(1);
    play("run 2.5");
    play("resize 1800x1000");
    play("run 2.5");
    const Container& menu = *loc()->layers().gameMenu;
    // The child must be the second from the end. The cast to a reference throws if another kind of
    // object stands there, so a changed order fails the test.
    const auto& shade = dynamic_cast<const Container&>(*menu.childAt(menu.numChildren() - 2)); // below "Skip tips"
    double dark = 0;
    // Adds up the areas of the dark pieces. With the four lit cells they should make the whole
    // stage: overlapping pieces or ones left from the old size push the share above 1, a gap pulls
    // it below.
    for (int i = 0; i < shade.numChildren(); ++i) dark += shade.childAt(i)->width() * shade.childAt(i)->height();
    const Main& main = game->main();
    const double lit = 4 * std::pow(loc()->cellOnStage(), 2);
    EXPECT_NEAR((dark + lit) / (main.stageWidth() * main.stageHeight()), 1, 0.002);
}

TEST_F(LessonsTest, SkippedTipsStayAway) {
    level(1);
    play("run 2.5");
    play("tapon skip");
    play("run 1");
    EXPECT_FALSE(state().tip.isTip);
    // An accepted swap shows that the refusals went away with the tip.
    swapFirst();
}

TEST_F(LessonsTest, ABoosterInTheHandIsNeverLost) {
    data().bomb1Count = 2;
    data().bomb2Count = 0;
    level(20);
    play("until rest");
    play("tapon booster1");
    EXPECT_EQ(state().takenBombNum, TILE_BOMB1);
    // Written on purpose while the bomb is in the hand: the saved count must still include it.
    data().write();
    EXPECT_EQ(saved()["bomb1Count"], 2) << "a phone that dies now gives it back";
    // A second tap on the same booster puts it back.
    play("tapon booster1");
    EXPECT_EQ(state().takenBombNum, -1);
    EXPECT_EQ(data().bomb1Count, 2);

    play("tapon booster1");
    play("tapcell " + text(plainTile()));
    play("until rest");
    EXPECT_EQ(data().bomb1Count, 1);
    // The test hasn't called write since the bomb was used, so the game must have saved the 1 by
    // itself.
    EXPECT_EQ(saved()["bomb1Count"], 1);

    // 30 diamonds less 29 leave 1, so the first purchase goes through and the second leads to
    // DiamondsDialog.
    data().diamondCount = 30;
    play("tapon booster2"); // none of these: three cost 29 diamonds
    play("until dialog BoostersDialog");
    play("run 1");
    EXPECT_TRUE(loc()->isPaused());
    play("tapon buy");
    play("run 2");
    EXPECT_EQ(saved()["bomb2Count"], 3);
    EXPECT_EQ(saved()["diamondCount"], 1);
    play("tapon buy"); // too dear now
    play("until dialog DiamondsDialog");
    play("run 1");
    // Two dialogs lie on top of each other, so it takes two back keys before the level goes on.
    play("key back");
    play("run 1");
    play("key back");
    play("run 1");
    EXPECT_FALSE(loc()->isPaused());
    // Buying only adds to the stock; the booster isn't put into the hand.
    EXPECT_EQ(state().takenBombNum, -1);
}

TEST_F(LessonsTest, TheMittenStrikesOnce) {
    data().mittenCount = 1;
    level(20);
    play("until rest");
    play("tapon booster4");
    play("tapcell " + text(plainTile()));
    play("tapon booster4"); // too late: it strikes
    play("run 1");
    play("until rest");
    EXPECT_EQ(data().mittenCount, 0);
    EXPECT_FALSE(state().isTakenMitten);
    // The mitten costs no move.
    EXPECT_EQ(state().doneMoveCount(), 0);
}

TEST_F(LessonsTest, PauseHoldsTheLevelUntilThePlayerGoesOnOrGivesUp) {
    level(20);
    play("until rest");
    play("tapon pause");
    play("run 0.7");
    EXPECT_TRUE(loc()->isPaused());
    const int hintTime = data().hintTime;
    play("tapon hints");
    EXPECT_NE(data().hintTime, hintTime);
    play("tapon resume");
    // A second tap while the panel leaves may be refused, so it goes through answer and its result
    // isn't checked. The level must go on all the same.
    game->answer("tapon resume");
    play("run 0.8");
    EXPECT_FALSE(loc()->isPaused());

    // With a move made, quit asks yes or no. In TheFirstWayOutOfALostLevelCounts no move is made
    // and quit leads on to DefeatDialog without the question.
    swapFirst();
    play("until rest");
    play("key back");
    play("run 0.7");
    play("tapon quit");
    play("run 0.7");
    play("tapon no");
    play("run 0.7");
    EXPECT_TRUE(loc()->isPaused());
    EXPECT_FALSE(state().isDefeated);
    play("tapon quit");
    play("run 0.7");
    play("tapon yes");
    play("run 0.3");
    // Defeat comes only after the panel has gone: not yet after 0.3, but by 0.8 in all.
    EXPECT_FALSE(state().isDefeated) << "the panel is still on its way out";
    play("run 0.5");
    EXPECT_TRUE(state().isDefeated);
    EXPECT_TRUE(loc()->isPaused());
    // Losses are kept by level number, and giving up counts as one, once.
    EXPECT_EQ(data().loses[20], 1);
}

// The window changes twice, before the booster is taken and before it is placed, so both steps of
// the lesson have to be found at their new positions.
TEST_F(LessonsTest, ATipFollowsTheWindow) {
    level(7);
    play("run 3");
    play("resize 768x1100"); // the booster to be taken has moved up
    play("run 2");
    play("tapon booster1");
    EXPECT_EQ(state().takenBombNum, TILE_BOMB1);
    play("resize 768x1365");
    play("run 2");
    play("tapcell 3 4");
    play("run 0.1");
    EXPECT_EQ(state().tileAt({3, 4})->tileNum, TILE_BOMB1);
}

TEST_F(LessonsTest, TheFirstWayOutOfALostLevelCounts) {
    level(20);
    play("until rest");
    play("tapon pause");
    play("run 0.7");
    play("tapon quit");
    play("until dialog DefeatDialog");
    // Bounds are left, top, width and height, so 10, 20, 40, 60 would give the middle 30, 50.
    const auto middle = [&](const std::string& name) {
        const Json bounds = play("tree " + name)["objects"][0]["bounds"];
        return Point{double(bounds[0]) + double(bounds[2]) / 2, double(bounds[1]) + double(bounds[3]) / 2};
    };
    Stage& stage = game->main().stage(); // two thumbs at once
    const Point quit = middle("icon_level_m"), retry = middle("icon_restart");
    // Pressed on the stage itself, since each finger needs its own number to be down at the same
    // time.
    stage.press(1, quit.x, quit.y);
    stage.press(2, retry.x, retry.y);
    play("run 0.1");
    // A mark set between press and release: restarting the level would overwrite the 0, so finding
    // it afterwards shows that only quit, released first, took effect.
    data().levelNum = 0;
    stage.release(1, quit.x, quit.y);
    stage.release(2, retry.x, retry.y);
    play("run 0.1");
    EXPECT_EQ(data().levelNum, 0);
    play("until screen LevelPack");
}
