// Newer levels from the makers.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Application.hpp"
#include "cloud/Parse.hpp"
#include "platform/files/Files.hpp"
#include "play/GameLevels.hpp"
#include "services/RIZizuzuRever.hpp"

struct LevelsTest : GameTest {
    LevelsTest() {
        launch.backend = backend.url;
        startAndAccept();
    }

    int moves() { return app().get<GameLevels>().manager().getLevelDataByNum(20)->moves; }
    // What the game plays after the makers have announced this file, and a level has been opened.
    int movesAfter(int version, const std::string& file) {
        // The file must lie on the server before its version is announced, as the game fetches it
        // on hearing of a newer one.
        Files::write(served / "levels.xml", file);
        backend.setConfig({{"config_android", {{"levelsVersion", version}}}});
        Parse::RequestConfig();
        play("run 0.5");
        // Opening the dialog of a level comes after the download, since moves() asks for the
        // levels that are in use by then.
        play("gallery PreLevelDialog 20");
        play("run 1");
        return moves();
    }

    // The game's own, but for level 20, which has 77 moves.
    static std::string newerLevels() {
        std::string levels = Files::read(std::filesystem::path(GAME_FOLDER) / "assets/levels.xml");
        // Searches from the tag of level 20, so that the first moveCount behind it is the one of
        // that level.
        const size_t at = levels.find("moveCount=\"", levels.find("<level num=\"20\""));
        // The 11 characters of moveCount=" are skipped to find the closing quote, which is
        // replaced too. This works for a number of any length.
        return levels.replace(at, levels.find('"', at + 11) - at + 1, "moveCount=\"77\"");
    }

    // The folder is created while this member is initialised, because backend, declared after it,
    // is given the path. Keep the two in this order.
    const std::filesystem::path served = (std::filesystem::create_directories(folder / "served"), folder / "served");
    Backend backend{{.files = served}};
};

TEST_F(LevelsTest, AreUsedWhenTheyAreWhole) {
    const std::string newer = newerLevels();
    const int moves = this->moves();
    // Neither a web page nor half a file is taken, though both are announced as 2911. They don't
    // use up that number either: the whole file is accepted under it below.
    EXPECT_EQ(movesAfter(2911, "<html><body>Sorry</body></html>"), moves);
    EXPECT_EQ(movesAfter(2911, newer.substr(0, newer.size() / 2)), moves);
    EXPECT_EQ(movesAfter(2910, newer), moves) << "they are no newer than the game";
    EXPECT_EQ(movesAfter(2911, newer), 77);
    EXPECT_EQ(saved("ovdata_florimvostrel")["levelsversion"], 2911);
    start();
    play("until screen MainMenu");
    EXPECT_EQ(this->moves(), 77) << "they stay";
    // A damaged file in the place of the downloaded one makes the game fall back on its own
    // levels.
    Files::write(launch.data / "levels.xml", "<levels>");
    start();
    play("until screen MainMenu");
    EXPECT_EQ(this->moves(), moves);
}

TEST_F(LevelsTest, SomebodysOwnStayWhereverTheyLie) {
    stop();
    launch.levels = launch.data / "levels.xml"; // where downloaded ones would lie
    const std::string own = newerLevels();
    Files::write(launch.levels, own);
    std::filesystem::last_write_time(launch.levels, std::filesystem::file_time_type::min()); // and those would be old …
    Files::write(launch.data / "ovdata_florimvostrel.json", "{}");                           // … or of an older game
    startAndAccept();
    // Here the makers offer the game's own levels as newer ones, so 77 can only come from the
    // player's file.
    EXPECT_EQ(movesAfter(2911, Files::read(std::filesystem::path(GAME_FOLDER) / "assets/levels.xml")), 77);
    EXPECT_EQ(Files::read(launch.levels), own);
}

TEST_F(LevelsTest, GiveWayToThoseOfANewerGame) {
    const int moves = this->moves();
    const std::string newer = newerLevels();
    const auto record = launch.data / "ovdata_florimvostrel.json";
    const auto restart = [&](const std::function<void(Json&)>& change) {
        backend.setConfig(Json::object()); // or they would be fetched at once
        // The game has to stop before its record is read and changed, or it could write its own
        // values over the change.
        stop();
        Json values = Json::parse(Files::read(record));
        change(values);
        Files::write(record, values.dump());
        start();
        play("until screen MainMenu");
        return this->moves();
    };
    EXPECT_EQ(movesAfter(2911, newer), 77);
    // 2909 is less than the game's own 2910, so the downloaded levels are dropped and the record
    // is raised to 2910.
    EXPECT_EQ(restart([](Json& values) { values["levelsversion"] = 2909; }), moves) << "from before the update";
    EXPECT_EQ(saved("ovdata_florimvostrel")["levelsversion"], 2910);
    // Clearing the record also ends the use of downloaded levels, but the same version can be
    // fetched again afterwards, as the next lines show.
    app().get<RIZizuzuRever>().clearSavedData();
    EXPECT_EQ(restart([](Json&) {}), moves) << "nothing brings them back";
    EXPECT_EQ(movesAfter(2911, newer), 77);
    // An empty record names no version, and without one the file that still lies there isn't used.
    EXPECT_EQ(restart([](Json& values) { values = Json::object(); }), moves) << "nobody knows how old they are";
}
