/*
 * Shows the number of moves left and, once in a level, a looping effect behind it when five
 * remain. update() changes the number and decides about the effect, while jump() and lift() only
 * move the view. The text field is created in onMake(), which has to run before update().
 */
#include "play/MoveProgress.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "play/GameMenu.hpp"

namespace {

constexpr int FEW_MOVES = 5;
constexpr double MIDDLE = 100;          // design units
constexpr double MAX_LABEL_WIDTH = 106; // between the ring's shoulders
constexpr double MAX_COUNT_WIDTH = 150;

} // namespace

void MoveProgress::onMake() {
    createContent(&_parent);
    content()->setName("moveProgress");
    content()->setTouchable(false);
    addChild(ImageUtil::createStaticMovie("Level_ui_bg_mc", app().gameLib()));
    addChild(TextUtil::createTxt(getText("moves"), {MIDDLE, 37},
                                 {.size = 42, .color = GameMenu::TEXT_COLOR, .maxWidth = MAX_LABEL_WIDTH}));
    _count = addChild(TextUtil::createTxt("", {MIDDLE, 68}, {.size = 96, .color = GameMenu::TEXT_COLOR}));
    showMoves();
}

void MoveProgress::showMoves() {
    _count->setText(std::to_string(_leftMoves));
    // Aligned anew after each change, since the pivot depends on the size of the text; the width
    // limit then applies to the new digits.
    _count->alignPivot("center", "top");
    TextUtil::applyMaxWidth(*_count, MAX_COUNT_WIDTH);
}

void MoveProgress::update(int leftMoves, bool isCompleted) {
    // Going from 0 to 1 means that moves were added after the last one was used, so the glow ends.
    // _isAlertAllowed stays false, and it won't come back at five.
    if (_leftMoves == 0 && leftMoves == 1 && _alert) std::exchange(_alert, nullptr)->destroy();
    _leftMoves = leftMoves;
    showMoves();
    if (!_isAlertAllowed || leftMoves != FEW_MOVES || isCompleted) return;
    _isAlertAllowed = false;
    _alert = ImageUtil::createLoopPlayMovie("moves_effect_animation", app().gameLib());
    // Index 0 puts it beneath the background and the texts.
    content()->addChild(_alert, 0);
    movieClock().add(_alert.get());
}

void MoveProgress::jump() {
    Clock& clock = movieClock();
    const Ref<Container>& view = content();
    const double x = view->x();
    clock.tween(view.get(), 0.08).to(Property::x, x - adaptSize(12)).scaleTo(1.2);
    // Starts at 0.08, just when the first tween ends, and returns to the x read before either
    // began.
    clock.tween(view.get(), 0.16, Ease::out).delay(0.08).to(Property::x, x).scaleTo(1);
}

void MoveProgress::lift(Container* layer) {
    const Ref<Container>& view = content();
    // Worked out before the change of parent, while the old matrix still holds; set afterwards, it
    // keeps the view at the same spot on the screen.
    const Point place = view->parent()->matrixTo(layer ? layer : &_parent) * view->position();
    (layer ? layer : &_parent)->addChild(view);
    view->setPosition(place);
}

Point MoveProgress::middle() const {
    return content()->matrixTo(&Main::instance().root()) * (Point{MIDDLE, MIDDLE} * DeviceAdapt::multiply());
}
