#include "ui/DialogTasksElement.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "ui/GoalPicture.hpp"

namespace {
constexpr double STEP_X = 184; // from one box to the next, design units
} // namespace

DialogTaskView::DialogTaskView(const TaskData& task, bool showSign) {
    addChild(ImageUtil::createStaticMovie("task_box_bgMc", app().uiLib()));
    if (const auto picture = GoalPicture::createForDialog(task.taskId))
        addChild(picture)->setPosition(adaptSize(WIDTH / 2), adaptSize(80));
    const std::string count = std::to_string(task.grabbedCount) + "/" + std::to_string(task.goalCount);
    addChild(TextUtil::createTxt(count, {WIDTH / 2, 140}, {.size = 54, .color = 0x482748, .maxWidth = WIDTH}));
    if (!showSign) return;
    const char* sign = task.grabbedCount >= task.goalCount ? "icon_ok" : "icon_off";
    addChild(ImageUtil::createSquare(app().commonAtlas(), sign, -10, -6, 74, 70));
}

DialogTasksElement::DialogTasksElement(const std::vector<TaskData>& tasksData, bool needShowResult) {
    for (const TaskData& task : tasksData) {
        const double x = adaptSize(STEP_X) * numChildren();
        addChild(make<DialogTaskView>(task, needShowResult))->setX(x);
    }
}

double DialogTasksElement::boxesWidth() const {
    return STEP_X * (numChildren() - 1) + DialogTaskView::WIDTH;
}
