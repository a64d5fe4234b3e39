// The whole way from an art folder to the game's files.

#include "SmallArt.hpp"

#include "assets/Build.hpp"
#include "assets/Page.hpp"
#include "assets/WholeFile.hpp"

#include <cstring>
#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <zstd.h>

namespace {

// Builds a tiny art folder into the game's files and checks both what is written and what is said
// when the build refuses. The fixture starts with a folder that builds without complaint, and the
// tests change in it what they need before they call build(). That helper runs buildArt(),
// compares success with what was expected and hands back the text from stderr, where the tests
// look for the faults. json() reads from the output folder, so a build has to come before it.
constexpr const char* HEADER = "place\tkind\tname\tsize\tneeds\tshows\n"
                               "file\tatlas\tcommon\tone page\tassets\tx\n"
                               "file\tlibrary\tgame_lib\t60\tfile assets/game_lib.json, built on atlas common\tx\n";

class Building : public testing::Test {
protected:
    Building() {
        // For these the build is content with any text, so each file just holds its own name.
        for (const char* file :
             {"texts/localization.xml", "levels/levels.xml", "fonts/DejaVuSans.ttf", "fonts/DejaVuSans-LICENSE.txt",
              "fonts/DroidSansFallback-LICENSE.txt", "fonts/Nunito-OFL.txt", "fonts/ShantellSans-OFL.txt",
              "fonts/DroidSansFallback.ttf", "sound/soundfont-LICENSE.txt", "sound/effects/ClickS.ogg",
              "sound/music/GamePlayS.ogg"})
            small.write(file, file);
        small.write("assets.tsv", std::string(HEADER) +
                                      "atlas:common\timage\ttile1\t21 x 10\tpivot centred\tx\n"
                                      "lib:game_lib\tmovie\ttile1\t21 x 10\tloops\tx\n"
                                      "lib:game_lib\tmovie\tevil_flover_shoot\t152 x 152\tframe label stoot\tx\n");
        small.drawing("common/tile1.svg", R"(width="21" height="10")", R"(<rect width="21" height="10" class="red"/>)");
        small.write("common/tile1.movie", "movie 1 loop\nlayer a tile1 at 3 4\n");
        shooting(24);
    }

    // Writes the movie anew with its label on the given frame. Frame 24 is accepted; the label
    // stands on the file's third line, which the refusal names.
    void shooting(int frame) const {
        small.write("common/evil_flover_shoot.movie",
                    "movie 30\nlayer a tile1\n  " + std::to_string(frame) + " label stoot\n");
    }

    // What the build says, and whether it succeeded.
    std::string build(bool isDraft, bool succeeds) const {
        testing::internal::CaptureStderr();
        const bool result = buildArt({small.art(), small.output(), isDraft});
        // The capture ends before the check, so that the text can be shown with a failure.
        const std::string said = testing::internal::GetCapturedStderr();
        EXPECT_EQ(result, succeeds) << said;
        return said;
    }

    nlohmann::json json(const std::string& file) const {
        return nlohmann::json::parse(readWhole(small.output() / file));
    }

