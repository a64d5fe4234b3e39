#include "garden/BuildDialogs.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildButtons.hpp"
#include "garden/Garden.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"

namespace {
constexpr double WIDTH = 1425, HEIGHT = 1400; // of the paper, design units
constexpr double FADE = 0.5;                  // seconds
constexpr std::uint32_t TITLE = 0xffff99;
} // namespace

void BuildBaseDialog::onDestroy() {
    silence();
    Dialog::onDestroy();
}

void BuildBaseDialog::createFrame(const char* back, double width, double height) {
    setSize(width, height);
    createBlackBack();
    createPanel();
    addPart(ImageUtil::createStaticMovie(back, art().library), {});
}

void BuildBaseDialog::addGlow(Point place) {
    constexpr double SCALE = 1.44;
    const auto glow = addPart(ImageUtil::createLoopPlayMovie("fox_light_effect", art().library), place);
    glow->setScale(SCALE);
    clock().add(glow.get());
}

Ref<Movie> BuildBaseDialog::addHero(const char* movie, Point place, Point light, const char* voice) {
    addGlow(light);
    const auto hero = addPart(ImageUtil::createLoopPlayMovie(movie, art().library), place);
    clock().add(hero.get());
    _voice = voice;
    app().snd().playSound(voice);
    hero->labelPassed.addListener(this, [this](Timeline*, const std::string& label) {
        if (label == Timeline::LAST_FRAME && _voice) app().snd().playSound(_voice, 0, SoundManager::AGAIN);
    });
    return hero;
}

void BuildBaseDialog::silence() {
    if (_voice) app().snd().stopSound(std::exchange(_voice, nullptr));
}

ButtonStyle BuildBaseDialog::largeButton(int color, int width) {
    constexpr int ENDS = 120;
    return {.color = color, .maxTextWidth = width - ENDS, .width = width, .textSize = 100};
}

void BuildBaseDialog::createTitle(const std::string& titleName) {
    _titleText = _panel->addChild(TextUtil::createTextWithShadow(
        titleName, {0, titleY()}, {.size = 100, .color = TITLE, .maxWidth = double(titleWidth())}));
    _titleText->setX(_dWidth / 2);
}

void BuildBaseDialog::createCloseButton(Action<> func) {
    if (!func) func = Action<>(this, [this] { onClose(); });
    _closeBtn = addButton("close", getCloseButtonPosition(),
                          BuildButtons::createMovieButton(art().library, "btn_close_orange", std::move(func)));
}

Point BuildBaseDialog::getCloseButtonPosition() const {
    return {DeviceAdapt::deAdaptSize(_dWidth), 42};
}

void BuildAnimatedDialog::onMake() {
    BuildBaseDialog::onMake();
    setSize(WIDTH, HEIGHT);
    if (app().screens().currentScreen()->name() == ScreenNames::BUILD_EVENT) return build();
    _ownArt =
        make<DialogArt>(BuildResourcesConfig::createResourceForUI(), Action<>::of<&BuildAnimatedDialog::build>(this),
                        Action<>::of<&BuildAnimatedDialog::onRemove>(this));
}

void BuildAnimatedDialog::onDestroy() {
    BuildBaseDialog::onDestroy();
    _ownArt.reset();
}

void BuildAnimatedDialog::createAnimatedDialog(const std::string& animationName) {
    createBlackBack();
    createPanel();
    _dialogMovie = _panel->addChild(ImageUtil::createOnePlayMovie(animationName, art().library, {}, false,
                                                                  Action<>(this, [this] { onDialogShowEnd(); })));
}

Point BuildAnimatedDialog::getCloseButtonPosition() const {
    return {WIDTH - 263, 10};
}

void BuildAnimatedDialog::tweenDialog() {
    for (int i = 1; i < _panel->numChildren(); ++i) _panel->childAt(i)->setAlpha(0);
    clock().add(_dialogMovie.get());
}

void BuildAnimatedDialog::onDialogShowEnd() {
    for (int i = 1; i < _panel->numChildren(); ++i) clock().tween(_panel->childAt(i), FADE, Ease::outBack).fadeTo(1);
    addDelayedCall(FADE, [this] {
        BuildBaseDialog::onDialogShowEnd();
        onAllAnimationsEnded();
    });
}
