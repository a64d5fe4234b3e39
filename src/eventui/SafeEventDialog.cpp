/*
 * Shows what the safe holds, on a pot, a counter and a progress bar, and sells it. onMake reads
 * the amount once into _diamonds, and the look of the pot, the length of the bar, the state of the
 * button and the diamonds that fly after a purchase follow from this one number. A touch on the
 * buy button goes through onBuy to the PurchaseManager, and onBought ends the dialog with the
 * flight.
 */
#include "eventui/SafeEventDialog.hpp"

#include "app/Application.hpp"
#include "events/SafeEventManager.hpp"
#include "eventui/SafeHowToPlay.hpp"
#include "framework/ImageUtil.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "store/IAPItemData.hpp"
#include "store/PurchaseManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/InfoDialogs.hpp"
#include "ui/TimerElement.hpp"

namespace {

constexpr int HALF = SafeEventManager::MIDDLE_DIAMONDS_IN_SAFE, FULL = SafeEventManager::MAX_DIAMONDS_IN_SAFE;
constexpr Point POT{573, 696}; // design units
constexpr std::uint32_t COLOR = 0x904502;

constexpr struct State {
    const char *movie, *textId;
} STATES[] = {{"PotState1Mc", "pot_dialog_description_not_full"},
              {"PotState2Mc", "pot_dialog_description_half_full"},
              {"PotState3Mc", "pot_dialog_description_full"}};

} // namespace

void SafeEventDialog::onMake() {
    Dialog::onMake();
    _diamonds = app().data().diamondsInSafe();
    // Each comparison counts as 0 or 1, so the index is 0 below HALF, 1 from HALF on and 2 from
    // FULL on. STATES has to stay in this order.
    const State& state = STATES[(_diamonds >= HALF) + (_diamonds >= FULL)];
    setSize(1100, 1540);
    createBlackBack();
    createDialog();
    createTitle(getText("pot_dialog_title"));
    createCloseButton();

    addPart(ImageUtil::createStaticMovie("tips_coins_counter_bgMc", app().uiLib()), {748, 184});
    addText(std::to_string(_diamonds), {925, 236}, {.size = 78, .color = COLOR, .maxWidth = 190, .vertical = "center"});
    const auto info =
        ButtonUtil::createButton("btn_b_b", "icon_info", {}, Action<>::of<&SafeEventDialog::onInfo>(this));
    info->backImage->setScale(0.49);
    addButton("info", {190, 202}, info);

    addPart(ImageUtil::createStaticMovie("timmer_box_bgMc", app().uiLib()), {326, 730});
    createCountdown();
    clock().add(addPart(ImageUtil::createLoopPlayMovie(state.movie, app().uiLib()), POT).get());
    const auto text =
        TextUtil::getTextSprite(getText(state.textId, std::to_string(HALF)), 12, {.size = 56, .color = COLOR});
    TextUtil::scaleXByMaxWidth(*text, 850);
    addPart(text, {550, 948});
    createProgressBar();

    const std::string price = IAPItemData::getDataByProduct(SafeEventManager::SAFE_IAP_ID)->formattedPrice();
    const auto buy = ButtonUtil::createLargeGreenButton(930, getText("buy_word") + " " + price, {},
                                                        Action<>::of<&SafeEventDialog::onBuy>(this), 790);
    buy->setScale(0.85);
    // Grey only in looks: the button still takes touches, and onBuy answers them with an
    // explanation.
    if (_diamonds < HALF) buy->setBWFilter(true);
    addButton("buy", {550, 1480}, buy);
    createCounter();
    present(Action<>::of<&SafeEventDialog::startDestroy>(this));
}

// It fills up when the dialog has come.
void SafeEventDialog::createProgressBar() {
    constexpr Point BAR{92, 1170}, TRACK{124, 1216}, FILL{122, 1219};
    constexpr double FIRST = 33, LAST = 892; // where the marks of 0 and of a full pot would stand
    // The double goes first, so HALF and FULL are not divided as integers. Were HALF 500 and FULL
    // 1000, the mark would stand at 92 + 33 + 859 / 2 = 554.5.
    constexpr double MARK = BAR.x + FIRST + (LAST - FIRST) * HALF / FULL;
    constexpr double WIDTH = 865, SECONDS = 0.7;
    const auto back = addPart(ImageUtil::createStaticMovie("pot_progress_bgMc", app().uiLib()), {BAR.x, BAR.y + 14});
    back->setScale(1.01);
    _panel->addChild(ImageUtil::createSquare(app().uiAtlas(), "progress_pot_e1", TRACK.x, TRACK.y, 857, 57));
    const auto fill =
        _panel->addChild(ImageUtil::createSquare(app().uiAtlas(), "progress_pot_e2", FILL.x, FILL.y, WIDTH, 50));
    // Read before the scale is set to 0. It is the scale at full length, and the tween goes to the
    // pot's share of it: three quarters for a pot three quarters full.
    const double whole = fill->scaleX();
    fill->setScaleX(0);
    clock().tween(fill.get(), SECONDS, Ease::out).delay(TIME).to(Property::scaleX, whole * _diamonds / FULL);
    addPart(ImageUtil::createStaticMovie("progress_pot_top_back", app().uiLib()), {BAR.x + 22, BAR.y + 38});
    addPart(ImageUtil::createStaticMovie("pot_middle_pointer", app().uiLib()), {MARK, BAR.y + 84});
    // The outer numbers stand further in than their marks would: 0 at 173, not 125, and FULL at
    // 928, not 984.
    for (const auto& [count, x] : {std::pair{0, BAR.x + 81}, {HALF, MARK}, {FULL, BAR.x + 836}})
        addText(std::to_string(count), {x, BAR.y - 2}, {.size = 46, .color = COLOR, .vertical = "center"});
}

void SafeEventDialog::createCountdown() {
    _timer = make<TimerElement>(340, 72, COLOR);
    addPart(_timer->content(), {555, 757});
    _timer->TimerExpiredEvent.addListener(this, [this] { // the next week has begun
        // The zero delay takes the restart out of the timer's own event; timeLeft is asked anew
        // when it runs.
        addDelayedCall(0, [this] { _timer->StartTimer(app().get<SafeEventManager>().timeLeft()); });
    });
    _timer->StartTimer(app().get<SafeEventManager>().timeLeft());
}

void SafeEventDialog::onInfo() {
    app().snd().playSound("ClickS");
    auto how = make<SafeHowToPlay>();
    makeRoomFor(*how);
    app().screens().currentScreen()->addDialog(std::move(how));
}

void SafeEventDialog::onBuy() {
    app().snd().playSound("ClickS");
    if (_diamonds < HALF) {
        app().screens().currentScreen()->addDialog(make<InfoSimpleDialog>(getText("not_available_pot_desc")));
        return;
    }
    app().get<PurchaseManager>().tryToPurchaseProduct(SafeEventManager::SAFE_IAP_ID,
                                                      Action<>::of<&SafeEventDialog::onBought>(this));
}

void SafeEventDialog::onBought() {
    // The amount is the one read in onMake, not asked again after the purchase. The point is (573,
    // 496), 200 units above that of the pot.
    flyAndClose({{DiamondId, _diamonds}}, POT - Point{0, 200});
}

void SafeEventDialog::onDestroy() {
    _timer.reset();
    SellingDialog::onDestroy();
}
