#include "ui/AlertDialog.hpp"

#include "app/Application.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"

#include <algorithm>

namespace { // design units
constexpr double WIDTH = 1052;
constexpr Rect MESSAGE{126, 175, 800, 390};
constexpr double FIRST_BUTTON_Y = 700, ROW = 172, BOTTOM = 220;
constexpr double LARGE = 1.3, LARGE_ROW = 205; // of an answer that has no other beside it
constexpr int BUTTON_WIDTH = 700, CAPTION_MARGIN = 90;
} // namespace

void AlertDialog::onMake() {
    Dialog::onMake();
    const std::vector<int>& answers = _alert.answers;
    const int others = int(_alert.buttons.size() - answers.size());
    const bool isOne = answers.size() == 1;
    const double answersHeight = isOne ? LARGE_ROW : ROW * double(answers.size());
    setSize(WIDTH, FIRST_BUTTON_Y + (others ? answersHeight + ROW * (others - 1) : answersHeight - ROW) + BOTTOM);
    createBlackBack();
    createDialog(false);
    createTitle(_alert.title);
    addTextBox(_alert.message, MESSAGE, {.size = 60});

    double answerY = FIRST_BUTTON_Y, otherY = FIRST_BUTTON_Y + answersHeight;
    for (int number = 1; number <= int(_alert.buttons.size()); ++number) {
        const bool isAnswer = std::ranges::count(answers, number) > 0, isLarge = isAnswer && isOne;
        const ButtonStyle style{.color = isAnswer ? ButtonImagesData::GREEN : ButtonImagesData::BLUE,
                                .maxTextWidth = BUTTON_WIDTH - CAPTION_MARGIN,
                                .width = BUTTON_WIDTH,
                                .textSize = isLarge ? 92.0 : 60.0,
                                .scale = isLarge ? LARGE : 1,
                                .isCentered = true};
        double& y = isAnswer ? answerY : otherY;
        const auto button = addPart(make<TexturedButton>(std::nullopt, _alert.buttons[size_t(number) - 1], style,
                                                         Action<>(this, [this, number] { press(number); })),
                                    {WIDTH / 2, y});
        y += ROW;
        if (isLarge) tweenLive(button);
    }
    // The back key may leave the game, but not the question.
    present(Action<>(this, [] { app().screens().currentScreen()->onBackKey(); }));
}

void AlertDialog::press(int button) {
    app().snd().playSound("ClickS");
    answerEvent.dispatch(button);
}
