#include "garden/BuildNotices.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/Garden.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/TimerElement.hpp"

namespace {                           // design units
constexpr double MIDDLE = 1425 / 2.0; // of the paper
constexpr double PLATE_TOP = 122, BUTTON_Y = 1324;
constexpr int BUTTON_WIDTH = 480, CAPTION_WIDTH = 400;
constexpr double RABBIT_SCALE = 1.12;
constexpr std::uint32_t DESCRIPTION = 0xc06e41, LEVEL = 0xcf8e47, TIME_LEFT = 0xef5748;
constexpr double VOICE_EVERY = 6; // seconds
constexpr const char *HAPPY = "BuildRabbitHappyS", *TALKING = "BuildRabbitTalkingS";

void say(const char* voice, double volume = SoundManager::PRESENT) {
    app().snd().stopSound(voice);
    app().snd().playSound(voice, 0, volume);
}
} // namespace

void BuildNotice::build() {
    createAnimatedDialog(look().paper);
    createTitle(getText(look().title));
    addText(getText(look().description), {MIDDLE, look().textY},
            {.size = look().textSize, .color = DESCRIPTION, .maxWidth = 1040, .vertical = "center"});
    addParts();
    _rabbit = addPart(ImageUtil::createLoopPlayMovie(look().rabbit, art().library), look().rabbitPlace);
    _rabbit->setScale(RABBIT_SCALE);
    clock().add(_rabbit.get());
    addButton("ok", {MIDDLE, BUTTON_Y},
              BuildButtons::createCaptionButton(art().atlas, ButtonImagesData::GREEN_EVENT, getText(look().button),
                                                BUTTON_WIDTH, CAPTION_WIDTH, Action<>(this, [this] { onButton(); })));
    const auto close = Action<>(this, [this] { onClose(); });
    createCloseButton(close);
    present(close);
}

void BuildNotice::onAllAnimationsEnded() {
    say(HAPPY);
    addDelayedCall(
        VOICE_EVERY, [] { say(HAPPY, SoundManager::AGAIN); }, 0);
}

void BuildNotice::onDestroy() {
    for (const char* voice : {HAPPY, TALKING}) app().snd().stopSound(voice);
    BuildAnimatedDialog::onDestroy();
}

void BuildNotice::addPlate() {
    const auto plate = addPart(ImageUtil::createStaticMovie("bg_time_left_mc1", art().library), {0, PLATE_TOP});
    plate->setX((_dWidth - plate->width()) / 2);
}

BuildWelcomeDialog::BuildWelcomeDialog() = default;
BuildWelcomeDialog::~BuildWelcomeDialog() = default;

const BuildNotice::Look& BuildWelcomeDialog::look() const {
    static constexpr Look LOOK{"bg_paper_beige_mc1",
                               "florim_welcome_title",
                               "florim_welcome_desk",
                               52,
                               300,
                               "rabbit_end",
                               {1040, 932},
                               "txt_play"};
    return LOOK;
}

void BuildWelcomeDialog::build() {
    garden().setEventStart();
    garden().setLastShowWelcomeDialog();
    BuildNotice::build();
    app().mus().playLoop("BuildEventLocationS");
    const Date timeLeft = garden().timeLeftMs();
    if (timeLeft <= 0) return; // it is only being looked at
    _timer->TimerExpiredEvent.addListener(this, [this] { startDestroy(); });
    _timer->StartTimer(timeLeft);
}

void BuildWelcomeDialog::addParts() {
    addPlate();
    _timer = make<TimerElement>(286, 68, TIME_LEFT);
    _timer->setPosition({MIDDLE, PLATE_TOP + 20});
    _panel->addChild(_timer->content());
    addPart(ImageUtil::createStaticMovie("welcom_d_build_mc1", art().library), {});
}

void BuildWelcomeDialog::onButton() {
    app().snd().playSound("ClickS");
    Ways::toGarden();
}

void BuildWelcomeDialog::startDestroy() {
    if (!isClosing()) app().mus().playLoop("MapMelodyS");
    BuildNotice::startDestroy();
}

void BuildWelcomeDialog::onDestroy() {
    _timer.reset();
    BuildNotice::onDestroy();
}

const BuildNotice::Look& BuildLevelLockedEventDialog::look() const {
    static constexpr Look LOOK{"bg_paper_beige_mc1",
                               "florim_welcome_title",
                               "florim_welcom_upto18level_desc",
                               64,
                               300,
                               "rabbit_end",
                               {1040, 932},
                               "BTN_OK"};
    return LOOK;
}

void BuildLevelLockedEventDialog::addParts() {
    addPlate();
    addText(getText("lvl") + " " + std::to_string(garden().config().availableFromLevel), {MIDDLE, PLATE_TOP + 52},
            {.size = 60, .color = LEVEL, .maxWidth = 203, .vertical = "center"});
    addPart(ImageUtil::createStaticMovie("welcom_d_build_mc1", art().library), {});
}

const BuildNotice::Look& BuildEventUpgradeFinishedDialog::look() const {
    static constexpr Look LOOK{"bg_paper_beige_mc3",
                               "decoration_event_upgrade_finish_title",
                               "florim_upgrade_finish_description",
                               62,
                               216,
                               "rabbit_cut",
                               {712, 900},
                               "BTN_OK"};
    return LOOK;
}

void BuildEventUpgradeFinishedDialog::build() {
    constexpr double BREATH = 0.36; // seconds
    BuildNotice::build();
    garden().setLastShowUpgradeFinishedDialog();
    addDelayedCall(BREATH, [] { say(TALKING); });
    _rabbit->labelPassed.addListener(this, [](Timeline*, const std::string& label) {
        if (label == Timeline::LAST_FRAME) say(TALKING, SoundManager::AGAIN);
    });
}

void BuildEventUpgradeFinishedDialog::addParts() {
    clock().add(addPart(ImageUtil::createLoopPlayMovie("dialog_el1", art().library), {}).get());
}

void BuildEventUpgradeFinishedDialog::onButton() {
    app().snd().playSound("ClickS");
    Ways::toGarden();
}

const BuildNotice::Look& BuildEventEndedDialog::look() const {
    static constexpr auto saying = [](const char* words) {
        return Look{"bg_paper_beige_mc2", "florim_end_title", words, 62, 220, "rabbit_end", {1030, 920}, "BTN_OK"};
    };
    static constexpr Look FINISHED = saying("decorating_event_end_desc"), KEPT = saying("florim_end_unfinished");
    const BuildEventData& event = garden().eventData();
    return event.totalBuildActions() > 0 && !event.isEventCompleted ? KEPT : FINISHED;
}

void BuildEventEndedDialog::onMake() {
    garden().setFarewellShowed();
    BuildNotice::onMake();
}

void BuildEventEndedDialog::onClose() {
    if (app().screens().currentScreen()->name() != ScreenNames::BUILD_EVENT) return BuildNotice::onClose();
    app().snd().playSound("ClickS");
    Ways::toMap({.isAfterGarden = true});
}
