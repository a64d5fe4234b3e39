#include "garden/ProgressHeroAnimations.hpp"

#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "ui/ButtonUtil.hpp"

namespace {
constexpr double CALM = 5, SQUASH = 0.14; // seconds; all that a tap starts ends within the first
constexpr double SQUASHED = 0.78;
constexpr Rect TAP_AREA{-218, -448, 435, 428}; // design units, from its feet
} // namespace

void ProgressHeroAnimations::onMake() {
    createContent();
    wait();
    addChild(ButtonUtil::createInvisibleButton(TAP_AREA, Action<>::of<&ProgressHeroAnimations::onHeroTap>(this)))
        ->setName("hero");
}

void ProgressHeroAnimations::show(Ref<Movie> movie) {
    if (_movie) _movie->destroy();
    _movie = std::move(movie);
    content()->addChild(_movie, 0);
    Main::instance().clock().add(_movie.get());
}

void ProgressHeroAnimations::wait() {
    show(ImageUtil::createLoopPlayMovie("rabbit_present1", BuildArt::ofScreen().library));
}

void ProgressHeroAnimations::onHeroTap() {
    if (std::exchange(_isAwake, true)) return;
    addDelayedCall(CALM, [this] { _isAwake = false; });
    const auto once = [this](const char* name, Action<> then) {
        show(ImageUtil::createOnePlayMovie(name, BuildArt::ofScreen().library, {}, false, std::move(then)));
    };
    const Action<> rejoice(
        this, [this, once] { once("rabbit_present1a", Action<>::of<&ProgressHeroAnimations::wait>(this)); });
    Clock& clock = Main::instance().clock();
    clock.tween(_movie.get(), SQUASH).to(Property::scaleY, SQUASHED).onComplete(this, [this, once, rejoice, &clock] {
        once("rabbit_tap_reaction", rejoice);
        _movie->setScaleY(SQUASHED);
        clock.tween(_movie.get(), SQUASH).to(Property::scaleY, 1);
    });
}
