#include "play/GrassUI.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"

void GrassUI::onMake() {
    createContent();
    _layer.addChild(content(), 0);
    content()->setTouchable(false);
}

void GrassUI::place(Rect board) {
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
    const auto corner = [&](double x, double y, int sideX, int sideY) {
        const auto flowers = addChild(ImageUtil::createNewImage(app().commonAtlas(), "back_el3"));
        flowers->alignPivot();
        flowers->setPosition(x, y);
        flowers->setScaleX(sideX);
        flowers->setScaleY(sideY);
    };
    const double out = adaptSize(10);
    corner(board.x - out, board.y - out, 1, 1);
    corner(board.right() + out, board.y - out, -1, 1);
    corner(board.x - out, board.bottom() + out, 1, -1);
    corner(board.right() + out, board.bottom() + out, -1, -1);
}
