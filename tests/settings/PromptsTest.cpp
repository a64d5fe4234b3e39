// What the game asks of the player now and then: a rating, notifications, an update.

#include "cloud/CloudTest.hpp"

#include "app/Config.hpp"
#include "screens/Ways.hpp"

struct PromptsTest : CloudTest {
    std::string dialog() { // the newest
        const Json open = play("state")["dialogs"];
        return open.empty() ? "" : open.back().get<std::string>();
    }
    // What greets the player on the map.
    std::string arrive(int doneLevel, bool isAfterWin = true) {
        app().data().maxDoneLevel = doneLevel;
        app().data().lastSmartDailyBonusDate = TimeUtils::now();
        Ways::toMap({.isAfterComplete = isAfterWin});
        play("until screen LevelPack");
        play("run 2");
        return dialog();
    }
    void press(const std::string& button) {
        play("tapon " + button);
        if (!game->isOver()) play("run 1.5");
    }
    void offer(int version, bool isForced) {
        backend.setConfig({{"config_android", {{"version", version}, {"forceupdate", isForced}}}});
        startAndAccept();
        play("run 1.5");
    }
};

TEST_F(PromptsTest, ARatingIsAskedForEveryTwentyLevels) {
    EXPECT_EQ(arrive(25), "") << "nobody could rate";
    play("service rater {}");
    EXPECT_EQ(arrive(24), "");
    EXPECT_EQ(arrive(25, false), "");
    EXPECT_EQ(arrive(25), "RateUsDialog");
    press("close");
    EXPECT_EQ(arrive(44), "");
    play("time +900");
    EXPECT_EQ(arrive(45), "RateUsDialog");
    press("RateUs_Btn2");
    EXPECT_EQ(dialog(), "RateUsThanksDialog");

    play("time +900");
    EXPECT_EQ(arrive(65), "RateUsDialog");
    press("RateUs_Btn3");
    EXPECT_EQ(play("alerts")["alerts"][0]["buttons"], Json({"Rate now", "Later", "No, thanks"}));
    startAndAccept(); // left without an answer
    play("service rater {}");
    EXPECT_EQ(arrive(84), "");
    EXPECT_EQ(arrive(85), "RateUsDialog");
    press("RateUs_Btn3");
    play("answer 1");
    play("run 1");
    EXPECT_EQ(dialog(), "RateUsThanksDialog");
    play("time +900");
    EXPECT_EQ(arrive(105), "RateUsDialog");
    press("RateUs_Btn1");
    EXPECT_EQ(dialog(), "RateUsLowRateDialog");
    EXPECT_EQ(arrive(300), "") << "for good";
}

TEST_F(PromptsTest, NotificationsAreAskedForEveryFiveDays) {
    EXPECT_EQ(arrive(7), "") << "there are none";
    play(R"(service notifications {"permission": "undecided", "ask": "denied"})");
    EXPECT_EQ(arrive(6), "");
    EXPECT_EQ(arrive(7), "PushNotificationsDialog");
    press("close");
    play("time +431000");
    EXPECT_EQ(arrive(7), "");
    play("time +1000");
    EXPECT_EQ(arrive(7), "PushNotificationsDialog");
    press("receve_notifications");
    EXPECT_EQ(dialog(), "");
    play(R"(service notifications {"permission": "undecided", "ask": "granted"})");
    play("time +432000");
    EXPECT_EQ(arrive(7), "PushNotificationsDialog") << "it was refused";
    press("receve_notifications");
    play("time +432000");
    EXPECT_EQ(arrive(7), "");
}

TEST_F(PromptsTest, AnUpdateIsOfferedAsSoonAsThePolicyIsAccepted) {
    backend.setConfig({{"config_android", {{"version", 292}}}});
    stop();
    launch.data = folder / "new";
    start();
    play("until screen MainMenu");
    play("run 1.5");
    EXPECT_EQ(dialog(), "");
    play("answer 0");
    play("run 1.5");
    EXPECT_EQ(dialog(), "UpdatesDialog");
}

TEST_F(PromptsTest, AnUpdateIsOfferedOnceUnlessTheGameNeedsIt) {
    offer(291, true);
    EXPECT_EQ(dialog(), "");
    for (const int version : {292, 293}) {
        offer(version, false);
        EXPECT_EQ(dialog(), "UpdatesDialog");
        press("close");
        offer(version, false);
        EXPECT_EQ(dialog(), "");
    }

    offer(294, true);
    press("close"); // there is no page to get it from
    EXPECT_EQ(dialog(), "");

    Config::CONFIG.googleid = "garden";
    backend.setConfig({{"config_android", {{"version", 295}, {"forceupdate", true}}}});
    play("background 600");
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(arrive(5), "UpdatesDialog");
        EXPECT_FALSE(game->answer("tapon close")["ok"]);
        play("key back");
        play("run 1");
        EXPECT_EQ(dialog(), "UpdatesDialog");
        play("calls");
        press("update");
        EXPECT_NE(play("calls").dump().find("market://details?id=garden"), std::string::npos);
    }
    play(R"(service browser {"opens": false})");
    press("update");
    press("close");
    EXPECT_EQ(arrive(5), "");
}
