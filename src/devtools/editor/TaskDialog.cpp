/*
 * Edits the goals of the workshop's drawing in place, so closing the sheet has nothing to apply.
 * The steppers write into level(), and updateCounts() brings the star counts and the drop-down
 * count up to date after a change. show() and hide() only set _isShown and call slide(); top()
 * derives the sheet's place from that flag, for the slide as well as for fitStage().
 */
#include "devtools/editor/TaskDialog.hpp"

#include "app/Main.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/ElementCell.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "devtools/editor/Stepper.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "rules/TileKind.hpp"

namespace {

constexpr double WIDTH = 1000, HEIGHT = 800; // design units, as all here

// Asked for at each use, so that a stepper's callback writes to the drawing that the workshop
// holds at that moment.
LevelData& level() {
    return LevelWorkshop::instance().drawing().level;
}

} // namespace

void TaskDialog::onMake() {
    // Added to the layer before the content, so it lies behind the sheet; a touch beside the sheet
    // lands here and hides it.
    _back = _layer.addChild(
        make<TouchButton>("brownSquare", "", Point{}, Action<>::of<&TaskDialog::hide>(this), editorAtlas(), false));
    _back->setAlpha(0.3);
    _back->setVisible(false);
    createContent(&_layer);
    addChild(ImageUtil::createSquare(editorAtlas(), "brownSquare", 0, 0, WIDTH, HEIGHT, true, true));
    createElementCells();
    createPercentCells();
    createDropDownCells();
    // Needs the cells of both kinds, percent and drop-down, so it comes after they are made.
    updateCounts();
    fitStage();
}

void TaskDialog::createElementCells() {
    constexpr double GAP = 86;
    for (int color = TILE_CANDIE; color <= LAST_COLOR; ++color) {
        const auto cell = addChild(make<ElementCell>(color, level()));
        // Counted from colour 1, which stands at 40; colour 3 stands at 40 + 2 * 86 = 212.
        cell->setPosition(adaptSize(40 + GAP * (color - 1)), adaptSize(16));
        cell->changeCountEvent.addListener<&TaskDialog::updateCounts>(this);
        _elementCells.push_back(cell);
    }
}

void TaskDialog::createPercentCells() {
    constexpr double GAP = 148, TOP = 356, LEFT = 52, COUNT = 420;
    constexpr int STEP = 5;
    // A row for each entry of percents. updateCounts() fills three rows by index, so there must be
    // at least three.
    for (int star = 0; star < int(level().percents.size()); ++star) {
        const double y = TOP + GAP * star;
        const TextStyle label{.size = 30, .horizontal = "left"};
        addChild(TextUtil::createTxt(std::to_string(star + 1) + " star %", {LEFT, y}, label));
        addChild(TextUtil::createTxt("count", {COUNT, y}, label));
        const std::string name = "percent" + std::to_string(star + 1);
        // The step is added to the value as it is: 62 goes to 67, not to 65. The buttons of the
        // first row are called "percent1-" and "percent1+".
        const auto percent = addChild(make<Stepper>(name, Stepper::FLAT, int(level().percents[star]),
                                                    Stepper::Range{.step = STEP}, [this, star](int next) {
                                                        level().percents[star] = next;
                                                        updateCounts();
                                                    }));
        percent->setPosition(adaptSize(LEFT), adaptSize(y + 44));
        _percentCells.push_back(
            {percent, addChild(TextUtil::createTxt("", {COUNT, y + 58}, {.size = 40, .horizontal = "left"}))});
    }
}

void TaskDialog::createDropDownCells() {
    // dropDownCount must stay first, as updateCounts() sets the front cell to it.
    constexpr std::pair<const char*, int LevelData::*> VALUES[] = {{"count", &LevelData::dropDownCount},
                                                                   {"min moves", &LevelData::minMoves},
                                                                   {"max moves", &LevelData::maxMoves},
                                                                   {"max on stage", &LevelData::maxOnStage}};
    constexpr double LEFT = 690, TOP = 72, GAP = 134, MARGIN = 14;
    // The height is reckoned for four rows: the last stepper ends at 72 + 50 + 3 * 134 + 38 + 76 =
    // 638, the frame at 58 + 600 = 658. A further row needs a higher frame.
    addChild(createFrame({LEFT - MARGIN, TOP - MARGIN, 300, 4 * GAP + 64}));
    addChild(TextUtil::createTxt("drop down", {LEFT + 136, TOP}, {.size = 36}));
    double y = TOP + 50;
    for (const auto& [name, value] : VALUES) {
        addChild(TextUtil::createTxt(name, {LEFT + 136, y}, {.size = 28}));
        const auto cell = addChild(make<Stepper>(name, Stepper::FLAT, level().*value, Stepper::Range{},
                                                 [value = value](int next) { level().*value = next; }));
        cell->setPosition(adaptSize(LEFT), adaptSize(y + 38));
        _dropDownCells.push_back(cell);
        y += GAP;
    }
}

void TaskDialog::updateCounts() {
    const std::array<int, 3> counts = starThresholds(level());
    for (size_t star = 0; star < counts.size(); ++star)
        _percentCells[star].count->setText(std::to_string(counts[star]));
    // setValue() doesn't call the stepper's callback, so showing the number writes nothing back.
    _dropDownCells.front()->setValue(level().dropDownCount);
}

void TaskDialog::step() {
    for (auto& cell : _elementCells) cell->step();
    for (auto& cell : _dropDownCells) cell->step();
}

double TaskDialog::top() const {
    // Hidden, it stands one full height above the stage, with its lower edge at 0. Shown, it is
    // centred: a sheet of 800 on a stage of 1000 starts at 100.
    return _isShown ? (Main::instance().stageHeight() - adaptSize(HEIGHT)) / 2 : -adaptSize(HEIGHT);
}

void TaskDialog::fitStage() {
    const Main& main = Main::instance();
    _back->setWidth(main.stageWidth());
    _back->setHeight(main.stageHeight());
    // Set at once, without a slide, and by the present state, so a hidden sheet stays out of sight
    // when the stage changes its size.
    content()->setPosition((main.stageWidth() - adaptSize(WIDTH)) / 2, top());
}

void TaskDialog::show() {
    _isShown = true;
    slide();
}
void TaskDialog::hide() {
    _isShown = false;
    slide();
}

void TaskDialog::slide() {
    _back->setVisible(_isShown);
    Clock& clock = Main::instance().clock();
    // A quick show and hide would otherwise leave two tweens pulling at the same y.
    clock.removeTweens(content().get());
    clock.tween(content().get(), 0.1).to(Property::y, top());
}
