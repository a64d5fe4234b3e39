/*
 * Builds the editor's two bars and turns touches on them into changes of the drawing that is open
 * in the workshop, or into the tool that the location draws with. The upper bar edits numbers and
 * size and gives the commands; the lower one holds the cells of all tools, of which one at most is
 * marked. Sizes are design units and are adapted when things are placed. The owner has to call
 * step for held buttons and fitStage when the stage changes its size.
 */
#include "devtools/editor/BigPanelPC.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/EditorLocation.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "devtools/editor/PartCell.hpp"
#include "devtools/editor/PrivateLevelPanel.hpp"
#include "devtools/editor/Stepper.hpp"
#include "devtools/editor/TaskDialog.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"

#include <charconv>

namespace {

// Design units.
constexpr double WIDTH = 1700, TOP_HEIGHT = 256, BOTTOM_HEIGHT = 334;
constexpr double CELL_X = 90, CELL_Y = 92, THICK = 6;
constexpr int ROWS = 3; // of tools

// The lower bar is as wide as its last panel needs, and slides until all of that is seen beside the arrow.
constexpr double OTHER_X = 1064, ARROW_X = 1386, LEFT_CORNER = 86;
// The columns are rounded up: seven tools in rows of three would need (7 + 2) / 3 = 3 of them.
const double BOTTOM_WIDTH = OTHER_X + CELL_X * ((EditorTool::OTHER_COUNT + ROWS - 1) / ROWS) + THICK;
// Puts the bar's right end at 1458 when it has slid to the left.
const double RIGHT_CORNER = ARROW_X + 72 - BOTTOM_WIDTH;

LevelWorkshop& workshop() {
    return LevelWorkshop::instance();
}
// Asked for anew at each use, so the buttons change the drawing that is open when they are
// touched, not the one that was open when they were made.
LevelData& level() {
    return workshop().drawing().level;
}

} // namespace

BigPanelPC::~BigPanelPC() = default;

void BigPanelPC::onMake() {
    createContent(&_layer);
    createTopPanel();
    createBottomPanel();
    _taskDialog = make<TaskDialog>(_layer);
    _arrow = _layer.addChild(make<TextButton>("L", Point{}, TextButton::Look{"editorFrame", {150, BOTTOM_HEIGHT}, 80},
                                              Action<>::of<&BigPanelPC::onArrowTouch>(this)));
    // Last, since it places the lower bar, the arrow and the dialog, which must all exist.
    fitStage();
}

void BigPanelPC::onDestroy() {
    _taskDialog.reset();
    View::onDestroy();
}

void BigPanelPC::fitStage() {
    const Main& main = Main::instance();
    const double bottom = main.stageHeight() - adaptSize(BOTTOM_HEIGHT);
    // The bars are centred; on a stage narrower than they are, this is negative and both ends are
    // cut alike.
    content()->setX((main.stageWidth() - adaptSize(WIDTH)) / 2);
    // Follows the corner chosen last, so a new stage size doesn't send the bar back to the start.
    _bottomPanel->setPosition(adaptSize(_inLeftCorner ? LEFT_CORNER : RIGHT_CORNER), bottom);
    _arrow->setPosition(adaptSize(ARROW_X), bottom);
    _taskDialog->fitStage();
}

void BigPanelPC::step() {
    // Only the level number and the moves are in this list; the difficulty changes by single
    // touches.
    for (auto& stepper : _steppers) stepper->step();
    _taskDialog->step();
}

Ref<Stepper> BigPanelPC::addStepper(const char* label, Point pos, int value, int least, int most,
                                    std::function<void(int)> set) {
    const auto stepper =
        addChild(make<Stepper>(label, Stepper::UPRIGHT, value, Stepper::Range{least, most}, std::move(set)));
    stepper->addChild(TextUtil::createTxt(label, {Stepper::BUTTON / 2, 4}, {.size = 30}));
    stepper->setPosition(pos * DeviceAdapt::multiply());
    return stepper;
}

