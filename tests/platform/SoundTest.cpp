/*
 * Plays effects and music through Sound, running each test once with SDL's dummy driver and once
 * without a device. Time passes by calls of step(), not by the real clock, so both runs can
 * measure a sound's length in steps and compare it. End events, the list of played sounds and the
 * fixture's error text show what happened.
 */
#include "platform/sound/Sound.hpp"
#include "Fixture.hpp"
#include "platform/time/Clock.hpp"

#include <SDL.h>
#include <fstream>

namespace {

const std::filesystem::path ART = PROJECT_ROOT "/art/sound";

// With a device (one that nobody hears) and without.
struct SoundTest : PlatformTest, testing::WithParamInterface<bool> {
    // The hint has to be set before Sound is made, as SDL reads it when audio is opened.
    SoundTest() {
        SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
        sound = make<Sound>(Sound::Options{ART / "effects", ART / "music", !GetParam()});
    }
    // The flag comes by reference because a listener sets it during a step. A sound that doesn't
    // end stops the count at 1000 instead of hanging the test.
    int stepsUntil(const bool& isOver) {
        int steps = 0;
        while (!isOver && steps < 1000) sound->step(), ++steps;
        return steps;
    }
    Owned<Sound> sound;
    Owned<Someone> me = make<Someone>();
};
INSTANTIATE_TEST_SUITE_P(Device, SoundTest, testing::Bool(),
                         [](auto& info) { return info.param ? "With" : "Without"; });

TEST_P(SoundTest, EffectsEndInGameTime) {
    bool isOver = false;
    auto channel = sound->play("FailS", 0.5);
    ASSERT_TRUE(channel);
    channel->endEvent.addListener(me.get(), [&] { isOver = true; });
    const int whole = stepsUntil(isOver);
    EXPECT_GT(whole, 20);
    EXPECT_LT(whole, 300);
    // The handle empties itself once its sound has ended.
    EXPECT_FALSE(channel);

    isOver = false;
    channel = sound->play("FailS", 1, 0.25); // a quarter of a second into it
    channel->endEvent.addListener(me.get(), [&] { isOver = true; });
    // A quarter of a second is 15 steps of a sixtieth; one step more or less is left to rounding.
    EXPECT_NEAR(stepsUntil(isOver), whole - 15, 1);

    const auto played = sound->takePlayed();
    ASSERT_EQ(played.size(), 2u);
    EXPECT_EQ(played[0].name, "FailS");
    EXPECT_EQ(played[0].volume, 0.5);
    EXPECT_TRUE(sound->takePlayed().empty());
}

TEST_P(SoundTest, CopiesOverlapAndStoppedOnesTellNothing) {
    auto first = sound->play("ClickS"), second = sound->play("ClickS");
    first->endEvent.addListener(me.get(), [] { FAIL(); });
    bool isOver = false;
    second->endEvent.addListener(me.get(), [&] {
        isOver = true;
        sound->play("ClickS");
    });
    sound->step();
    EXPECT_NEAR(first->position(), STEP, 1e-9);
    // A stopped sound sends no end event, or the FAIL above would run.
    first->destroy();
    stepsUntil(isOver);
    EXPECT_TRUE(isOver);

    int count = 0;
    while (sound->play("FailS") && count < 100) ++count;
    EXPECT_LT(count, 100) << "the mixer has an end";
    // The first test holds FailS below 300 steps, so by now the channels are free again.
    for (int i = 0; i < 300; ++i) sound->step();
    EXPECT_TRUE(sound->play("FailS"));
}

TEST_P(SoundTest, MissingSoundsAreSilent) {
    EXPECT_FALSE(sound->play("NoSuchS"));
    EXPECT_FALSE(sound->play("NoSuchS"));
    EXPECT_NE(errors.find("NoSuchS.ogg"), std::string::npos);
    EXPECT_EQ(std::count(errors.begin(), errors.end(), '\n'), 1) << "told once";
    // A file that exists but holds no sound fails like a missing one: no channel, and its name in
    // the errors.
    std::ofstream(folder / "Broken.ogg") << "no sound";
    EXPECT_FALSE(make<Sound>(Sound::Options{folder, folder, !GetParam()})->play("Broken"));
    EXPECT_NE(errors.find("Broken.ogg"), std::string::npos) << errors;

    errors.clear();
    sound->playMusic("NoSuchS");
    EXPECT_NE(errors.find("NoSuchS.ogg"), std::string::npos);
    EXPECT_EQ(sound->music(), "");
}

TEST_P(SoundTest, PlaysOnePieceOfMusic) {
    // Without the reset the new Sound would be made while the old one still held the device.
    sound.reset(); // any ogg file is music enough
    sound = make<Sound>(Sound::Options{ART / "effects", ART / "effects", !GetParam()});
    sound->playMusic("FailS");
    sound->setMusicVolume(0.3);
    sound->playMusic("ClickS");
    EXPECT_EQ(sound->music(), "ClickS");
    // The volume outlives a change of piece: it was set during the first and holds for the second.
    EXPECT_EQ(sound->musicVolume(), 0.3);
    sound->playMusic("FailS", 0.5);
    EXPECT_EQ(sound->musicStart(), 0.5);
    if (GetParam()) {
        EXPECT_GT(Mix_GetMusicPosition(nullptr), 0.7);
    }
    sound->stopMusic();
    EXPECT_EQ(sound->music(), "");
    sound->step();
    EXPECT_EQ(errors, "");
}

} // namespace
