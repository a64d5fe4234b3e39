// Levels as text: what the game reads, what it mends and which file it takes them from.

#include "rules/TileKind.hpp"
#include "rules/levels/LevelCheck.hpp"
#include "rules/levels/LevelDataManager.hpp"
#include "rules/levels/LevelsFile.hpp"
#include "rules/levels/LevelsHost.hpp"
#include "rules/levels/TaskData.hpp"
#include "rules/levels/XML2LevelDataParser.hpp"
#include "rules/levels/XMLLevelsLoader.hpp"

#include <gtest/gtest.h>
#include <pugixml.hpp>

namespace {

const std::string LEVEL =
    R"(<level num="120" levelId="7" name="3" version="1" moveCount="24" colors="1,2,3,4,5" percents="100,125,150" elementTasks="1:18" dropDownCount="1" minMoves="6" maxMoves="10" maxOnStage="1">
	<row>0,4,4,4,4,0</row>
	<row>4,4,4,4,4,4</row>
	<row>4,4,5,5,4,4</row>
	<row>4,13,5,12,4,4</row>
	<row>4,4,4,16,4,4</row>
	<tile type="dropDown" i="0" j="1"/>
	<tile type="fixedTile" i="1" j="3" colorNum="2"/>
	<tile type="sock1" i="3" j="5" count="6"/>
	<tile type="snowmanPlace" i="4" j="0" count="3" hasSnowman="true"/>
	<tile type="gift" i="2" j="2" colorNum="2" count="1"/>
</level>)";

std::string fileOf(const std::string& levels) {
    return "<levels count=\"9\">\n" + levels + "</levels>";
}

LevelData parse(const std::string& level, std::vector<std::string>& problems) {
    pugi::xml_document document;
    EXPECT_TRUE(document.load_string(level.c_str()));
    return XML2LevelDataParser::parseLevel(document.document_element(), problems);
}

LevelData parse(const std::string& level) {
    std::vector<std::string> problems;
    return parse(level, problems);
}

std::string grid(const std::string& rows, const std::string& attributes = "", const std::string& pieces = "") {
    std::string text = "<level num=\"1\" moveCount=\"9\" colors=\"1,2,3\" percents=\"50,75,100\" " + attributes + ">";
    for (std::size_t start = 0; start < rows.size();) {
        const std::size_t end = std::min(rows.find('/', start), rows.size());
        text += "<row>" + rows.substr(start, end - start) + "</row>";
        start = end + 1;
    }
    return text + pieces + "</level>";
}

using Goals = std::vector<std::pair<int, int>>;

Goals goalsOf(const std::vector<TaskData>& tasks) {
    Goals goals;
    for (const TaskData& task : tasks) goals.emplace_back(task.taskId, task.goalCount);
    return goals;
}
Goals goalsOf(const LevelData& level) {
    return goalsOf(getTasks(level));
}

} // namespace

TEST(Levels, ReadAndWrittenBackUnchanged) {
    std::vector<std::string> problems;
    const LevelData level = parse(LEVEL, problems);
    EXPECT_TRUE(problems.empty());
    EXPECT_EQ(XML2LevelDataParser::getXMLFromLevel(level), LEVEL);

    EXPECT_FALSE(level.cell(0, 0).playable);
    EXPECT_FALSE(level.cell(-1, 3).playable);
    EXPECT_EQ(level.cell(3, 1).lock, 1);
    EXPECT_EQ(level.cell(3, 3).snow, 2);
    EXPECT_EQ(level.cell(3, 3).lock, 3);
    EXPECT_EQ(level.cell(4, 3).startKind, TILE_BOMB1);
    EXPECT_EQ(goalsOf(level), (Goals{{1, 18}, {TaskData::DROPDOWN, 2}, {28, 1}, {31, 1}, {36, 1}}));
    EXPECT_EQ(starThresholds(level), (std::array{18, 22, 27}));
}

