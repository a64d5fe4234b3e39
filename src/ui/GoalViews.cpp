#include "ui/GoalViews.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "app/SoundManager.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "rules/TileKind.hpp"

namespace {

// Goals with a movie of the interface; the others have a picture of the board.
constexpr struct {
    int goal;
    const char* movie;
    double scale;
} MOVIES[] = {
    {TILE_CANDLE, "lilian_static", 0.7},
    {RABBIT_HAT, "rabbit_hat", 0.8},
    {FIRECRACKER_RIGHT, "Candy_rocket_up_static", 0.75}, // of all directions
    {SNOWMAN_PLACE, "buuterfly_fly_static", 0.75},
};

std::string pictureOf(int goal) {
    if (isColor(goal)) return "tile" + std::to_string(goal);
    switch (goal) {
    case TILE_DROPDOWN: return "dropDown1";
    case TaskData::SOCKS: return "b_bel1";
    case TaskData::GIFT: return "task_cake";
    default: return {};
    }
}

Ref<DisplayObject> createIcon(int goal) { // null for a goal without a picture
    const Point middle{80, 80};
    if (isFirecracker(goal)) goal = FIRECRACKER_RIGHT;
    for (const auto& entry : MOVIES)
        if (entry.goal == goal) {
            const auto movie = ImageUtil::createStaticMovie(entry.movie, app().uiLib(), middle);
            movie->setScale(entry.scale);
            return movie;
        }
    const std::string name = pictureOf(goal);
    if (name.empty()) return nullptr;
    const auto image = ImageUtil::createNewImage(app().commonAtlas(), name, int(middle.x), int(middle.y));
    image->alignPivot();
    ImageUtil::scaleImage(*image, 114);
    return image;
}

constexpr double STEP_X = 184; // from one goal to the next, design units

} // namespace

DialogTaskView::DialogTaskView(const TaskData& task, bool showSign) {
    addChild(ImageUtil::createStaticMovie("task_box_bgMc", app().uiLib()));
    if (const auto icon = createIcon(task.taskId)) addChild(icon);
    const std::string count = std::to_string(task.grabbedCount) + "/" + std::to_string(task.goalCount);
    addChild(TextUtil::createTxt(80, 140, count, TextGetter::mainType, 54, "center", 0x482748, 160));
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

CompleteStar::CompleteStar(int num, Point pos, double scale, double rotation, double delay, bool isAchieved,
                           bool animated)
    : _num(num) {
    setPosition(pos * DeviceAdapt::multiply());
    setRotation(rotation * std::acos(-1) / 180);
    addStar("dialog_star_off", scale);
    if (!isAchieved) return;
    _lit = addStar("star_e", scale);
    if (!animated) return;
    _lit->setVisible(false);
    Main::instance().clock().call(this, delay, [this] { light(); });
}

Ref<Container> CompleteStar::addStar(const char* halfName, double scale) {
    const auto star = addChild(make<Container>());
    star->addChild(ImageUtil::createNewImage(app().uiAtlas(), halfName));
    star->addChild(ImageUtil::createNewImage(app().uiAtlas(), halfName, 292, 0, -1));
    star->alignPivot();
    star->setScale(scale);
    return star;
}

void CompleteStar::light() {
    constexpr const char* SOUNDS[] = {"Star1S", "Star2S", "Star3S"};
    Clock& clock = Main::instance().clock();
    _lit->setVisible(true);
    app().snd().playSound(SOUNDS[_num]);

    const auto flash = addChild(ImageUtil::createNewImage(app().uiAtlas(), "start_part"));
    flash->alignPivot();
    const auto sized = [&](double times) { return _lit->width() * times / flash->texture()->width; };
    const double small = sized(1.06), large = sized(1.89), largest = sized(2.05);
    const double full = _lit->scaleX();
    _lit->setScale(full / 2);
    clock.tween(_lit.get(), 0.35, Ease::outBack).scaleTo(full);

    flash->setScale(small);
    clock.tween(flash.get(), 0.1).scaleTo(large);
    clock.tween(flash.get(), 7.0 / 30).delay(0.1).scaleTo(largest).fadeTo(0);

    const auto sparks = ImageUtil::createOnePlayMovie("particl_star_2", app().uiLib(), Point{30, 0});
    Movie* movie = addChild(sparks).get();
    movie->completeEvent.addListener(movie, [movie] { movie->destroy(); });
    clock.add(movie);
}
