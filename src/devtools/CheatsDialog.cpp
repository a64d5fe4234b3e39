#include "devtools/CheatsDialog.hpp"

namespace { // design units
constexpr double WIDTH = 1240, HEIGHT = 1578;
constexpr double NOTE_Y = HEIGHT - 120;
} // namespace

void CheatsDialog::onMake() {
    Dialog::onMake();
    setSize(WIDTH, HEIGHT);
    createBlackBack();
    createDialog();
    addNonTouchableImage();
    createTouchButtonFullScreen(Action<>::of<&CheatsDialog::onClose>(this));
    _fullScreenButton->setAlpha(1);
    createCloseButton();
    createTitle(_title);
}

void CheatsDialog::addNote(const std::string& text) {
    const auto note = TextUtil::createTxt(
        text, {WIDTH / 2, NOTE_Y}, {.size = 62, .color = TXT_BLACK, .maxWidth = WIDTH - 160, .vertical = "bottom"});
    _panel->addChild(note);
}
