#include "play/LevelDialog.hpp"

#include "app/AppData.hpp"
#include "app/Application.hpp"
#include "app/LevelScreen.hpp"
#include "app/MainMenu.hpp"
#include "app/ScreenManager.hpp"
#include "app/SoundManager.hpp"
#include "framework/TextUtil.hpp"
#include "ui/GoalViews.hpp"

namespace {

constexpr double WIDTH = 1052, MIDDLE = WIDTH / 2; // design units
constexpr std::uint32_t BROWN = 0x8f4501;

} // namespace

void LevelDialog::onMake() {
    SimpleInfoDialog::onMake();
    const bool isWon = _kind == Kind::won;
    setSize(WIDTH, isWon ? 1110 : 700);
    createBlackBack();
    createDialog();
    createTitle(getText(isWon ? "completed" : "keep_trying"));
    double y = 280;
    if (isWon) {
        for (int star = 0; star < 3; ++star)
            _panel->addChild(make<CompleteStar>(star, Point{MIDDLE + (star - 1) * 250., 310}, 1, (star - 1) * 8,
                                                0.5 + 0.3 * star, star < _starCount));
        const std::string score = getText("score_in_game") + " " + std::to_string(_score);
        _panel->addChild(TextUtil::createTxt(int(MIDDLE), 468, score, TextGetter::mainType, 72, "center", BROWN, 900));
        y = 660;
    }
    if (isWon) {
        addButton("next_word", ButtonImagesData::GREEN, y, Action<>(this, [this] { goToLevel(_levelNum + 1); }));
        y += 170;
    }
    addButton("retry_btn_defeat", ButtonImagesData::GREEN, y, Action<>(this, [this] { goToLevel(_levelNum); }));
    addButton("exit_level_button", ButtonImagesData::RED, y + 170, Action<>(this, [this] { goToMenu(); }));
    present(Action<>(this, [this] { goToMenu(); }));
}

void LevelDialog::addButton(const char* text, int color, double y, Action<> action) {
    const auto click = Action<>(this, [action] {
        app().snd().playSound("ClickS");
        action();
    });
    const auto button =
        _panel->addChild(ButtonUtil::createTextButton(color, getText(text), Point{MIDDLE, y}, click, 460, 460));
    button->setName(text);
}

void LevelDialog::goToLevel(int levelNum) {
    app().data().levelNum = levelNum;
    app().screens().changeScreen(make<LevelScreen>());
}

void LevelDialog::goToMenu() {
    app().screens().changeScreen(make<MainMenu>());
}