void BigPanelPC::createTopPanel() {
    constexpr int LAST_NUM = 99999, MOST_MOVES = 9999, HARDEST = 10;
    addChild(ImageUtil::createSquare(editorAtlas(), "brownSquare", 0, 0, WIDTH, TOP_HEIGHT, true, true));
    _steppers.push_back(addStepper("num", {100, 0}, level().num, 1, LAST_NUM, [](int next) {
        AppData& data = app().data();
        // The number is also kept in the player's data and written at once, so it outlasts the
        // drawing.
        level().num = data.editorLevelNum = next;
        data.write();
    }));
    int difficulty = 0; // a name that is no number stays until it is changed
    // Reads the digits at the start: "7b" gives 7, and "abc" leaves the 0.
    std::from_chars(level().name.data(), level().name.data() + level().name.size(), difficulty);
    addStepper("diffic", {230, 0}, difficulty, 0, HARDEST, [](int next) { level().name = std::to_string(next); });
    addChild(make<PrivateLevelPanel>(Point{360, 0}));
    createSizeButtons();
    _steppers.push_back(addStepper("moves", {840, 0}, level().moves, 1, MOST_MOVES,
                                   [](int next) { level().moves = workshop().editorMoveCount = next; }));
    createButtons();
}

void BigPanelPC::createSizeButtons() {
    struct SizeButton {
        const char* name;
        Point pos;
        void (EditingLevelData::*change)();
    };
    static constexpr SizeButton BUTTONS[] = {{"row+", {638, 0}, &EditingLevelData::addRow},
                                             {"row-", {638, 180}, &EditingLevelData::removeRow},
                                             {"col-", {548, 90}, &EditingLevelData::removeCol},
                                             {"col+", {726, 90}, &EditingLevelData::addCol}};
    addChild(TextUtil::createTxt("size", {676, 112}, {.size = 30}));
    for (const auto& [name, pos, change] : BUTTONS) {
        const TextButton::Look look{"editorBtn2", {Stepper::BUTTON, Stepper::BUTTON}, 50};
        // The caption is the fourth letter of the name, the plus or minus; the whole name goes to
        // the button itself.
        addChild(make<TextButton>(std::string(1, name[3]), pos, look,
                                  Action<>(this,
                                           [this, change = change] {
                                               (workshop().drawing().*change)();
                                               // The field has another shape now, so it has to be
                                               // drawn again.
                                               _location.redraw();
                                           })))
            ->setName(name);
    }
}

void BigPanelPC::createButtons() {
    const auto add = [this](const std::string& caption, Point pos, std::function<void()> action) {
        addChild(make<TextButton>(caption, pos, TextButton::Look{}, Action<>(this, std::move(action))));
    };
    add("play", {950, 50}, [] { workshop().play(); });
    add("levels", {1178, 50}, [] { workshop().showLevels(); });
    add("save", {1400, 50}, [this] {
        workshop().save();
        // After the save, so that the counts take in the level as it is now.
        _taskDialog->updateCounts();
    });
    for (const auto& [steps, x] : {std::pair(1, 950), std::pair(5, 1178)})
        add("next " + std::to_string(steps), {double(x), 166}, [steps = steps] {
            // Counted from the level number in the player's data, not from the one in the drawing:
            // at 12, "next 5" looks for 17. If the list has no such level, nothing happens.
            const LevelData* next = workshop().findListed(app().data().levelNum + steps);
            if (next) workshop().edit(*next);
        });
    add("tasks", {1400, 166}, [this] { _taskDialog->isShown() ? _taskDialog->hide() : _taskDialog->show(); });
}

