// The settings, as a player goes through them from the map.

#include "Game.hpp"

#include "app/Application.hpp"
#include "framework/Language.hpp"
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
