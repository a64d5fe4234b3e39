// Makes and plays every symbol of every library that was built, for both scales of the art.

#include "GameFolder.hpp"
#include "kinora/LibraryKinora.hpp"
#include "kinora/Movie.hpp"
#include "kinora/SampleMovie.hpp"
#include "kinora/StaticMovie.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/display/Stage.hpp"
#include "platform/files/Files.hpp"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace fs = std::filesystem;

namespace {

// Makes each movie that the built libraries list and plays those that move, to find lost parts,
// pictures that show nothing and movies that don't end as they should. builtLibraries() finds the
// libraries and the atlas each one names, loadAtlas() sets up that atlas at scale 4 or 2 without
// its pixels, and the test joins the two in a LibraryKinora. The assets folder has to be filled by
// a build first: with no library in it the test fails at once.
const fs::path ASSETS = fs::path(GAME_FOLDER) / "assets";

// The text is kept beside its parsed form, because LibraryKinora takes the text while the test
// reads the list of movies.
struct BuiltLibrary {
    std::string text;
    nlohmann::json json;
    std::string atlas;
};

std::vector<BuiltLibrary> builtLibraries() {
    std::vector<BuiltLibrary> libraries;
    for (const auto& entry : fs::recursive_directory_iterator(ASSETS)) {
        if (entry.path().extension() != ".json") continue;
        BuiltLibrary library{Files::read(entry.path()), {}, {}};
        library.json = nlohmann::json::parse(library.text);
        // Each .json below assets is taken for a library; one that doesn't lead to an atlas file
        // this way makes the conversion to a string throw.
        const std::string file = library.json["textureGroups"][0]["atlases"][0]["file"];
        library.atlas = fs::path(file).stem();
        libraries.push_back(std::move(library));
    }
    return libraries;
}

TextureAtlas loadAtlas(const std::string& name, int scale) {
    const fs::path folder = ASSETS / "4x" / name;
    const Pixels page = readTexture(folder / (name + ".tex"), scale == 2);
    TextureAtlas atlas(name, std::make_shared<TexturePage>(page.width, page.height, [] { return Pixels{}; }));
    const auto json = nlohmann::json::parse(Files::read(folder / (name + ".atlas")));
    for (const auto& [texture, place] : json["textures"].items()) {
        // Rounds up at scale 2, so 21 becomes (42 + 3) / 4 = 11, and changes nothing at scale 4.
        // Place and size are rounded apart: 21 + 21 gives 11 + 11 = 22, one more than half of 42,
        // so the far edges are checked against the page.
        const auto length = [&place = place, scale](int at) { return float((int(place[at]) * scale + 3) / 4); };
        EXPECT_LE(length(0) + length(2), page.width) << texture;
        EXPECT_LE(length(1) + length(3), page.height) << texture;
        atlas.addRegion(texture, length(0), length(1), length(2), length(3));
    }
    return atlas;
}

TEST(Libraries, EverySymbolCanBeMadeAndPlayed) {
    const std::vector<BuiltLibrary> libraries = builtLibraries();
    ASSERT_FALSE(libraries.empty());
    // The hook is static and would outlast the test, so it's taken away at the end. It's set after
    // the ASSERT above, whose early return would skip that.
    StaticMovie::partLeftOut = [](const std::string& part, const std::string& movie) {
        ADD_FAILURE() << movie << " has lost " << part;
    };
    for (const BuiltLibrary& built : libraries)
        for (const int scale : {4, 2}) {
            const TextureAtlas atlas = loadAtlas(built.atlas, scale);
            auto library = make<LibraryKinora>(built.text, &atlas, scale / 4.0);
            auto stage = make<Stage>(1536, 2048);
            for (const auto& movie : built.json["movies"]) {
                const std::string id = movie["id"];
                SCOPED_TRACE(built.atlas + " " + id);
                if (movie["isStaticMovie"]) {
                    const auto still = library->createStaticMovie(id);
                    EXPECT_GE(still->numParts(), int(movie["layers"].size()));
                    EXPECT_FALSE(still->bounds().isEmpty());
                    continue;
                }
                Ref<Timeline> played;
                if (movie["isSampleMovie"]) {
                    const auto sample = library->createSampleMovie(id);
                    sample->startInit(make<Container>());
                    played = sample;
                } else {
                    played = library->createMovie(id);
                }
                stage->addChild(played);
                int ends = 0;
                played->completeEvent.addListener(stage.get(), [&ends] { ++ends; });
                played->playOnce();
                // A sample movie counts as seen from the outset; the others have to show something
                // in at least one frame.
                bool isSeen = movie["isSampleMovie"];
                for (int frame = 0; frame < played->numFrames(); ++frame) {
                    isSeen = isSeen || !played->bounds().isEmpty();
                    played->advanceTime(STEP);
                }
                EXPECT_TRUE(isSeen);
                // A walk through all frames has to report the end exactly once, and a movie of a
                // single frame reports none.
                EXPECT_EQ(ends, played->numFrames() > 1 ? 1 : 0);
                played->destroy();
            }
            // The stage and the library go while atlas, to which the library was given a pointer,
            // is still alive.
            stage = nullptr;
            library.reset();
            Object::freeDestroyed();
        }
    StaticMovie::partLeftOut = nullptr;
}

} // namespace
