/*
 * Checks that named JSON records survive on disk through broken files, failed writes and folders
 * in the way. Records opens a Record by name; its values change in memory and reach the file by
 * write() and a later step, or at once by writeNow(). The newest state is in fv.json and the one
 * before it in fv.json.old, which serves when the newest can't be read. A further Records on the
 * same folder plays the part of a later run of the game.
 */
#include "platform/files/Records.hpp"
#include "Fixture.hpp"
#include "platform/files/Files.hpp"

#include <fstream>

using nlohmann::json;

namespace {

using RecordsTest = PlatformTest;

TEST_F(RecordsTest, ValuesComeBackInALaterRun) {
    // One value of each kind that JSON knows, among them a whole number too large for 32 bits and
    // text beyond ASCII.
    const json values = {{"flag", true},      {"count", -7},       {"date", 1774994400123}, {"ratio", 0.1},
                         {"name", "Зайка ♥"}, {"list", {1, 2, 3}}, {"nested", {{"a", {}}}}, {"none", nullptr}};
    auto records = make<Records>(folder);
    records->open("fv").values = values;
    EXPECT_TRUE(records->stored().empty()) << "nothing is saved by itself";
    records->open("fv").write();
    EXPECT_EQ(records->stored(), (json{{"fv", values}}));

    auto later = make<Records>(folder);
    EXPECT_EQ(later->open("fv").values, values);
    EXPECT_EQ(&later->open("fv"), &later->open("fv"));
    EXPECT_TRUE(later->open("other").values.empty());
    EXPECT_EQ(errors, "");
}

TEST_F(RecordsTest, SavesTheNewestOnceAStep) {
    auto records = make<Records>(folder);
    Record& record = records->open("fv");
    int change = 0, texts = 0;
    // hold() is given a function that takes a snapshot and returns another that puts it into the
    // record. The inner one has its own copy, as change moves on before it may run.
    record.hold([&] {
        ++texts;
        return [copy = change](json& saved) { saved["change"] = copy; };
    });
    for (int step = 0; step < 20; ++step) {
        for (int i = 0; i < 3; ++i, ++change) record.write();
        records->step();
    }
    // 60 calls of write() lead to at most one snapshot a step, and one more.
    EXPECT_LE(texts, 1 + 20);
    record.release();
    // The last write() came while change was 59; 60 shows that the snapshot is taken at the step
    // or later, not at the call. The reference record must not be used after records.reset()
    // below.
    EXPECT_EQ(record.get("change", 0), 60);
    records.reset(); // which waits for the disk
    EXPECT_EQ(make<Records>(folder)->open("fv").get("change", 0), 60);
}

TEST_F(RecordsTest, OddValuesReadAsAbsent) {
    auto records = make<Records>(folder);
    Record& record = records->open("fv");
    record.values = {{"text", "12"}, {"null", nullptr}, {"huge", 1e300}, {"real", 12.9}, {"negative", -1}};
    EXPECT_EQ(record.get("text", 5), 5);
    EXPECT_EQ(record.get("null", 5), 5);
    EXPECT_EQ(record.get("huge", 5), 5);
    EXPECT_EQ(record.get("real", 5), 12);
    // A value that the asked type can't hold counts as absent, like one of another kind; only a
    // fraction is cut off, as 12.9 to 12.
    EXPECT_EQ(record.get("negative", 5u), 5u);
    EXPECT_EQ(record.get<std::string>("real", "x"), "x");
    EXPECT_FALSE(record.has("null"));
    EXPECT_TRUE(record.has("text"));
}

TEST_F(RecordsTest, LastGoodOneServesWhenTheNewestIsBroken) {
    // Valid JSON, but nested 200,000 deep: reading or freeing it by plain recursion could exhaust
    // the stack.
    const std::string deep =
        "{\"diamonds\": 3, \"list\": " + std::string(200'000, '[') + std::string(200'000, ']') + "}";
    for (const std::string& broken : std::vector<std::string>{"", "{\"diamonds\": 3", "[1]", "\xff\xfe", deep}) {
        std::filesystem::remove_all(folder);
        errors.clear();
        auto records = make<Records>(folder);
        Record& record = records->open("fv");
        // Two writes are needed: the second puts 2 into fv.json and moves 1 to fv.json.old, which
        // is what must come back below.
        for (int diamonds : {1, 2}) {
            record.values["diamonds"] = diamonds;
            record.writeNow();
        }
        std::ofstream(folder / "fv.json") << broken;

        auto later = make<Records>(folder);
        EXPECT_EQ(later->open("fv").get("diamonds", 0), 1) << broken.substr(0, 80);
        EXPECT_NE(errors.find("fv.json"), std::string::npos) << "the fault is told with its file";

        // The broken file must not take the place of the good one: a crash may follow at any moment.
        later->open("fv").values["diamonds"] = 5;
        later->open("fv").writeNow();
        // Without the newest file the older one is read, so this shows that it still holds 1 and
        // not the broken text.
        std::filesystem::remove(folder / "fv.json");
        EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 1);
    }
}

TEST_F(RecordsTest, ABrokenOneWithoutAnOlderIsKeptAside) {
    std::filesystem::create_directories(folder);
    for (const char* broken : {"{\"diamonds\": 30", "{\"diamonds\": 40"}) {
        std::ofstream(folder / "fv.json") << broken;
        auto records = make<Records>(folder);
        Record& record = records->open("fv");
        EXPECT_TRUE(record.values.empty());
        for (int diamonds : {1, 2}) {
            record.values["diamonds"] = diamonds;
            EXPECT_TRUE(record.writeNow());
        }
        records.reset();
        EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 2);
        // Leaves the file put aside in place, so the second round has to find another name for its
        // own and may not overwrite the first.
        for (const char* file : {"fv.json", "fv.json.old"}) std::filesystem::remove(folder / file);
    }
    EXPECT_EQ(Files::read(folder / "fv.json.aside"), "{\"diamonds\": 30");
    EXPECT_EQ(Files::read(folder / "fv.json.aside.aside"), "{\"diamonds\": 40");
}

