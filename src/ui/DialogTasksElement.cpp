#include "ui/DialogTasksElement.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "ui/GoalPicture.hpp"

namespace {
constexpr double STEP_X = 184; // from one box to the next, design units
} // namespace

DialogTasksLook DialogTasksLook::ofMap() {
    return {.library = app().uiLib(),
            .back = "task_box_bgMc",
            .middle = {80, 80},
            .count = {80, 140},
            .text = {.size = 54, .color = 0x482748, .maxWidth = 160},
            .signs = app().commonAtlas(),
            .met = "icon_ok",
            .sign = {-10, -6, 74, 70}};
}

DialogTaskView::DialogTaskView(const TaskData& task, bool showSign, const DialogTasksLook& look) {
    addChild(ImageUtil::createStaticMovie(look.back, look.library));
    if (const auto picture = GoalPicture::createForDialog(task.taskId, look.mode))
        addChild(picture)->setPosition(look.middle * DeviceAdapt::multiply());
    const std::string count = std::to_string(task.grabbedCount) + "/" + std::to_string(task.goalCount);
    addChild(TextUtil::createTxt(count, look.count, look.text));
    if (!showSign) return;
    const char* sign = task.grabbedCount >= task.goalCount ? look.met : "icon_off";
    addChild(ImageUtil::createSquare(look.signs, sign, look.sign.x, look.sign.y, look.sign.width, look.sign.height));
}

DialogTasksElement::DialogTasksElement(const std::vector<TaskData>& tasksData, bool needShowResult,
                                       const DialogTasksLook& look)
    : _boxesWidth(STEP_X * (double(tasksData.size()) - 1) + 2 * look.middle.x) {
    for (const TaskData& task : tasksData) {
        const double x = adaptSize(STEP_X) * numChildren();
        addChild(make<DialogTaskView>(task, needShowResult, look))->setX(x);
    }
}
