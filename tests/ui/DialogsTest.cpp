// Dialogs that open, lie on each other and close at any moment, and how they look in every language.

#include "Game.hpp"

#include "app/Application.hpp"
#include "base/Random.hpp"
#include "framework/TextFieldWithShadow.hpp"
#include "framework/TextUtil.hpp"
#include "menu/MainMenu.hpp"
#include "platform/display/TextField.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "ui/DialogArt.hpp"
#include "ui/DialogBackCreator.hpp"
#include "ui/InfoDialogs.hpp"
#include "ui/PopUpDialog.hpp"
#include "ui/ScrollContainer.hpp"

struct DialogsTest : GameTest {
    void SetUp() override {
        startAndAccept();
        play("run 0.5");
    }
    Screen& screen() { return *app().screens().currentScreen(); }
    int open() { return int(screen().dialogs().size()); }
    Dialog* add() { return screen().addDialog(make<InfoSimpleDialog>("Hello")); }
};

TEST_F(DialogsTest, TheBackKeyClosesTheNewest) {
    Link<Dialog> first = add(), second = add();
    EXPECT_EQ(Dialog::currentDialog(), second.get());
    play("run 0.6");
    EXPECT_TRUE(second->isDialogFinishedAppearing());
    play("key back");
    play("run 0.55");
    EXPECT_TRUE(second) << "still on its way out";
    play("run 0.1");
    EXPECT_FALSE(second);
    EXPECT_EQ(Dialog::currentDialog(), first.get());
    play("key back");
    play("run 0.7");
    EXPECT_EQ(open(), 0);
    EXPECT_TRUE(Dialog::openedDialogs.empty());
}

// It does what the cross does, and nothing where there is none; what lies below stays as it is.
TEST_F(DialogsTest, TheBackKeyReachesNothingBelowADialog) {
    const std::pair<const char*, bool> cases[] = {
        {"RateUsDialog", true},
        {"RateUsThanksDialog", true},
        {"ContactSupportDialog", true},
        {"StarterPackDialog 1", true},
        {"SpecialOffersDialog 1", true},
        {"AccountDeletionInfoDialog", true},
        {"PushNotificationsDialog", true},
        {"AccountDeletionConfirmDialog", false},
    };
    for (const auto& [name, hasCross] : cases) {
        SCOPED_TRACE(name);
        const Link<Dialog> below = add();
        play(std::string("gallery ") + name);
        play("run 1");
        EXPECT_EQ(open(), 2);
        for (int i = 0; i < 2; ++i) {
            if (i && hasCross) break;
            play("key back");
            play("run 1");
            EXPECT_TRUE(below);
            EXPECT_EQ(open(), hasCross ? 1 : 2);
        }
        while (open() > 0) screen().onRemoveDialog(screen().dialogs().back().get());
    }
}

// Its time may be over before it has opened.
TEST_F(DialogsTest, AnEndedOfferGoesByItself) {
    for (const auto type : {IAPData::SALE_STARTER, IAPData::SALE_SPECIAL_OFFER, IAPData::SALE_AWESOME}) {
        const IAPData sale{.saleType = type,
                           .product = "fv_newstarter_1",
                           .contents = {{DiamondId, 10}},
                           .priceNew = "$1",
                           .end = TimeUtils::now() - 1000};
        screen().addDialog(ShopDiscountsDialogBase::create(sale));
        play("run 1");
        EXPECT_EQ(open(), 0) << type;
    }
}

TEST_F(DialogsTest, CloseAtAnyMoment) {
    int closed = 0;
    for (const double seconds : {0.0, 0.2, 0.5, 1.0}) {
        Dialog* dialog = add();
        dialog->afterClosedFunction = Action<>(&app(), [&] { ++closed; });
        if (seconds > 0) play("run " + std::to_string(seconds));
        dialog->startDestroy();
        dialog->startDestroy();
        play("run 0.7");
        EXPECT_EQ(open(), 0) << seconds;
    }
    EXPECT_EQ(closed, 4);

    add();
    Link<Dialog> closing = add();
    closing->startDestroy();
    play("run 0.2");
    app().screens().changeScreen(make<MainMenu>());
    EXPECT_TRUE(Dialog::openedDialogs.empty());
    play("until gone blackBack"); // whatever it waits for, the old screen's dialogs must go
    play("run 5");
    EXPECT_FALSE(closing);
    EXPECT_EQ(open(), 0);
    EXPECT_EQ(closed, 4);
}

