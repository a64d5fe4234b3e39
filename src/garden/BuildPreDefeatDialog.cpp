#include "garden/BuildPreDefeatDialog.hpp"

#include "app/Application.hpp"
#include "garden/BuildContinueOffer.hpp"
#include "garden/BuildLeaveDialogs.hpp"
#include "garden/BuildProgressBar.hpp"
#include "garden/Garden.hpp"
#include "play/AdditionalMovesEffect.hpp"
#include "play/GameLocation.hpp"
#include "play/MovesOffer.hpp"
#include "play/PreDefeatConfig.hpp"
#include "rules/TileKind.hpp"
#include "screens/ScreenManager.hpp"
#include "shop/SpecialOfferBottomElement.hpp"
#include "sound/SoundManager.hpp"
#include "ui/Shade.hpp"

namespace { // design units
constexpr double WIDTH = 946, MIDDLE = WIDTH / 2;
constexpr Point BAR{102, 490}, OFFER{MIDDLE, 722};
} // namespace

BuildPreDefeatDialog::BuildPreDefeatDialog(GameLocation& level) : _level(&level) {}
BuildPreDefeatDialog::~BuildPreDefeatDialog() = default;

void BuildPreDefeatDialog::onMake() {
    BuildBaseDialog::onMake();
    const int offer = _level->state().preDefeatCount;
    createFrame("cf_dialog_bg_emerald_out_of_moves_mc1", WIDTH, 1012);
    createTitle(getText("out_of_moves"));
    const auto rabbit = addHero("rabbit_affraid", {MIDDLE, 335}, {MIDDLE, 340}, "BuildRabbitAfraidS");
    createProgressBar();
    _progressBar->hideLegs(*rabbit);
    _offer = make<BuildContinueOffer>(offer, Action<>::of<&BuildPreDefeatDialog::onUseContinue>(this));
    addPart(_offer->content(), OFFER);
    createCloseButton(Action<>::of<&BuildPreDefeatDialog::onGiveUp>(this));
    if (offer == 1) _sale = SpecialOfferBottomElement::createBelow(*_panel, {_dWidth, _dHeight}, 1, &art().library);
    present({}, _sale ? adaptSize(SpecialOfferBottomElement::ROOM) : 0);
    _around = make<MovesOffer>(*_level.get());
}

void BuildPreDefeatDialog::createProgressBar() {
    const BuildEventData& event = garden().eventData();
    const int safe = event.getFromTotalChestCost(), suns = _level->state().goals.getTileGrabbedCount(TILE_STAR);
    _progressBar =
        make<BuildProgressBar>(706, BuildProgressBar::Fill{event.chestsData.getCurrentOpenCost(), safe + suns, safe},
                               BuildProgressBar::MODE_DECREASE);
    addPart(_progressBar->content(), BAR);
    _progressBar->animate();
}

// The question takes this dialog's place, and gives it back to whoever plays on.
void BuildPreDefeatDialog::onGiveUp() {
    constexpr double FADE = 0.2; // seconds
    app().snd().playSound("ClickS");
    auto question = make<BuildPreDefeatClose>(_level->state(), _panel->localToGlobal(OFFER * DeviceAdapt::multiply()));
    _panel->setTouchable(false);
    clock().tween(_panel.get(), FADE).fadeTo(0);
    removeBlackBack();
    question->OnSelectGiveUp.addListener(this, [this] {
        _giveUpIsSelected = true;
        leave();
    });
    question->OnSelectContinue.addListener(this, [this, shade = _blackBack->alpha()] {
        app().screens().currentScreen()->removeDialogByClass<BuildPreDefeatClose>();
        clock().removeTweens(_panel.get());
        clock().removeTweens(_blackBack.get());
        _panel->setAlpha(1);
        _panel->setTouchable(true);
        _blackBack->setAlpha(shade);
        onUseContinue();
    });
    app().screens().currentScreen()->addDialog(std::move(question));
}

void BuildPreDefeatDialog::onUseContinue() {
    _around->buy(Action<>::of<&BuildPreDefeatDialog::onPaid>(this));
}

void BuildPreDefeatDialog::onPaid() {
    _level->continueLevel({}, PreDefeatConfig::ofOffer(_level->state().preDefeatCount).bombs);
    leave();
}

void BuildPreDefeatDialog::leave() {
    silence();
    _around->leave();
    startDestroy();
}

void BuildPreDefeatDialog::onRemove() {
    if (_giveUpIsSelected && _level) _level->board().giveUp(); // its loss opens the next dialog
    BuildBaseDialog::onRemove();
}

void BuildPreDefeatDialog::onDestroy() {
    _sale.reset();
    _around.reset();
    _offer.reset();
    _progressBar.reset();
    BuildBaseDialog::onDestroy();
}
