/*
 * Decorates the surroundings of the board, in a view at the back of the given layer. A call of
 * place() throws the old decoration away and builds it anew from the board's rectangle and
 * corners, so it can be repeated after any change of layout.
 */
#include "play/GrassUI.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "kinora/Movie.hpp"

namespace {

constexpr double BUNTING = 250, BALLOONS = 240; // heights in design units
constexpr double LEAST_SCALE = 0.9;

} // namespace

void GrassUI::onMake() {
    createContent();
    _layer.addChild(content(), 0);
    content()->setTouchable(false);
}

Ref<Movie> GrassUI::addMovie(const std::string& name) {
    const auto movie = addChild(ImageUtil::createLoopPlayMovie(name, app().gameLib()));
    Main::instance().clock().add(movie.get());
    return movie;
}

// Ask again after each place(), which destroys the balloons.
Movie* GrassUI::nearBalloon() const {
    return _balloons ? dynamic_cast<Movie*>(_balloons->childByName("near")) : nullptr;
}

void GrassUI::place(Rect board, const std::array<Point, 4>& corners) {
    content()->destroyChildren();
    _balloons = nullptr;
    const double width = Main::instance().stageWidth();
    addMovie("top_back")->setPosition(width / 2, board.y);
    const double bunting = DeviceInfo::safeZoneTop() + adaptSize(BUNTING), sky = board.y - bunting;
    // Balloons shrink to fit between bunting and board. With 228 units of sky for 240 they get
    // 0.95; with 200 it would be 0.83, so they are left out.
    const double scale = std::min(1.0, sky / adaptSize(BALLOONS));
    if (scale >= LEAST_SCALE) {
        _balloons = addMovie("balloons");
        _balloons->setPosition(width / 2, bunting + sky / 2);
        _balloons->setScale(scale);
    }
    for (size_t corner = 0; corner < corners.size(); ++corner) {
        const bool isRight = corner % 2, isLower = corner >= 2;
        const auto flowers = addChild(ImageUtil::createNewImage(app().commonAtlas(), "back_el3"));
        flowers->alignPivot();
        // Whole also where the board is as wide as the screen.
        const double x = isRight ? width - corners[corner].x : corners[corner].x;
        // Distance from the nearer side edge, which lets left and right share the sum. On a stage
        // 1500 wide a right corner at 1400 gives 100, then 90, and the flowers stand at 1410.
        const double inside = std::max(x - adaptSize(10), flowers->width() * 0.45);
        flowers->setPosition(isRight ? width - inside : inside, corners[corner].y + adaptSize(isLower ? 22 : -22));
        flowers->setScaleX(isRight ? -1 : 1);
        flowers->setScaleY(isLower ? -1 : 1);
    }
}