TEST(Levels, GoalsComeInTheOrderOfTheDialogs) {
    EXPECT_EQ(goalsOf(parse(grid("4,31,4/4,4,31", "elementTasks=\"10:5,2:0,1:20\""))),
              (Goals{{2, 0}, {1, 20}, {TaskData::CHOCOLATE, 7}}));
    EXPECT_EQ(goalsOf(parse(grid("4,4,4", "", R"(<tile type="snowmanPlace" i="0" j="0"/><tile type="bag" i="0" j="1"/>
                                                 <tile type="firecracker" i="0" j="2" colorNum="35"/>)"))),
              (Goals{{TaskData::RABBIT_HAT, 1}, {TaskData::FIRECRACKER_LEFT, 1}}));
}

TEST(Levels, ThePanelHasTheGoalsOfAllPieces) {
    LevelData level = parse(grid("4,4,4", "dropDownCount=\"2\""));
    for (int type = 0; type < int(std::size(ITEM_TYPES)); ++type)
        level.otherTilesData.push_back({.tType = ItemType(type), .hasSnowman = true});
    EXPECT_EQ(goalsOf(getPieceTasks(level)), (Goals{{TaskData::DROPDOWN, 3},
                                                    {TaskData::SOCKS, 3},
                                                    {TaskData::CANDLE, 1},
                                                    {TaskData::FIRECRACKER_LEFT, 1},
                                                    {TaskData::RABBIT_HAT, 1},
                                                    {TaskData::GIFT, 1},
                                                    {TaskData::SNOWMAN_PLACE, 1}}));
}

// Whatever a downloaded file says, a board built from its record stays inside its grid and can be won.
TEST(Levels, BadDataIsMendedAndReported) {
    struct Case {
        const char* what;
        std::string level;
        std::function<bool(const LevelData&)> isMended;
    };
    const auto hasPieces = [](std::size_t count) {
        return [count](const LevelData& level) { return level.otherTilesData.size() == count; };
    };
    const Case cases[] = {
        {"short row", grid("4,4,4/4"),
         [](auto& level) {
             return level.tileMatrix[1] == std::vector{4, 0, 0};
         }},
        {"unknown codes", grid("99,-4,x"),
         [](auto& level) {
             return level.tileMatrix[0] == std::vector{4, 0, 0};
         }},
        {"ten columns", grid("4,4,4,4,4,4,4,4,4,4"), [](auto& level) { return level.colCount() == 9; }},
        {"goal of no colour", grid("4", "elementTasks=\"1:20,\""), [](auto& l) { return l.elementTasks.size() == 1; }},
        {"unknown piece", grid("4", "", R"(<tile type="dragon" i="0" j="0"/>)"), hasPieces(0)},
        {"piece outside", grid("4", "", R"(<tile type="bag" i="2147483647" j="0"/>)"), hasPieces(0)},
        {"piece in a hole", grid("0,4", "", R"(<tile type="bag" i="0" j="0"/>)"), hasPieces(0)},
        {"sock over the edge", grid("4,4/4,4", "", R"(<tile type="sock2" i="0" j="1" count="9"/>)"), hasPieces(0)},
        {"firecracker of no kind", grid("4", "", R"(<tile type="firecracker" i="0" j="0" colorNum="5"/>)"),
         hasPieces(0)},
        {"fixed tile of no colour", grid("4", "", R"(<tile type="fixedTile" i="0" j="0" colorNum="8"/>)"),
         hasPieces(0)},
        {"covered piece", grid("4,4/4,4", "", R"(<tile type="bag" i="1" j="1"/><tile type="sock2" i="0" j="0"/>)"),
         [](auto& level) { return level.otherTilesData.size() == 1 && level.otherTilesData[0].kind() == SOCK_MIDDLE; }},
    };
    for (const Case& c : cases) {
        std::vector<std::string> problems;
        const LevelData level = parse(c.level, problems);
        EXPECT_TRUE(c.isMended(level)) << c.what;
        EXPECT_FALSE(problems.empty()) << c.what;
    }
}

TEST(Levels, GiftsMayLieUnderPieces) {
    const LevelData level = parse(grid("5,5/5,5", "", R"(<tile type="bag" i="0" j="0"/>
        <tile type="gift" i="0" j="0" colorNum="2" count="1"/>)"));
    EXPECT_EQ(level.otherTilesData.size(), 2u);
}

namespace {

struct Host : LevelsHost {
    std::string packaged;
    std::optional<std::string> downloaded;
    bool isNew = false;
    std::vector<std::string> errors;

    std::unique_ptr<LevelsFile> packagedLevels() override { return LevelsFile::read(packaged); }
    bool updatedLevelsAvailable() override { return isNew; }
    std::optional<std::string> getLevelsXML() override {
        isNew = false;
        return downloaded;
    }
    void reportProblem(const std::string&) override {}
    void sendError(const LevelsError& error) override { errors.push_back(error.message); }
};

std::string plainLevel(int num, int moves, const std::string& colors = "1,2,3") {
    return "<level num=\"" + std::to_string(num) + "\" moveCount=\"" + std::to_string(moves) + "\" colors=\"" + colors +
           "\" percents=\"100,125,150\"><row>4,4,4</row></level>";
}

struct LevelsSource : testing::Test {
    Host host;
    LevelDataManager manager{host};
    Owned<XMLLevelsLoader> loader = make<XMLLevelsLoader>(host, manager);

    ~LevelsSource() override {
        loader.reset();
        Object::freeDestroyed();
    }

    int movesOf(int num) {
        const auto level = manager.getLevelDataByNum(num);
        return level ? level->moves : -1;
    }
};

} // namespace

TEST_F(LevelsSource, OnlyAWholeDownloadReplacesThePackagedLevels) {
    const std::string last = plainLevel(4800, 10) + plainLevel(10055, 10);
    host.packaged = fileOf(plainLevel(1, 10) + plainLevel(2, 10) + last);
    host.downloaded = fileOf(plainLevel(1, 20) + plainLevel(4800, 20));
    loader->fetchLevelsXML();
    EXPECT_EQ(movesOf(1), 10);

    host.downloaded = fileOf(plainLevel(1, 30) + plainLevel(2, 30, "1,1,2") + last);
    loader->fetchLevelsXML();
    EXPECT_EQ(movesOf(1), 10) << "nothing new was announced";
    host.isNew = true;
    loader->fetchLevelsXML();
    EXPECT_EQ(movesOf(1), 30);
    EXPECT_EQ(movesOf(2), 10) << "two colours need not end their cascades";

    EXPECT_EQ(movesOf(3), -1);
    EXPECT_EQ(host.errors, std::vector<std::string>{"Strange; no have level (3) count:9"});

    host.downloaded = "<levels><level num=";
    host.isNew = true;
    loader->fetchLevelsXML();
    EXPECT_EQ(movesOf(1), 10);
}

TEST(Levels, FileThatBreaksOffIsNone) {
    const std::string file = fileOf(plainLevel(1, 10) + "\n" + plainLevel(2, 10) + "\n");
    EXPECT_TRUE(LevelsFile::read(file));
    EXPECT_TRUE(LevelsFile::read(plainLevel(1, 10))) << "one level may come alone";
    const auto written =
        LevelsFile::read("<levels\n count = '1'><level\r\n\tname='num=&quot;3&quot;' num = '7'></level></levels>");
    ASSERT_TRUE(written) << "others write XML otherwise";
    EXPECT_TRUE(written->has(7));
    EXPECT_EQ(written->count(), "1");
    EXPECT_FALSE(LevelsFile::read("<levels></levels>"));
    for (const size_t length : {file.size() - 9, file.rfind("<level "), file.rfind("<row")})
        EXPECT_FALSE(LevelsFile::read(file.substr(0, length))) << length;
}

TEST(Levels, CommentsDontCountAndRowsMayStandAlone) {
    std::string redrawn = plainLevel(1, 10);
    redrawn.replace(redrawn.find("4,4,4"), 5, "\r\n\t4,4,4 <!-- </level> -->\n");
    std::vector<std::string> problems;
    const auto level =
        LevelsFile::read(fileOf("<!-- " + plainLevel(1, 20) + " -->" + redrawn))->getLevelByNum(1, problems);
    ASSERT_TRUE(level);
    EXPECT_EQ(level->moves, 10);
    EXPECT_EQ(level->tileMatrix, (std::vector<std::vector<int>>{{4, 4, 4}}));
}
