// Screens, their dialogs, and what is missing when they load.

#include "Game.hpp"

#include "app/Application.hpp"
#include "menu/MainMenu.hpp"
#include "menu/Story.hpp"
#include "play/GameModes.hpp"
#include "player/AppData.hpp"
#include "screens/GameBlocker.hpp"
#include "screens/Gate.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "store/PurchaseManager.hpp"
#include "ui/InfoDialogs.hpp"
#include "ui/PopUpDialog.hpp"

struct ScreensTest : GameTest {
    ScreenManager& screens() { return app().screens(); }
    // Plays from a folder that has everything but one file.
    void lose(const std::string& lost) {
        const auto to = folder / "game";
        for (const char* part : {"assets", "assets_android_only"}) {
            const auto from = std::filesystem::canonical(launch.install / part);
            for (auto& entry : std::filesystem::recursive_directory_iterator(from)) {
                const auto path = part / entry.path().lexically_relative(from);
                if (entry.is_directory())
                    std::filesystem::create_directories(to / path);
                else if (path != lost)
                    std::filesystem::create_symlink(entry.path(), to / path);
            }
        }
        launch.install = to;
    }
};

TEST_F(ScreensTest, RequestsAreRefusedWhileTheGateCoversAndTakenWhileItOpens) {
    startAndAccept();
    EXPECT_TRUE(screens().changeScreen(make<Story>(Ways::StoryExit::menu)));
    Screen* menu = screens().currentScreen();
    EXPECT_FALSE(screens().changeScreen(make<MainMenu>()));
    EXPECT_EQ(screens().currentScreen(), menu) << "a refused request touches nothing";
    game->until(
        "the story", [&] { return screen() == "Story"; }, 10);
    ASSERT_TRUE(screens().gate()) << "still opening";
    EXPECT_TRUE(screens().changeScreen(make<MainMenu>()));
    play("until screen MainMenu");
}

TEST_F(ScreensTest, ATipHoldsNobodyUp) {
    startAndAccept();
    app().data().maxDoneLevel = 5;
    screens().changeScreen(make<MainMenu>());
    play("run 0.8"); // it covers, and all that was to be loaded is there
    ASSERT_TRUE(screens().gate());
    EXPECT_TRUE(screens().gate()->isGateResumed());
}

TEST_F(ScreensTest, EachWhoWaitsEndsOnlyTheirOwnBlock) {
    startAndAccept();
    auto& blocker = app().get<GameBlocker>();
    auto store = blocker.createBlock(), server = blocker.createBlock(false);
    const auto isBlocked = [&] { return play("state")["blocked"].get<bool>(); };
    store.reset();
    EXPECT_TRUE(isBlocked());
    play("run 10");
    EXPECT_TRUE(isBlocked()) << "it waits for as long as it takes";
    store = blocker.createBlock(true, 3);
    server.reset();
    EXPECT_TRUE(isBlocked());
    play("run 3.1");
    EXPECT_FALSE(isBlocked());
    server = blocker.createBlock();
    store.reset();
    EXPECT_TRUE(isBlocked()) << "a block that is over ends nobody else's";
    server.reset();
    EXPECT_FALSE(isBlocked());
}

TEST_F(ScreensTest, QueuedDialogsComeOneByOne) {
    startAndAccept();
    Screen& menu = *screens().currentScreen();
    std::string shown;
    const auto show = [&](char name, bool opens) {
        return Action<bool>(&menu, [&, name, opens] {
            shown += name;
            if (opens) menu.addDialog(make<InfoSimpleDialog>(std::string(1, name)));
            return opens;
        });
    };
    const auto first = show('a', true);
    for (auto& action : {first, first, show('b', false), show('c', true)}) menu.addDialogQueue(action);
    EXPECT_EQ(shown, "");
    menu.startShowDialogsFromQueue();
    menu.startShowDialogsFromQueue();
    EXPECT_EQ(shown, "a");
    menu.onRemoveDialog(menu.dialogs()[0].get());
    EXPECT_EQ(shown, "abc");
    screens().changeScreen(make<MainMenu>());
    menu.addDialogQueue(show('d', true));
    EXPECT_TRUE(menu.removeDialogByClass<InfoSimpleDialog>());
    EXPECT_EQ(shown, "abc") << "nothing is queued on a screen that goes";
}

TEST_F(ScreensTest, MissingScreenLeadsBackToTheMenu) {
    lose("assets/story/story.json");
    startAndAccept();
    play("tapon play");
    play("run 3");
    EXPECT_EQ(screen(), "MainMenu");
    const Json errors = play("errors")["errors"];
    ASSERT_EQ(errors.size(), 1);
    EXPECT_NE(errors[0].get<std::string>().find("story.json"), std::string::npos) << errors;
    play("tapon play");
    play("until screen LevelPack"); // and on without the story
}

TEST_F(ScreensTest, ScreenThatFailsToBuildLeadsBackToTheMenu) {
    struct Broken : Screen {
        Broken() : Screen("broken") {}
        void add() override {
            Screen::add();
            throw std::runtime_error("no such picture");
        }
    };
    startAndAccept();
    screens().changeScreen(make<Broken>());
    play("run 5");
    EXPECT_EQ(screen(), "MainMenu");
    EXPECT_FALSE(screens().isChangingProcess());
    EXPECT_EQ(play("errors")["errors"].size(), 1);
}

