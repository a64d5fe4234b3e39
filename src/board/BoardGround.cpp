/*
 * Draws what lies under the tiles: checkered cells, the frame, snow covers and gifts. The build
 * call walks the level once and must come first, since it sizes the snow grid and creates the gift
 * views that later calls look up. Cells and frame lines are merged into layer meshes and their
 * images returned to the stock at once, while snow and gifts stay as separate objects because play
 * changes them. A gift's view then pulses when it moves, stretches above the board when freed, and
 * is finally handed over for its flight.
 */
#include "board/BoardGround.hpp"

#include "base/MathUtils.hpp"
#include "board/LevelLayers.hpp"
#include "board/Stock.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/levels/LevelData.hpp"

using MathUtils::DEGREE;

namespace {

// Design units.
constexpr double FRAME = 20;     // from a cell's edge to the outer edge of its frame
constexpr double THICKNESS = 48; // of the board, seen below its lower edge
constexpr double CORNER = 14;    // by which lines grow where two of them meet outside
constexpr double PULSE_TIME = 0.9;

// Names the picture of one half of a gift; addGift uses it twice. Only sizes 3 and 4 have a turned
// variant, and any num other than 2, 3 or 4 gets "gift11".
const char* getGiftStr(const Gift& gift) {
    const bool isTurned = gift.rotateNum > 1;
    switch (gift.num) {
    case 2: return "gift22";
    case 3: return isTurned ? "gift32_2" : "gift32";
    case 4: return isTurned ? "gift21_2" : "gift21";
    default: return "gift11";
    }
}

} // namespace

void BoardGround::build(const LevelData& level) {
    _snow = {level.rowCount(), level.colCount()};
    bool isFirst = true;
    for (int i = 0; i < level.rowCount(); ++i) {
        for (int j = 0; j < level.colCount(); ++j) {
            const LevelCell cell = level.cell(i, j);
            if (!cell.playable) continue;
            // Relies on the scan going row by row, left to right. With columns 2 to 6 playable in
            // row 0 and 1 to 7 in row 8, the corners become {0,2}, {0,6}, {8,1} and {8,7}. Rows
            // without playable cells don't count.
            auto& [topLeft, topRight, bottomLeft, bottomRight] = _corners;
            if (std::exchange(isFirst, false)) topLeft = bottomLeft = {i, j};
            if (i == topLeft.i) topRight = {i, j};
            if (i != bottomLeft.i) bottomLeft = {i, j};
            bottomRight = {i, j};
            addCell({i, j});
            addFrame(level, {i, j});
            showSnow({i, j}, cell.snow);
        }
    }
    // Gifts are added after the cells, from the level's separate item list. A sockCount of 0 is
    // raised to 1.
    for (const OtherTileData& item : level.otherTilesData) {
        if (item.tType == ItemType::gift) addGift({item.i, item.j, item.colorNum, std::max(item.sockCount, 1)});
    }
}

void BoardGround::addCell(Cell cell) {
    const auto image = _stock.image((cell.i + cell.j) % 2 ? "bg_tile_1" : "bg_tile_2");
    image->setWidth(_layers.blockSize);
    image->setHeight(_layers.blockSize);
    image->setPosition(_layers.centre(cell));
    _layers.tileBack->addMesh(*image);
    _stock.putBack(image);
}

void BoardGround::addFrame(const LevelData& level, Cell cell) {
    // Also asks for cells just outside the grid, such as row -1, so the level must answer for
    // these too.
    const auto isOpen = [&](int i, int j) { return level.cell(cell.i + i, cell.j + j).playable; };
    const double half = _layers.blockSize / 2, frame = adaptSize(FRAME);
    const Point middle = _layers.centre(cell);
    // Seen from the middle of the board the line runs from right to left; each end grows at an outer corner.
    const auto addLine = [&](const char* name, Point from, double degrees, double before, double after) {
        const auto line = _stock.image(name);
        line->setPivot(0, 0);
        line->setScale(1);
        line->setHeight(_layers.blockSize + before + after);
        line->setRotation(degrees * DEGREE);
        const double angle = degrees * DEGREE;
        // Unrotated, a line runs downwards from its position. Turned by the angle, that way
        // becomes (-sin, cos), so the start is moved back by "before" and the height covers both
        // extensions. At -90 degrees the way is (1, 0): the lower line starts further left and
        // runs right.
        line->setPosition(from - Point{-std::sin(angle), std::cos(angle)} * before);
        _layers.frame->addMesh(*line);
        _stock.putBack(line);
    };
    // A line grows only at an end where the neighbour on that side isn't playable. A cell closed
    // below and on the left but open on the right has its lower line lengthened by 14 design units
    // on the left and by nothing on the right.
    const auto corner = [&](bool isInner) { return isInner ? 0 : adaptSize(CORNER); };
    const double up = corner(isOpen(-1, 0)), down = corner(isOpen(1, 0));
    const double left = corner(isOpen(0, -1)), right = corner(isOpen(0, 1));
    if (!isOpen(1, 0)) {
        const Point from = middle + Point{-half, half + frame};
        addLine("frame2", from + Point{0, adaptSize(THICKNESS)}, -90, left, right);
        addLine("frame1", from, -90, left, right);
    }
    if (!isOpen(-1, 0)) addLine("frame1", middle + Point{half, -half - frame}, 90, right, left);
    if (!isOpen(0, -1)) addLine("frame1", middle + Point{-half - frame, -half}, 0, up, down);
    if (!isOpen(0, 1)) addLine("frame1", middle + Point{half + frame, half}, 180, down, up);
}

