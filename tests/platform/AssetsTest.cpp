/*
 * Writes small picture, atlas and text files into the test's folder, loads them through an
 * AssetManager and looks them up by name. enqueue() names what to load, load() starts it, and
 * errors and completion are told later, in steps of the clock. The fixture gathers both in log, an
 * error with a line break and "complete" without one, so that a test can check wording, number and
 * order. Two tests call readTexture() directly to compare pixels, and one feeds a second manager
 * from a web server.
 */
#include "Fixture.hpp"
#include "WebPages.hpp"
#include "platform/assets/AssetManager.hpp"
#include "platform/assets/TextureFile.hpp"
#include "platform/net/Http.hpp"

#include <fstream>
#include <zstd.h>

namespace {

struct AssetsTest : PlatformTest {
    AssetsTest() {
        assets->errorEvent.addListener(me.get(),
                                       [this](AssetManager*, const std::string& error) { log += error + "\n"; });
        assets->completeEvent.addListener(me.get(), [this] { log += "complete"; });
    }
    void write(const char* name, const std::string& content) {
        std::ofstream(folder / name, std::ios::binary) << content;
    }
    void writePage(const char* name, std::uint8_t size) {
        writePage(name, size, std::string(size_t(size) * size * 4, '\x7f'));
    }
    // Packs pixels the way the loader reads them: "FVT2", width and height in four bytes each with
    // the lowest first, then the differences packed by zstd. A byte is stored as its difference
    // from the same channel one pixel earlier, so 10 20 30 40, 15 20 30 40 becomes 10 20 30 40, 5
    // 0 0 0.
    void writePage(const char* name, std::uint8_t size, std::string rows) {
        // Runs from the end, so that rows[i - 4] still holds its original value; the first pixel
        // stays as it is.
        for (size_t i = rows.size(); i-- > 4;) rows[i] = char(rows[i] - rows[i - 4]);
        std::string packed(ZSTD_compressBound(rows.size()), '\0');
        packed.resize(ZSTD_compress(packed.data(), packed.size(), rows.data(), rows.size(), 1));
        const char side[] = {char(size), 0, 0, 0};
        write(name, "FVT2" + std::string(side, 4) + std::string(side, 4) + packed);
    }
    void load() {
        assets->load();
        // Even with the files read, the log has to be empty: listeners hear of them only once the
        // clock advances.
        AssetManager::waitForFiles();
        EXPECT_EQ(log, "") << "nothing is told outside a step";
        while (assets->isLoading()) clock->advanceTime(STEP);
    }
    Owned<Clock> clock = make<Clock>();
    Owned<AssetManager> assets = make<AssetManager>(*clock);
    Owned<Someone> me = make<Someone>();
    std::string log;
};

TEST_F(AssetsTest, FindsByNameWhatAFolderHolds) {
    write("common.atlas", R"({"textures": {"egg": [1, 2, 3, 4]}})"); // sorted before its page
    writePage("common.tex", 16);
    writePage("alone.tex", 8);
    write("words.json", "[1]");
    assets->enqueue(folder);
    load();
    EXPECT_EQ(log, "complete");
    ASSERT_TRUE(assets->atlas("common"));
    EXPECT_EQ(assets->texture("egg")->height, 4);
    EXPECT_EQ(assets->texture("alone")->width, 8);
    EXPECT_EQ(*assets->text("words"), "[1]");
    // The name of a page with an atlas finds the atlas, not a texture; alone.tex has no atlas and
    // so is one texture as a whole.
    EXPECT_FALSE(assets->texture("common"));
    EXPECT_FALSE(assets->text("none"));
}

TEST_F(AssetsTest, HalvesPicturesForSmallScreens) {
    std::string rows;
    // The first channel holds 0 20 40, 60 80 100 and 120 140 160. Halving averages blocks of two
    // by two: (0 + 20 + 60 + 80) / 4 = 40, and at the right edge (40 + 40 + 100 + 100) / 4 = 70.
    for (int pixel = 0; pixel < 9; ++pixel)
        for (int channel = 0; channel < 4; ++channel) rows += char(pixel * 20 + channel * 25);
    writePage("common.tex", 3, rows);
    write("common.atlas", R"({"textures": {"egg": [2, 0, 1, 3]}})");
    const Pixels half = readTexture(folder / "common.tex", true);
    ASSERT_EQ(half.data.size(), 16u);
    for (int channel = 0; channel < 4; ++channel) {
        const int means[] = {40, 70, 130, 160}; // the last column and row count twice
        for (int pixel = 0; pixel < 4; ++pixel)
            EXPECT_EQ(half.data[size_t(pixel * 4 + channel)], means[pixel] + channel * 25) << pixel << " " << channel;
    }
    assets->enqueue(folder, true);
    load();
    const TextureRef egg = assets->texture("egg");
    EXPECT_EQ(egg->page->width(), 2);
    // The atlas shrinks with its page and sizes round up: x 2 becomes 1, width 1 stays 1, height 3
    // becomes 2.
    EXPECT_EQ((std::vector{egg->x, egg->y, egg->width, egg->height}), (std::vector<float>{1, 0, 1, 2}));
}

TEST_F(AssetsTest, LaysLightOverAPicture) {
    const std::string clear(8, '\0'), red("\xc8\0\0\xff\xc8\0\0\xff", 8);
    writePage("light.tex", 2, clear + red);
    writePage("ground.tex", 4, std::string(64, '\x64'));
    const Pixels lit = readTexture(folder / "ground.tex", false, folder / "light.tex");
    // The light's two rows spread over four with the weights 0, 1/4, 3/4 and 1. Its colour is
    // premultiplied, so the second row has 200 / 4 + 100 * 3 / 4 = 125 red and 75 green.
    const int reds[] = {100, 125, 175, 200}, greens[] = {100, 75, 25, 0};
    for (size_t pixel = 0; pixel < 16; ++pixel) {
        EXPECT_EQ(lit.data[pixel * 4], reds[pixel / 4]) << pixel;
        EXPECT_EQ(lit.data[pixel * 4 + 1], greens[pixel / 4]) << pixel;
    }
}

TEST_F(AssetsTest, TellsWhatIsBrokenAndEndsAllTheSame) {
    write("good.json", "{}");
    write("broken.tex", "FVT2");
    write("lonely.atlas", "{}");
    writePage("odd.tex", 8);
    // One number makes no rectangle, so the atlas is told as broken while its page is not.
    write("odd.atlas", R"({"textures": {"egg": [1]}})");
    for (const char* name : {"missing.json", "broken.tex", "lonely.atlas", "odd.tex", "odd.atlas", "good.json"})
        assets->enqueue(folder / name);
    load();
    for (const char* name : {"missing.json", "broken.tex", "lonely.atlas", "odd.atlas"})
        EXPECT_NE(log.find((folder / name).string()), std::string::npos) << name << " in " << log;
    EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 4) << log;
    EXPECT_TRUE(log.ends_with("\ncomplete"));
    EXPECT_TRUE(assets->text("good"));
}

