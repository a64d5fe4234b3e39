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
    setSize(WIDTH, isWon ? 1020 : 700);
    createBlackBack();
    createDialog();
    createTitle(isWon ? getText("completed") : _kind == Kind::lost ? getText("keep_trying") : getText("paused"));
    double y = 280;
    if (isWon) {
        for (int star = 0; star < 3; ++star)
            _panel->addChild(make<CompleteStar>(star, Point{MIDDLE + (star - 1) * 240., 330}, 1, (star - 1) * 8,
                                                0.5 + 0.3 * star, star < _starCount));
        const std::string score = getText("score_in_game") + " " + std::to_string(_score);
        _panel->addChild(TextUtil::createTxt(int(MIDDLE), 450, score, TextGetter::mainType, 72, "center", BROWN, 900));
        y = 640;
    }
    const Action<> onContinue = Action<>::of<&LevelDialog::onClose>(this);
    if (isWon) addButton("next_word", ButtonImagesData::GREEN, y, Action<>(this, [this] { goToLevel(_levelNum + 1); }));
    if (_kind == Kind::paused) addButton("play_on_for", ButtonImagesData::GREEN, y, onContinue);
    if (_kind != Kind::lost) y += 170;
    addButton("retry_btn_defeat", ButtonImagesData::GREEN, y, Action<>(this, [this] { goToLevel(_levelNum); }));
    addButton("exit_level_button", ButtonImagesData::RED, y + 170, Action<>(this, [this] { goToMenu(); }));
    present(_kind == Kind::paused ? onContinue : Action<>(this, [this] { goToMenu(); }));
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