// Replaces whatever snow the cell shows: 2 gives the double picture, 0 leaves it bare, any other
// count gives the single one. The grid keeps plain pointers, as the snow layer holds the images,
// so the entry is cleared whenever an image goes back to the stock.
void BoardGround::showSnow(Cell cell, int layers) {
    if (Image* old = _snow.getValue(cell)) _stock.putBack(Ref<Image>(old));
    _snow.setValue(cell, nullptr);
    if (layers == 0) return;
    const auto snow = _stock.image(layers == 2 ? "match2Back" : "match1Back");
    snow->setWidth(_layers.blockSize);
    snow->setHeight(_layers.blockSize);
    snow->setPosition(_layers.centre(cell));
    _layers.snow->addChild(snow);
    _snow.setValue(cell, snow.get());
}

void BoardGround::addGift(const Gift& gift) {
    const auto view = _layers.gift->addChild(make<Container>());
    // The middle of all the cells a gift covers. With 2 rows from row 3 it is row 3.5; dividing by
    // 2. rather than 2 keeps the half.
    view->setPosition(_layers.centre(gift.i + (gift.rows() - 1) / 2., gift.j + (gift.cols() - 1) / 2.));
    view->setTouchable(false);
    const auto left = view->addChild(_stock.image(getGiftStr(gift)));
    const auto right = view->addChild(_stock.image(getGiftStr(gift)));
    const double overlap = adaptSize(1); // or a seam shows
    // The picture is one half, and its mirror image completes the gift. With a width of 100 and an
    // overlap of 1 the halves are centred at -49.5 and 49.5, so they share one unit in the middle.
    left->setPosition((overlap - left->width()) / 2, 0);
    right->setPosition((right->width() - overlap) / 2, 0);
    right->setScaleX(-right->scaleX());
    _gifts.push_back({{gift.i, gift.j}, view});
}

// Finds a gift by its upper left cell, so it must be one that addGift has stored. The reference
// lets takeGift empty the entry in place.
Ref<Container>& BoardGround::view(const Gift& gift) {
    return std::find_if(_gifts.begin(), _gifts.end(),
                        [&](auto& view) {
                            return view.cell == Cell{gift.i, gift.j};
                        })
        ->view;
}

// Swings for as long as nobody removes the tween: from scale 1 it goes to 0.97, then 1.03, then
// 0.97 again, each completion starting the next half.
void BoardGround::pulse(Container* gift) {
    _clock.tween(gift, PULSE_TIME, Ease::inOutSine)
        .scaleTo(gift->scaleX() < 1 ? 1.03 : 0.97)
        .onComplete(this, [this, gift] { pulse(gift); });
}

// It comes out above the tiles, stretches with joy, and is ready to fly.
void BoardGround::giftFreed(const Gift& gift) {
    Container* view = this->view(gift).get();
    // Ends the pulse, which would otherwise fight with the stretching over the scale.
    _clock.removeTweens(view);
    _layers.effect->addChild(view);
    _clock.tween(view, 0.1).scaleTo(1);
    const auto stretch = [&](double delay, double time, double x, double y, double skewX, double skewY) {
        _clock.tween(view, time, Ease::inOutSine)
            .delay(delay)
            .to(Property::scaleX, x)
            .to(Property::scaleY, y)
            .to(Property::skewX, skewX * DEGREE)
            .to(Property::skewY, skewY * DEGREE);
    };
    // The pieces follow each other without gaps, each delay being the previous delay plus its
    // time: 1/12 + 2/15 = 13/60, then 19/60. The first waits 0.1 for the scale to be back at 1.
    // All is done after 0.5, with the gift left at 1.22 by 1.09 and no skew.
    stretch(0.1, 1 / 12., 1.29, 1.57, 0, -19);
    stretch(0.1 + 1 / 12., 2 / 15., 1.3, 1.74, -14, 0.3);
    stretch(0.1 + 13 / 60., 0.1, 1.22, 1.09, 0, -1.6);
    stretch(0.1 + 19 / 60., 1 / 12., 1.22, 1.09, 0, 0);
}

// The entry stays in the list with a null view, so the gift must not be pulsed or freed after
// this.
Ref<Container> BoardGround::takeGift(const Gift& gift) {
    return std::exchange(view(gift), nullptr);
}
