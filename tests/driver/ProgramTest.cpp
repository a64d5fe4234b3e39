// The driver as a program of its own: lines in, lines out.

#include "GameFolder.hpp"
#include "platform/files/TemporaryFolder.hpp"

#include <cstdio>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <nlohmann/json.hpp>
#include <sys/wait.h>
#include <unistd.h>

using nlohmann::json;

namespace {

// Runs the driver as a child process with a pipe to its input and another from its output. Each
// say() sends one line and waits for one line, so the two sides stay in step.
class Program {
public:
    explicit Program(const std::string& options) {
        int in[2], out[2];
        if (pipe(in) || pipe(out)) throw std::runtime_error("no pipe");
        _id = fork();
        if (_id == 0) {
            dup2(in[0], 0), dup2(out[1], 1);
            // The copies at 0 and 1 stay open. If the child kept the writing end of its own input,
            // it would never see that input end.
            for (const int end : {in[0], in[1], out[0], out[1]}) close(end);
            // The exec makes the driver take the place of the shell, so that _id and the status in
            // end() belong to the driver itself.
            execl("/bin/sh", "sh", "-c", ("exec " + std::string(GAME_FOLDER) + "/vostrel-driver " + options).c_str(),
                  nullptr);
            // Reached only if the shell can't be started. _exit leaves out the clean-up of the
            // test program, of which the child is a copy.
            _exit(127);
        }
        // If the parent kept the writing end of the output, reading would never come to an end
        // after the driver has gone.
        close(in[0]), close(out[1]);
        _to = fdopen(in[1], "w"), _from = fdopen(out[0], "r");
    }
    ~Program() { end(); }

