#include "play/GrassUI.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"

void GrassUI::onMake() {
    createContent();
    _layer.addChild(content(), 0);
    content()->setTouchable(false);
}

void GrassUI::place(Rect board, const std::array<Point, 4>& corners) {
    content()->destroyChildren();
    const double width = Main::instance().stageWidth();
    const auto sky = addChild(ImageUtil::createLoopPlayMovie("top_back", app().gameLib()));
    sky->setPosition(width / 2, board.y);
    Main::instance().clock().add(sky.get());
    for (size_t corner = 0; corner < corners.size(); ++corner) {
        const bool isRight = corner % 2, isLower = corner >= 2;
        const auto flowers = addChild(ImageUtil::createNewImage(app().commonAtlas(), "back_el3"));
        flowers->alignPivot();
        // Whole also where the board is as wide as the screen.
        const double x = isRight ? width - corners[corner].x : corners[corner].x;
        const double inside = std::max(x - adaptSize(10), flowers->width() * 0.45);
        flowers->setPosition(isRight ? width - inside : inside, corners[corner].y + adaptSize(isLower ? 22 : -22));
        flowers->setScaleX(isRight ? -1 : 1);
        flowers->setScaleY(isLower ? -1 : 1);
    }
}
