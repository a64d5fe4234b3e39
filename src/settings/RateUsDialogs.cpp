/*
 * Asks how the game pleases with three faces and opens what follows from each: an offer of
 * support, thanks, or the native question of RateUsManager. One shared builder makes panel, texts
 * and close button, and each dialog adds its own pictures and buttons after it. A touched face
 * first closes its dialog and then runs its answer, which works on the current screen.
 */
#include "settings/RateUsDialogs.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/ScreenManager.hpp"
#include "settings/ContactSupportDialog.hpp"
#include "settings/RateUsManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"

namespace {

constexpr double MIDDLE = 576, FACE = 325; // from one to the next; design units

void open(Owned<Dialog> dialog) {
    app().screens().currentScreen()->addDialog(std::move(dialog));
}

} // namespace

void RateUsPanel::build(const char* back, double height, const char* title, const char* text, double textY) {
    KinoraDialog::onMake();
    setSize(1152, height);
    createBlackBack();
    createKinoraDialog(back);
    addText(getText(title), {MIDDLE, 184}, {.size = 92, .maxWidth = 960, .vertical = "center"});
    addText(getText(text), {MIDDLE, textY}, {.size = 66, .maxWidth = 960, .vertical = "center"});
    createCloseButton();
    present({});
}

// The clock plays the movie. The plain pointer returned lets a caller change its place among the
// children, as the thanks dialog does.
Movie* RateUsPanel::addRabbit(const char* movie, double y) {
    const auto rabbit = addPart(ImageUtil::createLoopPlayMovie(movie, app().uiLib()), {MIDDLE, y});
    clock().add(rabbit.get());
    return rabbit.get();
}

void RateUsDialog::onMake() {
    build("rate_us_bg1", 900, "rate_us_title", "rate_us_descr", 312);
    // The faces stand at 576 - 325 = 251, at 576 and at 901, evenly about the middle of the 1152
    // wide panel.
    addFace("RateUs_Btn1", MIDDLE - FACE, [] { open(make<RateUsLowRateDialog>()); });
    addFace("RateUs_Btn2", MIDDLE, [] { open(make<RateUsThanksDialog>()); });
    addFace("RateUs_Btn3", MIDDLE + FACE, [] { app().get<RateUsManager>().showNative(); });
}

void RateUsDialog::addFace(const char* movie, double x, std::function<void()> answer) {
    const auto face = ImageUtil::createLoopPlayMovie(movie, app().uiLib(), {}, true);
    clock().add(face.get());
    // The answer is captured by copy, for the parameter is gone when the face is touched.
    const auto onTouched = Action<>(this, [this, answer] {
        onClose();
        answer();
    });
    addButton(movie, {x, 620}, make<DisplayContainerButton>(face, std::nullopt, onTouched));
}

void RateUsLowRateDialog::onMake() {
    build("rate_us_bg2", 760, "rate_sorry_title", "rate_sorry_descr", 410);
    addRabbit("rabbit_comfort", 6);
    // Noted on opening, not on the button: from select_later this leads to a final state, so the
    // question doesn't come back even if the player just closes the dialog.
    app().get<RateUsManager>().showedSupportDialog();
    const auto onSupport = Action<>(this, [this] {
        onClose();
        open(make<ContactSupportDialog>());
    });
    addButton("BTN_SUPPORT", {MIDDLE, 748}, {.maxTextWidth = 500}, onSupport);
}

void RateUsThanksDialog::onMake() {
    build("rate_us_bg2", 760, "rate_thx_title", "rate_thx_descr", 410);
    _panel->setChildIndex(addRabbit("rabbit_cheer", -40), 0); // it jumps up behind the panel
    addButton("BTN_OK", {MIDDLE, 748}, {.minTextWidth = 160}, Action<>::of<&RateUsThanksDialog::onClose>(this));
}
