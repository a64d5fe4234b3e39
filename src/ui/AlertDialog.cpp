#include "ui/AlertDialog.hpp"

#include "app/Application.hpp"
#include "sound/SoundManager.hpp"

namespace { // design units
constexpr double WIDTH = 1052;
constexpr Rect MESSAGE{126, 175, 800, 390};
constexpr double FIRST_BUTTON_Y = 700, OTHER_BUTTON_Y = 905, ROW = 172, BOTTOM = 220;
constexpr int BUTTON_WIDTH = 700, CAPTION_MARGIN = 90;
} // namespace

void AlertDialog::onMake() {
    Dialog::onMake();
    const int others = int(_alert.buttons.size()) - 1;
    setSize(WIDTH, (others > 0 ? OTHER_BUTTON_Y + (others - 1) * ROW : FIRST_BUTTON_Y) + BOTTOM);
    createBlackBack();
    createDialog(false);
    createTitle(_alert.title);
    addTextBox(_alert.message, MESSAGE, {.size = 60});

    for (int i = 0; i <= others; ++i) {
        const bool isFirst = i == 0; // what the game hopes for
        const double y = isFirst ? FIRST_BUTTON_Y : OTHER_BUTTON_Y + (i - 1) * ROW;
        const ButtonStyle style{.color = isFirst ? ButtonImagesData::GREEN : ButtonImagesData::BLUE,
                                .maxTextWidth = BUTTON_WIDTH - CAPTION_MARGIN,
                                .width = BUTTON_WIDTH,
                                .textSize = isFirst ? 92.0 : 60.0,
                                .scale = isFirst ? 1.3 : 1,
                                .isCentered = true};
        const auto onTouched = Action<>(this, [this, i] { press(i + 1); });
        const auto button =
            addPart(make<TexturedButton>(std::nullopt, _alert.buttons[i], style, onTouched), {WIDTH / 2, y});
        if (isFirst) tweenLive(button);
    }
    present({}); // the back key may leave the game, but not the question
}

void AlertDialog::press(int button) {
    app().snd().playSound("ClickS");
    answerEvent.dispatch(button);
}
