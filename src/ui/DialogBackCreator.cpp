#include "ui/DialogBackCreator.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/display/Image.hpp"
#include "platform/display/MeshBatch.hpp"

#include <numbers>

namespace {

// Design units
constexpr double FILL_INSET_X = 126, FILL_INSET_Y = 146; // both sides together
constexpr double INNER_INSET_X = 202, INNER_INSET_Y = 218;
constexpr double MIN_PIECE = 40; // a shorter rest stretches its neighbour instead
constexpr double LIGHT_HEIGHT = 100, GLEAM_X = 14;
constexpr Point CLOSE_SOCKET{-140, -74}; // from the upper right corner

// Puts pictures of the interface into one batch.
class Pieces {
public:
    Pieces(Container& parent, double x, double y) : _mesh(parent.addChild(make<MeshBatch>())) {
        _mesh->setPosition(x, y);
        _mesh->setTouchable(false);
    }

    TextureRef texture(const char* name) const { return app().uiAtlas()->texture(name); }

    // The rectangle is where it appears; mirrored, it shows its other side there.
    void add(const char* name, Rect place, bool mirrorX = false, bool mirrorY = false) {
        const auto image = make<Image>(texture(name));
        const double scaleX = place.width / image->texture()->width, scaleY = place.height / image->texture()->height;
        image->setScaleX(mirrorX ? -scaleX : scaleX);
        image->setScaleY(mirrorY ? -scaleY : scaleY);
        image->setPosition(mirrorX ? place.right() : place.x, mirrorY ? place.bottom() : place.y);
        _mesh->addMesh(*image);
    }
    // At its own size; a far side is given by its outer edge.
    void addCorner(const char* name, double x, double y, bool isRight, bool isBottom, bool mirrorY) {
        const TextureRef t = texture(name);
        add(name, {isRight ? x - t->width : x, isBottom ? y - t->height : y, t->width, t->height}, isRight, mirrorY);
    }

private:
    Ref<MeshBatch> _mesh;
};

void fill(Container& panel, double width, double height) {
    const double w = width - adaptSize(FILL_INSET_X), h = height - adaptSize(FILL_INSET_Y);
    Pieces body(panel, adaptSize(FILL_INSET_X) / 2, adaptSize(FILL_INSET_Y) / 2);
    const double top = body.texture("dialog_e1")->height, bottom = body.texture("dialog_e2")->height;
    body.add("dialog_e1", {0, 0, w, top});
    body.add("dialog_e2", {0, h - bottom, w, bottom});
    body.add("dialog_e3", {0, top, w, h - top - bottom});
    const double light = adaptSize(LIGHT_HEIGHT), gleamX = adaptSize(GLEAM_X);
    body.add("dialog_e5", {0, 0, w, light});
    const TextureRef gleam = body.texture("dialog_e4");
    for (const double x : {gleamX, w - gleam->width - gleamX})
        body.add("dialog_e4", {x, light, gleam->width, gleam->height});
}

void inner(Container& panel, double width, double height) {
    const double w = width - adaptSize(INNER_INSET_X), h = height - adaptSize(INNER_INSET_Y);
    Pieces area(panel, adaptSize(INNER_INSET_X) / 2, adaptSize(INNER_INSET_Y) / 2);
    const double cw = area.texture("dialog_e6")->width, ch = area.texture("dialog_e6")->height;
    for (const bool right : {false, true})
        for (const bool bottom : {false, true})
            area.addCorner("dialog_e6", right ? w : 0, bottom ? h : 0, right, bottom, bottom);
    const double across = w - 2 * cw, down = h - 2 * ch;
    for (const Rect& cell : {Rect{cw, 0, across, ch},
                             {cw, h - ch, across, ch},
                             {0, ch, cw, down},
                             {cw, ch, across, down},
                             {w - cw, ch, cw, down}})
        area.add("dialog_e8", cell);
}

struct Border { // pictures of its left half
    const char *topCorner, *bottomCorner, *top, *bottom, *side;
    bool hasShortSides; // also where no whole tile fits
};
constexpr Border WOOD{"dialogTopLeft_e",  "dialogBottomLeft", "dialogTopTile",
                      "dialogBottomTile", "dialogLeftTile",   false};
constexpr Border BUBBLE{"dialog_bg_e5", "dialog_bg_e16", "dialog_bg_e6", "dialog_bg_e9", "dialog_bg_e8", true};

void addBorder(Pieces& pieces, const Border& border, double w, double h) {
    for (const bool right : {false, true}) {
        pieces.addCorner(border.topCorner, right ? w : 0, 0, right, false, false);
        pieces.addCorner(border.bottomCorner, right ? w : 0, h, right, true, false);
    }
    const TextureRef topCorner = pieces.texture(border.topCorner), top = pieces.texture(border.top),
                     bottom = pieces.texture(border.bottom), side = pieces.texture(border.side);
    double x = topCorner->width;
    for (const double length : DialogBackCreator::tileLengths(w - 2 * x, top->width)) {
        pieces.add(border.top, {x, 0, length, top->height});
        pieces.add(border.bottom, {x, h - bottom->height, length, bottom->height});
        x += length;
    }
    double y = topCorner->height;
    const double down = h - y - pieces.texture(border.bottomCorner)->height;
    std::vector<double> sides = DialogBackCreator::tileLengths(down, side->height);
    if (sides.empty() && border.hasShortSides) sides = {down};
    for (const double length : sides) {
        pieces.add(border.side, {0, y, side->width, length});
        pieces.add(border.side, {w - side->width, y, side->width, length}, true);
        y += length;
    }
}

} // namespace