TEST_F(DialogsTest, FindsItsPlaceInAResizedWindow) {
    const std::pair<std::string, std::function<void()>> cases[] = {
        {"Hello", [&] { add(); }}, // slides in
        {"Hello", [&] { PopUpDialog::create("Hello")->disableAutoHide().showPopped(); }},
        {"Spring garden", [&] { play("gallery BuildWelcomeDialog"); }}, // unrolls
    };
    for (const auto& [text, open] : cases) {
        Json places = Json::array();
        for (const double seconds : {0.0, 0.2, 1.0}) { // before it opens, while it comes, and when it stands
            play(seconds > 0 ? "resize 768x1365" : "resize 768x1660");
            open();
            play("run " + std::to_string(seconds));
            play("resize 768x1660");
            play("run 1");
            places.push_back(play("tree " + text)["objects"][0]["bounds"]);
            screen().onRemoveDialog(screen().dialogs().back().get());
        }
        EXPECT_EQ(places[0], places[1]) << text;
        EXPECT_EQ(places[0], places[2]) << text;
    }
}

TEST_F(DialogsTest, GoesAlsoWhenWhatFollowsItFails) {
    add()->afterClosedFunction = Action<>(&app(), [] { throw std::runtime_error("nothing to follow"); });
    screen().dialogs().back()->startDestroy();
    play("run 0.7");
    EXPECT_EQ(open(), 0);
    EXPECT_EQ(play("errors")["errors"].size(), 1);
}

TEST_F(DialogsTest, OneWithoutItsArtLetsTheNextOneCome) {
    class Illustrated : public Dialog {
        void onMake() override {
            Dialog::onMake();
            _art = make<DialogArt>(ResourceLoadLibrary{"assets/{0}x/nowhere", {}, {}},
                                   Action<>(this, [] { FAIL() << "there is nothing to show"; }),
                                   Action<>::of<&Illustrated::onRemove>(this));
        }
        void onDestroy() override {
            _art.reset();
            Dialog::onDestroy();
        }
        Owned<DialogArt> _art;
    };
    screen().addDialog(make<Illustrated>());
    screen().addDialogQueue(Action<bool>(&app(), [this] { return add(); }));
    EXPECT_FALSE(game->answer("tapon play")["ok"]) << "it may still come";
    play("run 1");
    EXPECT_EQ(open(), 1);
    EXPECT_TRUE(screen().isHaveDialogByClass<InfoSimpleDialog>());
    play("tapon ok");
    EXPECT_EQ(play("errors")["errors"].size(), 1);
}

TEST_F(DialogsTest, ATapBesideAQuestionMeansNo) {
    screen().addDialog(make<AndroidExitDialog>());
    play("run 0.6");
    play("tap 100 1300");
    play("run 0.7");
    EXPECT_EQ(open(), 0);
    EXPECT_FALSE(game->isOver());
    screen().addDialog(make<AndroidExitDialog>());
    play("run 0.6");
    play("tapon yes");
    play("run 0.1");
    EXPECT_TRUE(game->isOver());
}

TEST_F(DialogsTest, PopUpsComeAndGoWithoutCounting) {
    PopUpDialog::create("Saved")->setTimes(0.5, 2).showSlided();
    EXPECT_TRUE(Dialog::openedDialogs.empty());
    play("run 2.4");
    EXPECT_EQ(open(), 1);
    play("run 0.7");
    EXPECT_EQ(open(), 0);

    int closed = 0;
    PopUpDialog::create("Saved")->createTapToContinue().afterClosed(Action<>(&app(), [&] { ++closed; })).showPopped();
    play("run 20");
    EXPECT_EQ(open(), 1);
    play("tap 300 300");
    play("run 0.7");
    EXPECT_EQ(open(), 0);
    EXPECT_EQ(closed, 1);
}

TEST_F(DialogsTest, BorderPiecesFillTheirEdge) {
    // Design units: the length of the edge, and its pieces.
    const std::pair<double, std::vector<double>> cases[] = {
        {125, {}}, {130, {130}}, {408, {126, 156, 126}}, {544, {126, 166, 126, 126}}, {545, {126, 126, 41, 126, 126}}};
    for (const auto& [length, pieces] : cases) {
        std::vector<double> lengths = DialogBackCreator::tileLengths(adaptSize(length), adaptSize(126));
        for (double& l : lengths) l = DeviceAdapt::deAdaptSize(l);
        EXPECT_EQ(lengths, pieces) << length;
    }
}

