#include "ui/AlertDialog.hpp"

#include "app/Application.hpp"
#include "framework/SmartTextField.hpp"
#include "framework/TextUtil.hpp"
#include "sound/SoundManager.hpp"
#include "ui/TexturedButton.hpp"

namespace { // design units
constexpr double WIDTH = 1052, MESSAGE_WIDTH = 800, MESSAGE_HEIGHT = 390, MESSAGE_MIDDLE = 370;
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
    const auto message = _panel->addChild(
        TextUtil::newTextWithWordWrap(_alert.message, 60, MESSAGE_WIDTH, MESSAGE_HEIGHT, TEXT_COLOR, "center"));
    message->alignPrecisely("center", "center");
    message->setPosition(_dWidth / 2, adaptSize(MESSAGE_MIDDLE));

    for (int i = 0; i <= others; ++i) {
        const bool isFirst = i == 0; // what the game hopes for
        const double y = isFirst ? FIRST_BUTTON_Y : OTHER_BUTTON_Y + (i - 1) * ROW;
        const auto button = _panel->addChild(
            make<TexturedButton>(Point{adaptSize(WIDTH / 2), adaptSize(y)}, _alert.buttons[i],
                                 ButtonStyle{.color = isFirst ? ButtonImagesData::GREEN : ButtonImagesData::BLUE,
                                             .maxTextWidth = BUTTON_WIDTH - CAPTION_MARGIN,
                                             .width = BUTTON_WIDTH,
                                             .textSize = isFirst ? 92.0 : 60.0,
                                             .scale = isFirst ? 1.3 : 1,
                                             .isCentered = true},
                                 Action<>(this, [this, i] { press(i + 1); })));
        if (isFirst) tweenLive(button);
    }
    adaptDialogSize(); // the back key stays with the screen: it may leave the game, but not the question
    tweenDialog();
}

void AlertDialog::press(int button) {
    app().snd().playSound("ClickS");
    answerEvent.dispatch(button);
}
