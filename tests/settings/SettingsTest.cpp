// The settings, as a player goes through them from the map.

#include "Game.hpp"

#include "app/Application.hpp"
#include "app/Config.hpp"
#include "framework/Language.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/Ways.hpp"

struct SettingsTest : GameTest {
    void SetUp() override {
        startAndAccept();
        app().data().maxDoneLevel = 20;
        openSettings();
    }
    void openSettings() {
        Ways::toMap();
        play("until screen LevelPack");
        play("until rest");
        play("tapon settings");
        play("until rest");
    }
    Json dialogs() { return play("state")["dialogs"]; }
    bool isSeen(const std::string& text) { return !play("tree " + text)["objects"].empty(); }
    bool isRead(const std::string& words) { return play("tree").dump().find(words) != std::string::npos; }
};

TEST_F(SettingsTest, SoundAndMusicStaySwitchedOff) {
    play("tapon icon_sound");
    play("tapon icon_music");
    EXPECT_EQ(play("sounds")["muted"], Json({{"effects", true}, {"music", true}}));
    play("key back");
    play("run 1");
    EXPECT_TRUE(dialogs().empty());

    startAndAccept();
    EXPECT_EQ(play("sounds")["muted"], Json({{"effects", true}, {"music", true}}));
    openSettings();
    play("tapon icon_sound");
    EXPECT_EQ(play("sounds")["muted"], Json({{"effects", false}, {"music", true}}));
}

TEST_F(SettingsTest, SpeaksEachLanguageAtOnce) {
    for (int i = int(std::size(Language::NAMES)) - 1; i >= 0; --i) {
        play("tapon language");
        play("run 0.5");
        play("tapon " + Language::getTextByLanguage("language", i));
        for (const char* text : {"settings", "sound", "music", "language"})
            EXPECT_TRUE(isSeen(Language::getTextByLanguage(text, i))) << text << " in " << Language::NAMES[i];
        play("run 0.5");
        EXPECT_EQ(saved()["currLangNum"], i);
    }
    play("tapon language");
    play("key back");
    play("run 1");
    EXPECT_TRUE(dialogs().empty());
    EXPECT_FALSE(isSeen("Deutsch"));
}

TEST_F(SettingsTest, SupportIsWrittenToAboutOneOfFourThings) {
    Config::CONFIG.support = "help@example.com";
    Config::CONFIG.payments = "https://example.com/orders";
    struct Case {
        const char *topic, *outcome, *letter, *result;
    };
    const Case cases[] = {
        {"contact_support_problem1", "done", "example.com/orders.\\nGoogle Order Number:", "message has been sent."},
        {"contact_support_problem2", "cancelled", "Tell us the number of the level", "Your message was not sent."},
        {"contact_support_problem3", "failed", "add a screenshot", "Your message was not sent."},
        {"contact_support_problem4", "done", "describe your question", "message has been sent."}};
    for (const Case& one : cases) {
        play(std::string(R"(service mail {"outcome": ")") + one.outcome + R"("})");
        play("calls");
        play("tapon contact_support");
        play("run 1");
        play(std::string("tapon ") + one.topic);
        play("run 1");
        const std::string letter = play("calls")["calls"].dump();
        EXPECT_NE(letter.find(one.letter), std::string::npos) << letter;
        EXPECT_NE(letter.find("MaxDoneLevel: 20"), std::string::npos) << letter;
        EXPECT_TRUE(isRead(one.result)) << one.topic;
        play("tapon ok");
        play("run 1");
    }
}

TEST_F(SettingsTest, PrivacyIsReadOrChosen) {
    Config::CONFIG.policy = "https://example.com/policy";
    EXPECT_TRUE(isSeen("Privacy policy"));
    play("calls");
    play("tapon icon_policy");
    EXPECT_NE(play("calls").dump().find("https://example.com/policy"), std::string::npos);

    app().data().PRIVACY_wasCheckedForGDPRRegion = app().data().PRIVACY_isUserInsideGDPRRegion = true;
    play("key back");
    play("run 1");
    play("tapon settings");
    play("run 1");
    EXPECT_TRUE(isSeen("Privacy settings"));
    play("tapon icon_policy");
    play("run 1");
    EXPECT_EQ(play("alerts")["alerts"].size(), 1);
}

TEST_F(SettingsTest, NothingIsOfferedThatThisMachineLacks) {
    launch.data = folder / "somebody else";
    launch.isPhone = false;
    start();
    play("service store null");
    play("until screen MainMenu");
    play("run 2");
    EXPECT_TRUE(play("alerts")["alerts"].empty()) << "there is nothing to accept";
    app().data().maxDoneLevel = 20;
    app().data().lastSmartDailyBonusDate = TimeUtils::now();
    openSettings();
    for (const char* button : {"icon_policy", "contact_support", "contact_support_problem5_mail", "plus"})
        EXPECT_TRUE(play(std::string("tree ") + button)["objects"].empty()) << button;
    EXPECT_TRUE(isSeen("clear_progress"));
    play("key back");
    play("run 1");
    app().data().diamondCount = 0;
    play("gallery BoostersDialog bomb");
    play("run 1");
    play("tapon buy");
    play("run 0.5");
    EXPECT_TRUE(isRead("Not enough diamonds!"));
}
