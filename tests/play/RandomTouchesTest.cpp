// Touches, keys and interruptions at any place and any moment: no errors, no board that stops answering, nothing that
// piles up. TOUCHES=100000 in the environment makes a long run of it.

#include "Game.hpp"

#include "base/Random.hpp"

#include <cstdlib>

namespace {

struct RandomTouchesTest : GameTest {
    // A new level, which must still take a move; tells how many objects the game then has.
    int checkBoard() {
        if (!play("alerts")["alerts"].empty()) play("answer 0");
        game->answer("release 0 0"); // in case a finger is down
        play("level 20");
        play("until screen LevelScreen");
        play("run 3"); // goals and boosters have come in
        play("until rest 60");
        const int count = Object::count;
        const Json swap = play("swaps")["swaps"][0];
        std::string cells;
        for (const Json& cell : swap)
            for (const Json& number : cell) cells += " " + number.dump();
        EXPECT_EQ(play("swap" + cells)["accepted"], true);
        return count;
    }

    std::string place() { return text(random.below(768), random.below(1365)); }
    static std::string text(int x, int y) { return " " + std::to_string(x) + " " + std::to_string(y); }
    std::string swipe() { // about as far as the next tile
        const int x = random.below(768), y = random.below(1365), way = random.below(2) ? 100 : -100;
        return text(x, y) + (random.below(2) ? text(x + way, y) : text(x, y + way));
    }

    void doAnything() {
        const int luck = random.below(100);
        const auto say = [&](const std::string& line) { game->answer(line); }; // it may well be refused
        if (luck < 55)
            say("tap" + place());
        else if (luck < 85)
            say("drag" + swipe() + " 0.1");
        else if (luck < 88)
            say("press" + place());
        else if (luck < 91)
            say("move" + place());
        else if (luck < 94)
            say("release" + place());
        else if (luck < 96)
            say("key back");
        else if (luck < 97)
            say("background 100");
        else if (luck < 98)
            say("answer 0");
        else if (luck < 99)
            say(random.below(2) ? "resize 768x1024" : "resize 768x1365");
        else
            say("level " + std::to_string(1 + random.below(100)));
        if (random.below(2)) say("run " + std::to_string(0.02 * (1 << random.below(8))));
    }

    Random random{5};
};

TEST_F(RandomTouchesTest, NothingBreaksSticksOrPilesUp) {
    const char* wanted = std::getenv("TOUCHES");
    const int count = wanted ? std::atoi(wanted) : 3000;
    startAndAccept();
    const int before = checkBoard();
    for (int touch = 0; touch < count && !HasFailure(); ++touch) {
        doAnything();
        if (game->isOver()) startAndAccept(); // it was asked to leave
    }
    EXPECT_NEAR(checkBoard(), before, 0.05 * before);
}

} // namespace
