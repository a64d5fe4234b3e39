/*
 * Shows the event's chest or key on the map and walks the event through its states. Each
 * stateChangedEvent leads to show(), which rebuilds the content when the kind of thing changes and
 * starts a growing or shrinking tween for the states of coming and going. The end of the tween
 * sets the next state, and so the round goes on; states in which a thing merely stands start
 * nothing. The chest and the map button both answer a touch with the same kind of bubble, which
 * its owner frees on goneEvent.
 */
#include "eventui/LevelUpMapElement.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "events/LevelUpManager.hpp"
#include "events/SpecialEventsManager.hpp"
#include "framework/DeviceInfo.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/TextUtil.hpp"
#include "screens/MapArt.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/PlayOnce.hpp"
#include "ui/TimerElement.hpp"

using D = LevelUpData;

namespace {

constexpr double GROWING = 0.6; // seconds
constexpr std::uint32_t BUBBLE_COLOR = 0xb97534;

LevelUpManager& event() {
    return app().get<SpecialEventsManager>().levelUp();
}

// The standing size of chest and key: 1.25 on a long phone, otherwise 1. The create methods set it
// at once, for a map opened while the thing already stands, and appear() grows back to it from 0.
double contentScale() {
    return DeviceInfo::isPhoneLong() ? 1.25 : 1;
}

} // namespace

LevelUpMapElement::~LevelUpMapElement() = default;

void LevelUpMapElement::onMake() {
    createContent(&_layer);
    // The listener comes before the first show(), since that call may itself change the state.
    event().stateChangedEvent.addListener<&LevelUpMapElement::show>(this);
    show();
}

void LevelUpMapElement::show() {
    const int state = event().state();
    const bool isChest = state >= D::STATE_ACTIVE && state <= D::STATE_CHEST_START_HIDE;
    const bool isKey =
        (state >= D::STATE_KEY_START_SHOW && state <= D::STATE_KEY_START_HIDE) || state == D::STATE_KEY_START_LOST;
    // A map opened in this state has no key built yet, so there is nothing to shrink and the event
    // moves on at once.
    if (state == D::STATE_KEY_START_LOST && _thing != Thing::key) // nobody has it in view
        return event().changeState(D::STATE_KEY_LOST_INFO);
    const Thing thing = isChest ? Thing::chest : isKey ? Thing::key : Thing::none;
    // Only a change of kind rebuilds. From STATE_ACTIVE to STATE_CHEST_ON_STAGE the chest stays
    // the same object, so its movie runs on and a later vanish() shrinks the very view that
    // appear() grew. With neither chest nor key, _view stays null.
    if (std::exchange(_thing, thing) != thing) {
        _timer.reset();
        _popUp.reset();
        content()->destroyChildren();
        _view = nullptr;
        if (isChest) createChest();
        if (isKey) createKey();
    }
    switch (state) {
    case D::STATE_ACTIVE: return appear(D::STATE_CHEST_ON_STAGE);
    case D::STATE_CHEST_START_HIDE: return vanish(D::STATE_CHEST_HIDED);
    case D::STATE_KEY_START_SHOW: return appear(D::STATE_KEY_ON_STAGE);
    case D::STATE_KEY_START_HIDE: return vanish(D::STATE_KEY_HIDED);
    case D::STATE_KEY_START_LOST:
        // Played on the content and not on _view, because _view shrinks to nothing at the same
        // time and would take the effect with it.
        playOnce("key_disappear", *content(), Main::instance().clock(), &MapArt::library())
            .setPosition(_view->position());
        return vanish(D::STATE_KEY_LOST_INFO);
    }
}

// Two scales are kept apart: the movie has its own 0.64, and the container around it has
// contentScale(), the one the tweens change. On a long phone the chest so stands at 0.64 * 1.25 =
// 0.8.
void LevelUpMapElement::createChest() {
    constexpr double SCALE = 0.64;
    const auto movie = ImageUtil::createLoopPlayMovie("chest_idle_for_level_map", MapArt::library(), {}, true);
    movie->setScale(SCALE);
    Main::instance().clock().add(movie.get());
    const auto button =
        make<DisplayContainerButton>(movie, Point{}, Action<>::of<&LevelUpMapElement::onChestTouched>(this));
    button->setName("magicChest");
    _view = addChild(make<Container>());
    _view->addChild(button);
    _view->setPosition(_places(event().getChestLevelNumber()));
    _view->setScale(contentScale());
}

void LevelUpMapElement::createKey() {
    constexpr Point PLATE{-92, -106}, TIME{0, -86}, KEY{64, -24};
    constexpr double PLATE_SCALE = 0.6;
    _view = addChild(make<Container>());
    _view->setName("magicKey");
    _view->setPosition(_places(event().getKeyLevelNumber()));
    _view->setScale(contentScale());
    // Plate and countdown are made only while time is left; otherwise the key stands alone. When
    // the countdown ends, the state change makes show() play the key's loss.
    if (const Date left = event().getTimeForKeyEnd(); left > 0) {
        _view->addChild(ImageUtil::createStaticMovie("key_time_line_orange_txt2", MapArt::library(), PLATE))
            ->setScale(PLATE_SCALE);
        _timer = make<TimerElement>(138, 43, 0xd14931);
        _timer->setPosition(TIME);
        _view->addChild(_timer->content());
        _timer->TimerExpiredEvent.addListener(this, [] { event().changeState(D::STATE_KEY_START_LOST); });
        _timer->StartTimer(left);
    }
    const auto key = ImageUtil::createLoopPlayMovie("key_time_line_orange_key2_key", MapArt::library(), KEY);
    _view->addChild(key);
    Main::instance().clock().add(key.get());
}

