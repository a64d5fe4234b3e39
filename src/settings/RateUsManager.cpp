/*
 * Decides when the player is asked for a rating, by a state kept in the saved record. Enough won
 * levels make it ready, showing the dialog turns it to later, and from there it goes to the native
 * question or to support. Changes after the start pass through setNewState, which silently drops a
 * step that isStep forbids.
 */
#include "settings/RateUsManager.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/Language.hpp"
#include "platform/services/Services.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "services/RIZizuzuRever.hpp"
#include "settings/RateUsData.hpp"
#include "settings/RateUsDialogs.hpp"

namespace {

// First asked at level 25; if shown there, again from 45 on.
constexpr int START_LEVEL = 25, REPEAT_COMPLETE_LEVEL = 20;

// All others are final.
constexpr const char *NOT_SHOWED = "dialog_not_showed", *READY_TO_SHOW = "ready_to_show", *LATER = "select_later",
                     *SHOW_NATIVE = "native_show", *SHOWED_SUPPORT = "showed_support_dialog";

// From the native question any answer may follow. A state not named here, initState among them,
// has no way out, which is what makes an answer final.
bool isStep(const std::string& from, const std::string& to) {
    if (from == NOT_SHOWED) return to == READY_TO_SHOW;
    if (from == READY_TO_SHOW) return to == LATER;
    if (from == LATER) return to == READY_TO_SHOW || to == SHOW_NATIVE || to == SHOWED_SUPPORT;
    return from == SHOW_NATIVE;
}

RateUsData load() { // each time anew: an erased game has another one
    return loadVO<RateUsData>(Main::instance().records());
}
void save(const RateUsData& data) {
    saveVO(Main::instance().records(), data);
}

} // namespace

void RateUsManager::onMake() {
    RateUsData data = load();
    if (data.state != "initState" && data.state != SHOW_NATIVE) return; // the game was left without an answer
    // Written past setNewState, because isStep knows no step out of initState.
    data.state = NOT_SHOWED;
    save(data);
}

void RateUsManager::setNewState(const std::string& state) {
    RateUsData data = load();
    if (!isStep(data.state, state)) return;
    data.state = state;
    save(data);
}

bool RateUsManager::canShowRateDialog() {
    if (!Main::instance().services().rater->isSupported()) return false;
    const int done = app().data().maxDoneLevel;
    // This asks and changes at once: a ready state is saved and lasts until dialogShowed. In a
    // final state the step is refused, and the check below then fails.
    if (done >= START_LEVEL && done >= load().lastShowAtLevel + REPEAT_COMPLETE_LEVEL) setNewState(READY_TO_SHOW);
    return load().state == READY_TO_SHOW && !app().get<RIZizuzuRever>().showHiddenIAPs();
}

void RateUsManager::dialogShowed() {
    RateUsData data = load();
    data.lastShowAtLevel = app().data().maxDoneLevel;
    // Saved before setNewState, which loads the record anew. The other way round, this older copy
    // would overwrite the new state.
    save(data);
    setNewState(LATER);
}

void RateUsManager::showNative() {
    setNewState(SHOW_NATIVE);
    const Alert question{
        getText("rate_us_native_title"),
        getText("rate_us_native_descr"),
        {getText("rate_us_native_btn1"), getText("rate_us_native_btn3"), getText("rate_us_native_btn2")}};
    Main::instance().services().rater->show(this, question, [this](Rating answer) {
        // Only later leaves the way open for another question, 20 levels on.
        setNewState(answer == Rating::rate ? "select_rated" : answer == Rating::decline ? "select_decline" : LATER);
        if (Screen* screen = app().screens().currentScreen()) screen->addDialog(make<RateUsThanksDialog>());
    });
}

void RateUsManager::showedSupportDialog() {
    setNewState(SHOWED_SUPPORT);
}
