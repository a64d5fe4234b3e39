#include "garden/BuildDefeatDialog.hpp"

#include "app/Application.hpp"
#include "base/MathUtils.hpp"
#include "events/BuildEventLivesData.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildLevelScreen.hpp"
#include "garden/Garden.hpp"
#include "rules/BoardState.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"
#include "ui/DialogTasksElement.hpp"

namespace { // design units
constexpr double WIDTH = 946, MIDDLE = WIDTH / 2;
constexpr Point HEART{650, 366}, MINUS_ONE{770, 262};
constexpr double HEART_SCALE = 0.67, GOALS_Y = 590;
constexpr std::uint32_t TERRACOTTA = 0xba5735, LOSS = 0xd6264a;
constexpr double CRACK = 1.2; // seconds until the heart breaks
} // namespace

void BuildDefeatDialog::onMake() {
    BuildBaseDialog::onMake();
    app().snd().playSound("FailS");
    createFrame("cf_dialog_bg_emerald_keep_trying_mc1", WIDTH, 1092);
    createTitle(getText(_state.isDefeatAfter5Shuffling ? "no_more_moves" : "keep_trying"));
    addHero("rabbit_sad", {318, 318}, {318, 340}, "BuildRabbitSadS");
    createLostLife();
    createGoals();
    addButton("retry_btn_defeat", {MIDDLE, 916}, largeButton(ButtonImagesData::BLUE, 580),
              Action<>::of<&BuildDefeatDialog::onRetry>(this));
    createCloseButton(Action<>::of<&BuildDefeatDialog::onGarden>(this));
    present({});
}

void BuildDefeatDialog::createLostLife() {
    addText("-1", MINUS_ONE, {.size = 110, .color = LOSS, .vertical = "center"})->setRotation(-16 * MathUtils::DEGREE);
    const auto heart = addPart(ImageUtil::createOnePlayMovie("h_mc_broken_heart_animation", art().library), HEART);
    heart->setScale(HEART_SCALE);
    clock().add(heart.get());
    addDelayedCall(CRACK, [] { app().snd().playSound("Match_Choko_Snd"); });
}

void BuildDefeatDialog::createGoals() {
    const DialogTasksLook look{.library = art().library,
                               .back = "order_bgMc",
                               .middle = {68, 68},
                               .count = {68, 180},
                               .text = {.size = 56, .color = TERRACOTTA, .maxWidth = 160, .vertical = "center"},
                               .signs = art().atlas,
                               .met = "icon_On",
                               .sign = {-26, -28, 68, 68},
                               .mode = _run.mode};
    const auto row = make<DialogTasksElement>(_state.goals.results(), true, look);
    addPart(row, {MIDDLE - row->boxesWidth() / 2, GOALS_Y});
}

void BuildDefeatDialog::onRetry() {
    if (!_isResponsive) return;
    app().snd().playSound("ClickS");
    const bool hasLife = garden().livesData().livesCount() > 0;
    _isResponsive = !(hasLife ? BuildLevelScreen::start(_run.num) : Ways::toGarden(true));
}

void BuildDefeatDialog::onGarden() {
    if (!_isResponsive) return;
    app().snd().playSound("ClickS");
    _isResponsive = !Ways::toGarden();
}