    // Made before the constructor's body, which writes into it, and anew for each test, as gtest
    // makes a fixture for each.
    SmallArt small;
};

TEST_F(Building, WritesAtlasesFullToTheirEdges) {
    build(false, true);
    // Left, top, width and height, in this order.
    const std::vector<int> place = json("assets/4x/common/common.atlas")["textures"]["tile1"];
    EXPECT_EQ(place[2], 21);
    EXPECT_EQ(place[3], 10);
    const std::string bytes = readWhole(small.output() / "assets/4x/common/common.tex");
    // The first 12 bytes are the mark and two ints for width and height; the rest is the page,
    // packed with zstd. The offsets below depend on this, so a wrong mark ends the test.
    ASSERT_EQ(bytes.substr(0, 4), "FVT2");
    int size[2];
    std::memcpy(size, bytes.data() + 4, 8);
    Picture page(size[0], size[1]);
    const size_t length = page.pixels.size() * 4;
    auto* channels = reinterpret_cast<std::uint8_t*>(page.pixels.data());
    ASSERT_EQ(ZSTD_decompress(channels, length, bytes.data() + 12, bytes.size() - 12), length);
    // Each channel is stored as the difference from the same channel of the pixel before, modulo
    // 256: after 250, a stored 10 gives 4. The first pixel stands as it is, and the loop has to
    // run forwards, because it adds to values already restored.
    for (size_t i = 4; i < length; ++i) channels[i] = std::uint8_t(channels[i] + channels[i - 4]);
    // And one pixel beyond, also where the game halves the page, so that nothing else shines in.
    const Picture half = halved(page);
    // The row runs through the picture's middle. With left at 4, right would be 25, the first
    // column past the picture, so 3 and 25 are the border and 4 and 24 the picture's own edges. On
    // the halved page that makes columns 1, 2, 12 and 13.
    const int y = place[1] + 5, left = place[0], right = left + 21;
    for (const int x : {left - 1, left, right - 1, right}) EXPECT_EQ(page.row(y)[x], 0xff0000ff) << x;
    for (const int x : {left / 2 - 1, left / 2, right / 2, right / 2 + 1})
        EXPECT_EQ(half.row(y / 2)[x], 0xff0000ff) << x;
}

TEST_F(Building, PictureInsideAMovieOfItsNameHasAnother) {
    build(false, true);
    const auto library = json("assets/game_lib.json");
    const auto& key = library["movies"][0]["layers"][0]["keyframes"][0];
    EXPECT_EQ(library["movies"][0]["id"], "tile1");
    // The movie has already taken the name tile1, so the picture inside it gets a number. Its
    // pivot is the centre of 21 x 10.
    EXPECT_EQ(key["ref"], "tile1#1");
    EXPECT_EQ(key["pivot"], (nlohmann::json{10.5, 5.0}));
    const auto& texture = library["textureGroups"][0]["atlases"][0]["textures"][0];
    EXPECT_EQ(texture["symbol"], "tile1#1");
    EXPECT_EQ(texture["origin"], (nlohmann::json{0, 0}));
    const auto textures = json("assets/4x/common/common.atlas")["textures"];
    EXPECT_EQ(textures["tile1#1"], textures["tile1"]) << "one spot under two names";
}

TEST_F(Building, MakesOnlyWhatHasChanged) {
    build(false, true);
    const auto page = small.output() / "assets/4x/common/common.tex";
    // Found through its argument, a std::filesystem::path. The time shows whether a build wrote
    // the page again or left it alone.
    const auto before = last_write_time(page);
    EXPECT_EQ(build(false, true), "");
    EXPECT_EQ(last_write_time(page), before);
    small.drawing("common/tile1.svg", R"(width="21" height="10")", R"(<rect width="21" height="10" fill="#00f"/>)");
    build(false, true);
    EXPECT_NE(last_write_time(page), before);
}

TEST_F(Building, NamesWhatIsMissingOrDoubled) {
    std::filesystem::remove(small.art() / "common/tile1.movie");
    EXPECT_NE(build(false, false).find("assets.tsv:5: \"tile1\" isn't drawn: common/tile1.movie is missing"),
              std::string::npos);
    // The same folder as a draft: the fault is still named, but the build succeeds.
    EXPECT_NE(build(true, true).find("tile1.movie is missing"), std::string::npos);
    EXPECT_EQ(json("assets/game_lib.json")["movies"].size(), 2u) << "a draft puts something in its place";

    small.write("common/tile1.movie", "movie 1 loop\nlayer a tile1 at 3 4\n");
    small.write("common/more/tile1.movie", "movie 1 loop\nlayer a tile1 at 3 4\n");
    EXPECT_NE(build(false, false).find("this movie is there twice"), std::string::npos);
    std::filesystem::remove_all(small.art() / "common/more");

    small.write("assets.tsv", readWhole(small.art() / "assets.tsv") + "atlas:common\timage\ttile1\t21 x 10\tx\tx\n");
    // A doubled row throws instead of making the build return false. The call goes past build(),
    // because an exception there would leave stderr captured.
    EXPECT_THROW(buildArt({small.art(), small.output()}), std::runtime_error);
}

TEST_F(Building, RefusesALabelThatTheBoardExpectsElsewhere) {
    shooting(20);
    EXPECT_NE(
        build(false, false).find("evil_flover_shoot.movie:3: \"stoot\" stands on frame 20, the board's time is 24"),
        std::string::npos);
}

TEST_F(Building, RefusesPicturesThatDontFitOnePage) {
    small.drawing("common/huge.svg", R"(width="4090" height="4090")",
                  R"(<rect width="4090" height="4090" class="red"/>)");
    small.write("common/tile1.movie", "movie 1 loop\nlayer a tile1\nlayer b huge\n");
    // Both movies use the same two pictures, one 4090 square and one shown at twice its size, 42 x
    // 20. The label stays on frame 24, so its time gives no reason to refuse.
    small.write("common/evil_flover_shoot.movie", "movie 30\nlayer a huge\nlayer b tile1 scale 2\n  24 label stoot\n");
    small.drawing("common/tile1.svg", R"(width="21" height="10")", R"(<rect width="21" height="10" class="red"/>)");
    EXPECT_NE(build(false, false).find("atlas common doesn't fit on one page"), std::string::npos);
}

} // namespace
