/*
 * Turns touches on the board into changes of the workshop's drawing. A touch is followed from cell
 * to cell, and each cell entered is turned, selected or handed to the chosen tool. After a change
 * draw shows the level again, makes the check boxes anew and fits the touch area to the board's
 * size. At most one piece or gift is selected at a time, and its small buttons last until
 * unselect.
 */
#include "devtools/editor/EditorLocation.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "devtools/editor/StillBoard.hpp"
#include "devtools/editor/TextButton.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/window/Window.hpp"
#include "rules/TileKind.hpp"

namespace {

constexpr double CELL = 160; // design units

EditingLevelData& drawing() {
    return LevelWorkshop::instance().drawing();
}

} // namespace

// Defined here because the header only declares StillBoard and TextButton, while this file has
// their full types.
EditorLocation::~EditorLocation() = default;

void EditorLocation::onMake() {
    createContent(&_layer);
    _board = make<StillBoard>(adaptSize(CELL), true);
    addChild(_board->content());
    _touchArea = addChild(ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, 0, CELL, CELL, true, true));
    // Unseen, the square still receives the touches for the whole board. The check boxes and the
    // piece buttons are added after it, so that they lie above it.
    _touchArea->setAlpha(0);
    _touchArea->touchEvent().addListener(this, [this](DisplayObject*, const Touch& touch) { onTouch(touch); });
    _checkBoxes = addChild(make<Container>());
    _pieceButtons = addChild(make<Container>());
    draw();

    Window& window = Main::instance().window();
    window.keyEvent.addListener(this, [this](Window*, const Key& key) {
        if (key.code == Key::ALT) _isPressedAlt = key.isDown;
    });
    window.focusLostEvent.addListener(this, [this] { _isPressedAlt = false; }); // its release may go elsewhere
}

void EditorLocation::onDestroy() {
    // Goes before the view is torn down, as the board's content is a child of this view.
    _board.reset();
    View::onDestroy();
}

void EditorLocation::redraw() {
    unselect(); // its piece may have gone
    draw();
}

void EditorLocation::draw() {
    _board->show(drawing());
    createCheckBoxes();
    fitStage();
}

void EditorLocation::fitStage() {
    constexpr double BELOW = 78; // the lower bar is the higher one
    const Main& main = Main::instance();
    const LevelData& level = drawing().level;
    const double width = adaptSize(CELL) * level.colCount(), height = adaptSize(CELL) * level.rowCount();
    _touchArea->setWidth(width);
    _touchArea->setHeight(height);
    // Centres the board in what the lower bar leaves free: on a stage 1000 high, with a board of
    // 600 and 78 for the bar, it starts at 161.
    content()->setPosition((main.stageWidth() - width) / 2, (main.stageHeight() - height - adaptSize(BELOW)) / 2);
}

Point EditorLocation::centreOnStage(Cell cell) const {
    return content()->position() + _board->centre(cell);
}

void EditorLocation::step() {
    for (auto& button : _buttons) button->repeat();
}

void EditorLocation::setTool(std::optional<EditorTool> tool) {
    _tool = tool;
    unselect();
}

// The finger paints: each cell that it enters is touched once. Moving, it has to come near the middle, so that it can go
// diagonally.
void EditorLocation::onTouch(const Touch& touch) {
    const double size = adaptSize(CELL);
    const auto enterAt = [&](Point place, double reach) {
        // Rounds down instead of cutting off, so that a point just left of the board or above it
        // gives -1 and is refused; a plain cast would turn -0.3 into 0.
        const Cell cell{int(std::floor(place.y / size)), int(std::floor(place.x / size))};
        const LevelData& level = drawing().level;
        const bool isOnBoard = cell.i >= 0 && cell.j >= 0 && cell.i < level.rowCount() && cell.j < level.colCount();
        if (isOnBoard && cell != _entered && (place - _board->centre(cell)).length() < reach) enter(cell);
    };
    if (touch.phase == TouchPhase::began) {
        // A finger that holds a piece button must not paint as well, and while one finger paints,
        // the others are ignored.
        const bool isHeld = std::ranges::any_of(_buttons, [](auto& button) { return button->isPressed(); });
        if (isHeld || _finger >= 0) return;
        _finger = touch.finger;
        _entered = {};
        // The first touch may land anywhere in a cell: even a corner is only about 0.71 of a cell
        // from the middle, within the reach of a whole one. Moves below get half a cell, which
        // leaves the corners out.
        enterAt(content()->globalToLocal(touch.point), size);
    }
    if (touch.finger != _finger) return;
    if (touch.isOver()) _finger = -1;
    if (touch.phase != TouchPhase::moved) return;
    const Point from = content()->globalToLocal(touch.previous), way = content()->globalToLocal(touch.point) - from;
    // A fast finger can jump over cells between two events, so its way is tested in steps of at
    // most a quarter of a cell: 1.1 cells give 5 steps. The lower limit of 1 still tests the end
    // point when the finger hardly moved.
    const int steps = std::max(1, int(std::ceil(way.length() / (size / 4))));
    for (int step = 1; step <= steps; ++step) enterAt(from + way * (double(step) / steps), size / 2);
}

