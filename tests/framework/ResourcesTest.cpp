/*
 * Writes small resource sets into the temporary folder and lets SpecialResourceManager load them,
 * once with success and once with four different faults. Loading goes on beside the steps of the
 * program, so each test calls loadResources(), waits for the files and then steps until the events
 * arrive. Both events write to one log, which shows what was told and what was not.
 */
#include "Fixture.hpp"

#include "framework/SpecialResourceManager.hpp"
#include "kinora/Movie.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/net/Http.hpp"

#include <zstd.h>

namespace {

struct ResourcesTest : FrameworkTest {};

// Builds a square white texture: the mark, width and height as four bytes each in the machine's
// own order, then the packed pixels at four bytes each. The buffer first gets the largest size
// that packing may need and is then cut to the size really used. A side of 8 packs 256 bytes.
std::string textureFile(std::uint32_t side) {
    const std::string pixels(size_t(side) * side * 4, '\xff');
    std::string packed(ZSTD_compressBound(pixels.size()), '\0');
    packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size(), 1));
    const std::string size(reinterpret_cast<const char*>(&side), 4);
    return "FVT2" + size + size + packed;
}

const char* const LIBRARY = R"({"frameRate": 60, "md5": "", "movies": [
  {"id": "ball", "layers": [{"name": "a", "keyframes": [{"index": 0, "duration": 2, "ref": "dot", "loc": [8, 4]}]}]}],
  "textureGroups": [{"scaleFactor": 1, "atlases": [{"file": "garden.png",
    "textures": [{"symbol": "dot", "rect": [0, 0, 4, 4], "origin": [0, 0], "tint_color": 0}]}]}]})";

TEST_F(ResourcesTest, LoadsSetsAndMakesTheirLibraries) {
    // The window is 1365 high, so the scale factor is 2 and {0} in the paths below becomes 2.
    write("assets/2x/garden/garden.tex", textureFile(8));
    write("assets/2x/garden/garden.atlas", R"({"textures": {"dot": [0, 0, 4, 4]}})");
    write("assets/garden.json", LIBRARY);
    write("assets/second.json", LIBRARY);
    // The second set uses the first one's atlas.
    auto resources = make<SpecialResourceManager>(
        std::vector{ResourceLoadLibrary::screenWithKinoraLibByName("garden"),
                    ResourceLoadLibrary{"assets/{0}x/garden", {}, {{"assets/second.json", "second", "garden"}}}});
    std::string log;
    resources->completeResourcesLoadEvent.addListener(owner.get(), [&] { log += "complete"; });
    resources->errorLoadingEvent.addListener(owner.get(), [&](auto*, const std::string& error) { log += error; });
    resources->loadResources();
    EXPECT_THROW(resources->getKinoraLibraryByName("garden"), std::runtime_error);
    AssetManager::waitForFiles();
    steps(5);
    // Comparing the whole log also rules out an error and a second "complete".
    EXPECT_EQ(log, "complete");
    EXPECT_TRUE(resources->assetManager().atlas("garden"));
    const auto ball = resources->getKinoraLibraryByName("garden").createMovie("ball");
    resources.reset();
    // The layer's loc of 8 is halved at this scale.
    EXPECT_EQ(ball->childAt(0)->x(), 4); // what was made lives on
}

TEST_F(ResourcesTest, TellsWhatIsMissingOrBroken) {
    write("assets/2x/garden/garden.tex", textureFile(8));
    write("assets/2x/garden/garden.atlas", R"({"textures": {}})");
    write("assets/garden.json", LIBRARY); // wants a picture that the atlas lacks
    const auto resources = make<SpecialResourceManager>(std::vector{
        ResourceLoadLibrary::screenWithKinoraLibByName("garden"),
        ResourceLoadLibrary{
            "assets/{0}x/none.tex", {}, {{"assets/garden.json", "garden", "pond"}}, {"http://127.0.0.1:1/badge.png"}}});
    std::string log;
    resources->completeResourcesLoadEvent.addListener(owner.get(), [&] { log += "complete"; });
    resources->errorLoadingEvent.addListener(owner.get(), [&](auto*, const std::string& error) { log += error; });
    resources->loadResources();
    // The loop ends with the first entry in the log, so the faults checked below have to be
    // reported together. The limit keeps a loader that stays silent from hanging the test.
    for (int i = 0; i < 1000 && log.empty(); ++i) {
        main->http().wait(0.01);
        AssetManager::waitForFiles();
        steps(1);
    }
    EXPECT_NE(log.find("badge.png"), std::string::npos) << log;
    EXPECT_NE(log.find("assets/2x/none.tex"), std::string::npos) << log;
    EXPECT_NE(log.find("dot"), std::string::npos) << log;
    EXPECT_NE(log.find("no atlas pond"), std::string::npos) << log;
    EXPECT_EQ(log.find("complete"), std::string::npos) << log;
}

} // namespace
