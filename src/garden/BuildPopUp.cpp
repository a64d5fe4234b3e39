#include "garden/BuildPopUp.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"

namespace { // design units
constexpr double PANEL_WIDTH = 498, MARGIN = 20, TAIL_Y = 220, MOST_TAIL_SHIFT = 120;
constexpr double RISE = 100;
constexpr double APPEAR = 0.3, TIME = 2, LEAVE = 0.15; // seconds
} // namespace

void BuildPopUp::onMake() {
    createContent();
    const BuildArt art = BuildArt::ofScreen();
    const auto panel = addChild(ImageUtil::createStaticMovie("bg_beige_popup_container", art.library));
    const auto tail = addChild(ImageUtil::createNewImage(art.atlas, "beige_board_bg_el6", 0, int(TAIL_Y)));
    addChild(TextUtil::createTxt(getText(_textId), {PANEL_WIDTH / 2, 114},
                                 {.size = 64, .color = 0x9e590e, .maxWidth = 440, .vertical = "center"}));

    const double half = adaptSize(PANEL_WIDTH / 2), room = Main::instance().stageWidth() / 2 - adaptSize(MARGIN);
    const double x = std::clamp(_place.x, half - room, room - half); // the garden is counted from its middle
    const double shift = std::clamp(_place.x - x, -adaptSize(MOST_TAIL_SHIFT), adaptSize(MOST_TAIL_SHIFT));
    tail->setX(half - tail->width() / 2 + shift);
    const double y = _place.y - panel->height();
    content()->setPosition(x - half, y + adaptSize(RISE));
    content()->setAlpha(0);
    Clock& clock = Main::instance().clock();
    clock.tween(content().get(), APPEAR, Ease::outBack).to(Property::y, y).fadeTo(1);
    clock.tween(content().get(), LEAVE).delay(TIME - LEAVE).fadeTo(0).onComplete(this, [this] {
        destroyEvent.dispatch();
    });
}