    json say(const std::string& line) {
        std::fprintf(_to, "%s\n", line.c_str());
        // Without the flush the line could stay in the buffer, and both sides would wait for each
        // other.
        std::fflush(_to);
        std::string answer;
        // The end of the output also ends the answer, so a driver that has stopped gives an empty
        // text rather than a hang.
        for (int c; (c = std::fgetc(_from)) != EOF && c != '\n';) answer += char(c);
        // Text that isn't JSON becomes a discarded value instead of an exception, which lets a
        // test check that no answer came.
        return json::parse(answer, nullptr, false);
    }
    int end() { // what the program ends with
        if (!_to) return -1;
        // Closing its input tells the driver to finish, so this comes before waitpid. The null
        // left in _to makes a second call, such as that of the destructor, return -1 without
        // closing anything twice.
        std::fclose(std::exchange(_to, nullptr));
        std::fclose(_from);
        int status = 0;
        waitpid(_id, &status, 0);
        // A driver killed by a signal has no exit code and counts as -1, so it can't pass for a
        // good end.
        return WIFEXITED(status) ? WEXITSTATUS(status) : -1;
    }

private:
    pid_t _id;
    std::FILE *_to, *_from;
};

struct ProgramTest : testing::Test {
    // A move in a level, while tiles fall and sparks fly.
    std::string playedPicture(const std::string& size, int seed) {
        Program game("--size " + size + " --seed " + std::to_string(seed));
        for (const char* line : {"until screen MainMenu", "level 20", "until rest"})
            EXPECT_EQ(game.say(line)["ok"], true);
        const json swap = game.say("swaps")["swaps"][0];
        std::string cells;
        // The cells are written out as the command wants them: [[1, 2], [1, 3]] becomes "swap 1 2
        // 1 3".
        for (auto& cell : swap)
            for (auto& number : cell) cells += " " + number.dump();
        EXPECT_EQ(game.say("swap" + cells)["accepted"], true);
        // The picture is taken while things are still moving, so timing and chance show in it as
        // well as the resting board.
        game.say("run 0.4");
        const std::string file = (folder / "shot.png").string();
        EXPECT_EQ(game.say("shot " + file)["ok"], true);
        EXPECT_EQ(game.say("errors")["errors"], json::array());
        EXPECT_EQ(game.end(), 0);
        return read(file);
    }
    static std::string read(const std::string& file) {
        std::ifstream in(file, std::ios::binary);
        return {std::istreambuf_iterator<char>(in), {}};
    }
    TemporaryFolder folder;
};

TEST_F(ProgramTest, SameSeedIsTheSamePictureByteForByte) {
    for (const char* size : {"768x1365", "1080x2340"}) {
        const std::string picture = playedPicture(size, 7);
        // Two empty pictures would be equal too, so the size shows that something was drawn.
        EXPECT_GT(picture.size(), 300'000u) << "something is seen";
        // Compared inside EXPECT_TRUE, since EXPECT_EQ would print both pictures when they differ.
        EXPECT_TRUE(picture == playedPicture(size, 7)) << size;
        EXPECT_FALSE(picture == playedPicture(size, 8)) << size;
    }
}

TEST_F(ProgramTest, DrawsSymbolsByThemselves) {
    Program game("");
    EXPECT_EQ(game.say("until screen MainMenu")["ok"], true);
    const std::string file = (folder / "symbol.png").string();
    // All pictures go to the same file, so each is read before the next command overwrites it.
    const auto draw = [&](const std::string& command) {
        EXPECT_EQ(game.say(command + " " + file)["ok"], true) << command;
        return read(file);
    };
    // The same number gives the same picture and a later one another, so the last argument really
    // chooses the moment shown.
    const std::string early = draw("symbol gate gateTips1Mc 5");
    EXPECT_TRUE(early == draw("symbol gate gateTips1Mc 5"));
    EXPECT_FALSE(early == draw("symbol gate gateTips1Mc 60"));
    EXPECT_GT(draw("sheet game_lib").size(), early.size());
    EXPECT_EQ(game.say("symbol gate nobody 0 " + file)["ok"], false);
    EXPECT_EQ(game.say("sheet nowhere " + file)["ok"], false);
}

TEST_F(ProgramTest, FirstCommandWaitsForThePictures) {
    // Nothing is waited for before the command. The driver here is a temporary and ends with the
    // statement.
    EXPECT_EQ(Program("--no-pictures").say("level 1")["ok"], true);
    Program game("--no-pictures");
    EXPECT_NE(game.say("sheet nowhere x.png")["error"].get<std::string>().find("nowhere"), std::string::npos);
    EXPECT_EQ(game.say("\xff\xfe")["ok"], false) << "broken letters come back as they can be written";
}

TEST_F(ProgramTest, AnswersEveryLineAndSaysWhatIsWrong) {
    Program game("--no-pictures --size 768x1365");
    EXPECT_EQ(game.say("until screen MainMenu")["ok"], true);
    EXPECT_EQ(game.say("answer 0")["ok"], true); // to the privacy policy

    // In a window twice as large the game sees the same screen; places are those of the window.
    EXPECT_EQ(game.say("resize 1536x2730"), (json{{"ok", true}, {"width", 768}, {"height", 1365}}));
    const json button = game.say("tree play")["objects"][0]["bounds"];
    ASSERT_EQ(button.size(), 4u);
    // The bounds are left, top, width and height, so this is the middle of the button.
    const int x = button[0].get<int>() + button[2].get<int>() / 2, y = button[1].get<int>() + button[3].get<int>() / 2;
    // The game itself is only 1365 high, so a larger y proves that the place is one of the window.
    EXPECT_GT(y, 1365);
    EXPECT_EQ(game.say("tap " + std::to_string(x) + " " + std::to_string(y))["ok"], true);
    EXPECT_EQ(game.say("until screen Story")["ok"], true);

    // An unknown command, a missing number, an unknown name, a wait that runs out, a picture from
    // a game without pictures and a missing time. After each the driver must go on answering.
    for (const char* wrong : {"nonsense", "tap 5", "tapon nobody", "until screen Nowhere 0.1", "shot x.png", "run"}) {
        const json answer = game.say(wrong);
        EXPECT_EQ(answer["ok"], false) << wrong;
        EXPECT_FALSE(answer["error"].get<std::string>().empty());
    }
    EXPECT_EQ(game.say("focus off")["ok"], true);
    EXPECT_EQ(game.say("focus on")["ok"], true);
    EXPECT_EQ(game.say("background 60")["ok"], true);
    EXPECT_EQ(game.say("quit")["ok"], true);
    EXPECT_EQ(game.end(), 0);
    EXPECT_EQ(Program("--nonsense 1").end(), 1);
}

// Each copy would write the whole saved game as it knows it.
TEST_F(ProgramTest, ASecondGameLeavesTheFirstOnesProgressAlone) {
    // Declared before the programs, it is destroyed after them, so the folder is there for as long
    // as one of them runs.
    const TemporaryFolder player;
    const std::string options = "--no-pictures --data " + std::filesystem::path(player).string();
    const auto isAccepted = [](Program& game) {
        return game.say("save")["records"].dump().find("\"pptosAccepted\":true") != std::string::npos;
    };
    Program first(options);
    first.say("until screen MainMenu");
    first.say("answer 0");
    Program second(options);
    // The second driver gives no JSON at all for the folder in use and ends with 1, while the
    // first goes on with its progress.
    EXPECT_TRUE(second.say("state").is_discarded());
    EXPECT_EQ(second.end(), 1);
    EXPECT_TRUE(isAccepted(first));
    EXPECT_EQ(first.end(), 0);
    Program third(options);
    EXPECT_TRUE(isAccepted(third)) << "the folder is free again";
}

} // namespace
