/*
 * Builds a framed button that shows what one tool puts on the board. The tool is applied to a
 * small made-up drawing, which is cut to the size of the piece it placed, and a StillBoard scaled
 * to the frame draws the result. The constructor sets only action and name; picture, letter and
 * selection mark come in onMake(), so setSelected() needs that to have run.
 */
#include "devtools/editor/PartCell.hpp"

#include "devtools/editor/EditingLevelData.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/StillBoard.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "rules/TileKind.hpp"

namespace {

constexpr double PICTURE = 72, MARGIN = 6; // design units

// The tool, used on plain tiles; only the cells that it has changed.
EditingLevelData sampleOf(const EditorTool& tool) {
    constexpr int ROWS = 3, COLS = 2, PLAIN = 4, EMPTY = 1;
    EditingLevelData sample(LevelData{.tileMatrix{ROWS, std::vector(COLS, PLAIN)}});
    sample.kinds.assign(ROWS, std::vector<int>(COLS, TILE_CANDIE));
    tool.apply(sample, {0, 0});
    int rows = 1, cols = 1;
    // A placed piece gives the extent. Without one it stays a single cell, the one at {0, 0} that
    // the tool was applied to.
    for (const OtherTileData& piece : sample.level.otherTilesData) rows = piece.rows(), cols = piece.cols();
    sample.level.tileMatrix.resize(rows);
    for (auto& row : sample.level.tileMatrix) row.resize(cols);
    // For a gift the coloured tiles turn to TILE_NONE, which StillBoard leaves out, so that they
    // don't cover it. Other tools show each coloured tile as TILE_CANDIE.
    for (auto& row : sample.kinds)
        for (int& kind : row)
            if (isColor(kind)) kind = tool.panel == EditorTool::GIFT ? TILE_NONE : TILE_CANDIE;
    if (tool.panel == EditorTool::GIFT) sample.level.tileMatrix.assign(rows, std::vector(cols, EMPTY));
    return sample;
}

const char* nameOf(EditorTool::Panel panel) {
    // The panel's value is the index, so the names must keep the order of EditorTool::Panel. Value
    // 1 with num 3 makes the cell's name "lock3".
    static constexpr const char* NAMES[] = {"back", "lock", "booster", "gift", "other", "fixed"};
    return NAMES[panel];
}

} // namespace

PartCell::PartCell(EditorTool tool, Point pos, std::function<void(PartCell&)> onTouched)
    : TouchButton("frameElement", "", inStageUnits(pos), {}, editorAtlas(), false), tool(tool) {
    _touchFunction = Action<>(this, [this, onTouched] { onTouched(*this); });
    setName(nameOf(tool.panel) + std::to_string(tool.num));
}

PartCell::~PartCell() = default;

void PartCell::onMake() {
    TouchButton::onMake();
    createPicture();
    static constexpr std::pair<EditorTool, const char*> LETTERS[] = {
        {{EditorTool::OTHER, 9}, "s"}, {{EditorTool::OTHER, 10}, "m"}, {{EditorTool::OTHER, 11}, "l"}};
    for (const auto& [sock, letter] : LETTERS)
        if (sock == tool) addChild(TextUtil::createTxt(letter, {64, 62}, {.size = 20, .vertical = "center"}));
    _selector = addChild(ImageUtil::createNewImage(editorAtlas(), "selector"));
    setSelected(false);
}

void PartCell::createPicture() {
    const EditingLevelData sample = sampleOf(tool);
    // For these there is no board to draw: a placeholder stands in and _picture stays null.
    const bool isNothing = !sample.groundAt({0, 0}).playable || tool == EditorTool{EditorTool::GIFT, 0};
    if (isNothing) {
        addChild(ImageUtil::createNewImage(editorAtlas(), "emptyElem", MARGIN, MARGIN));
        return;
    }
    const int rows = sample.level.rowCount(), cols = sample.level.colCount();
    // The longer side fills the picture: a piece of 2 rows and 1 column gets cells of 36 design
    // units, so it is 72 high and 36 wide.
    const double cell = adaptSize(PICTURE) / std::max(rows, cols);
    _picture = make<StillBoard>(cell);
    _picture->show(sample);
    addChild(_picture->content());
    // The content's origin is its upper left corner, so half the extent is taken off the middle at
    // 6 + 36 = 42. The 2 by 1 piece starts at x 24, y 6.
    const double middle = adaptSize(MARGIN + PICTURE / 2);
    _picture->content()->setPosition(middle - cols * cell / 2, middle - rows * cell / 2);
}

void PartCell::setSelected(bool isSelected) {
    _selector->setVisible(isSelected);
}

void PartCell::onDestroy() {
    _picture.reset();
    TouchButton::onDestroy();
}