TEST_F(RecordsTest, FailedWriteIsToldAndLosesNothing) {
    auto records = make<Records>(folder);
    Record& record = records->open("fv");
    record.values["diamonds"] = 1;
    record.writeNow();
    // New text goes to fv.json.new first, so a failure there leaves fv.json untouched with its 1.
    std::filesystem::create_directory(folder / "fv.json.new"); // stands where the new file should go

    record.values["diamonds"] = 2;
    EXPECT_FALSE(record.writeNow());
    EXPECT_FALSE(record.writeNow()) << "a second try is no success either";
    EXPECT_NE(errors.find("fv.json"), std::string::npos) << errors;
    errors.clear();
    for (int i = 0; i < 3; ++i) {
        record.write();
        records->step();
    }
    EXPECT_EQ(errors, "") << "a row of failures is told once, except to somebody who waits";
    EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 1);

    std::filesystem::remove(folder / "fv.json.new");
    records->writeNow(); // what was refused is tried again
    EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 2);

    // The step that makes the present file the older one finds nothing to move, and the write has
    // to succeed nevertheless.
    std::filesystem::remove(folder / "fv.json"); // by somebody else, while the game runs
    record.values["diamonds"] = 3;
    record.writeNow();
    EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 3);
}

TEST_F(RecordsTest, FolderInAFilesPlaceIsPutAside) {
    // The folders are not empty, so they can be neither replaced nor simply removed, only renamed.
    for (const char* place : {"fv.json", "fv.json.old"}) std::filesystem::create_directories(folder / place / "full");
    auto records = make<Records>(folder);
    Record& record = records->open("fv");
    for (int diamonds : {1, 2}) {
        record.values["diamonds"] = diamonds;
        EXPECT_TRUE(record.writeNow());
    }
    EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 2);
    std::filesystem::remove(folder / "fv.json");
    EXPECT_EQ(make<Records>(folder)->open("fv").get("diamonds", 0), 1);
    EXPECT_TRUE(std::filesystem::exists(folder / "fv.json.aside/full"));
}

TEST_F(RecordsTest, WithoutAFolderNothingIsSavedAndTheGameGoesOn) {
    // A plain file can't contain a folder, so making "player" inside it fails on every system.
    std::ofstream(folder / "file") << "no folder";
    auto records = make<Records>(folder / "file" / "player");
    records->open("fv").values["diamonds"] = 1;
    EXPECT_TRUE(records->isSaving());
    EXPECT_FALSE(records->open("fv").writeNow());
    // Turns false only with the first failed write, not when the Records is made; values go on
    // living in memory.
    EXPECT_FALSE(records->isSaving());
    EXPECT_EQ(records->open("fv").get("diamonds", 0), 1);
    EXPECT_TRUE(records->stored().empty());
    EXPECT_NE(errors, "");
}

TEST_F(RecordsTest, NamesStayInTheFolder) {
    auto records = make<Records>(folder);
    for (const char* name : {"", "../fv", "a/b", ".hidden"})
        EXPECT_THROW(records->open(name), std::runtime_error) << name;
    // A record has to be an object, so the bare 3 is refused.
    EXPECT_THROW(records->store({{"fv", 3}}), std::runtime_error);
}

} // namespace