void EditorLocation::enter(Cell cell) {
    _entered = cell;
    // With Alt held but nothing to turn in the cell, the touch goes on to the tool as usual.
    if (_isPressedAlt && turn(cell)) return draw();
    if (!_tool) return;
    const OtherTileData* piece = drawing().pieceAt(cell);
    // Passes the piece's own corner instead of the touched cell, so any cell of a large sock
    // selects the same piece.
    if (piece && _tool->selects(*piece)) return select({piece->i, piece->j}, false);
    if (_tool->panel == EditorTool::GIFT && drawing().giftAt(cell)) return onGift(cell);
    // Has to come before the tool, which may remove the piece that the buttons work on.
    unselect();
    _tool->apply(drawing(), cell);
    draw();
}

bool EditorLocation::turn(Cell cell) {
    OtherTileData* gift = drawing().giftAt(cell);
    // A gift can lie under a firecracker, so the chosen panel decides which of the two is turned.
    if (gift && _tool && _tool->panel == EditorTool::GIFT) {
        turnGift(drawing(), *gift);
        return true;
    }
    OtherTileData* piece = drawing().pieceAt(cell);
    if (!piece || piece->tType != ItemType::firecracker) return false;
    turnFirecracker(*piece);
    return true;
}

void EditorLocation::onGift(Cell cell) {
    // Can't be null, as enter calls this only for a cell with a gift. With a gift number above 0 a
    // touch selects the gift and a second one lets it go; with 0 the gift is removed.
    const OtherTileData* gift = drawing().giftAt(cell);
    const Cell place{gift->i, gift->j};
    if (_tool->num > 0) return _selected == place ? unselect() : select(place, true);
    unselect();
    drawing().removeGift(gift);
    draw();
}

void EditorLocation::unselect() {
    _selected.reset();
    _buttons.clear();
    _pieceButtons->destroyChildren();
}

void EditorLocation::select(Cell cell, bool isGift) {
    // Keeps the buttons when the finger enters another cell of the same large piece.
    if (_selected == cell) return;
    unselect();
    _selected = cell;
    _pieceButtons->setPosition(_board->centre(cell));
    // The buttons remember the cell and look up what stands there at each press, since an address
    // into the list wouldn't outlast a change of it.
    if (isGift) return addButton("r", {0, -80}, [cell] { turnGift(drawing(), *drawing().giftAt(cell)); });
    const auto count = [cell]() -> int& { return drawing().pieceAt(cell)->sockCount; };
    const bool isLarge = drawing().pieceAt(cell)->cols() > 1;
    addButton("+", isLarge ? Point{114, -80} : Point{0, -80}, [count] { ++count(); });
    addButton("-", isLarge ? Point{-34, -80} : Point{-80, 0}, [count] { count() = std::max(count() - 1, 0); });
}

void EditorLocation::addButton(const char* caption, Point pos, std::function<void()> change) {
    const TextButton::Look look{"editorBtn2", {87.5, 87.5}, 50};
    const auto button = make<TextButton>(caption, pos, look, Action<>(this, [this, change] {
                                             change();
                                             draw();
                                         }));
    button->setName(std::string("piece") + caption);
    _buttons.push_back(_pieceButtons->addChild(button));
}

// Whether a propagator starts with minions around it.
void EditorLocation::createCheckBoxes() {
    _checkBoxes->destroyChildren();
    for (OtherTileData& piece : drawing().level.otherTilesData) {
        if (piece.tType != ItemType::propagator) continue;
        const Cell cell{piece.i, piece.j};
        const auto flip = [this, cell] {
            int& count = drawing().pieceAt(cell)->sockCount;
            // Counts other than 1 are shown as unchecked, so a touch turns them into 1, and 1 into
            // 0.
            count = count == 1 ? 0 : 1;
            draw();
        };
        const Point place = _board->centre(cell) - Point{adaptSize(50), adaptSize(50)};
        const auto box = _checkBoxes->addChild(
            make<TouchButton>("checkFrame1", "checkFrame2", place, Action<>(this, flip), editorAtlas()));
        box->setName("minions");
        box->setScale(2);
        box->innerImage->setVisible(piece.sockCount == 1);
    }
}
