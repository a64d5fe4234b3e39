#include "garden/BuildCompleteDialog.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildProgressBar.hpp"
#include "garden/Garden.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"

namespace { // design units
constexpr double WIDTH = 946, MIDDLE = WIDTH / 2;
constexpr Point BUBBLE{500, 214}, SUNS{690, 292}, BAR{108, 490};
constexpr std::uint32_t LEAF = 0x3b7744;
} // namespace

BuildCompleteDialog::~BuildCompleteDialog() = default;

void BuildCompleteDialog::onMake() {
    BuildBaseDialog::onMake();
    createFrame("dialog_bg_complete_mc1", WIDTH, 926);
    createTitle(getText("completed"));
    const auto rabbit = addHero("rabbit_happy", {330, 342}, {330, 340}, "BuildRabbitHappyS");
    addPart(ImageUtil::createStaticMovie("\u0440opup_currency_mc", art().library), BUBBLE); // a Cyrillic letter
    addText("+" + std::to_string(garden().eventData().currencyDifferent), SUNS,
            {.size = 70, .color = LEAF, .maxWidth = 140, .horizontal = "right", .vertical = "center"});
    _progressBar = make<BuildProgressBar>(698, BuildProgressBar::lastWin(), BuildProgressBar::MODE_INCREASE);
    addPart(_progressBar->content(), BAR);
    _progressBar->hideLegs(*rabbit);
    const auto next = Action<>::of<&BuildCompleteDialog::onNext>(this);
    addButton("next_word", {MIDDLE, 736}, largeButton(ButtonImagesData::GREEN, 500), next);
    createCloseButton(next);
    present({});
}

void BuildCompleteDialog::onDialogShowEnd() {
    BuildBaseDialog::onDialogShowEnd();
    _progressBar->animate();
}

void BuildCompleteDialog::onNext() {
    if (!_isResponsive) return;
    app().snd().playSound("ClickS");
    _isResponsive = !Ways::toGarden();
}

void BuildCompleteDialog::onDestroy() {
    _progressBar.reset();
    BuildBaseDialog::onDestroy();
}
