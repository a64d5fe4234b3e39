#include "map/SmartDailyBonusDialog.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "player/BonusesBank.hpp"
#include "player/SmartDailyBonus.hpp"
#include "sound/SoundManager.hpp"
#include "ui/BonusAnimator.hpp"
#include "ui/CounterElement.hpp"

using MathUtils::DEGREE;

// Design units
struct PresentArt {
    const char *box, *lid;
    double boxY, windowY;
    double questionSize;
};

namespace {

constexpr int DAYS = std::size(SmartDailyBonusConfig);
constexpr PresentArt SMALL{"smart_dbBg", "smart_dbLid", 100, 208, 140};
constexpr PresentArt LARGE{"smart_dbBg2", "smart_dbLid2", 100, 220, 170};

constexpr double WIDTH = 1120, HEIGHT = 1560, MIDDLE = WIDTH / 2; // design units
constexpr std::uint32_t TODAY_COLOR = 0xc31440;

Point placeOf(int day) {
    if (day == DAYS) return {MIDDLE, 1102};
    return {MIDDLE + ((day - 1) % 3 - 1) * 300.0, 340 + (day - 1) / 3 * 378.0};
}

Clock& globalClock() {
    return Main::instance().clock();
}

} // namespace

OneDayView::OneDayView(int day, int today) : _day(day), _today(today), _art(day == DAYS ? LARGE : SMALL) {}

void OneDayView::onMake() {
    createContent();
    content()->setName("day" + std::to_string(_day));
    if (_day == _today || _day == DAYS) {
        const auto shine = addChild(ImageUtil::createLoopPlayMovie("dialog_shine", app().uiLib(), Point{0, 190}), true);
        shine->setScale(_day == DAYS ? 1.1 : 0.62);
    }
    const auto add = [this](const char* name, double y) {
        const auto image = addChild(ImageUtil::createNewImage(app().uiAtlas(), name));
        image->alignPivot("center", "bottom"); // it turns and squashes on what it stands on
        image->setY(adaptSize(y) + image->height());
        return image;
    };
    addChild(TextUtil::createTxt(getText("day") + " " + std::to_string(_day), {0, -26},
                                 {.size = 58,
                                  .color = _day == _today ? TODAY_COLOR : Dialog::TEXT_COLOR,
                                  .maxWidth = 290,
                                  .vertical = "center"}));
    add(_art.box, _art.boxY);
    _lid = add(_art.lid, 0);
    _window = addChild(make<Container>());
    _window->setY(adaptSize(_art.windowY));
    if (_day <= _today + 1) showContents();
    if (_day > _today)
        _question = _window->addChild(TextUtil::createTxt(
            "?", {}, {.size = _art.questionSize, .color = 0xffc936, .vertical = "center", .font = TextUtil::AMOUNTS}));
    if (_day == _today) cover();
}

void OneDayView::showContents() {
    const Reward& reward = SmartDailyBonusConfig[_day - 1];
    _picture = _window->addChild(make<Container>());
    const auto picture = ImageUtil::createStaticMovie(Goods::of(reward.good).picture, app().uiLib());
    ImageUtil::scaleImage(*picture, _day == _today ? 136 : 116);
    _picture->addChild(picture)->alignPivot();
    if (_day < _today) {
        const auto sign = _picture->addChild(ImageUtil::createNewImage(app().commonAtlas(), "icon_ok", 52, 46));
        sign->alignPivot();
        sign->setScale(0.86);
    }
    if (_day > _today) _picture->setScale(0); // behind the question mark
}

void OneDayView::cover() {
    const auto badge = _picture->addChild(make<CounterElement>(std::to_string(SmartDailyBonusConfig[_day - 1].count)));
    badge->setPosition(adaptSize(88), adaptSize(-62));
    _picture->setScale(0);
    const auto seal = _window->addChild(make<Container>());
    seal->addChild(ImageUtil::createStaticMovie("SDB_part1", app().uiLib()));
    seal->addChild(TextUtil::createTxt("?", {}, {.size = 140, .vertical = "center", .font = TextUtil::AMOUNTS}));
    _seal = seal;
}

// The box crouches, the lid leaps off with its bow, and what was hidden fills the window.
void OneDayView::startShowing() {
    constexpr double CROUCH = 0.12, LEAP = 0.22, OPEN = 0.4, SHOW = 0.7; // seconds
    app().snd().playSound("PresentS");
    Clock& clock = globalClock();
    const double y = _lid->y();
    clock.tween(_lid.get(), CROUCH, Ease::out).to(Property::scaleY, 0.8);
    clock.tween(_lid.get(), LEAP, Ease::out)
        .delay(CROUCH)
        .to(Property::scaleY, 1)
        .to(Property::y, y - adaptSize(90))
        .to(Property::rotation, -14 * DEGREE);
    clock.tween(_lid.get(), SHOW, Ease::outBounce)
        .delay(CROUCH + LEAP + OPEN)
        .to(Property::y, y)
        .to(Property::rotation, 0);
    clock.tween(_seal.get(), SHOW, Ease::inBack).scaleTo(0).fadeTo(0);
    clock.tween(_picture.get(), SHOW, Ease::outBack).delay(CROUCH).scaleTo(1);
}

