#include "garden/BuildLocationProgressBar.hpp"

#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/ProgressHeroAnimations.hpp"

namespace { // design units
constexpr double WIDTH = 898, ABOVE_EDGE = 180, FALL = 100;
constexpr Point LIGHT{WIDTH - 70, 46}, HERO{WIDTH - 50, 138};
constexpr double SLIDE = 0.14; // seconds

std::string percent(double part) {
    const long rounded = std::lround(100 * part);
    return std::to_string(part < 1 ? std::min(99L, rounded) : rounded) + "%"; // a full one opens the chest
}
} // namespace

BuildLocationProgressBar::BuildLocationProgressBar() : BuildProgressBar(WIDTH, lastWin(), MODE_INCREASE) {}
BuildLocationProgressBar::~BuildLocationProgressBar() = default;

void BuildLocationProgressBar::onMake() {
    BuildProgressBar::onMake();
    content()->setName("chestProgress");
    updatePosition();
}

void BuildLocationProgressBar::onDestroy() {
    _hero.reset();
    BuildProgressBar::onDestroy();
}

void BuildLocationProgressBar::updatePosition() {
    const Main& main = Main::instance();
    content()->setPosition((main.stageWidth() - adaptSize(WIDTH)) / 2,
                           main.stageHeight() - bannerHeight() - adaptSize(ABOVE_EDGE));
}

std::string BuildLocationProgressBar::startText() const {
    return percent(double(_fill.from) / _fill.max);
}

void BuildLocationProgressBar::onGrowing(double part) {
    const double from = double(_fill.from) / _fill.max, to = std::min(1.0, double(_fill.to) / _fill.max);
    setText(percent(std::lerp(from, to, part)));
}

void BuildLocationProgressBar::createDecor() {
    if (share(_fill.from) == 1) createRightBarPart();
    const auto light = ImageUtil::createLoopPlayMovie("fox_light_effect", BuildArt::ofScreen().library, LIGHT);
    light->setScale(0.9);
    addChild(light, true);
    _hero = make<ProgressHeroAnimations>();
    _hero->content()->setScale(0.7);
    _hero->setPosition(HERO);
    addChild(_hero->content());
}

void BuildLocationProgressBar::onFilled() {
    if (share(_fill.to) == 1) createRightBarPart();
    filledEvent.dispatch();
}

void BuildLocationProgressBar::createRightBarPart() {
    constexpr double CAP = 40, CAP_END = 14, SEAM = 1;
    if (_end) return;
    _end = make<Container>();
    content()->addChild(_end, content()->childIndex(_text.get()));
    const double from = DeviceAdapt::deAdaptSize(_bar->x() + _bar->width()) - SEAM, to = WIDTH - CAP_END - CAP;
    _end->addChild(addPiece("progress_bar_line_el2", from, to - from + SEAM));
    const auto cap = _end->addChild(addPiece("progress_bar_line_el1", WIDTH - CAP_END, CAP));
    cap->setScaleX(-cap->scaleX());
}

void BuildLocationProgressBar::startShowContent() {
    const double y = content()->y();
    content()->setAlpha(0);
    content()->setY(y + adaptSize(FALL));
    Main::instance().clock().tween(content().get(), SLIDE).fadeTo(1).to(Property::y, y);
}

void BuildLocationProgressBar::startHideContent(Action<> then) {
    Main::instance()
        .clock()
        .tween(content().get(), SLIDE)
        .fadeTo(0)
        .to(Property::y, content()->y() + adaptSize(FALL))
        .onComplete(this, [then] { then(); });
}
