/*
 * Builds two dialogs on a dark, centred plate: a notice that fits its width to the text and closes
 * itself by the clock, and a question that closes on either answer. Only the answer yes dispatches
 * the event that the asker listens to.
 */
#include "devtools/editor/EditorNotices.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "devtools/editor/TextButton.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/BackKey.hpp"
#include "screens/ScreenManager.hpp"

namespace {

constexpr std::uint32_t YELLOW = 0xffff99;

// A dark plate in the middle of the stage.
void placePlate(Container& panel, double width, double height) {
    // Goes in at index 0, behind the rest, because the notice has already added its text to the
    // panel.
    panel.addChild(ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, 0, width, height, true, true), 0);
    panel.setPosition((Main::instance().stageWidth() - adaptSize(width)) / 2,
                      (Main::instance().stageHeight() - adaptSize(height)) / 2);
}

} // namespace

void SavedLevelDialog::onMake() {
    constexpr double WIDTH = 480, HEIGHT = 112, MARGIN = 40, WIDEST = 1400;
    constexpr double SHORTEST = 1, LETTER = 0.08; // seconds
    Dialog::onMake();
    createPanel();
    const auto text = addText(_text, {}, {.size = 48, .color = YELLOW, .maxWidth = WIDEST});
    // The text is measured in stage units and turned back into design units before the margins are
    // added: 600 gives a plate of 680, while 300 would give 380 and gets the least width, 480.
    const double width = std::max(WIDTH, DeviceAdapt::deAdaptSize(text->width()) + 2 * MARGIN);
    text->alignPivot();
    text->setPosition(Point{width, HEIGHT} * (0.5 * DeviceAdapt::multiply()));
    placePlate(*_panel, width, HEIGHT);
    onDialogShowEnd();
    // A text of 25 bytes stays for 1 + 0.08 * 25 = 3 seconds.
    const double seconds = _text == SAVED ? SHORTEST : SHORTEST + LETTER * double(_text.size());
    clock().call(this, seconds, [this] { onRemove(); });
}

Link<Dialog> showNotice(const std::string& text) {
    ScreenManager& screens = app().screens();
    if (Screen* screen = screens.currentScreen()) return screen->addDialog(make<SavedLevelDialog>(text));
    // Between two screens the notice waits for the next change and then tries again; the caller
    // gets an empty link.
    screens.onScreenChanged.listenOnce(&screens, [text] { showNotice(text); });
    return {};
}

void RemoveLevelDialog::onMake() {
    constexpr double WIDTH = 596, HEIGHT = 300;
    Dialog::onMake();
    createBlackBack();
    createPanel();
    addText("Remove the level?", {WIDTH / 2, 40}, {.size = 48, .color = YELLOW});
    placePlate(*_panel, WIDTH, HEIGHT);
    const TextButton::Look look{.size = {200, 80}};
    const auto no = Action<>::of<&RemoveLevelDialog::onNo>(this);
    addPart(make<TextButton>("yes", Point{}, look,
                             Action<>(this,
                                      [this] {
                                          // Listeners hear the answer while the dialog, which is
                                          // the sender, still stands.
                                          yesSelectedEvent.dispatch();
                                          onRemove();
                                      })),
            {36, 188});
    addPart(make<TextButton>("no", Point{}, look, no), {368, 188});
    onDialogShowEnd();
    // The back key answers no.
    app().get<BackKey>().addBackButtonCurrentAction(no);
}
