#include "play/StarsTasksDialog.hpp"

#include "ui/CompleteStar.hpp"
#include "ui/DialogTasksElement.hpp"

namespace {
constexpr double STAR_GAP = 272, SIDE_LOWER = 34; // from the middle star, design units
constexpr double FIRST_STAR = 0.7, NEXT_STAR = 0.4; // seconds
} // namespace

void StarsTasksDialog::createTasksAndStars(const StarsTasks& shown) {
    const double middle = DeviceAdapt::deAdaptSize(_dWidth / 2);
    for (int star = 0; star < 3; ++star) {
        const int side = star - 1;
        _panel->addChild(make<CompleteStar>(
            star, Point{middle + side * STAR_GAP, shown.starsY + (side ? SIDE_LOWER : 0)}, side ? 0.8 : 1, side * 15,
            FIRST_STAR + NEXT_STAR * star, star < shown.starsCount, shown.starsAnimated));
    }
    const auto tasks = _panel->addChild(make<DialogTasksElement>(shown.tasksData, shown.taskShowResultSign));
    tasks->setPosition(_dWidth / 2 - adaptSize(tasks->boxesWidth() / 2), adaptSize(shown.taskPanelPosition));
}