std::vector<double> DialogBackCreator::tileLengths(double length, double tile) {
    const int count = int(length / tile);
    if (count < 1) return {};
    std::vector<double> lengths(count, tile);
    const double rest = length - count * tile;
    const int middle = (count - 1) / 2;
    if (count % 2 == 0 && rest > adaptSize(MIN_PIECE))
        lengths.insert(lengths.begin() + middle + 1, rest);
    else
        lengths[middle] += rest;
    return lengths;
}

Ref<Container> DialogBackCreator::createFramed(double width, double height, bool isHaveClose) {
    const auto panel = make<Container>();
    fill(*panel, width, height);
    inner(*panel, width, height);
    if (isHaveClose) {
        const auto socket = panel->addChild(ImageUtil::createStaticMovie("CloseButtonBack", app().uiLib()));
        socket->setPosition(width + adaptSize(CLOSE_SOCKET.x), adaptSize(CLOSE_SOCKET.y));
    }
    Pieces frame(*panel, 0, 0);
    addBorder(frame, WOOD, width, height);
    return panel;
}

Ref<Container> DialogBackCreator::createInfoPanel(double width, double height) {
    const AtlasRef atlas = app().uiAtlas();
    const TextureRef corner = atlas->texture("dialog_e15"), line = atlas->texture("dialog_e14"),
                     back = atlas->texture("dialog_e7");
    const auto panel = make<Container>();
    const double w = adaptSize(width), h = adaptSize(height), cw = corner->width, ch = corner->height;
    const auto add = [&](const TextureRef& texture, double quarterTurns, double x, double y, double scaleX,
                         double scaleY) {
        const auto part = panel->addChild(make<Image>(texture));
        part->setRotation(quarterTurns * std::numbers::pi / 2);
        part->setPosition(x, y);
        part->setScaleX(scaleX);
        part->setScaleY(scaleY);
        part->setTouchable(false);
    };
    const double across = (w - 2 * cw) / line->width, down = (h - 2 * ch) / line->width;
    add(back, 0, cw, ch, (w - 2 * cw) / back->width, (h - 2 * ch) / back->height);
    add(line, -1, 0, h - ch, down, 1); // upwards, its thickness to the right
    add(line, -1, w, h - ch, down, -1);
    add(line, 0, cw, 0, across, 1);
    add(line, 0, cw, h, across, -1);
    for (const int right : {0, 1})
        for (const int bottom : {0, 1}) add(corner, 0, right * w, bottom * h, right ? -1 : 1, bottom ? -1 : 1);
    return panel;
}

Ref<Container> DialogBackCreator::createBubble(double width, double height, bool isTailRight) {
    constexpr double FRAME = 38, TAIL_OVERLAP = 16, TAIL_LEFT = 116, TAIL_RIGHT = 104; // design units
    const auto bubble = make<Container>();
    Pieces pieces(*bubble, 0, 0);
    const double frame = adaptSize(FRAME);
    pieces.add("dialog_bg_e7", {frame, frame, width - 2 * frame, height - 2 * frame});
    addBorder(pieces, BUBBLE, width, height);
    const TextureRef tail = pieces.texture("dialog_bg_e17");
    const double tailX = isTailRight ? width - adaptSize(TAIL_RIGHT) - tail->width : adaptSize(TAIL_LEFT);
    pieces.add("dialog_bg_e17", {tailX, height - adaptSize(TAIL_OVERLAP), tail->width, tail->height}, isTailRight);
    return bubble;
}
