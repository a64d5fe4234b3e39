#include "eventui/LevelUpDialogs.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/BackKey.hpp"
#include "screens/MapArt.hpp"
#include "sound/SoundManager.hpp"
#include "ui/BonusAnimator.hpp"
#include "ui/ButtonUtil.hpp"
#include "ui/TimerElement.hpp"

using MathUtils::DEGREE;
using D = LevelUpData;

namespace {

// Design units
constexpr double WIDTH = 1536, HEIGHT = 1450, MIDDLE = WIDTH / 2, RAISED = 200;
constexpr double BUTTON_Y = 1472, ON_LONG = 140;
constexpr Point CHEST{MIDDLE, 900};
constexpr double GLOW_SCALE = 1.5;
constexpr double GROW = 0.4, SLIDE = 0.2, SLIDE_DELAY = 0.3; // seconds

LevelUpManager& event() {
    return app().get<SpecialEventsManager>().levelUp();
}

} // namespace

double LevelUpBaseDialog::onLong(double y, double change) {
    constexpr double SHORT = 2048, LONGER = 1300;
    const double height = DeviceAdapt::deAdaptSize(Main::instance().stageHeight());
    return y + change * std::clamp((height - SHORT) / LONGER, 0.0, 1.0);
}

void LevelUpBaseDialog::onMake() {
    Dialog::onMake();
    setSize(WIDTH, HEIGHT);
    createBlackBack(DARK);
    createPanel();
    adaptDialogSize();
    _panel->setY(_panel->y() - adaptSize(RAISED));
}

Ref<DisplayObject> LevelUpBaseDialog::addGrowing(Ref<DisplayObject> part, Point place, double scale, double delay) {
    _parts.push_back({.view = part, .scale = scale, .delay = delay});
    part->setScale(0);
    return addPart(part, place);
}

Ref<DisplayObject> LevelUpBaseDialog::addSliding(Ref<DisplayObject> part, Point place, bool isFromAbove) {
    addPart(part, place);
    const double below = (Main::instance().stageHeight() - _panel->y()) / _panel->scaleY() + adaptSize(200);
    const double hidden = isFromAbove ? -part->y() : below;
    _parts.push_back({.view = part, .y = part->y(), .hiddenY = hidden, .isSliding = true});
    part->setY(hidden);
    part->setAlpha(0);
    return part;
}

Ref<Movie> LevelUpBaseDialog::createMovie(const char* name) {
    const auto movie = ImageUtil::createLoopPlayMovie(name, MapArt::library());
    clock().add(movie.get());
    return movie;
}

void LevelUpBaseDialog::appear(Action<> onBackKey) {
    app().get<BackKey>().addBackButtonCurrentAction(std::move(onBackKey));
    for (const Part& part : _parts)
        if (part.isSliding)
            clock().tween(part.view.get(), SLIDE, Ease::out).delay(SLIDE_DELAY).to(Property::y, part.y).fadeTo(1);
        else
            clock().tween(part.view.get(), GROW, Ease::outBack).delay(part.delay).scaleTo(part.scale);
    addDelayedCall(SLIDE_DELAY + SLIDE, [this] { onDialogShowEnd(); });
}

void LevelUpBaseDialog::slideOut() {
    for (const Part& part : _parts) {
        if (!part.isSliding) continue;
        clock().removeTweens(part.view.get());
        clock().tween(part.view.get(), SLIDE, Ease::out).to(Property::y, part.hiddenY).fadeTo(0);
    }
}

void LevelUpBaseDialog::vanish(int nextState) {
    if (isClosing()) return;
    _nextState = nextState;
    stopWings();
    onClose();
}

void LevelUpBaseDialog::tweenPanelOut() {
    constexpr double UNTIL_SEEN = 1.2; // seconds
    slideOut();
    for (const Part& part : _parts) {
        if (part.isSliding) continue;
        clock().removeTweens(part.view.get());
        clock().tween(part.view.get(), GROW, Ease::inBack).scaleTo(0);
    }
    addDelayedCall(GROW, [this] { event().changeState(_nextState); });
    addDelayedCall(GROW + UNTIL_SEEN, [this] { onRemove(); });
}

// At the first beat, and then at every fourth.
void LevelUpBaseDialog::listenToWings(Movie& chest) {
    constexpr int EVERY = 4;
    chest.labelPassed.addListener(this, [this](Timeline*, const std::string& label) {
        if (_hasWings && label == "LUWingsS" && _beats++ % EVERY == 0) app().snd().playSound(label);
    });
}