// The question mark leans aside, and for a moment the player sees what it hides.
void OneDayView::peep() {
    constexpr double LEAN = 0.35, LOOK = 1, REST = 2.5; // seconds
    Clock& clock = globalClock();
    clock.tween(_question.get(), LEAN, Ease::outBack).moveTo(adaptSize(-34), 0).to(Property::rotation, -24 * DEGREE);
    clock.tween(_picture.get(), LEAN, Ease::outBack).delay(LEAN / 2).scaleTo(0.8).to(Property::x, adaptSize(18));
    clock.tween(_picture.get(), LEAN, Ease::inBack).delay(LEAN + LOOK).scaleTo(0).to(Property::x, 0);
    clock.tween(_question.get(), LEAN, Ease::outBack).delay(2 * LEAN + LOOK).moveTo(0, 0).to(Property::rotation, 0);
    addDelayedCall(3 * LEAN + LOOK + REST, [this] { peep(); });
}

SmartDailyBonusDialog::SmartDailyBonusDialog(int today) : _today(today), _reward(SmartDailyBonusConfig[today - 1]) {}
SmartDailyBonusDialog::~SmartDailyBonusDialog() = default;

void SmartDailyBonusDialog::onMake() {
    constexpr double UNTIL_SHOW = 1.5; // seconds
    constexpr int ON_PANEL = 1;
    Dialog::onMake();
    setSize(WIDTH, HEIGHT);
    createBlackBack();
    createDialog(false);
    for (int day = 1; day <= DAYS; ++day) {
        auto view = make<OneDayView>(day, _today);
        const bool isShining = day == _today || day == DAYS; // behind its neighbours
        _panel->addChild(view->content(), isShining ? ON_PANEL : -1);
        view->setPosition(placeOf(day));
        _days.push_back(std::move(view));
    }
    createTitle(getText("smart_daily_bonus"));
    addPart(TextUtil::getTextSprite(getText("smart_daily_bonus_desc"), 4, {.size = 58, .color = TEXT_COLOR}),
            {MIDDLE, 196});
    _animator = make<BonusAnimator>(content(), _panel);
    if (_reward.good != DiamondId) _animator->showBoosters();
    _animator->EventBonusesEndFly.addListener(this, [this] {
        if (_today < DAYS) _days[_today]->peep();
    });
    addDelayedCall(UNTIL_SHOW, [this] { showReward(); });
    present(Action<>::of<&SmartDailyBonusDialog::onClose>(this));
}

// As large as the counters above and below leave room.
void SmartDailyBonusDialog::adaptDialogSize(double, double) {
    constexpr double ABOVE = 200, BELOW = 130, BOOSTERS = 250, LARGEST = 1.12;
    const Main& main = Main::instance();
    const bool hasBoosters = _reward.good != DiamondId;
    const double top = adaptSize(ABOVE) + DeviceInfo::safeZoneTop();
    const double room = main.stageHeight() - top - adaptSize(BELOW + (hasBoosters ? BOOSTERS : 0)) - bannerHeight();
    const double scale = std::min(LARGEST, room / _dHeight);
    _panel->setScale(scale);
    _panel->setPosition((main.stageWidth() - _dWidth * scale) / 2, top + (room - _dHeight * scale) / 2);
}

void SmartDailyBonusDialog::showReward() {
    constexpr double UNTIL_FLIGHT = 0.7; // seconds
    _days[_today - 1]->startShowing();
    static constexpr const char* BIRTHS[] = {"BonusCreatingS", "CrossBombCreatingS",
                                             "ColorBombCreatingS"}; // as on the board
    if (_reward.good >= Bomb1Id && _reward.good <= Bomb3Id)
        addDelayedCall(0.3, [this] { app().snd().playSound(BIRTHS[_reward.good - Bomb1Id]); });
    addDelayedCall(UNTIL_FLIGHT, [this] {
        const Point place = content()->globalToLocal(_days[_today - 1]->rewardPlace());
        _animator->startBoostersAnimation(
            {{.bonusName = Goods::of(_reward.good).bonusName, .count = _reward.count, .openBoosterPos = place}});
        addOk(); // whoever is in a hurry needn't wait for the landing
    });
}

void SmartDailyBonusDialog::addOk() {
    const auto ok = addOkButton({MIDDLE, HEIGHT - 2}, Action<>::of<&SmartDailyBonusDialog::onClose>(this));
    ok->setAlpha(0);
    clock().tween(ok.get(), 0.3).fadeTo(1);
}

void SmartDailyBonusDialog::startDestroy() {
    if (!isClosing()) _animator->hideBoosters();
    Dialog::startDestroy();
}

void SmartDailyBonusDialog::onDestroy() {
    _animator.reset();
    _days.clear();
    app().bonusesBank().updateCount(_reward.good); // it may have closed before the landing
    Dialog::onDestroy();
}
