#include "devtools/editor/ElementCell.hpp"

#include "app/Application.hpp"
#include "board/TileFactory.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/Stepper.hpp"
#include "framework/ImageUtil.hpp"
#include "rules/levels/LevelData.hpp"

#include <algorithm>

ElementCell::ElementCell(int colorNum, LevelData& level) : _colorNum(colorNum), _level(level) {
    const std::string name = "color" + std::to_string(colorNum);
    constexpr Stepper::Places PLACES{{0, 0}, {38, 97}, {0, 118}};
    const auto task = std::ranges::find(level.elementTasks, colorNum, &ElementTask::colorNum);
    const int count = task == level.elementTasks.end() ? 0 : task->count;
    _count = addChild(make<Stepper>(name, PLACES, count, Stepper::Range{}, [this](int next) { setCount(next); }));
    _tile = addChild(ImageUtil::createNewImage(
        app().commonAtlas(), TileFactory::getTileStrByNum(colorNum, GameMode::TEST), 0, 198, 0.5, 0.5));
    const auto check = addChild(make<TouchButton>("checkFrame1", "checkFrame2", Point{adaptSize(13), adaptSize(278)},
                                                  Action<>::of<&ElementCell::onCheck>(this), editorAtlas(), false));
    check->setName(name);
    _check = check->innerImage;
    showAvailability();
}

bool ElementCell::isAvailable() const {
    return std::ranges::count(_level.colors, _colorNum) > 0;
}

void ElementCell::showAvailability() {
    _check->setVisible(isAvailable());
    _tile->setAlpha(isAvailable() ? 1 : 0.3);
}

void ElementCell::step() {
    _count->step();
}

void ElementCell::setCount(int count) {
    auto& tasks = _level.elementTasks;
    const auto task = std::ranges::find(tasks, _colorNum, &ElementTask::colorNum);
    if (task == tasks.end())
        tasks.push_back({_colorNum, count});
    else if (count == 0)
        tasks.erase(task);
    else
        task->count = count;
    changeCountEvent.dispatch();
}

// A level may name another colour twice, which then falls twice as often: that stays.
void ElementCell::onCheck() {
    auto& colors = _level.colors;
    if (std::erase(colors, _colorNum) == 0) colors.push_back(_colorNum);
    std::ranges::sort(colors);
    showAvailability();
    if (isAvailable() || _count->value() == 0) return;
    _count->setValue(0);
    setCount(0);
}