void LevelUpBaseDialog::stopWings() {
    _hasWings = false;
    app().snd().stopSound("LUWingsS");
}

void LevelUpWelcomeDialog::onMake() {
    LevelUpBaseDialog::onMake();
    addGrowing(createMovie("effect"), CHEST, GLOW_SCALE);
    const auto chest = createMovie("chest_idle_animation1");
    listenToWings(*chest);
    addGrowing(chest, CHEST);
    const TextStyle style{.size = 86, .color = 0xffffff, .maxWidth = 1128, .vertical = "center"};
    addSliding(TextUtil::createTxt(getText("level_up_welcome_text"), {}, style), {MIDDLE, onLong(296, -ON_LONG)}, true);
    const auto go = Action<>(this, [this] { vanish(D::STATE_ACTIVE); });
    const auto button = ButtonUtil::createLargeGreenButton(880, getText("level_up_welcome_btn"), {}, go, 800);
    button->setName("level_up_welcome_btn");
    addSliding(button, {MIDDLE, onLong(BUTTON_Y, ON_LONG)});
    appear(go);
}

LevelUpFindKeyDialog::~LevelUpFindKeyDialog() = default;

void LevelUpFindKeyDialog::onMake() {
    constexpr Point LOCKED{MIDDLE, 754}, KEY{732, 862};
    constexpr double TEXT_Y = 1174, LINE = 112;
    LevelUpBaseDialog::onMake();
    addGrowing(createMovie("effect_blue"), LOCKED, GLOW_SCALE);
    const auto chest = createMovie("chest_idle_animation1");
    listenToWings(*chest);
    addGrowing(chest, LOCKED);

    const auto group = make<Container>();
    const auto plate = ImageUtil::createStaticMovie("key_time_line_orange", MapArt::library(), Point{0, 120});
    group->addChild(plate);
    _timer = make<TimerElement>(200, 80, 0xd14931);
    _timer->setPosition({132, 154});
    group->addChild(_timer->content());
    const auto key = createMovie("key_animation2");
    key->setPosition(adaptSize(300), adaptSize(172));
    key->setScale(0.66);
    group->addChild(key);
    addGrowing(group, KEY, 1, SLIDE);

    const TextStyle style{.size = 86, .color = 0xffffff, .maxWidth = 1128, .vertical = "center"};
    const double y = onLong(TEXT_Y, 80);
    addSliding(TextUtil::createTxt(getText("level_up_info_search_key_1"), {}, style), {MIDDLE, y});
    addSliding(TextUtil::createTxt(getText("level_up_info_search_key_2"), {}, style), {MIDDLE, y + LINE});
    const auto go = Action<>::of<&LevelUpFindKeyDialog::leave>(this);
    const auto button = ButtonUtil::createLargeGreenButton(740, getText("level_up_info_search_key_btn"), {}, go, 620);
    button->setName("level_up_info_search_key_btn");
    addSliding(button, {MIDDLE, onLong(BUTTON_Y, ON_LONG)});
    appear(go);
    const Date timeLeft = event().getTimeForKeyEnd();
    if (timeLeft <= 0) return; // it is only being looked at
    _timer->TimerExpiredEvent.addListener<&LevelUpFindKeyDialog::leave>(this);
    _timer->StartTimer(timeLeft);
}

void LevelUpFindKeyDialog::leave() {
    vanish(event().getTimeForKeyEnd() > 0 ? D::STATE_KEY_START_SHOW : D::STATE_KEY_LOST_INFO);
}

void LevelUpFindKeyDialog::onDestroy() {
    _timer.reset();
    LevelUpBaseDialog::onDestroy();
}

void LevelUpKeyGoneDialog::onMake() {
    constexpr double MIDDLE = 475;
    Dialog::onMake();
    const auto close = Action<>::of<&LevelUpKeyGoneDialog::onClose>(this);
    setSize(950, 994);
    createBlackBack();
    createDialog();
    createTitle(getText("level_up_info_disapear_key_title"));
    const auto text =
        TextUtil::getTextSprite(getText("level_up_info_disapear_key_text"), 6, {.size = 54, .color = 0xb97534});
    TextUtil::scaleXByMaxWidth(*text, 740);
    addPart(text, {MIDDLE, 222});
    const auto key = addPart(ImageUtil::createLoopPlayMovie("key_animation", MapArt::library()), {MIDDLE, 500});
    clock().add(key.get());
    addButton("BTN_OK", {MIDDLE, 788}, ButtonUtil::createLargeGreenButton(400, getText("BTN_OK"), {}, close, 300));
    createCloseButton();
    event().changeState(D::STATE_KEY_LOST);
    present(close);
}

