// Newer levels from the makers.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Application.hpp"
#include "cloud/Parse.hpp"
#include "platform/files/Files.hpp"
#include "play/GameLevels.hpp"

struct LevelsTest : GameTest {
    int moves() { return app().get<GameLevels>().manager().getLevelDataByNum(20)->moves; }
    // What the game plays after the makers have announced this file, and a level has been opened.
    int movesAfter(int version, const std::string& file) {
        Files::write(served / "levels.xml", file);
        backend.setConfig({{"config_android", {{"levelsVersion", version}}}});
        Parse::RequestConfig();
        play("run 0.5");
        play("gallery PreLevelDialog 20");
        play("run 1");
        return moves();
    }

    const std::filesystem::path served = (std::filesystem::create_directories(folder / "served"), folder / "served");
    Backend backend{{.files = served}};
};

TEST_F(LevelsTest, AreUsedWhenTheyAreWhole) {
    launch.backend = backend.url;
    startAndAccept();
    const std::string packaged = Files::read(std::filesystem::path(GAME_FOLDER) / "assets/levels.xml");
    std::string newer = packaged;
    const size_t at = newer.find("moveCount=\"", newer.find("<level num=\"20\""));
    newer.replace(at, newer.find('"', at + 11) - at + 1, "moveCount=\"77\"");
    const int moves = this->moves();
    EXPECT_EQ(movesAfter(2911, "<html><body>Sorry</body></html>"), moves);
    EXPECT_EQ(movesAfter(2911, newer.substr(0, newer.size() / 2)), moves);
    EXPECT_EQ(movesAfter(2910, newer), moves) << "they are no newer than the game";
    EXPECT_EQ(movesAfter(2911, newer), 77);
    EXPECT_EQ(saved("ovdata_florimvostrel")["levelsversion"], 2911);
    start();
    play("until screen MainMenu");
    EXPECT_EQ(this->moves(), 77) << "they stay";
    Files::write(launch.data / "levels.xml", "<levels>");
    start();
    play("until screen MainMenu");
    EXPECT_EQ(this->moves(), moves);
}
