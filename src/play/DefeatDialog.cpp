#include "play/DefeatDialog.hpp"

#include "app/Application.hpp"
#include "events/StorySaleEventManager.hpp"
#include "eventui/StorySaleDialog.hpp"
#include "framework/ImageUtil.hpp"
#include "rules/BoardState.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "shop/ShopDiscountsDialogBase.hpp"
#include "sound/MusicManager.hpp"
#include "sound/SoundManager.hpp"
#include "store/SpecialOffersManager.hpp"
#include "ui/ButtonUtil.hpp"

namespace {
constexpr double PAWS = 24; // design units: they would cover the sign of a hard level
}

void DefeatDialog::onMake() {
    Dialog::onMake();
    const bool isStuck = _state.isDefeatAfter5Shuffling, isOutOfMoves = !isStuck && _state.leftMoves == 0;
    const double line = isOutOfMoves ? 92 : 0, lower = line + (canRemoveAds() ? 124 : 0);
    createFrame(1054 + lower, getText(isStuck ? "no_more_moves" : "keep_trying"), _run.mode == GameMode::HARD_LEVEL,
                false);
    createStars(0, false);
    if (isOutOfMoves) addLine(getText("out_of_moves"), 470);
    if (canRemoveAds()) addRemoveAdsButton(488 + line);
    createTasks(_state.goals.results(), 472 + lower, true);
    const auto map = Action<>::of<&DefeatDialog::onMap>(this), retry = Action<>::of<&DefeatDialog::onRetry>(this);
    addButton("icon_level_m", {MIDDLE - 170, 846 + lower}, "btn_b_b", "icon_level_m", map);
    const auto again = ButtonUtil::createButton("btn_r_b", "icon_restart", {}, retry);
    again->setScale(1.24);
    addButton("icon_restart", {MIDDLE + 130, 846 + lower}, again);
    comfort();
    present(map);
}

void DefeatDialog::comfort() {
    constexpr double HUSH = 0.5;
    app().snd().playSound("FailS");
    app().mus().fadeOut();
    clock().call(&app(), HUSH, [] { app().mus().fadeIn(); }); // also when the player has gone on by then
    const auto rabbit = ImageUtil::createLoopPlayMovie("rabbit_comfort", app().uiLib());
    clock().add(addPart(rabbit, {MIDDLE, headTop() - (_run.mode == GameMode::HARD_LEVEL ? PAWS : 0)}).get());
}

void DefeatDialog::onMap() {
    if (leave()) Ways::toMap({.fromLevelNum = _run.num});
}

// The story sale may come first, or else the deal of the moment.
void DefeatDialog::onRetry() {
    if (!leave()) return;
    auto& story = app().get<StorySaleEventManager>();
    auto& offers = app().get<SpecialOffersManager>();
    Owned<Dialog> sale;
    if (story.canShowDialog()) {
        story.onDialogShown();
        sale = make<StorySaleDialog>();
    } else if (const auto deal = offers.isTimeForDialog() ? offers.getAwesomeDealOffer() : std::nullopt) {
        offers.onDialogShown();
        sale = ShopDiscountsDialogBase::create(*deal);
    }
    if (!sale) return restart();
    sale->afterClosedFunction = Action<>::of<&DefeatDialog::restart>(this);
    app().screens().currentScreen()->addDialog(std::move(sale));
}

void DefeatDialog::restart() {
    leadTo({.run = _run, .dialogParent = PreLevelData::DEFEAT});
}
