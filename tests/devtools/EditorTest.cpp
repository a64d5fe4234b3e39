// The level tools, from the first tile to the stored level, as their makers use them.

#include "Game.hpp"
#include "devtools/Cheats.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "platform/files/Files.hpp"
#include "play/GameLocation.hpp"
#include "rules/TileKind.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"

#include <regex>

// Drives the whole game through play(), which takes a line of text and answers with Json. The
// helpers put the usual steps together, and the tests then look at the board, the requests sent
// and the files written.
struct EditorTest : GameTest {
    // The tools have to be set before begin() starts the game, so it happens in the constructor.
    EditorTest() { launch.makeTools = make<Cheats>; }

    void begin() {
        startAndAccept();
        // Saving needs a name: with an empty one the save is refused, as a test below shows.
        app().data().personName = "office";
    }
    void open(const std::string& button, const std::string& screen) {
        play("key Left Ctrl");
        play("tapon " + button);
        play("until screen " + screen);
        // A menu left open would still be there for the next steps, so it is closed if it is seen.
        if (isSeen("cheatsMenu")) play("key Ctrl"); // not every button closes the menu
    }
    void use(const std::string& tool, int row, int column) {
        play("tapon " + tool);
        play("tapcell " + std::to_string(row) + " " + std::to_string(column));
    }
    std::string text() { // as it would be saved
        return XML2LevelDataParser::getXMLFromLevel(LevelWorkshop::instance().drawing().toLevel());
    }
    // An unknown name isn't a failure here: the answer then has an empty list of objects.
    bool isSeen(const std::string& name) { return !play("tree " + name)["objects"].empty(); }
};

TEST_F(EditorTest, DrawsWithEveryToolPlaysSavesAndFindsItAgain) {
    begin();
    open("new level", "EditorScreen");
    play("tapon num+");
    // A new drawing has 5 rows and 7 columns, so these taps make it 9 x 9 and give the tools below
    // cells enough.
    for (int i = 0; i < 4; ++i) play("tapon row+");
    for (int i = 0; i < 2; ++i) play("tapon col+");
    ASSERT_EQ(play("board")["rows"].size(), 9);

    // The tools are spread over the rows so that one doesn't undo another: fixed colours in row 0,
    // grounds in row 1, locks and boosters side by side in row 2.
    for (int num = 1; num <= 7; ++num) use("fixed" + std::to_string(num), 0, num);
    for (int num = 0; num <= 6; ++num) use("back" + std::to_string(num), 1, num);
    for (int num = 0; num <= 3; ++num) use("lock" + std::to_string(num), 2, num);
    for (int num = 0; num <= 3; ++num) use("booster" + std::to_string(num), 2, 4 + num);
    use("gift1", 4, 8);
    use("gift4", 2, 8);
    play("tapon L");
    play("run 0.5");
    use("gift2", 7, 7);
    use("gift3", 4, 6);
    use("gift1", 3, 0);
    use("gift0", 3, 0); // away again
    for (int num = 0; num <= 8; ++num) use("other" + std::to_string(num), 3, num);
    use("other9", 4, 0);
    use("other10", 4, 1);
    use("other11", 4, 3);
    for (int num = 12; num <= 18; ++num) use("other" + std::to_string(num), 8, num - 12);
    const Json drawn = play("board");
    // Seven fixed colours, eight from other1 to other8, three socks and seven from other12 to
    // other18. other0 puts back a plain tile and so adds no piece.
    EXPECT_EQ(drawn["pieces"].size(), 7 + 8 + 3 + 7) << drawn;
    // Five gifts were put down, and gift0 took the one at 3 0 away again.
    EXPECT_EQ(drawn["gifts"].size(), 4);

    play("tapon tasks");
    play("run 0.2");
    for (int i = 0; i < 9; ++i) play("tapon color2+");
    play("tap 10 700"); // beside the sheet
    play("run 0.2");
    const std::string level = text();
    // Nine taps on color2+ make the goal 2:9, and the same 9 must come back as the need on the
    // board of the test.
    EXPECT_NE(level.find("elementTasks=\"2:9\""), level.npos);

    play("tapon play");
    play("until screen TestLevelScreen");
    play("until rest");
    EXPECT_EQ(play("board")["goals"][0]["need"], 9);
    play("key Escape");
    play("until dialog PauseDialog");
    play("tapon quit");
    play("until dialog TestDefeatDialog");
    play("tapon icon_level_m");
    play("until screen EditorScreen");
    // Playing works on a level made from the drawing, so coming back must find the drawing as it
    // was.
    EXPECT_EQ(text(), level);
    // The drawing has number 2 after num+. Giving up its test must not count as a loss in the
    // player's own level 2.
    EXPECT_EQ(app().data().getLoses(2), 0);

    play("tapon save");
    play("until shown The level was saved");
    // The game is started anew, so what is found in the list must have been stored and not just
    // remembered.
    begin(); // another day
    open("levels", "Levels");
    play("until shown stored2");
    play("tapon stored2 2"); // the first is the game's
    play("tapon edit");
    play("until screen EditorScreen");
    EXPECT_EQ(text(), level);

    play("tapon levels");
    play("until screen Levels");
    play("until shown stored2");
    play("tapon stored2 2");
    play("tapon remove");
    play("tapon yes");
    play("until gone remove");
    open("edit level", "EditorScreen");
    play("tapon save"); // as a new one
    play("until shown The level was saved");
}