TEST_F(AssetsTest, LoadsFromServersToo) {
    WebPages server;
    auto inbox = make<Inbox>();
    auto network = make<Network>();
    auto http = make<Http>(*inbox, *network);
    auto remote = make<AssetManager>(*clock, http.get());
    remote->errorEvent.addListener(me.get(), [this](AssetManager*, const std::string& error) { log += error + "\n"; });
    remote->completeEvent.addListener(me.get(), [this] { log += "complete"; });
    write("words.json", "[1]");
    remote->enqueueAddress(server.url + "/egg.png?size=2");
    remote->enqueueAddress(server.url + "/missing");
    remote->enqueueAddress(server.url + "/broken.png");
    remote->enqueue(folder / "words.json");
    remote->load();
    // The rounds are limited, so that a reply that never comes fails the test instead of hanging
    // it.
    for (int i = 0; i < 1000 && remote->isLoading(); ++i) {
        http->wait(0.01);
        http->step();
        inbox->deliver();
        AssetManager::waitForFiles();
        clock->advanceTime(STEP);
    }
    EXPECT_NE(log.find("/missing: 404\n"), std::string::npos) << log;
    EXPECT_NE(log.find("/broken.png: no picture"), std::string::npos) << log;
    EXPECT_TRUE(log.ends_with("\ncomplete")) << log;
    ASSERT_TRUE(remote->texture("egg"));
    EXPECT_EQ(remote->texture("egg")->width, 2);
    EXPECT_TRUE(remote->text("words"));
    // This manager was made without an Http, so it refuses addresses at once.
    EXPECT_THROW(assets->enqueueAddress(server.url), std::logic_error);
}

TEST_F(AssetsTest, MayEndWhileItLoads) {
    writePage("page.tex", 64);
    assets->enqueue(folder / "page.tex");
    assets->load();
    assets.reset();
    Object::freeDestroyed();
    // The read may still be under way when its manager is gone; neither its end nor the next step
    // may reach the listeners.
    AssetManager::waitForFiles();
    clock->advanceTime(STEP);
    EXPECT_EQ(log, "");
}

} // namespace
