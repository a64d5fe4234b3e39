#include "screens/Gate.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "screens/AppLayers.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"

namespace {

constexpr double TEXT_Y = 1922, TIP_Y = 1500;
constexpr double TIP_DELAY = 2;    // a tip takes seconds: it comes only where loading does, too
constexpr double LEAVES = 3400;    // design units from the first to the last; on a longer screen they are larger
constexpr double TEXT_DELAY = 0.3; // by then there are leaves behind it
constexpr double FADE = 1.0 / 6;   // of text and tip, while it opens

using Tips = std::vector<const char*>;
const Tips BOMB{"gateTips1Mc", "gateTips6Mc", "gateTips7Mc", "gateTips7Mc"}; // the last one comes twice as often
const Tips CROSS_BOMB{"gateTips2Mc", "gateTips3Mc", "gateTips9Mc", "gateTips4Mc", "gateTips10Mc", "gateTips11Mc"};
const Tips COLOUR_BOMB{"gateTips5Mc", "gateTips12Mc", "gateTips13Mc"};
const Tips COMBINATION{"gateTips14Mc", "gateTips15Mc", "gateTips17Mc", "gateTips18Mc", "gateTips19Mc"};
const Tips MITTEN{"gateTips16Mc"};

double placeOf(double y) { // of a height on that screen
    return DeviceAdapt::adaptY(adaptSize(y), Main::instance().stageHeight()) - View::bannerHeight();
}

template <class T> const T& anyOf(const std::vector<T>& list) {
    return list[size_t(MathUtils::getRandomInt(0, int(list.size()) - 1))];
}

} // namespace

std::string getMovieStrByMaxDoneLevel(int levelNum) {
    std::vector<const Tips*> known{&BOMB}; // what the player has met by then
    if (levelNum < 3) return {};
    if (levelNum >= 4) known.push_back(&CROSS_BOMB);
    if (levelNum >= 6) known.push_back(&COLOUR_BOMB);
    if (levelNum >= 13) known.push_back(&MITTEN);
    if (levelNum >= 12) known.insert(known.end(), 2, &COMBINATION);
    return anyOf(*anyOf(known));
}

void Gate::onMake() {
    createContent(app().layers().gate.get());
    content()->setName("gate");
    app().snd().playSound("GateBeginS");
    _gateMovie = playCurtain(gateData().openMovieName, Action<>(this, [this] { changeEvent.dispatch(); }));
    Main& main = Main::instance();
    _cover = addChild(
        ImageUtil::createSquare(app().gateAtlas(), "shadow", 0, 0, main.stageWidth(), main.stageHeight(), false, true));
    _cover->setAlpha(0);
    main.stage().resizeEvent.addListener<&Gate::onResize>(this);
    showText();
    if (gateData().showTips)
        addDelayedCall(TIP_DELAY, [this] {
            if (!_isGateResumed) createTipMovie();
        });
}

Gate::GateData Gate::gateData() const {
    return {&app().gateLib(), "gateMc", "gate_exitMc", true, TEXT_Y};
}

Ref<Movie> Gate::playCurtain(const std::string& name, Action<> onEnd) {
    const auto movie = ImageUtil::createOnePlayMovie(name, *gateData().kinoraLibrary, {}, false, onEnd);
    placeCurtain(*movie);
    Main::instance().clock().add(movie.get());
    return addChild(movie, 0); // below text and tip
}

void Gate::placeCurtain(Movie& movie) {
    const double width = Main::instance().stageWidth(), height = Main::instance().stageHeight();
    movie.setPosition(width / 2, height / 2);
    movie.setScale(std::max(1.0, height / adaptSize(LEAVES)));
}

Ref<DisplayObject> Gate::createText() const {
    constexpr std::uint32_t DARK_LEAF = 0x0f4426;
    return TextUtil::createTextWithShadow(getText("loading") + "...", {}, {.size = 80, .font = TextUtil::GATE},
                                          {.color = DARK_LEAF, .alpha = 0.9, .offset = {0, 7}});
}

void Gate::showText() {
    _txtContainer = addChild(make<Container>());
    _txtContainer->setPosition(Main::instance().stageWidth() / 2, placeOf(gateData().textY));
    _txtContainer->addChild(createText());
    _txtContainer->setAlpha(0);
    Main::instance().clock().tween(_txtContainer.get(), FADE).delay(TEXT_DELAY).fadeTo(1);
}

void Gate::createTipMovie() {
    const std::string name = getMovieStrByMaxDoneLevel(app().data().maxDoneLevel);
    if (name.empty()) return;
    _tipMovie = ImageUtil::createOnePlayMovie(name, app().gateLib());
    _tipMovie->setPosition(Main::instance().stageWidth() / 2, placeOf(TIP_Y));
    _tipMovie->setScale(DeviceInfo::isPhoneLong() ? 1.6 : DeviceInfo::isPhone() ? 1.4 : 1.3);
    Main::instance().clock().add(_tipMovie.get());
    addChild(_tipMovie);
}

void Gate::onResize() {
    _cover->setHeight(Main::instance().stageHeight());
    placeCurtain(*_gateMovie);
    _txtContainer->setY(placeOf(gateData().textY));
    if (_tipMovie) _tipMovie->setY(placeOf(TIP_Y));
}

void Gate::resume() {
    _isGateResumed = true;
    app().snd().playSound("GateEndS");
    std::exchange(_gateMovie, nullptr)->destroy();
    _gateMovie = playCurtain(gateData().closeMovieName, Action<>(this, [this] { destroyEvent.dispatch(); }));
    Clock& clock = Main::instance().clock();
    for (const auto& shown : {Ref<DisplayObject>(_txtContainer), Ref<DisplayObject>(_tipMovie)}) {
        if (!shown) continue;
        clock.removeTweens(shown.get());
        clock.tween(shown.get(), FADE).fadeTo(0);
    }
}