namespace {

struct Seen {
    Rect place;
    std::string text;
    bool mayOverlap;           // buttons, and turned texts, whose places are larger than they
    const DisplayObject* list; // that scrolls it
};

void collect(DisplayObject& o, std::vector<Seen>& seen, const DisplayObject* list = nullptr) {
    if (!o.isVisible() || o.alpha() == 0) return;
    if (dynamic_cast<ScrollContainer*>(&o)) list = &o;
    if (auto* shaded = dynamic_cast<TextFieldWithShadow*>(&o)) return collect(*shaded->frontTextField, seen, list);
    if (auto* text = dynamic_cast<TextField*>(&o)) {
        EXPECT_TRUE(TextUtil::hasGlyphs(text->text(), text->format().font)) << text->text();
        const Matrix place = text->matrixTo(nullptr);
        const Rect letters = place.bounds(text->textBounds());
        if (!letters.isEmpty()) seen.push_back({letters, text->text(), place.b != 0, list});
    } else if (o.kind() == "button") {
        seen.push_back({o.bounds(nullptr), "a button", true, list});
    }
    if (auto* container = dynamic_cast<Container*>(&o))
        for (int i = 0; i < container->numChildren(); ++i) collect(*container->childAt(i), seen, list);
}

constexpr std::pair<int, int> SIZES[] = {{768, 1365}, {1080, 2340}, {1536, 2048}};

// Nothing is cut by the screen's edges, and no text lies on another.
void expectToFit(Dialog& dialog, int width, int height, std::string where) {
    where += " " + std::to_string(width) + "x" + std::to_string(height);
    std::vector<Seen> seen;
    collect(*dialog.content(), seen);
    EXPECT_FALSE(seen.empty()) << where;
    for (size_t i = 0; i < seen.size(); ++i) {
        const Rect& r = seen[i].place;
        EXPECT_TRUE(r.x >= 0 && r.right() <= width && (seen[i].list || (r.y >= 0 && r.bottom() <= height)))
            << where << ": " << seen[i].text << " at " << r.x << " " << r.y << " " << r.right();
        for (size_t j = 0; j < i; ++j) {
            if (seen[i].mayOverlap || seen[j].mayOverlap || seen[i].list != seen[j].list) continue;
            EXPECT_TRUE(r.intersected(seen[j].place).isEmpty())
                << where << ": " << seen[i].text << " on " << seen[j].text;
        }
    }
}

} // namespace

TEST_F(DialogsTest, PolicyQuestionFitsTheScreenInItsLanguages) {
    for (const auto& [width, height] : SIZES)
        for (const char* language : {"en", "nl", "de", "fr", "es", "pt", "it"}) {
            stop();
            std::filesystem::remove_all(launch.data);
            launch.width = width, launch.height = height, launch.language = language;
            start();
            play("service dialogs null");
            play("until screen MainMenu");
            play("run 1");
            ASSERT_EQ(open(), 1);
            expectToFit(*screen().dialogs()[0], width, height, language);
        }
}

TEST_F(DialogsTest, AllFitTheScreenInAllLanguages) {
    const std::vector<std::string> names = play("gallery")["names"];
    for (const auto& [width, height] : SIZES) {
        launch.width = width, launch.height = height;
        startAndAccept();
        play(R"(service store {"price": "₪ #"})"); // in letters that no text of the game has
        Ways::toMap();                             // some take its art
        play("until screen LevelPack");
        for (int language = 0; language < 11; ++language) {
            app().data().setCurrLangNum(language);
            for (const std::string& name : names) {
                if (name.starts_with("Character")) continue; // letters over their own copies
                play("gallery " + name);
                play("run 1.5");
                ASSERT_GT(open(), 0) << name;
                expectToFit(*screen().dialogs().back(), width, height, name + " " + std::to_string(language));
                while (open()) screen().onRemoveDialog(screen().dialogs().back().get());
            }
        }
    }
}

// Whatever a child does to the screen, the game goes on and nothing stays behind.
TEST_F(DialogsTest, TenThousandTapsAndBackKeysDoNoHarm) {
    const std::vector<std::string> names = play("gallery")["names"];
    Random random(11);
    const auto settle = [&] {
        play("run 12");                                  // pop-ups and shows end by themselves
        if (screen().name() != ScreenNames::MAIN_MENU) { // some taps lead into a level
            Ways::toMenu();
            play("until screen MainMenu");
            play("run 1");
        }
        while (open()) {
            screen().dialogs().back()->startDestroy();
            play("run 0.7");
        }
        return Object::count;
    };
    int before = 0;
    for (int i = 0; i < 10000; ++i) {
        if (i % 1000 == 0) { // a new game now and then: "yes" may have ended it
            const bool isMenu = !game->isOver() && this->GameTest::screen() == "MainMenu"; // other screens hold more
            const int objects = isMenu ? settle() : 0;
            if (i == 1000) before = objects;
            if (before && objects) {
                EXPECT_LE(objects, before + 50) << i;
            }
        }
        if (game->isOver()) {
            startAndAccept();
            before = 0;
        }
        while (!app().screens().currentScreen()) play("run 0.1"); // behind the curtain
        if (open() < 3 && random.unit() < 0.3) game->answer("gallery " + names[random.below(int(names.size()))]);
        if (random.unit() < 0.1)
            play("key back");
        else
            play("tap " + std::to_string(random.below(768)) + " " + std::to_string(random.below(1365)));
        if (random.unit() < 0.3) play("run 0.4");
    }
}
