// What the player is asked before anything is known of them, and who hears the answer.

#include "Game.hpp"
#include "backend/Backend.hpp"

#include "app/Application.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "services/AdManager.hpp"
#include "services/PrivacyManager.hpp"
#include "services/RIZizuzuRever.hpp"

namespace {

struct PrivacyTest : GameTest {
    PrivacyTest() { launch.backend = backend.url; }
    std::string question() { // its title; empty: none
        const Json alerts = play("alerts")["alerts"];
        return alerts.empty() ? "" : alerts[0]["title"];
    }
    // Answers that have reached the makers since the last call.
    std::vector<bool> sent() {
        std::vector<bool> answers;
        const auto rows = backend.rows("Consent");
        for (; _heard < rows.size(); ++_heard) answers.push_back(rows[_heard]["accepted"]);
        return answers;
    }
    // What the provider of advertisements was told, in order.
    std::string told() {
        app().get<AdManager>().isRewardedAdAvailable();
        std::string all;
        const Json calls = play("calls")["calls"];
        for (const Json& call : calls)
            if (call["service"] == "ads" && call["call"] != "banner" && call["call"] != "show banner")
                all += call["call"].get<std::string>() +
                       (call.contains("personalised") ? call["personalised"] ? " yes " : " no " : " ");
        return all;
    }
    Backend backend;

private:
    size_t _heard = 0;
};

TEST_F(PrivacyTest, InsideTheRegionThePlayerChoosesAndNoAnswerIsNo) {
    backend.setGDPR(true);
    for (const bool isDrawn : {false, true}) { // by the game, or by the system
        SCOPED_TRACE(isDrawn);
        stop();
        std::filesystem::remove_all(launch.data);
        start();
        if (isDrawn) play("service dialogs null");
        play("service ads {}");
        play("until screen MainMenu");
        EXPECT_EQ(question(), "Important");
        EXPECT_EQ(told(), "consent no start ") << "also as long as the region isn't known";
        play("answer 0");
        play("run 1");
        EXPECT_EQ(question(), "Personalized Ads");
        play("answer 0"); // reads the policy
        play("run 1");
        EXPECT_EQ(question(), "Personalized Ads");
        EXPECT_FALSE(saved("ovdata_florimvostrel").value("personalizedAdsConsent", Json()).is_boolean());
        play(isDrawn ? "tapon Show personalized ads" : "answer 2");
        play("run 1");
        EXPECT_EQ(question(), "");
        EXPECT_EQ(told(), "consent yes ");
        EXPECT_EQ(sent(), (std::vector{false, true}));
        EXPECT_EQ(backend.rows("Player").back()["GDPR"], true);
    }
    start();
    EXPECT_EQ(question(), "");
    play("service ads {}");
    EXPECT_EQ(told(), "consent yes start ");
    play("until screen MainMenu");
    app().get<PrivacyManager>().showPrivacyOptionsToUser();
    EXPECT_EQ(question(), "Privacy Settings");
    play("answer 1"); // changes it
    EXPECT_EQ(question(), "Personalized Ads");
    play("answer 1");
    EXPECT_EQ(told(), "consent no ");
}

TEST_F(PrivacyTest, OutsideNobodyIsAsked) {
    startAndAccept();
    play("run 1");
    EXPECT_EQ(question(), "");
    EXPECT_TRUE(sent().empty());
    play("service ads {}");
    EXPECT_EQ(told(), "start ");
    app().get<PrivacyManager>().showPrivacyOptionsToUser(); // there is nothing to choose
    EXPECT_EQ(question(), "");
}

TEST_F(PrivacyTest, NewsOfThePolicyWaitForTheMap) {
    startAndAccept();
    const int accepted = app().get<RIZizuzuRever>().saved().ppAcceptedDate;
    EXPECT_EQ(accepted, 20260401);
    play("level 20");
    for (const int date : {accepted, accepted + 1}) {
        SCOPED_TRACE(date);
        backend.setConfig({{"config_android", {{"ppDate", date}}}});
        play("background 400");
        play("run 1");
        EXPECT_EQ(question(), "");
        Ways::toMap();
        play("until screen LevelPack");
        play("run 3");
        EXPECT_EQ(question(), date == accepted ? "" : "Important");
    }
    play("answer 1");
    play("background 1");
    play("run 1");
    EXPECT_EQ(question(), "");
}

TEST_F(PrivacyTest, WhoHasAcceptedInAnOlderVersionIsNotAskedAgain) {
    std::filesystem::create_directories(launch.data);
    std::ofstream(launch.data / "ovdata_florimvostrel.json")
        << R"({"pptosAccepted": true, "ppAcceptedDate": 20250101})";
    start();
    play("until screen MainMenu");
    EXPECT_EQ(question(), "");
    EXPECT_EQ(saved("ovdata_florimvostrel")["ppAcceptedDate"], 20250101);
}

TEST_F(PrivacyTest, SpeaksTheLanguageOfTheDevice) {
    for (const auto& [tag, title] : {std::pair("pt-BR", "Importante"), {"sv", "Important"}, {"de", "Wichtig"}}) {
        stop();
        std::filesystem::remove_all(launch.data);
        launch.language = tag;
        start();
        play("until screen MainMenu");
        EXPECT_EQ(question(), title) << tag;
    }
}

} // namespace
