#include "play/ContinueEffect.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "play/GameLocation.hpp"
#include "play/GameMenu.hpp"
#include "play/MoveProgress.hpp"
#include "rules/Times.hpp"
#include "screens/AppLayers.hpp"
#include "sound/SoundManager.hpp"
#include "ui/CounterElement.hpp"
#include "ui/PlayOnce.hpp"
#include "ui/Shade.hpp"

using MathUtils::DEGREE;

namespace {

constexpr double PICTURE_SCALE = 1.2;

void playStars(Container& layer, Point pos, double scale) {
    Movie& stars = playOnce("particl_star_2", layer, Main::instance().clock()); // they may outlast the level
    stars.setPosition(pos);
    stars.setScale(scale);
    stars.setRotation(MathUtils::getRandomInt(0, 360) * DEGREE);
}

} // namespace

void ContinueEffect::onMake() {
    const Main& main = Main::instance();
    createContent(app().layers().dialog.get());
    _shade = addChild(make<Shade>());
    Main::instance().clock().tween(_shade.get(), 0.2).fadeTo(1);
    _level.gameMenu().moveProgress().lift(content().get());

    const auto picture = addChild(make<Container>());
    picture->setTouchable(false);
    picture->setPosition(main.stageWidth() / 2, main.stageHeight() / 2);
    picture->addChild(ImageUtil::createStaticMovie("icon_ulock_moves_bg", app().uiLib()))->setScale(PICTURE_SCALE);
    const auto badge = picture->addChild(make<CounterElement>(std::to_string(_movesToCome)));
    badge->setPosition(adaptSize(150), adaptSize(-110));
    badge->setScale(1.4);
    picture->setScale(0);
    bounce(picture.get());
}

void ContinueEffect::bounce(DisplayObject* picture) {
    Clock& clock = _level.gameClock();
    const auto stretch = [&](double delay, double time, double x, double y, double skewX, double skewY) {
        clock.tween(picture, time)
            .delay(delay)
            .to(Property::scaleX, x)
            .to(Property::scaleY, y)
            .to(Property::skewX, skewX * DEGREE)
            .to(Property::skewY, skewY * DEGREE);
    };
    stretch(0, 0.1, 1.29, 1.57, 0, -19);
    stretch(0.1, 0.16, 1.3, 1.74, -14, 0.3);
    stretch(0.26, 0.12, 1.22, 1.09, 0, -1.6);
    stretch(0.38, 0.16, 1, 1, 0, 0);
    clock.call(this, 0.54, [this, picture] { playStars(*content(), picture->position(), 1); });

    MoveProgress& counter = _level.gameMenu().moveProgress();
    const Point end = counter.middle();
    clock.tween(picture, 0.4, Ease::inOutSine)
        .delay(0.78)
        .moveTo(end.x, end.y)
        .scaleTo(0.5)
        .onComplete(this, [picture, &counter] {
            picture->destroy();
            counter.jump();
        });
}

void ContinueEffect::onMoveAdded() {
    const Point counter = _level.gameMenu().moveProgress().middle();
    playStars(*app().layers().dialog, counter, 0.4);
    app().snd().playStep("AddMove", ++_movesAdded);
    if (--_movesToCome == 0) _level.gameClock().call(this, Times::CONTINUE_MOVE_GAP * STEP, [this] { fade(); });
}

void ContinueEffect::fade() {
    Main::instance().clock().tween(_shade.get(), Times::CONTINUE_FADE * STEP).fadeTo(0).onComplete(this, [this] {
        _shade->setVisible(false); // bombs may follow, and the board is to be seen
    });
}

void ContinueEffect::onDestroy() {
    _level.gameMenu().moveProgress().lift(nullptr);
    View::onDestroy();
}
