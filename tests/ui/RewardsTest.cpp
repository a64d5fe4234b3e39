// Rewards that open and fly to their counters.

#include "Game.hpp"

#include "app/Application.hpp"
#include "player/BonusesBank.hpp"
#include "screens/AppLayers.hpp"
#include "ui/BonusAnimator.hpp"
#include "ui/DiamondCounter.hpp"
#include "ui/InfoDialogs.hpp"

struct RewardsTest : GameTest {
    void SetUp() override {
        startAndAccept();
        content = make<Container>();
        panel = content->addChild(make<Container>());
        app().layers().dialog->addChild(content);
        animator = make<BonusAnimator>(content, panel);
        animator->EventBonusesEndFly.addListener(&app(), [this] { ++ends; });
    }
    void TearDown() override {
        animator.reset();
        content->destroy();
        content = panel = nullptr;
    }
    void show(std::vector<GiftBoosterData> gifts) {
        animator->onSelectedPanel();
        animator->startBoostersAnimation(BonusAnimator::adaptBonusesPositions(std::move(gifts)));
    }
    int blockers() { return app().layers().diamonds->numChildren(); }

    Ref<Container> content, panel;
    Owned<BonusAnimator> animator;
    int ends = 0;
};

TEST_F(RewardsTest, AShowOfNothingEndsAtOnceAndLetsThePlayerGoOn) {
    animator->onSelectedPanel();
    show({});
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(blockers(), 0);

    show({{"diamond", 0}, {"bomb1", -1}});
    EXPECT_EQ(blockers(), 1);
    play("run 1");
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(blockers(), 0);

    show({{"a reward without a counter", 2}});
    play("run 1.5");
    EXPECT_EQ(ends, 3);
}

TEST_F(RewardsTest, CountersFollowTheBankAsItemsLand) {
    const auto counter = make<DiamondCounter>(Point{}, true);
    const auto shown = [&] { return static_cast<TextField*>(counter->content()->childAt(2))->text(); };
    int landings = 0;
    app().bonusesBank().diamondChanged.addListener(&app(), [&] { ++landings; });
    app().bonusesBank().setDiamondCount(1234);
    EXPECT_EQ(shown(), "1234");
    landings = 0;
    animator->showBoosters();
    animator->showBoosters();
    play("run 0.8");
    show({{"bomb1", 2}, {"diamond", 23}});
    play("run 5");
    EXPECT_EQ(landings, 5);
    EXPECT_EQ(ends, 1);
    animator->hideBoosters();
    play("run 0.8");
    EXPECT_EQ(content->numChildren(), 1) << "openings and counters have gone";
}

TEST_F(RewardsTest, ASecondShowLandsWhatStillFlies) {
    int landings = 0;
    app().bonusesBank().diamondChanged.addListener(&app(), [&] { ++landings; });
    show({{"diamond", 3}});
    play("run 0.9"); // open, and on its way
    EXPECT_EQ(landings, 0);
    show({{"diamond", 2}});
    EXPECT_EQ(landings, 3);
    play("run 5");
    EXPECT_EQ(landings, 5);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(blockers(), 0);
}

TEST_F(RewardsTest, ManyItemsFlyTogether) {
    const std::pair<int, std::vector<int>> cases[] = {
        {0, {}}, {3, {1, 1, 1}}, {19, std::vector<int>(19, 1)}, {20, {5, 5, 5, 5}}, {23, {5, 5, 5, 5, 3}}};
    for (const auto& [count, values] : cases) EXPECT_EQ(BonusAnimator::getParticleCount(count), values) << count;
}

TEST_F(RewardsTest, ManyItemsRingOneScaleAndFlyAboveThePanel) {
    content->addChild(make<Container>(), 0); // a shade …
    content->addChild(make<Container>(), 1); // … and what takes the taps
    show({{"diamond", 19}});
    play("run 1");
    EXPECT_EQ(content->childIndex(panel.get()), 2);
    play("sounds");
    play("run 6");
    Json scale = Json::array();
    for (int step = 1; step <= 8; ++step) scale.push_back("GoalTile" + std::to_string(step) + "S");
    EXPECT_EQ(play("sounds")["effects"], scale);
}

TEST_F(RewardsTest, AnUnknownGiftIsRefused) {
    EXPECT_THROW(make<BatchDialog>(Reward{6, 1}), std::out_of_range);
    EXPECT_TRUE(Dialog::openedDialogs.empty());
}

TEST(GiftTest, OddGiftsAreEmpty) {
    const std::tuple<const char*, std::string, int> cases[] = {{R"({"bonusName": "bomb1", "count": 3})", "bomb1", 3},
                                                               {R"({"bonusName": 5, "count": "3"})", "", -1},
                                                               {"[]", "", -1}};
    for (const auto& [text, name, count] : cases) {
        const GiftBoosterData gift = GiftBoosterData::parseFromObject(nlohmann::json::parse(text));
        EXPECT_EQ(gift.bonusName, name) << text;
        EXPECT_EQ(gift.count, count) << text;
    }
}
