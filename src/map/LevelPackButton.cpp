#include "map/LevelPackButton.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "play/GameModes.hpp"
#include "play/PreLevelDialog.hpp"
#include "player/AppData.hpp"
#include "screens/MapArt.hpp"
#include "screens/ScreenManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/PlayOnce.hpp"

namespace {

constexpr double NEXT_SCALE = 1.17; // of its flower
constexpr double DIGIT_GAP = 2;     // design units
constexpr double POP = 0.3;         // seconds that a star or a blossom takes
constexpr double BURST = 0.4;       // seconds until the bud opens
constexpr struct {
    Point place; // from the middle of the flower, design units
    double turn; // degrees
} STARS[] = {{{-66, -86}, -35}, {{0, -108}, 0}, {{66, -86}, 35}};

Ref<Image> createStar(int number, bool isLit) {
    const auto& star = STARS[number];
    auto image = ImageUtil::createNewImage(MapArt::atlas(), isLit ? "star_little_blue" : "star_little_levelMap",
                                           int(star.place.x), int(star.place.y), 1, 1, star.turn);
    image->alignPivot();
    return image;
}

// The light behind the next level: it swells, fades, and begins anew.
class MaxDoneLevelAnimation : public Image, public Animatable {
public:
    MaxDoneLevelAnimation() : Image(app().commonAtlas()->texture("bomb_e2")) {}

    void advanceTime(double seconds) override {
        constexpr double SWELL = 0.7, FADE = 0.4; // seconds
        _time = std::fmod(_time + seconds, SWELL + FADE);
        setScale(1.3 * (1 + 1.62 * std::min(1.0, _time / SWELL)));
        setAlpha(1 - (_time - SWELL) / FADE);
    }

private:
    void onMake() override {
        alignPivot();
        setTouchable(false);
        Main::instance().clock().add(this);
    }
    double _time = 0;
};

} // namespace

LevelPackButton::LevelPackButton(int levelNum, double scale, bool isAwaited)
    : TouchButton("", ""), _levelNum(levelNum), _isAwaited(isAwaited) {
    primaryScaleX = primaryScaleY = scale;
    setScale(scale);
    setName("level" + std::to_string(levelNum));
}

Ref<StaticMovie> LevelPackButton::createLockedFace(int levelNum) {
    auto face = ImageUtil::createStaticMovie(GameModes::isLevelHard(levelNum) ? "levelLockHardBgMc" : "levelLockBgMc",
                                             MapArt::library());
    face->alignPivot();
    return face;
}

std::string LevelPackButton::text() const {
    return std::to_string(_levelNum);
}

void LevelPackButton::onMake() {
    TouchButton::onMake();
    const int done = app().data().maxDoneLevel;
    addFace(_levelNum <= done);
    alignPivot();
    if (_levelNum <= done) return;
    if (!_isAwaited) return createGlow();
    _face->setScale(0); // it isn't in bloom yet
    const char* opening = GameModes::isLevelHard(_levelNum) ? "lock_progres_anim_hard" : "lock_progres_anim";
    _lock = addChild(ImageUtil::createOnePlayMovie(opening, MapArt::library(), {}, false,
                                                   Action<>::of<&LevelPackButton::onOpened>(this)));
}

void LevelPackButton::onOpened() {
    std::exchange(_lock, nullptr)->destroy();
    createGlow();
}

void LevelPackButton::addFace(bool isDone) {
    _face = addChild(make<MeshBatch>());
    const bool isHard = GameModes::isLevelHard(_levelNum);
    const auto face = ImageUtil::createStaticMovie(isDone   ? "levelDoneBgMc"
                                                   : isHard ? "hardlevelNextBgMc"
                                                            : "levelNextBgMc",
                                                   MapArt::library());
    face->alignPivot();
    if (!isDone) face->setScale(NEXT_SCALE);
    _face->addMesh(*face);
    if (isDone) {
        const int lit = _isAwaited ? 0 : app().data().getStarCount(_levelNum);
        for (int star = 0; star < 3; ++star) _face->addMesh(*createStar(star, star < lit));
    }
    double width = -adaptSize(DIGIT_GAP);
    std::vector<Ref<Image>> digits;
    for (const char digit : text()) {
        digits.push_back(make<Image>(MapArt::atlas()->texture(std::string("pack_digit_") + digit)));
        width += digits.back()->width() + adaptSize(DIGIT_GAP);
    }
    double x = -width / 2;
    for (auto& digit : digits) {
        digit->setPosition(x, -digit->height() / 2);
        _face->addMesh(*digit);
        x += digit->width() + adaptSize(DIGIT_GAP);
    }
}

void LevelPackButton::createGlow() {
    if (_levelNum < AppData::LEVEL_COUNT) addChild(make<MaxDoneLevelAnimation>(), 0);
}

void LevelPackButton::lightStar(int number) {
    const auto star = createStar(number, true);
    Clock& clock = Main::instance().clock();
    playOnce("star_pop", *this, clock, &MapArt::library()).setPosition(star->position());
    addChild(star)->setScale(0);
    clock.tween(star.get(), POP, Ease::outBack).scaleTo(1);
    app().snd().playStep("MapStar", number + 1);
}

void LevelPackButton::createOpenLevelEffect() {
    if (!_lock) return;
    app().snd().playSound("LevelOpenS");
    Clock& clock = Main::instance().clock();
    clock.add(_lock.get());
    clock.tween(_face.get(), POP, Ease::outBack).delay(BURST).scaleTo(1);
}

void LevelPackButton::onButtonTouch() {
    constexpr double SWING = 0.1, SECONDS = 0.1;
    Clock& clock = Main::instance().clock();
    clock.removeTweens(this);
    setScale(primaryScaleX);
    clock.tween(this, SECONDS).scaleTo(primaryScaleX - SWING);
    clock.tween(this, SECONDS).delay(SECONDS).scaleTo(primaryScaleX + SWING);
    clock.tween(this, SECONDS).delay(2 * SECONDS).scaleTo(primaryScaleX);
}

void LevelPackButton::makeTouch() {
    app().snd().playSound("ClickS");
    const PreLevelData request{.run = GameModes::onMap(_levelNum), .dialogParent = PreLevelData::LEVEL_PACK};
    app().screens().currentScreen()->addDialog(make<PreLevelDialog>(request));
}
