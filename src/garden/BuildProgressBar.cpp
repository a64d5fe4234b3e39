#include "garden/BuildProgressBar.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "garden/Garden.hpp"
#include "sound/SoundManager.hpp"

#include <numbers>

namespace {                                                       // design units
constexpr double FRAME_END = 60, FRAME_HEIGHT = 110, OVERLAP = 1; // between two pieces, against a seam
constexpr double FILL_X = 57, FILL_Y = 18, FILL_HEIGHT = 70, CAP = 40, SHADOW = 16;
constexpr double BAR_DECREASE_MIN_WIDTH = 124, GLOW = 1.4;
constexpr double TEXT_Y = 50;
constexpr double GROWTH = 0.5, FLASH = 0.3, BLINK = 0.6; // seconds
} // namespace

BuildProgressBar::Fill BuildProgressBar::lastWin() {
    const BuildEventData& event = garden().eventData();
    const int now = event.getFromTotalChestCost();
    return {event.chestsData.getCurrentOpenCost(), now - event.currencyDifferent, now};
}

double BuildProgressBar::share(int suns) const {
    return std::clamp(double(suns) / _fill.max, 0.0, 1.0);
}

std::string BuildProgressBar::startText() const {
    if (_mode == MODE_DECREASE) return "+" + std::to_string(_fill.from - _fill.to);
    return std::to_string(_fill.to) + " / " + std::to_string(_fill.max);
}

void BuildProgressBar::onMake() {
    createContent();
    createFrame();
    const double whole = share(_fill.from) * maxFillWidth();
    double width = std::max(whole, minFillWidth()), risk = 0, textPlace = textX();
    if (_mode == MODE_DECREASE) {
        const double lost = double(_fill.from - _fill.to) / _fill.max * maxFillWidth();
        risk = std::clamp(lost, BAR_DECREASE_MIN_WIDTH, maxFillWidth() - minFillWidth());
        width = std::max(whole - risk, minFillWidth());
        textPlace = FILL_X + width + risk / 2;
    }
    _shadow = addPiece("progress_bar_line_el3", FILL_X + width + risk, SHADOW);
    _bar = addPiece("progress_bar_line_el2", FILL_X - OVERLAP, width + OVERLAP);
    _cap = addPiece("progress_bar_line_el1", FILL_X - CAP, CAP);
    if (risk > 0) createRisk(FILL_X + width, risk);
    createText(textPlace);
    createDecor();
}

Ref<Image> BuildProgressBar::addPiece(const char* name, double x, double width) {
    return addChild(ImageUtil::createSquare(BuildArt::ofScreen().atlas, name, x, FILL_Y, width, FILL_HEIGHT));
}

void BuildProgressBar::createFrame() {
    const AtlasRef atlas = BuildArt::ofScreen().atlas;
    const auto add = [&](const char* name, double x, double width) {
        return addChild(ImageUtil::createSquare(atlas, name, x, 0, width, FRAME_HEIGHT));
    };
    add("progress_bar_brown_el2", FRAME_END - OVERLAP, _width - 2 * (FRAME_END - OVERLAP));
    add("progress_bar_brown_el1", 0, FRAME_END);
    const auto right = add("progress_bar_brown_el1", _width, FRAME_END);
    right->setScaleX(-right->scaleX());
}

void BuildProgressBar::createRisk(double x, double width) {
    const AtlasRef atlas = BuildArt::ofScreen().atlas;
    _risk = addChild(make<Container>());
    _risk->addChild(ImageUtil::createSquare(atlas, "cf_prog_el5", x, FILL_Y, width, FILL_HEIGHT));
    const double wider = (GLOW - 1) / 2;
    _risk->addChild(ImageUtil::createSquare(atlas, "red_glow_el", x - wider * width, FILL_Y - wider * FILL_HEIGHT,
                                            GLOW * width, GLOW * FILL_HEIGHT));
}

// White on a ring of brown copies, its edge: so it is read on gold, too.
void BuildProgressBar::createText(double x) {
    constexpr int COPIES = 8;
    constexpr double EDGE = 5;
    constexpr std::uint32_t BROWN = 0x7a3a08, WHITE = 0xffffff;
    _text = addChild(make<Container>());
    const auto add = [&](Point offset, std::uint32_t color) {
        _text->addChild(TextUtil::createTxt(startText(), Point{x, TEXT_Y} + offset,
                                            {.size = 60, .color = color, .maxWidth = 300, .vertical = "center"}));
    };
    for (int i = 0; i < COPIES; ++i) {
        const double angle = 2 * std::numbers::pi * i / COPIES;
        add({EDGE * std::cos(angle), EDGE * std::sin(angle)}, BROWN);
    }
    add({}, WHITE);
}

void BuildProgressBar::setText(const std::string& text) {
    for (int i = 0; i < _text->numChildren(); ++i) static_cast<TextField&>(*_text->childAt(i)).setText(text);
}

void BuildProgressBar::createDecor() {
    const BuildArt art = BuildArt::ofScreen();
    content()->addChild(ImageUtil::createNewImage(art.atlas, "light_sprite", -40, -36, 2.84, 2.84),
                        content()->childIndex(_text.get()));
    addChild(ImageUtil::createNewImage(art.atlas, BuildResourcesConfig::currencyIcon, -10, -20));
    addChild(ImageUtil::createStaticMovie("fox_present", art.library, Point{_width - 20, 50}))->setScale(0.362);
}

void BuildProgressBar::hideLegs(Container& figure) const {
    const double reach = adaptSize(_width), middle = content()->y() + adaptSize(FRAME_HEIGHT / 2);
    figure.setClip(Rect{-reach, -reach, 2 * reach, reach + middle - figure.y()});
}

void BuildProgressBar::animate() {
    if (_mode == MODE_INCREASE) return grow();
    Clock& clock = Main::instance().clock();
    clock.tween(_risk.get(), BLINK).fadeTo(0.2);
    clock.tween(_risk.get(), BLINK).delay(BLINK).fadeTo(1).onComplete(this, [this] { animate(); });
}

// A start that is narrower than it looks must still be seen to grow.
void BuildProgressBar::grow() {
    const double now = _bar->width(), end = adaptSize(share(_fill.to) * maxFillWidth() + OVERLAP);
    const double width = end >= now ? end : _fill.to > _fill.from ? now + end : now;
    app().snd().playSound("BuildEventProgressBarS");
    flash();
    Clock& clock = Main::instance().clock();
    clock.tween(_shadow.get(), GROWTH).to(Property::x, _bar->x() + width);
    clock.tween(_bar.get(), GROWTH).to(Property::width, width).onComplete(this, [this] { onFilled(); });
    clock.tween(this, FLASH).run([this](double t) { onGrowing(t); });
}

void BuildProgressBar::flash() {
    Main::instance().clock().tween(_cap.get(), FLASH).run([this](double t) {
        const auto light = std::int8_t(127 * (1 - t));
        for (const auto& piece : {_cap, _bar}) piece->setLook({.offset = {light, light, light}});
    });
}
