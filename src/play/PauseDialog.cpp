#include "play/PauseDialog.hpp"

#include "app/Application.hpp"
#include "framework/TextUtil.hpp"
#include "play/GameLocation.hpp"
#include "player/AppData.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/SoundsIndicators.hpp"

namespace { // design units
constexpr Point SOUND{308, 400}, MUSIC{702, 400};
constexpr double LABEL_ABOVE = 170; // its switch
} // namespace

void PauseDialog::onMake() {
    Dialog::onMake();
    setSize(1008, 1170);
    createBlackBack();
    createDialog();
    createTitle(getText("paused"));
    const auto goOn = Action<>(this, [this] { onClose(); });
    createTouchButtonFullScreen(goOn);
    addNonTouchableImage();

    const auto addLabel = [this](const char* textId, Point middle) {
        const auto label = _panel->addChild(TextUtil::createTxt(int(middle.x), int(middle.y), getText(textId),
                                                                TextGetter::mainType, 64, "center", TEXT_COLOR, 380));
        label->alignPivot();
    };
    addLabel("sound", SOUND - Point{0, LABEL_ABOVE});
    addLabel("music", MUSIC - Point{0, LABEL_ABOVE});
    addLabel("hints", {504, 546});
    _sounds = make<SoundsIndicators>(*_panel, SOUND, MUSIC);
    const auto add = [this](const auto& button, const char* name) {
        button->setName(name);
        tweenLive(_panel->addChild(button));
    };
    _hintButton = make<StaticTextButton>(Point{504, 686}, "btn_long_blue_bg", hintCaption(),
                                         Action<>::of<&PauseDialog::onHint>(this));
    add(_hintButton, "hints");
    add(ButtonUtil::createButton("btn_b_b", "icon_quit", Point{350, 914}, Action<>::of<&PauseDialog::onQuit>(this)),
        "quit");
    add(ButtonUtil::createButton("btn_g_b", "icon_play", Point{658, 914}, goOn), "resume");
    createCloseButton(goOn);
    present(goOn);
}

std::string PauseDialog::hintCaption() const {
    const int seconds = app().data().hintTime;
    return seconds > 0 ? std::to_string(seconds) + " " + getText("sec") : getText("off");
}

void PauseDialog::onHint() {
    constexpr int COUNT = int(std::size(AppData::HINT_TIMES));
    AppData& data = app().data();
    int index = 0;
    for (int i = 0; i < COUNT; ++i)
        if (AppData::HINT_TIMES[i] == data.hintTime) index = i;
    app().snd().playSound("ClickS");
    data.hintTime = AppData::HINT_TIMES[(index + 1) % COUNT];
    data.hintsAreChanged.dispatch();
    if (_level) _level->board().setHintTime(data.hintTime);
    _hintButton->setText(hintCaption());
    data.write();
}

void PauseDialog::onClose() {
    if (std::exchange(_isPressed, true)) return;
    Dialog::onClose();
}

void PauseDialog::onQuit() {
    if (_isPressed) return;
    app().snd().playSound("ClickS");
    const bool isBegun = _level && (_level->state().wasOneMove || _level->state().isUsedAtLeastABooster);
    if (!isBegun) return quit();
    auto question = make<RestartLevelConfirmDialog>();
    question->confirmEvent.addListener<&PauseDialog::quit>(this);
    app().screens().currentScreen()->addDialog(std::move(question));
}

void PauseDialog::quit() {
    if (std::exchange(_isPressed, true)) return;
    _isQuitting = true;
    startDestroy();
}

void PauseDialog::onRemove() {
    if (_isQuitting && _level) _level->board().giveUp(); // its loss opens the next dialog, and the level stays paused
    Dialog::onRemove();
}

void PauseDialog::onDestroy() {
    _sounds.reset();
    Dialog::onDestroy();
}

void RestartLevelConfirmDialog::onYesHandler() {
    YesNoInfoDialog::onYesHandler();
    startDestroy();
    confirmEvent.dispatch();
}
