#include "play/TaskPanel.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "framework/Transform.hpp"
#include "kinora/Movie.hpp"
#include "play/GameMenu.hpp"
#include "rules/Goals.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/GoalPicture.hpp"
#include "ui/PlayOnce.hpp"

namespace {

// Design units
constexpr Point ICON{90, 76};
constexpr double TOP = 69;
constexpr double CELL_WIDTH = 180;
constexpr double STEP_X = 222; // from one cell to the next
constexpr double CLOSE_STEP_X = 188;
constexpr double MAX_TEXT_WIDTH = 164;

// Of the first cell, by their number; from five on they always begin at the same place.
double firstX(int count) {
    static constexpr double X[] = {624, 514, 404};
    return count <= 3 ? X[std::max(count, 1) - 1] : 268;
}

} // namespace

TaskCellView::TaskCellView(const TaskCell& task, GameMode mode)
    : _colorNum(task.colorNum), _goalCount(task.goalCount), _mode(mode) {}

void TaskCellView::onMake() {
    createContent();
    content()->setName("goal" + std::to_string(_colorNum));
    _back = addChild(ImageUtil::createStaticMovie("t_part", app().gameLib()));
    _icon = addChild(make<Container>());
    _icon->setPosition(ICON * DeviceAdapt::multiply());
    if (const auto picture = GoalPicture::createForLevel(_colorNum, _mode)) _icon->addChild(picture);
    _counter = addChild(TextUtil::createTxt("", {ICON.x, 142}, {.size = 54, .color = GameMenu::TEXT_COLOR}));
    setGrabbedViewCount(0);
}

Point TaskCellView::flyEndPoint() const {
    return content()->matrix() * _icon->position();
}

void TaskCellView::setGrabbedViewCount(int count) {
    if (count > _grabbedViewCount) {
        Clock& clock = movieClock();
        clock.removeTweens(_icon.get());
        _icon->setScale(1);
        clock.tween(_icon.get(), 0.1, Ease::out).scaleTo(1.25);
        clock.tween(_icon.get(), 0.2, Ease::outBack).delay(0.1).scaleTo(1);
    }
    _grabbedViewCount = std::max(_grabbedViewCount, count);
    _counter->setText(std::to_string(_grabbedViewCount) + "/" + std::to_string(_goalCount));
    _counter->alignPivot("center", "top");
    TextUtil::applyMaxWidth(*_counter, MAX_TEXT_WIDTH);
    if (_grabbedViewCount >= _goalCount && !_isDone) finish();
}

void TaskCellView::finish() {
    _isDone = true;
    app().snd().playSound("TaskS");
    std::exchange(_back, nullptr)->destroy();
    _back = ImageUtil::createStaticMovie("t_part2", app().gameLib());
    content()->addChild(_back, 0);
    const auto sign = addChild(ImageUtil::createNewImage(app().commonAtlas(), "icon_ok", 152, 100));
    sign->alignPivot();
    sign->setScale(0);
    movieClock().tween(sign.get(), 0.5, Ease::outBack).scaleTo(0.7);
    playOnce("particl_star_2", *content(), movieClock()).setPosition(_icon->position());
}

void TaskCellView::hop(bool on) {
    constexpr double WAIT = 1.1, UP = 0.16, HEIGHT = 26;
    Clock& clock = Main::instance().clock();
    const double rest = adaptSize(ICON.y);
    clock.removeTweens(_icon.get());
    _icon->setY(rest);
    if (!on || _isDone) return;
    clock.tween(_icon.get(), UP, Ease::out).delay(WAIT).to(Property::y, rest - adaptSize(HEIGHT));
    clock.tween(_icon.get(), 2 * UP, Ease::outBounce).delay(WAIT + UP).to(Property::y, rest).onComplete(this, [this] {
        hop(true);
    });
}

void TaskPanel::onMake() {
    createContent(&_parent);
    content()->setName("taskPanel");
    const int count = int(_tasks.size());
    // More than five share the room of five, close together.
    const double scale = count > 5 ? (4 * STEP_X + CELL_WIDTH) / (count * CLOSE_STEP_X) : 1;
    const double step = count > 5 ? CLOSE_STEP_X * scale : STEP_X;
    for (int i = 0; i < count; ++i) {
        _cells.push_back(make<TaskCellView>(_tasks[i], _mode));
        addChild(_cells.back()->content());
        _cells.back()->setPosition({firstX(count) + step * i, TOP});
        _cells.back()->content()->setScale(scale);
    }
}

void TaskPanel::onDestroy() {
    _cells.clear();
    View::onDestroy();
}

void TaskPanel::onGoalCounted(int goal, int grabbedViewCount) {
    _cells[goal]->setGrabbedViewCount(grabbedViewCount);
}

// In a hurried finale the rules have counted it before, and it mustn't count twice.
void TaskPanel::onLanded(int kind) {
    for (size_t i = 0; i < _cells.size(); ++i)
        if (_tasks[i].colorNum == kind)
            _cells[i]->setGrabbedViewCount(std::min(_cells[i]->grabbedViewCount() + 1, _tasks[i].grabbedDataCount));
}

std::optional<Point> TaskPanel::getElementTaskPosByColor(int kind) const {
    for (auto& cell : _cells)
        if (cell->colorNum() == kind) return content()->matrix() * cell->flyEndPoint();
    return {};
}

void TaskPanel::putOnTopLayer() {
    Transform::moveToAnotherParent(content(), *app().layers().diamonds);
    for (auto& cell : _cells) cell->hop(true);
}

void TaskPanel::removeFromTopLayer() {
    if (content()->parent() == &_parent) return;
    Transform::moveToAnotherParent(content(), _parent);
    for (auto& cell : _cells) cell->hop(false);
}
