/*
 * Explains the safe with a movie and texts that come in one after another. The order lies in
 * delays alone: they are set when the pieces are made, and no piece waits for another, so a
 * changed delay has to be fitted to its neighbours by hand. One close action serves both the
 * full-screen button and present.
 */
#include "eventui/SafeHowToPlay.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/SafeEventManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "ui/Pulse.hpp"

namespace {
constexpr double SHOW_TIME = 0.2, ANIMATION_DELAY = 0.2; // seconds
constexpr double MIDDLE = 768;                           // design units
} // namespace

void SafeHowToPlay::onMake() {
    Dialog::onMake();
    createBlackBack(DARK);
    createPanel();
    const auto close = Action<>::of<&SafeHowToPlay::startDestroy>(this);
    createTouchButtonFullScreen(close);
    const bool isPhone = DeviceInfo::isPhone();
    const double height = DeviceAdapt::deAdaptSize(Main::instance().stageHeight());
    const auto add = [&](const std::string& text, double top, double size, std::uint32_t color) {
        const auto lines = TextUtil::getTextSprite(text, 8, {.size = size, .color = color});
        TextUtil::scaleXByMaxWidth(*lines, 1400);
        lines->alignPivot("center", "top");
        // `top` is meant for a height of 2048 and is scaled to the real one: at 1536 the title's
        // 108 becomes 81.
        return addPart(lines, {MIDDLE, top * height / 2048});
    };
    appear(add(getText("How_work_title"), 108, isPhone ? 128 : 100, 0x00ccff), 0, SHOW_TIME);
    const std::string from = std::to_string(SafeEventManager::MIDDLE_DIAMONDS_IN_SAFE);
    const std::string to = std::to_string(SafeEventManager::MAX_DIAMONDS_IN_SAFE);
    appear(add(getText("How_work_desc", from, to), 256, isPhone ? 72 : 56, 0xffffff), 0.1, SHOW_TIME);

    const double middle = height / 2 + 100, scale = isPhone ? 1 : 0.9;
    // Captured by copy, as middle and scale are gone when this runs. The captions get the same two
    // values, so they keep their places around the movie.
    clock().call(this, ANIMATION_DELAY, [=, this] {
        const auto movie = addPart(ImageUtil::createOnePlayMovie("HowDoesItWorkMc", app().uiLib()), {MIDDLE, middle});
        movie->setScale(scale);
        clock().add(movie.get());
    });
    createCaptions(middle, scale);
    present(close);
}

void SafeHowToPlay::createCaptions(double middle, double scale) {
    constexpr double GROWS = 5 / 6., FADES = 2 / 3.; // seconds
    // Offsets count from the middle of the movie: with scale 0.9 and middle 1124, (-395, -425)
    // gives (412.5, 741.5).
    const auto place = [&](double x, double y) { return Point{MIDDLE + x * scale, middle + y * scale}; };
    const auto won =
        addPart(TextUtil::createTextWithShadow(getText("How_work_desc_1"), {},
                                               {.size = 86, .color = 0xffff01, .maxWidth = 460, .vertical = "center"},
                                               {0xffa301, 1, {0, 5}}),
                place(-395, -425));
    won->setScale(0);
    clock().tween(won.get(), GROWS, Ease::outBack).delay(FADES).scaleTo(1);

    // The dots keep the fractions from integer division: 23 / 15 would be 1. The delays follow on:
    // `won` has grown by 2/3 + 5/6 = 1.5, and the first caption starts at 1.53; the last is in at
    // about 3.48, just before the hint's 3.5.
    constexpr struct Caption {
        const char* textId;
        Point top;
        double width, delay;
    } CAPTIONS[] = {{"How_work_desc_2", {-392, -245}, 418, 23 / 15.},
                    {"How_work_desc_3", {369, -240}, 418, 2.65},
                    {"How_work_desc_4", {6, 535}, 900, 169 / 60.}};
    double bottom = 0;
    for (const Caption& caption : CAPTIONS) {
        const auto text = TextUtil::getTextSprite(getText(caption.textId), 8, {.size = 70});
        TextUtil::scaleXByMaxWidth(*text, caption.width);
        text->alignPivot("center", "top");
        appear(addPart(text, place(caption.top.x, caption.top.y)), caption.delay, FADES);
        // Overwritten on each pass, so the hint hangs below the last caption, which has to be the
        // lowest.
        bottom = DeviceAdapt::deAdaptSize(text->bounds().bottom());
    }
    createHint(bottom + 150);
}

void SafeHowToPlay::createHint(double y) {
    constexpr double DELAY = 3.5;
    const auto hint = addText(
        getText("tap_to_continue"), {MIDDLE, y},
        {.size = DeviceInfo::isPhone() ? 94.0 : 72.0, .color = 0xffff9f, .maxWidth = 1000, .vertical = "center"});
    pulse(*hint, DELAY);
}

void SafeHowToPlay::appear(const Ref<DisplayObject>& text, double delay, double seconds) {
    // Set at once, or the text would show until its delay is over.
    text->setAlpha(0);
    clock().tween(text.get(), seconds).delay(delay).fadeTo(1);
}

// The panel has no opening tween: the dialog counts as shown at once, while the texts still come
// in.
void SafeHowToPlay::tweenDialog() {
    onDialogShowEnd();
}

void SafeHowToPlay::tweenPanelOut() {
    clock().tween(_panel.get(), SHOW_TIME).fadeTo(0).onComplete(this, [this] { onRemove(); });
}