TEST_F(EditorTest, AReplyBelongsToTheDrawingThatWasSent) {
    begin();
    open("new level", "EditorScreen");
    // The answer to the save is held back until deliver, which leaves time to open another drawing
    // in between.
    play("hold type=save");
    play("tapon save");
    play("tapon save"); // it is under way
    play("run 0.1");
    open("new level", "EditorScreen");
    play("deliver");
    play("until shown The level was saved");
    // The message has to go first, or the next wait would be met by the old one.
    play("until gone The level was saved");
    play("tapon save");
    play("until shown The level was saved");
    std::vector<std::string> forms;
    const Json requests = play("requests")["requests"];
    // The list holds the other requests of the game too, so only the saves are picked out by their
    // address.
    for (const Json& request : requests)
        if (std::string(request["url"]).ends_with("type=save")) forms.push_back(request["body"]);
    // Save was tapped three times, but the second tap came while the first request was under way
    // and sent nothing.
    ASSERT_EQ(forms.size(), 2);
    EXPECT_EQ(forms[1].find("levelId"), std::string::npos) << "it would overwrite the other level";
}

TEST_F(EditorTest, ARefusedSaveSaysWhyAndLetsItBeTriedAgain) {
    begin();
    // begin() fills in the name, so it can only be cleared afterwards.
    app().data().personName.clear();
    open("new level", "EditorScreen");
    play("tapon save");
    play("until shown error: User is endefined!");
    app().data().personName = "office";
    play("until gone error: User is endefined!");
    play("connection off");
    play("tapon save");
    play("until shown error: no answer from the level server");
    play("connection on");
    play("until gone error: no answer from the level server");
    // The same drawing is still open after both refusals, and nothing has to be drawn again to
    // save it.
    play("tapon save");
    play("until shown The level was saved");
}

TEST_F(EditorTest, ATestOfAListedLevelPlaysAsInTheGame) {
    begin();
    for (const int num : {3, 27, 120}) {
        play("level " + std::to_string(num));
        const Json board = play("board");
        // It is set before the list opens, so that the entry of this level is there to be found
        // and tapped.
        LevelWorkshop::instance().startLevelNumFromLevels = num;
        open("levels", "Levels");
        const std::string name = "stored" + std::to_string(num);
        play("until shown " + name);
        play("tapon " + name);
        play("tapon play");
        play("until screen TestLevelScreen");
        EXPECT_EQ(play("board")["rows"], board["rows"]) << num;
        // A lesson might come a little late, so its absence is checked only after three seconds.
        play("run 3");
        EXPECT_FALSE(isSeen("skip")) << "it gives no lesson";
        open("edit level", "EditorScreen");
        EXPECT_EQ(play("board")["level"], num);
    }
}

TEST_F(EditorTest, ATestNeedsColoursButNoGoals) {
    begin();
    open("new level", "EditorScreen");
    play("tapon play");
    play("until screen TestLevelScreen");
    play("until rest");
    // With no goals every goal is trivially met, so a win could be declared at once.
    EXPECT_EQ(play("board")["phase"], "play") << "it isn't won before the first move";
    open("edit level", "EditorScreen");
    play("tapon tasks");
    play("run 0.2");
    // Each tap switches a colour off. With 3 to 7 gone fewer than three are left, and play must
    // stay in the editor with a message.
    for (int color = 3; color <= 7; ++color) play("tapon color" + std::to_string(color));
    play("tap 10 700");
    play("tapon play");
    play("until shown It needs cells, moves and three colours");
}

TEST_F(EditorTest, AFingerChangesEachCellOnce) {
    begin();
    open("new level", "EditorScreen");
    play("tapon L");
    play("run 0.5");
    use("other12", 2, 2);
    use("other12", 2, 3);
    // It asks for the board at each call, so every check sees row 2 as it is then.
    const auto kinds = [&] { return play("board")["rows"][2]; };
    play("key hold Left Alt");
    // From the one into the other, and on within it.
    play("drag 304 664 384 664 0.5");
    EXPECT_EQ(kinds()[2], FIRECRACKER_DOWN);
    EXPECT_EQ(kinds()[3], FIRECRACKER_DOWN);
    // No release of the key reaches the game after this. If it still counted as held, the tap
    // would turn the piece instead of working as a plain one.
    play("focus off"); // the key comes up elsewhere
    play("tapcell 2 2");
    EXPECT_EQ(kinds()[2], FIRECRACKER_RIGHT);

    use("other10", 3, 3);
    play("tapcell 4 4"); // any of its cells selects it
    play("tapon piece+");
    play("tapon piece+");
    play("tapon piece-");
    // Two up and one down leave one more than the 20 it began with. The sock is the third piece,
    // after the two firecrackers.
    EXPECT_EQ(play("board")["pieces"][2]["left"], 21);
    play("tapon row+"); // what might change the piece takes the buttons away
    EXPECT_FALSE(isSeen("piece+"));
    use("other2", 4, 4);
    // Only a row was added, so each row still has its 7 cells.
    EXPECT_EQ(kinds().size(), 7);
    // The tap on 4 4 hits the sock, so the candle replaces it in its first cell, 3 3.
    EXPECT_EQ(play("board")["rows"][3][3], TILE_CANDLE);
}