void BigPanelPC::createBottomPanel() {
    _bottomPanel = addChild(make<Container>());
    _bottomPanel->addChild(
        ImageUtil::createSquare(editorAtlas(), "brownSquare", 0, 0, BOTTOM_WIDTH, BOTTOM_HEIGHT, true, true));
    _bottomPanel->addChild(createFrame({0, 0, BOTTOM_WIDTH + THICK, BOTTOM_HEIGHT}, "editorFrame2"));
    for (const double x : {196, 480, 672, 864, 1052})
        _bottomPanel->addChild(ImageUtil::createSquare(editorAtlas(), "editorFrame2", x, 0, THICK, BOTTOM_HEIGHT));

    constexpr double TOP = 50;
    // The last two numbers are the first and last tool, both included. The fixed elements begin at
    // 1, the others at 0.
    createTools("fixed elements", EditorTool::FIXED_ELEMENT, {14, TOP}, 1, 7);
    createTools("backgrounds", EditorTool::BACK, {210, TOP}, 0, 6);
    createTools("lock ices", EditorTool::LOCK, {492, TOP}, 0, 3);
    createTools("boosters", EditorTool::BOOSTER, {686, TOP}, 0, 3);
    createTools("gifts", EditorTool::GIFT, {874, TOP}, 0, 4);
    createTools("other elements", EditorTool::OTHER, {OTHER_X, TOP}, 0, EditorTool::OTHER_COUNT - 1);
}

// Down the columns.
void BigPanelPC::createTools(const char* title, EditorTool::Panel panel, Point pos, int first, int last) {
    const bool isFixed = panel == EditorTool::FIXED_ELEMENT; // its last one stands above the others, beside the title
    // Seven tools from 0 to 6 take 6 / 3 + 1 = 3 columns, 270 wide. The fixed ones leave the title
    // one column, because their last cell stands above the second.
    const double width = CELL_X * (isFixed ? 1 : (last - first) / ROWS + 1);
    _bottomPanel->addChild(
        TextUtil::createTxt(title, pos + Point{width / 2, -34}, {.size = 20, .maxWidth = width - 4}));
    for (int num = first; num <= last; ++num) {
        const int index = num - first;
        // Background 4 has index 4, so column 1 and row 1, and stands at (210 + 90, 50 + 92).
        // Fixed element 7 goes to column 1, row -1, which is (104, -42).
        const Point cell = isFixed && num == last ? Point{1, -1} : Point{double(index / ROWS), double(index % ROWS)};
        const Point place = pos + Point{CELL_X * cell.x, CELL_Y * cell.y};
        _bottomPanel->addChild(make<PartCell>(EditorTool{panel, num}, place, [this](PartCell& cell) { onCell(cell); }));
    }
}

void BigPanelPC::onCell(PartCell& cell) {
    // Emptied first, so touching the marked cell again only takes the mark away; another cell gets
    // it instead.
    PartCell* before = std::exchange(_selectedPartCell, nullptr);
    if (before) before->setSelected(false);
    if (before != &cell) {
        cell.setSelected(true);
        _selectedPartCell = &cell;
    }
    const bool isFixed = cell.tool.panel == EditorTool::FIXED_ELEMENT;
    if (!isFixed) _activeTool = cell.tool;
    // Take tool A, then a fixed colour: the location gets the colour while A is remembered. Touch
    // the colour again and A is back in use, though its cell is not marked. Before any other tool
    // was chosen, the location gets none.
    _location.setTool(isFixed && _selectedPartCell ? cell.tool : _activeTool);
}

// A touch during the slide sends it back.
void BigPanelPC::onArrowTouch() {
    // Turned at once and not at the end of the slide, so fitStage in between already uses the new
    // corner.
    _inLeftCorner = !_inLeftCorner;
    Clock& clock = Main::instance().clock();
    // The former slide must go first, or two would pull at the same x. The new one starts from
    // wherever the bar is.
    clock.removeTweens(_bottomPanel.get());
    clock.tween(_bottomPanel.get(), 0.2, Ease::out)
        .to(Property::x, adaptSize(_inLeftCorner ? LEFT_CORNER : RIGHT_CORNER));
}