LevelUpChestOpenDialog::~LevelUpChestOpenDialog() = default;

void LevelUpChestOpenDialog::onMake() {
    LevelUpBaseDialog::onMake();
    _glow = addGrowing(createMovie("effect"), CHEST, GLOW_SCALE);
    _idle = make<Container>();
    _chest = createMovie("chest_idle1");
    _key = createMovie("key_animation_idle2");
    listenToWings(*_chest);
    _idle->addChild(_chest);
    _idle->addChild(_key);
    addGrowing(_idle, CHEST);
    _opening = addPart(ImageUtil::createOnePlayMovie("chest_open_animation", MapArt::library()), CHEST);
    _opening->setVisible(false);
    const TextStyle style{.size = 86, .color = 0xffffff, .maxWidth = 1128, .vertical = "center"};
    addSliding(TextUtil::createTxt(getText("level_up_welcome_chest_is_open"), {}, style),
               {MIDDLE, onLong(296, -ON_LONG)}, true);
    TextStyle tapStyle = style;
    tapStyle.color = 0x01fffc;
    addSliding(TextUtil::createTxt(getText("tap_to_continue"), {}, tapStyle), {MIDDLE, onLong(1500, ON_LONG)});
    const auto open = Action<>::of<&LevelUpChestOpenDialog::onTapped>(this);
    createTouchButtonFullScreen(open);
    _gifts = make<BonusAnimator>(content(), _panel);
    appear(open);
}

void LevelUpChestOpenDialog::step() {
    if (_isTapped) return;
    const double time = clock().time() * 1000;
    _chest->setY(adaptSize(11 + 40 * std::sin(time / 800)));
    _chest->setRotation(0.1 * std::sin(time / 600));
    _key->setPosition(adaptSize(300), adaptSize(4 + 30 * std::sin((time + 300) / 700)));
    _key->setRotation(-45 * DEGREE + 0.1 * std::sin((time + 300) / 500));
}

// The key comes to the lock.
void LevelUpChestOpenDialog::onTapped() {
    constexpr double COMING = 0.2, UNTIL_SOUND = 1, SQUASHED = 0.8;
    if (std::exchange(_isTapped, true)) return;
    stopWings();
    addDelayedCall(UNTIL_SOUND, [] { app().snd().playSound("LUOpenS"); });
    event().changeState(D::STATE_CHEST_START_OPEN);
    clock().tween(_chest.get(), COMING, Ease::out).to(Property::y, adaptSize(11)).to(Property::rotation, 0);
    clock().tween(_chest.get(), COMING / 2).scaleTo(SQUASHED);
    clock().tween(_chest.get(), COMING / 2).delay(COMING / 2).scaleTo(1);
    clock()
        .tween(_key.get(), COMING, Ease::out)
        .moveTo(adaptSize(308), adaptSize(4))
        .to(Property::rotation, -17 * DEGREE)
        .onComplete(this, [this] { open(); });
}

void LevelUpChestOpenDialog::open() {
    slideOut();
    _idle->setVisible(false);
    _opening->setVisible(true);
    clock().add(_opening.get());
    _opening->labelPassed.addListener(this, [this](Timeline*, const std::string& label) {
        if (label == "open") giveGifts();
    });
}

// They are the player's before they fly.
void LevelUpChestOpenDialog::giveGifts() {
    constexpr double UNTIL_FLIGHT = 0.7; // seconds
    clock().tween(_glow.get(), GROW, Ease::inBack).scaleTo(0);
    event().changeState(D::STATE_CHEST_READY_GAVE_BOOSTERS);
    _gifts->showBoosters();
    event().changeState(D::STATE_GIFT_START_TAKE);
    _gifts->EventBonusesEndFly.addListener(this, [this] {
        _gifts->hideBoosters();
        event().changeState(D::STATE_GIFT_TOOK);
        event().updateEvent();
        clock().tween(content().get(), GROW).fadeTo(0).onComplete(this, [this] { onRemove(); });
    });
    addDelayedCall(UNTIL_FLIGHT, [this] {
        _gifts->onSelectedPanel();
        const Rewards& gifts = event().gifts();
        const auto& places = BonusAnimator::REWARD_ELEMENTS_POSITIONS(int(gifts.size()));
        _gifts->startBoostersAnimation(BonusAnimator::adaptBonusesPositions(GiftBoosterData::of(gifts, places)));
    });
}

void LevelUpChestOpenDialog::onDestroy() {
    _gifts.reset();
    LevelUpBaseDialog::onDestroy();
}