// Needs _view, so show() calls it after the create methods. The chest sounds as it starts to grow,
// the key when it has reached its full size. The state changes only at the end of the tween, and
// updateEvent() comes after it, to work on the new state.
void LevelUpMapElement::appear(int nextState) {
    const bool isChest = _thing == Thing::chest;
    if (isChest) app().snd().playSound("LUAppearS");
    _view->setScale(0);
    Main::instance().clock().tween(_view.get(), GROWING, Ease::outBack).scaleTo(contentScale()).onComplete(this, [=] {
        if (!isChest) app().snd().playSound("LUKeyS");
        event().changeState(nextState);
        event().updateEvent(); // at the end of the map the key stands where the player is
    });
}

// The view is not destroyed here: the next state, having no thing of its own, makes show() clear
// the content.
void LevelUpMapElement::vanish(int nextState) {
    if (_thing == Thing::key) app().snd().playSound("MittenS");
    Main::instance().clock().tween(_view.get(), GROWING, Ease::inBack).scaleTo(0).onComplete(this, [nextState] {
        event().changeState(nextState);
    });
}

// Where there is no room above the chest, it speaks downwards.
void LevelUpMapElement::onChestTouched() {
    constexpr Point ABOVE{70, -140}, BELOW{70, 130};
    constexpr double ROOM = 600;
    app().snd().playSound("ClickS");
    // One bubble at a time: while it is shown, a further touch only clicks. The goneEvent listener
    // empties _popUp, and then the next touch can open a new one.
    if (_popUp) return;
    const bool isHigh = _view->y() < adaptSize(ROOM) + DeviceInfo::safeZoneTop();
    _popUp = make<LevelUpPopUp>(getText("level_up_pop_up_chest"), isHigh);
    // The offset is in design units and is scaled before it is added to the chest's place. The tip
    // of the bubble thus stands 70 to the right of the chest and 140 above it, or 130 below.
    _popUp->content()->setPosition(_view->position() + (isHigh ? BELOW : ABOVE) * DeviceAdapt::multiply());
    addChild(_popUp->content());
    _popUp->goneEvent.addListener(this, [this] { _popUp.reset(); });
}

void LevelUpMapElement::onDestroy() {
    _timer.reset();
    _popUp.reset();
    View::onDestroy();
}

LevelUpMapButton::~LevelUpMapButton() = default;

void LevelUpMapButton::onMake() {
    constexpr Point BUBBLE{0, -120};
    createContent();
    const auto onTouched = Action<>(this, [this, BUBBLE] {
        app().snd().playSound("ClickS");
        if (_popUp) return;
        // A key that is already hiding or being lost counts as absent, though it may still be seen
        // shrinking on the map.
        const bool isThere = event().state() == D::STATE_KEY_START_SHOW || event().state() == D::STATE_KEY_ON_STAGE;
        _popUp = make<LevelUpPopUp>(getText(isThere ? "level_up_pop_up_key_is" : "level_up_pop_up_key_is_not"), false);
        _popUp->setPosition(BUBBLE);
        addChild(_popUp->content());
        _popUp->goneEvent.addListener(this, [this] { _popUp.reset(); });
    });
    const auto art = ImageUtil::createStaticMovie("btn_emerald_bg_chest_all1", MapArt::library(), {}, true);
    addChild(make<DisplayContainerButton>(art, Point{}, onTouched), true)->setName("levelUp");
}

void LevelUpMapButton::onDestroy() {
    _popUp.reset();
    View::onDestroy();
}

// TEXT and TIP are places in the bubble's picture. All is moved so that the tip lies at the
// origin, because scaling works around that point: the bubble grows out of its tip and shrinks
// back into it.
void LevelUpPopUp::onMake() {
    constexpr Point TEXT{238, 92}, TIP{238, 210};
    constexpr double TEXT_WIDTH = 422, GROWING = 0.3, SHOWN = 3, NARROW = 0.4, FLAT = 0.1;
    createContent();
    content()->setTouchable(false);
    const auto back = addChild(ImageUtil::createStaticMovie("key_dialog_chest_short_mc1", MapArt::library()));
    const auto text = addChild(TextUtil::getTextSprite(_message, 2, {.size = 50, .color = BUBBLE_COLOR}));
    TextUtil::scaleXByMaxWidth(*text, TEXT_WIDTH);
    // Upright, the text stands at 92 - 210 = -118, above the tip; upside down at 118, below it.
    text->setPosition(0, adaptSize(_isUpsideDown ? TIP.y - TEXT.y : TEXT.y - TIP.y));
    back->setPosition(adaptSize(-TIP.x), adaptSize(_isUpsideDown ? TIP.y : -TIP.y));
    // Only the picture is mirrored, so the text stays readable. Its row y lands at 210 - y: the
    // tip at 0, the middle of the text at 118.
    if (_isUpsideDown) back->setScaleY(-1);

    Clock& clock = Main::instance().clock();
    DisplayObject* bubble = content().get();
    bubble->setScaleX(NARROW);
    bubble->setScaleY(FLAT);
    clock.tween(bubble, GROWING, Ease::out).scaleTo(1);
    // Waits until the first tween and the showing are over, 0.3 + 3 = 3.3 seconds, so the two
    // never pull at the same scale together. The bubble is gone after 3.6 seconds.
    clock.tween(bubble, GROWING, Ease::in)
        .delay(GROWING + SHOWN)
        .to(Property::scaleX, NARROW)
        .to(Property::scaleY, FLAT)
        .onComplete(this, [this] { goneEvent.dispatch(); });
}
