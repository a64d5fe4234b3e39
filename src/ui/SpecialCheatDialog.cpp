/*
 * Sets up the frame of a dialog and fills it with caption buttons, column by column; _count
 * decides where the next one goes.
 */
#include "ui/SpecialCheatDialog.hpp"

namespace { // design units
constexpr double WIDTH = 930, HEIGHT = 1420;
constexpr Point FIRST{124, 260}, PITCH{400, 136};
constexpr int ROWS = 8;
constexpr double SCALE = 0.75;
} // namespace

void SpecialCheatDialog::onMake() {
    Dialog::onMake();
    setSize(WIDTH, HEIGHT);
    createBlackBack();
    createDialog();
    addNonTouchableImage();
    createTouchButtonFullScreen(Action<>::of<&SpecialCheatDialog::onClose>(this));
    createTitle(_title);
    createCloseButton();
}

void SpecialCheatDialog::createSimpleCheatButton(const std::string& txt, std::function<void()> onTouched) {
    const auto button = make<TexturedButton>(std::nullopt, txt, ButtonStyle{.color = ButtonImagesData::DARKBLUE},
                                             Action<>(this, std::move(onTouched)));
    button->alignPivot("left", "center");
    button->setScale(SCALE);
    // Division gives the column, the remainder the row: with _count 9 that is column 1, row 1, at
    // 124 + 400 = 524 and 260 + 136 = 396.
    addPart(button, FIRST + Point{PITCH.x * (_count / ROWS), PITCH.y * (_count % ROWS)});
    ++_count;
}
