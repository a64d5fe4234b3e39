#include "play/TaskPanel.hpp"

#include "app/Application.hpp"
#include "app/SoundManager.hpp"
#include "board/GameLocation.hpp"
#include "board/TileFactory.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "rules/Goals.hpp"
#include "rules/levels/TaskData.hpp"

namespace {

// Design units.
constexpr Point ICON{90, 76};
constexpr double ICON_SIZE = 114;
constexpr double MOVIE_SCALE = 0.75;
constexpr double TOP = 69;
constexpr double CELL_WIDTH = 180;
constexpr double STEP_X = 222; // from one cell to the next
constexpr double CLOSE_STEP_X = 188;
constexpr std::uint32_t TEXT_COLOR = 0x5e2f14;

// Goals whose picture isn't that of their tile.
constexpr struct {
    int goal;
    const char* image;
    const char* movie;
} ICONS[] = {
    {TILE_EAG, "egg_for_task", nullptr},
    {TaskData::RABBIT_HAT, "rabbit_hat_not_static", nullptr},
    {TaskData::GIFT, "task_cake", nullptr},
    {TaskData::CANDLE, nullptr, "lilian_static"},
    {TaskData::FIRECRACKER_LEFT, nullptr, "Candy_rocket_up_static"},
    {TaskData::SNOWMAN_PLACE, nullptr, "buuterfly_fly_static"},
};

// Of the first cell, by their number; from five on they always begin at the same place.
double firstX(int count) {
    static constexpr double X[] = {624, 514, 404};
    return count <= 3 ? X[std::max(count, 1) - 1] : 268;
}

} // namespace

TaskCellView::TaskCellView(const TaskCell& task) : _colorNum(task.colorNum), _goalCount(task.goalCount) {}

void TaskCellView::onMake() {
    createContent();
    content()->setName("goal" + std::to_string(_colorNum));
    _back = content()->addChild(ImageUtil::createStaticMovie("t_part", app().gameLib()));
    _icon = content()->addChild(make<Container>());
    _icon->setPosition(ICON * DeviceAdapt::multiply());
    createIcon();
    _counter = content()->addChild(
        TextUtil::createTxt(int(ICON.x), 148, "", TextGetter::mainType, 50, "center", TEXT_COLOR, 164));
    setGrabbedViewCount(0);
}

void TaskCellView::createIcon() {
    std::string image = TileFactory::getTileStrByNum(_colorNum);
    for (const auto& icon : ICONS) {
        if (icon.goal != _colorNum) continue;
        if (icon.movie) {
            _icon->addChild(ImageUtil::createStaticMovie(icon.movie, app().gameLib()));
            _icon->setScale(_restScale = MOVIE_SCALE);
            return;
        }
        image = icon.image;
    }
    if (image.empty()) return;
    const auto picture = _icon->addChild(ImageUtil::createNewImage(app().commonAtlas(), image));
    picture->alignPivot();
    ImageUtil::scaleImage(*picture, ICON_SIZE);
}

Point TaskCellView::flyEndPoint() const {
    return content()->matrix() * _icon->position();
}

void TaskCellView::setGrabbedViewCount(int count) {
    if (count > _grabbedViewCount) {
        Clock& clock = movieClock();
        clock.removeTweens(_icon.get());
        _icon->setScale(_restScale);
        clock.tween(_icon.get(), 0.1, Ease::out).scaleTo(_restScale * 1.25);
        clock.tween(_icon.get(), 0.2, Ease::outBack).delay(0.1).scaleTo(_restScale);
    }
    _grabbedViewCount = std::max(_grabbedViewCount, count);
    _counter->setText(std::to_string(_grabbedViewCount) + "/" + std::to_string(_goalCount));
    _counter->alignPivot("center", "top");
    TextUtil::applyMaxWidth(*_counter, 164);
    if (_grabbedViewCount >= _goalCount && !_isDone) finish();
}

void TaskCellView::finish() {
    _isDone = true;
    app().snd().playSound("TaskS");
    std::exchange(_back, nullptr)->destroy();
    _back = ImageUtil::createStaticMovie("t_part2", app().gameLib());
    content()->addChild(_back, 0);
    const auto sign = content()->addChild(ImageUtil::createNewImage(app().commonAtlas(), "icon_ok", 152, 100));
    sign->alignPivot();
    sign->setScale(0);
    movieClock().tween(sign.get(), 0.5, Ease::outBack).scaleTo(0.7);
}

void TaskCellView::onDestroy() {
    movieClock().removeTweens(_icon.get());
    View::onDestroy();
}

void TaskPanel::onMake() {
    createContent(&_layer);
    content()->setName("taskPanel");
    const int count = int(_tasks.size());
    // More than five share the room of five, close together.
    const double scale = count > 5 ? (4 * STEP_X + CELL_WIDTH) / (count * CLOSE_STEP_X) : 1;
    const double step = count > 5 ? CLOSE_STEP_X * scale : STEP_X;
    for (int i = 0; i < count; ++i) {
        _cells.push_back(make<TaskCellView>(_tasks[i]));
        content()->addChild(_cells.back()->content());
        _cells.back()->setPosition({firstX(count) + step * i, TOP});
        _cells.back()->content()->setScale(scale);
    }
}

void TaskPanel::onDestroy() {
    _cells.clear();
    View::onDestroy();
}

void TaskPanel::onGoalCounted(int goal, int grabbedViewCount) {
    if (grabbedViewCount > _cells[goal]->grabbedViewCount()) _cells[goal]->setGrabbedViewCount(grabbedViewCount);
}

void TaskPanel::onLanded(int kind) {
    for (auto& cell : _cells) {
        if (cell->colorNum() == kind) cell->setGrabbedViewCount(cell->grabbedViewCount() + 1);
    }
}

std::optional<Point> TaskPanel::getElementTaskPosByColor(int kind) const {
    for (auto& cell : _cells) {
        if (cell->colorNum() == kind) return content()->matrix() * cell->flyEndPoint();
    }
    return {};
}
