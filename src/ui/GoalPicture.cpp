#include "ui/GoalPicture.hpp"

#include "app/Application.hpp"
#include "board/TileFactory.hpp"
#include "framework/ImageUtil.hpp"
#include "rules/TileKind.hpp"
#include "rules/levels/TaskData.hpp"

namespace {

constexpr double IMAGE_SIZE = 114; // design units

struct Look { // an image, or a still movie with its scale
    const char* image = nullptr;
    const char* movie = nullptr;
    double scale = 1;
};

// Goals whose picture isn't that of their tile.
constexpr struct {
    int goal;
    Look inDialog, inLevel;
} LOOKS[] = {
    {TILE_EAG, {"tile4"}, {"egg_for_task"}},
    {TaskData::CANDLE, {.movie = "lilian_static", .scale = 0.7}, {.movie = "lilian_static", .scale = 0.75}},
    {TaskData::RABBIT_HAT, {.movie = "rabbit_hat", .scale = 0.8}, {"rabbit_hat_not_static"}},
    {TaskData::GIFT, {"task_cake"}, {"task_cake"}},
    {FIRECRACKER_RIGHT, // of all directions
     {.movie = "Candy_rocket_up_static", .scale = 0.75},
     {.movie = "Candy_rocket_up_static", .scale = 0.75}},
    {TaskData::SNOWMAN_PLACE,
     {.movie = "buuterfly_fly_static", .scale = 0.75},
     {.movie = "buuterfly_fly_static", .scale = 0.75}},
};

Ref<DisplayObject> create(const Look& look, const LibraryKinora& library) {
    if (look.movie) {
        const auto movie = ImageUtil::createStaticMovie(look.movie, library);
        movie->setScale(look.scale);
        return movie;
    }
    const auto image = ImageUtil::createNewImage(app().commonAtlas(), look.image);
    image->alignPivot();
    ImageUtil::scaleImage(*image, IMAGE_SIZE);
    return image;
}

Ref<DisplayObject> create(int goal, GameMode mode, bool isInLevel) {
    if (isFirecracker(goal)) goal = FIRECRACKER_RIGHT;
    const LibraryKinora& library = isInLevel ? app().gameLib() : app().uiLib();
    for (const auto& entry : LOOKS)
        if (entry.goal == goal) return create(isInLevel ? entry.inLevel : entry.inDialog, library);
    const char* tile = TileFactory::getTileStrByNum(goal, mode);
    return *tile ? create(Look{tile}, library) : nullptr;
}

} // namespace

Ref<DisplayObject> GoalPicture::createForDialog(int goal, GameMode mode) {
    return create(goal, mode, false);
}
Ref<DisplayObject> GoalPicture::createForLevel(int goal, GameMode mode) {
    return create(goal, mode, true);
}