TEST_F(ScreensTest, AnErrorAtTheVeryEndDoesNoHarm) {
    struct Clumsy : Screen {
        Clumsy() : Screen("clumsy") {}
        void onDestroy() override {
            Screen::onDestroy();
            throw std::runtime_error("can't let go");
        }
    };
    launch.backend = "http://127.0.0.1:9/"; // reports would go there
    startAndAccept();
    play("errors"); // nobody answers
    screens().changeScreen(make<Clumsy>());
    play("run 3");
    play("errors");
    stop();
}

TEST_F(ScreensTest, MissingStartEndsWithTheName) {
    lose("assets/ui_lib.json");
    start();
    EXPECT_FALSE(game->answer("until screen MainMenu")["ok"]);
    EXPECT_TRUE(game->isOver());
    EXPECT_NE(game->main().problem().find("ui_lib.json"), std::string::npos);
    game.reset();
}

TEST_F(ScreensTest, BrokenStartEndsWithTheName) {
    for (const char* broken :
         {"assets/localization.xml", "assets/fonts/gate.fnt", "assets/levels.xml", "settings.json"}) {
        launch.install = GAME_FOLDER;
        std::filesystem::remove_all(folder / "game");
        lose(broken);
        std::ofstream(launch.install / broken) << "<levels><level ";
        std::string problem;
        try {
            start();
            game->answer("until screen MainMenu");
            problem = game->main().problem();
        } catch (const std::exception& error) {
            problem = error.what();
        }
        EXPECT_NE(problem.find(std::filesystem::path(broken).filename()), std::string::npos)
            << broken << ": " << problem;
        game.reset();
    }
}

TEST_F(ScreensTest, FailedPurchaseIsToldOnTheNextScreen) {
    startAndAccept();
    int failures = 0;
    app().get<PurchaseManager>().safePurchaseFailedEvent.addListener(game.get(), [&] { ++failures; });
    screens().changeScreen(make<Story>(Ways::StoryExit::menu));
    game->until(
        "nothing", [&] { return !screens().currentScreen(); }, 5);
    app().get<PurchaseManager>().itemPurchaseCancelled("fv_goldenbasket");
    EXPECT_EQ(failures, 1);
    play("until dialog OKInfoDialog");
    app().get<PurchaseManager>().itemPurchaseFailed("fv_pack1");
    EXPECT_EQ(play("state")["dialogs"].size(), 1) << "one message is enough";
}

TEST_F(ScreensTest, PurchaseThatFailsUnderTheClosingGateIsToldBehindIt) {
    startAndAccept();
    screens().changeScreen(make<Story>(Ways::StoryExit::menu));
    play("run 0.1");
    ASSERT_TRUE(screens().currentScreen()) << "the old screen still stands";
    app().get<PurchaseManager>().itemPurchaseCancelled("fv_pack1");
    play("until screen Story");
    play("until dialog OKInfoDialog");
}

TEST_F(ScreensTest, LevelPausesUnderAPopUp) {
    startAndAccept();
    Ways::toLevel(GameModes::onMap(28));
    play("until screen LevelScreen");
    PopUpDialog::create("Not enough")->showSlided();
    play("key back");
    play("until dialog PauseDialog 1");
}

TEST_F(ScreensTest, GateCoversAScreenThatGrows) {
    startAndAccept();
    screens().changeScreen(make<Story>(Ways::StoryExit::menu));
    play("run 0.2");
    play("resize 768x1660");
    Container& gate = *screens().gate()->content();
    double reach = 0;
    for (int i = 0; i < gate.numChildren(); ++i)
        if (gate.childAt(i)->isTouchable()) reach = std::max(reach, gate.childAt(i)->bounds(nullptr).bottom());
    EXPECT_GE(reach, 1660);
}

TEST_F(ScreensTest, GateHasATipOnlyWhereLoadingTakesLong) {
    startAndAccept();
    app().data().maxDoneLevel = 20;
    for (const bool isQuick : {false, true}) {
        const auto gate = make<Gate>();
        play("run 1");
        const int parts = gate->content()->numChildren();
        if (isQuick) gate->resume();
        play("run 2");
        EXPECT_EQ(gate->content()->numChildren(), isQuick ? parts : parts + 1);
    }
}

TEST_F(ScreensTest, GateShowsWhatThePlayerKnows) {
    const std::tuple<int, std::string, std::string> cases[] = {{3, "gateTips7Mc", "gateTips2Mc"},
                                                               {5, "gateTips11Mc", "gateTips5Mc"},
                                                               {11, "gateTips13Mc", "gateTips14Mc"},
                                                               {12, "gateTips19Mc", "gateTips16Mc"},
                                                               {13, "gateTips16Mc", ""}};
    EXPECT_EQ(getMovieStrByMaxDoneLevel(2), "");
    for (const auto& [level, known, unknown] : cases) {
        std::map<std::string, int> tips;
        for (int i = 0; i < 2000; ++i) ++tips[getMovieStrByMaxDoneLevel(level)];
        EXPECT_GT(tips[known], 0) << level;
        EXPECT_EQ(tips.count(unknown), 0) << level;
    }
}
