#include "garden/BuildEventChestOpenAnimation.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PlayOnce.hpp"
#include "ui/Shade.hpp"

namespace {
constexpr double DUSK = 0.25, ARRIVAL = 0.5, REST = 0.5, FADE = 1.0 / 3; // seconds
constexpr double DEPTH = 480; // below the middle, where the first movie has its ground; design units
constexpr int SPARKLES = 30;
constexpr double SPARKLE_ROOM = 100, SPARKLE_DELAY = 2; // from the edges; the latest
} // namespace

void BuildEventChestOpenAnimation::onMake() {
    createContent();
    const Main& main = Main::instance();
    Clock& clock = Main::instance().clock();
    _shade = addChild(make<Shade>());
    clock.tween(_shade.get(), DUSK).fadeTo(1);
    app().snd().playSound("Complete_event_levelS");
    _present = addChild(ImageUtil::createOnePlayMovie("rabbit_present2", BuildArt::ofScreen().library, {}, false,
                                                      Action<>::of<&BuildEventChestOpenAnimation::open>(this)));
    _present->setPosition(main.stageWidth() / 2, main.stageHeight() / 2);
    _present->setAlpha(0);
    clock.tween(_present.get(), ARRIVAL)
        .fadeTo(1)
        .to(Property::y, main.stageHeight() / 2 + adaptSize(DEPTH))
        .onComplete(this, [this, &clock] { addDelayedCall(REST, [this, &clock] { clock.add(_present.get()); }); });
}

void BuildEventChestOpenAnimation::open() {
    const Main& main = Main::instance();
    _present->destroy();
    _present = addChild(ImageUtil::createOnePlayMovie("fox_present_open", BuildArt::ofScreen().library, {}, false,
                                                      Action<>::of<&BuildEventChestOpenAnimation::leave>(this)));
    _present->setPosition(main.stageWidth() / 2, main.stageHeight() / 2);
    _present->labelPassed.addListener(this, [this](Timeline*, const std::string& label) {
        if (label == "onOpen") onOpen();
    });
    Main::instance().clock().add(_present.get());
}

void BuildEventChestOpenAnimation::onOpen() {
    const Main& main = Main::instance();
    const double room = adaptSize(SPARKLE_ROOM);
    app().snd().playSound("Chest_openingS");
    for (int i = 0; i < SPARKLES; ++i) {
        const Point place{MathUtils::getRandom(room, main.stageWidth() - room),
                          MathUtils::getRandom(room, main.stageHeight() - room)};
        addDelayedCall(MathUtils::getRandom(0, SPARKLE_DELAY), [this, place] {
            Movie& sparkle =
                playOnce("prise_effect", *content(), Main::instance().clock(), &BuildArt::ofScreen().library);
            sparkle.setPosition(place);
            sparkle.setScale(MathUtils::getRandom(0.5, 2.5));
        });
    }
    openedEvent.dispatch();
}

void BuildEventChestOpenAnimation::leave() {
    Clock& clock = Main::instance().clock();
    for (DisplayObject* part : {_shade.get(), static_cast<DisplayObject*>(_present.get())})
        clock.tween(part, FADE).fadeTo(0);
}
