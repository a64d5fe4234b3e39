#include "devtools/editor/LevelPreview.hpp"

#include "app/Application.hpp"
#include "devtools/editor/EditingLevelData.hpp"
#include "devtools/editor/StillBoard.hpp"
#include "devtools/editor/TextButton.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "ui/ButtonUtil.hpp"

namespace {
constexpr double CELL_SIZE = 340, HEAD = 38; // design units
}

LevelPreview::LevelPreview(LevelData level, Point pos) : levelData(std::move(level)) {
    setPosition(pos * DeviceAdapt::multiply());
    setName("stored" + std::to_string(levelData.num));
}

LevelPreview::~LevelPreview() = default;

void LevelPreview::onMake() {
    addChild(ImageUtil::createSquare(app().uiAtlas(), "blackBack", 0, -HEAD, CELL_SIZE, CELL_SIZE + HEAD));
    const int rows = levelData.rowCount(), cols = levelData.colCount();
    if (rows > 0 && cols > 0) {
        const double size = adaptSize(CELL_SIZE) / std::max(rows, cols);
        _board = make<StillBoard>(size);
        _board->show(EditingLevelData(levelData));
        addChild(_board->content());
        _board->content()->setPosition((adaptSize(CELL_SIZE) - cols * size) / 2,
                                       (adaptSize(CELL_SIZE) - rows * size) / 2);
    }
    addChild(ButtonUtil::createInvisibleButton({0, 0, CELL_SIZE, CELL_SIZE},
                                               Action<>(this, [this] { selectEvent.dispatch(); })));
    const auto write = [this](const std::string& text, Point place, const char* side, std::uint32_t color = 0xffffff) {
        addChild(TextUtil::createTextWithShadow(text, place, {.size = 32, .color = color, .horizontal = side},
                                                {.alpha = 0.8, .offset = {2, 2}}));
    };
    const int won = levelData.completedByUser;
    write(std::to_string(levelData.num), {4, -HEAD}, "left");
    write(levelData.name, {100, -HEAD}, "left");
    write(std::to_string(won) + ":" + std::to_string(levelData.completedTotal), {CELL_SIZE - 4, -HEAD}, "right",
          won > 0 ? 0xffffff : 0xff0000);
    write(levelData.author, {4, 0}, "left");
    _editButtons = addChild(make<Container>());
}

void LevelPreview::onDestroy() {
    _board.reset();
    Container::onDestroy();
}

void LevelPreview::createEditButtons() {
    constexpr Point SIZE{160, 72};
    const auto add = [&](const char* caption, Point pos, double textSize, EventSender<LevelPreview>& event) {
        _editButtons->addChild(make<TextButton>(caption, pos, TextButton::Look{.size = SIZE, .textSize = textSize},
                                                Action<>(this, [&event] { event.dispatch(); })));
    };
    add("play", {0, CELL_SIZE - SIZE.y}, 40, playEvent);
    add("edit", {CELL_SIZE - SIZE.x, CELL_SIZE - SIZE.y}, 40, editEvent);
    add("remove", {CELL_SIZE - SIZE.x, 0}, 36, removeEvent);
}
