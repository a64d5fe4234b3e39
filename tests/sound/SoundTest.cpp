// Effects and music as the player hears them.

#include "Game.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "platform/sound/Sound.hpp"
#include "rules/BoardSound.hpp"
#include "screens/AppLayers.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/SoundsIndicators.hpp"

#include <set>

struct SoundTest : GameTest {
    double volume() { return play("sounds")["volume"]; }
};

TEST(BoardSounds, AreThere) {
    for (const auto& [name, variants, coolDown] : BOARD_SOUNDS) {
        for (int variant = 1; variant <= variants; ++variant) {
            std::string file = name;
            if (const auto star = file.find('*'); star != std::string::npos)
                file.replace(star, 1, std::to_string(variant));
            EXPECT_TRUE(std::filesystem::exists(PROJECT_ROOT "/art/sound/effects/" + file + ".ogg")) << file;
        }
    }
}

TEST_F(SoundTest, MelodiesFollowEachOther) {
    startAndAccept();
    play("run 2");
    EXPECT_DOUBLE_EQ(volume(), 0.5);
    app().mus().playLoop("GamePlayS");
    play("run 0.5");
    EXPECT_EQ(play("sounds")["music"], "MenuMelodyS");
    EXPECT_NEAR(volume(), 0.25, 0.01);
    app().mus().playLoop("BuildEventGamePlayS"); // the newest one wins
    play("run 1.5");
    EXPECT_EQ(play("sounds")["music"], "BuildEventGamePlayS");
    EXPECT_NEAR(volume(), 0.25, 0.01);

    app().mus().setMuted(true);
    play("run 1.1");
    EXPECT_EQ(play("sounds")["music"], "");
    app().mus().playLoop("MenuMelodyS");
    EXPECT_EQ(play("sounds")["music"], "");
    app().mus().setMuted(false);
    EXPECT_EQ(play("sounds")["music"], "MenuMelodyS");
}

TEST_F(SoundTest, LevelsBeginTheirTuneWithAnotherSectionEachTime) {
    startAndAccept();
    play("run 2");
    std::set<double> starts;
    for (int level = 0; level < 7; ++level) {
        app().mus().playLoop("GamePlayS");
        play("run 1.1");
        starts.insert(play("sounds")["start"].get<double>());
        app().mus().playLoop("MenuMelodyS");
        play("run 1.1");
        EXPECT_EQ(play("sounds")["start"], 0);
    }
    EXPECT_EQ(starts.size(), 6u) << "never with the almost silent one";
}

TEST_F(SoundTest, EffectsWaitWhileThePlayerIsAway) {
    startAndAccept();
    play("run 3"); // earlier ones have ended
    play("sounds");
    int ended = 0;
    app().snd().soundCompleted.addListener(game.get(), [&] { ++ended; });
    app().snd().playSound("GateBeginS", 0, 0.4);
    play("run 0.2");
    play("background 10");
    EXPECT_EQ(ended, 0);
    const auto played = Main::instance().sound().takePlayed();
    ASSERT_EQ(played.size(), 2u) << "it goes on where it stood";
    EXPECT_EQ(played[1].name, "GateBeginS");
    EXPECT_EQ(played[1].volume, 0.4);
    play("run 5");
    EXPECT_EQ(ended, 1);
}

TEST_F(SoundTest, ButtonsSilenceForGood) {
    startAndAccept();
    play("run 2");
    auto buttons = make<SoundsIndicators>(*app().layers().dialog, Point{500, 400}, Point{900, 400});
    play("sounds");
    for (const char* name : {"icon_sound", "icon_music"}) play(std::string("tapon ") + name);
    play("run 1.1");
    const Json silent = play("sounds");
    EXPECT_EQ(silent["muted"], (Json{{"effects", true}, {"music", true}}));
    EXPECT_TRUE(silent["effects"].empty());
    EXPECT_EQ(silent["music"], "");
    buttons.reset();
    stop();

    startAndAccept();
    play("run 2");
    EXPECT_EQ(play("sounds")["muted"], silent["muted"]);
    buttons = make<SoundsIndicators>(*app().layers().dialog, Point{500, 400}, Point{900, 400});
    play("tapon icon_sound");
    EXPECT_EQ(play("sounds")["effects"], Json{"ClickS"});
    buttons.reset();
}

TEST_F(SoundTest, SilencedRightAfterTheReturnItStaysSilent) {
    startAndAccept();
    play("run 2");
    play("background 10");
    play("run 0.3");
    app().mus().setMuted(true);
    play("run 2");
    EXPECT_TRUE(app().mus().muted());
    EXPECT_EQ(play("sounds")["music"], "");
}

TEST_F(SoundTest, MusicMakesWayForAFanfareAndComesBack) {
    startAndAccept();
    play("run 2");
    app().mus().makeWay(2);
    play("run 1");
    EXPECT_LT(volume(), 0.2);
    play("run 1.1");
    EXPECT_DOUBLE_EQ(volume(), 0.5);

    app().mus().makeWay(2); // and doesn't hold up the next melody
    app().mus().playLoop("GamePlayS");
    app().mus().makeWay(2);
    play("run 2.1");
    const Json next = play("sounds");
    EXPECT_EQ(next["music"], "GamePlayS");
    EXPECT_DOUBLE_EQ(double(next["volume"]), 0.5);
}

TEST_F(SoundTest, TheSameEffectTwiceAtOnceIsHeardOnce) {
    startAndAccept();
    play("run 2");
    play("sounds");
    for (int lock = 0; lock < 4; ++lock) app().snd().playSound("LockBreakingS");
    EXPECT_EQ(play("sounds")["effects"], Json{"LockBreakingS"});
    play("run 0.1");
    app().snd().playSound("LockBreakingS");
    EXPECT_EQ(play("sounds")["effects"], Json{"LockBreakingS"});
}
