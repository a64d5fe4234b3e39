/*
 * Plays a chain in which each link starts the next: the panel slides in, the pot's movie runs, its
 * labels call onLanded, its end leads to leave after a pause, and endedEvent comes when the panel
 * is out. The view doesn't remove itself at the end; it only tells its listeners.
 */
#include "eventui/SafePreCompleteDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/SafeEventManager.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "sound/SoundManager.hpp"
#include "ui/Shade.hpp"

namespace {

constexpr double SLIDE = 0.5, BREATH = 1; // seconds
constexpr double HEIGHT = 420;            // of the panel, design units, as all that follow
constexpr Point POT{759, 263}, COUNTER{1012, -40}, SUM{1050, -240};
constexpr std::uint32_t COLOR = 0x904502;

constexpr struct Drop {
    int below; // so many diamonds
    int pictures;
    const char* movie;
} DROPS[] = {{1, 0, "Level_completed_full"},
             {4, 1, "Level_completed_add1coin"},
             {9, 3, "Level_completed_add3coin"},
             {1000, 5, "Level_completed_add5coin"}};

// The first entry whose `below` is above the amount wins: 3 gives one picture, 4 gives three, 9
// gives five. The amount has to be under 1000, as the search must find an entry.
const Drop& dropOf(int diamonds) {
    return *std::ranges::find_if(DROPS, [diamonds](const Drop& drop) { return diamonds < drop.below; });
}

} // namespace

void SafePreCompleteDialog::onMake() {
    // Read before addDiamonds, or the counter would start with the new sum. The diamonds are added
    // before anything moves, so the animation has no part in the result.
    _before = app().data().diamondsInSafe();
    app().get<SafeEventManager>().addDiamonds(_diamonds);
    app().snd().playSound("PopupOpenS");
    createContent(&_layer);
    Clock& clock = movieClock();
    _shade = addChild(make<Shade>());
    clock.tween(_shade.get(), SLIDE).fadeTo(1);
    _middle = addChild(make<Container>());
    _panel = _middle->addChild(make<Container>());
    _panel->setName("pot");
    _panel->addChild(ImageUtil::createStaticMovie("Level_completed_pot_add", app().uiLib()));
    createPot();
    createCounter();
    Main::instance().stage().resizeEvent.addListener<&SafePreCompleteDialog::onResize>(this);
    onResize();
    _panel->setY(hiddenY());
    // Half the height upwards puts the panel's middle on _middle. A resize moves only _middle, so
    // this tween runs on undisturbed.
    clock.tween(_panel.get(), SLIDE, Ease::outBack).to(Property::y, -adaptSize(HEIGHT) / 2).onComplete(this, [this] {
        movieClock().add(_pot.get());
    });
}

void SafePreCompleteDialog::onResize() {
    _middle->setY(Main::instance().stageHeight() / 2);
}

double SafePreCompleteDialog::hiddenY() const { // above the stage, with all that stands above the panel
    // With a stage 2000 high and no adaptation this is -1420, or -420 on the stage: the panel's
    // lower edge just meets the top.
    return -Main::instance().stageHeight() / 2 - adaptSize(HEIGHT);
}

void SafePreCompleteDialog::createPot() {
    _pot = _panel->addChild(ImageUtil::createOnePlayMovie(dropOf(_diamonds).movie, app().uiLib(), POT));
    _pot->labelPassed.addListener(this, [this](Timeline*, const std::string& label) {
        if (label == "drop" || label == "addCoins") onLanded();
    });
    _pot->completeEvent.addListener(this, [this] { movieClock().call(this, BREATH, [this] { leave(); }); });
}

void SafePreCompleteDialog::createCounter() {
    const bool isFull = _diamonds == 0;
    const auto counter = _panel->addChild(make<Container>());
    counter->setPosition(COUNTER * DeviceAdapt::multiply());
    counter->addChild(
        ImageUtil::createStaticMovie(isFull ? "tips_coins_counter_bg2Mc" : "tips_coins_counter_bgMc", app().uiLib()));
    _count = counter->addChild(
        TextUtil::createTxt(isFull ? getText("full_word") : std::to_string(_before), {isFull ? 189.0 : 177.0, 52},
                            {.size = 78, .color = COLOR, .maxWidth = isFull ? 300.0 : 200.0, .vertical = "center"}));
}

void SafePreCompleteDialog::onLanded() {
    const int pictures = dropOf(_diamonds).pictures;
    app().snd().playStep("SafeDiamond", ++_landed);
    // The integer division comes out exact at the last picture: from 20, seven diamonds in three
    // pictures show 22, 24 and 27. The movie has to pass one label for each of `pictures`, as the
    // last one brings showSum.
    _count->setText(std::to_string(_before + _diamonds * _landed / pictures));
    _count->alignPivot();
    if (_landed == pictures) showSum();
}

void SafePreCompleteDialog::showSum() {
    constexpr double OPENS = 43 / 60.; // seconds, until the splash is large enough
    const auto splash = _panel->addChild(ImageUtil::createOnePlayMovie("addCoinsCounterAnimMc", app().uiLib(), SUM));
    movieClock().add(splash.get());
    movieClock().call(this, OPENS, [this] {
        _panel->addChild(TextUtil::createTxt("+" + std::to_string(_diamonds), SUM,
                                             {.size = 78, .color = COLOR, .maxWidth = 140, .vertical = "center"}));
    });
}

void SafePreCompleteDialog::leave() {
    constexpr double FADE = 0.2;
    Clock& clock = movieClock();
    // Starts at 0.3 and ends at 0.5, together with the panel.
    clock.tween(_shade.get(), FADE).delay(SLIDE - FADE).fadeTo(0);
    clock.tween(_panel.get(), SLIDE, Ease::inBack).to(Property::y, hiddenY()).onComplete(this, [this] {
        endedEvent.dispatch();
    });
}
