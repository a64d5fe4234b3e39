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
    const double width = Main::instance().stageWidth(), height = Main::instance().stageHeight();
    const auto add = [&](const char* name, double x, double y, double scaleX = 1, double scaleY = 1) {
        const auto picture = addChild(ImageUtil::createStaticMovie(name, app().gameLib()));
        picture->setPosition(x, y);
        picture->setScaleX(scaleX);
        picture->setScaleY(scaleY);
        return picture;
    };
    // Petals thin out away from the board.
    const double middle = width / 2;
    for (const int side : {-1, 1}) {
        double y = side < 0 ? board.y : board.bottom();
        for (const char* strip : {"top_back", "back_group_horisontal", "back_group_horisontal"}) {
            const auto petals = add(strip, 0, 0, 1, -side);
            const Rect size = petals->bounds();
            petals->setPosition(middle - size.x - size.width / 2, y + (side < 0 ? -size.bottom() : -size.y));
            y += side * size.height;
            if (y < 0 || y > height) break;
        }
    }
    const double out = adaptSize(10);
    for (size_t corner = 0; corner < corners.size(); ++corner) {
        const int sideX = corner % 2 ? -1 : 1, sideY = corner < 2 ? 1 : -1;
        const auto flowers = addChild(ImageUtil::createNewImage(app().commonAtlas(), "back_el3"));
        flowers->alignPivot();
        flowers->setPosition(corners[corner] - Point{sideX * out, sideY * out});
        flowers->setScaleX(sideX);
        flowers->setScaleY(sideY);
    }
}