TEST_F(EditorTest, ThePickerStaysUntilSomebodyIsChosen) {
    begin();
    play("key Left Ctrl");
    play("tapon Change User");
    play("key Left Ctrl");
    play("until dialog PersonDialog");
    // The second round shows that the dialog is still open after the first refusal and refuses
    // again.
    for (int i = 0; i < 2; ++i) {
        play("key back");
        play("until shown invalid data");
        play("until gone invalid data");
    }
    play("tapon ada");
    // The later choice replaces the earlier, so cleo is the one to be stored.
    play("tapon cleo");
    play("key back");
    play("until screen MainMenu");
    EXPECT_EQ(saved()["personName"], "cleo");
}

TEST_F(EditorTest, AWonTestBeyondTheMapHasNoScoresToShow) {
    begin();
    play("service social {}");
    app().data().maxDoneLevel = 4; // from here on friends' scores stand below a won level
    open("new level", "EditorScreen");
    // The number is set in the drawing itself, one past the last level of the map.
    LevelWorkshop::instance().drawing().level.num = AppData::LEVEL_COUNT + 1;
    play("tapon play");
    play("until screen TestLevelScreen");
    play("until rest");
    cheatLevel(Board::Cheat::win);
    play("until dialog TestCompleteDialog");
    // The scores would need a moment to appear, so the check waits before it says there are none.
    play("run 2");
    EXPECT_FALSE(isSeen("leader 1"));
}

TEST_F(EditorTest, ATypoInTheStoredLevelsCostsNone) {
    const auto file = launch.data / "level-server.xml";
    begin();
    open("new level", "EditorScreen");
    play("tapon save");
    play("until shown The level was saved");
    play("run 20");
    std::string stored = Files::read(file); // somebody adds a level by hand, while the game goes on
    // The new entry goes in front of the first one. Without a stored level find() would give npos
    // and insert() would throw.
    stored.insert(stored.find("<levelVal"),
                  R"(<levelVal levelId="9000"><level num="7"><row>4</row></level></levelVal>)");
    // The first tuple fixes the type, and the plain braces after it are converted to it. The first
    // typo leaves tags that don't match. The second changes opening and closing tags alike, so the
    // file can be parsed but has an unknown name in it.
    for (const auto& [word, typo, problem] : {std::tuple("</row>", "</rwo>", "Start-end tags mismatch"),
                                              {"levelVal", "levelval", "levelval is no levelVal"}}) {
        const std::string edited = std::regex_replace(stored, std::regex(word), typo);
        Files::write(file, edited);
        play("tapon save");
        play("until shown error: " + file.string() + ": " + problem);
        play("run 20");
        // The refused save must leave the file as it was edited, or the levels in it would be lost
        // for the sake of a typo.
        EXPECT_EQ(Files::read(file), edited);
    }
    // Once the text is right again, saving works without a restart.
    Files::write(file, stored);
    play("tapon save");
    play("until shown The level was saved");
    const std::string both = Files::read(file);
    // The first and the last place differ, so there are at least two levels: adding one has kept
    // the other.
    EXPECT_NE(both.find("<levelVal"), both.rfind("<levelVal"));
}

TEST_F(EditorTest, AnUploadStopsAtTheFirstLevelThatIsNotTaken) {
    begin();
    open("testSCR", "TestScreen");
    play("tapon LoadXMLVondDB");
    play("until shown Shuffle");
    play("tapon Shuffle");
    play("tapon SaveToDB");
    play("run 0.2");
    // The input is blocked for as long as the upload goes on, and the failed request must release
    // it.
    EXPECT_EQ(play("state")["blocked"], true);
    play("connection off");
    play("run 0.2");
    EXPECT_EQ(play("state")["blocked"], false);
    const Json requests = play("requests")["requests"];
    // Each request carries one level, beginning with 4300, so the last one sent names the level
    // that failed. Five requests give 4304, eleven give 4310, and below eleven a zero fills the
    // gap.
    const std::string num = "43" + std::string(requests.size() < 11 ? "0" : "") + std::to_string(requests.size() - 1);
    EXPECT_TRUE(isSeen("level " + num + ": error: no answer from the level server"));
}
