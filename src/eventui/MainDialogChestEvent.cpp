/*
 * Runs the chest event's dialog: update() reads the event and builds the countdown, the
 * description and the icons of levels and chests anew, instead of changing those that stand. The
 * event's own signals and the timers that run out lead back to it or to the part concerned.
 * _isResponsive guards the touches: it is dropped when a level starts, a chest opens or the dialog
 * closes, and only the landing of the prizes raises it again.
 */
#include "eventui/MainDialogChestEvent.hpp"

#include "app/Application.hpp"
#include "events/SpecialEventsManager.hpp"
#include "eventui/ChestEventIcons.hpp"
#include "eventui/ChestEventInfoDialogs.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/ScreenManager.hpp"
#include "screens/Ways.hpp"
#include "sound/SoundManager.hpp"
#include "ui/BonusAnimator.hpp"

namespace {

// Design units
constexpr double WIDTH = 1248, HEIGHT = 1630, MIDDLE = WIDTH / 2;
constexpr double LOWER = 60; // than the middle of the screen: the countdown stands above it
// Relative to the panel's corner: 624 - 258 = 366 across, and 140 above its upper edge.
constexpr Point TIMER{MIDDLE - 258, -140};
// The index of a place is also the number by which the event knows the level or chest, and the
// lengths of these arrays set how many icons are made.
constexpr Point LEVELS[] = {{300, 682}, {620, 482}, {940, 682}};
constexpr Point CHESTS[] = {{310, 1162}, {624, 1162}, {938, 1162}};
// The middle of the panel, 1248 / 2 and 1630 / 2, around which the gifts are spread.
constexpr Point PRIZES{624, 815};
constexpr std::uint32_t RED = 0x933434;

ChestEventManager& event() {
    return app().get<SpecialEventsManager>().ChestEvent();
}

void open(Owned<Dialog> dialog) {
    app().screens().currentScreen()->addDialog(std::move(dialog));
}

} // namespace

MainDialogChestEvent::~MainDialogChestEvent() = default;

void MainDialogChestEvent::onMake() {
    BaseChestEventDialog::onMake();
    setSize(WIDTH, HEIGHT);
    createBlackBack();
    createDialog();
    createTitle(getText("name_valentines"));
    addPart(ImageUtil::createStaticMovie("EventXmas_box_bgMc", app().uiLib()), {130, 870});
    addText(getText("over_chestblock_txt1"), {MIDDLE, 936},
            {.size = 52, .color = RED, .maxWidth = 700, .vertical = "center"});
    _levelsLayer = _panel->addChild(make<Container>());
    _chestsLayer = _panel->addChild(make<Container>());
    // Sized before update(), whose loops run over these vectors and would otherwise make no icons.
    _levels.resize(std::size(LEVELS));
    _chests.resize(std::size(CHESTS));
    update();
    createCloseButton();
    _prizes = make<BonusAnimator>(content(), _panel);
    _prizes->EventBonusesEndFly.addListener<&MainDialogChestEvent::onPrizesLanded>(this);
    // Attached after the first update(), so nothing that call sets off in the event can come back
    // here while the dialog is being built. New keys concern the chests alone, other data
    // everything.
    event().EventDataChanged.addListener<&MainDialogChestEvent::update>(this);
    event().EventKeysChanged.addListener<&MainDialogChestEvent::showChests>(this);
    present(Action<>::of<&MainDialogChestEvent::onClose>(this), 0, -adaptSize(2 * LOWER));
}

void MainDialogChestEvent::update() {
    event().CheckIteration();
    createTimer();
    for (int slot = 0; slot < int(_levels.size()); ++slot) showLevel(slot);
    showChests();
}

void MainDialogChestEvent::createTimer() {
    _mainEventTimer.reset();
    if (event().TimeLeftMs() == 0) return;
    _mainEventTimer = make<TimerBlockWithBack>();
    _mainEventTimer->setPosition(TIMER);
    // At index 0 it lies behind all else on the panel.
    _panel->addChild(_mainEventTimer->content(), 0);
    _mainEventTimer->TimerExpiredEvent.addListener(this, [this] {
        update();
        onClose();
    });
    _mainEventTimer->StartTimer(event().TimeLeftMs());
}

// Called by showLevel() for each slot, so at the first update() it also runs while later slots are
// still empty. An empty slot counts as not matching, which gives the ordinary text until the last
// icon is there. Two levels done and one disabled give that text too, as all must agree.
void MainDialogChestEvent::showDescription() {
    const auto areAll = [this](IconStates state) {
        return std::all_of(_levels.begin(), _levels.end(),
                           [state](const auto& level) { return level && level->iconState() == state; });
    };
    if (_description) _description->destroy();
    _untilNext.reset();
    if (event().IsEventReady() && !event().IsEventValid()) return showTimeUntilNext();
    const char* text = areAll(IconStates::Done)      ? "over_levelblock_txt3"
                       : areAll(IconStates::Disable) ? "over_levelblock_txt2"
                                                     : "over_levelblock_txt1";
    _description = TextUtil::getTextSprite(getText(text), 10, {.size = 62, .color = RED});
    TextUtil::scaleXByMaxWidth(*_description, 1018);
    addPart(_description, {MIDDLE, 262});
}

void MainDialogChestEvent::showTimeUntilNext() {
    constexpr Point TEXT{MIDDLE, 216}, TIME{MIDDLE, 258};
    constexpr Date REST = 1000; // of the last second, which the time doesn't count
    _description =
        addText(getText("new_levels_in"), TEXT, {.size = 70, .color = RED, .maxWidth = 1018, .vertical = "center"});
    _untilNext = make<TimerElement>(600, 96, RED);
    _untilNext->setPosition(TIME);
    _panel->addChild(_untilNext->content());
    _untilNext->TimerExpiredEvent.addListener<&MainDialogChestEvent::update>(this);
    // With 5000 ms to wait the countdown gets 6000, so update() runs once the wait is really over.
    _untilNext->StartTimer(event().TimeForNewMs() + REST);
}

// Takes the place of the slot's former icon, which the assignment releases. When the icon's own
// time runs out, only this slot is built again, and the description with it, since that depends on
// all the levels.
void MainDialogChestEvent::showLevel(int slot) {
    _levels[slot] = make<EventLevelIcon>(slot, Action<>(this, [this, slot] { onLevel(slot); }));
    _levels[slot]->setPosition(LEVELS[slot]);
    _levels[slot]->TimerExpiredEvent.addListener(this, [this, slot] { showLevel(slot); });
    _levelsLayer->addChild(_levels[slot]->content());
    showDescription();
}

void MainDialogChestEvent::showChests() {
    for (int chest = 0; chest < int(_chests.size()); ++chest) showChest(chest);
}

void MainDialogChestEvent::showChest(int chest) {
    _chests[chest] = make<ChestIcon>(chest, Action<>(this, [this, chest] { onChest(chest); }));
    _chests[chest]->setPosition(CHESTS[chest]);
    _chests[chest]->TimerExpiredEvent.addListener(this, [this, chest] { showChest(chest); });
    _chestsLayer->addChild(_chests[chest]->content());
}

void MainDialogChestEvent::onDialogShowEnd() {
    BaseChestEventDialog::onDialogShowEnd();
    // A dialog that is already closing when its entrance ends gets no counter.
    if (!isClosing()) _keysCounter = make<KeysCounter>();
}

void MainDialogChestEvent::onLevel(int slot) {
    if (!_isResponsive) return;
    app().snd().playSound("ClickS");
    switch (_levels[slot]->iconState()) {
    case IconStates::Active:
        // Stays down from here on, so a second tap can't start a level twice.
        _isResponsive = false;
        Ways::toLevel(event().startLevel(slot));
        break;
    case IconStates::DisableAndTimer: open(make<ChestEventLevelNotAvailableDialog>(slot)); break;
    case IconStates::Done: open(make<ChestEventLevelCompleteDialog>()); break;
    case IconStates::Disable:
        // Without a valid event a disabled level answers with the click alone.
        if (event().IsEventValid()) open(make<ChestEventLevelFailedDialog>());
    }
}

void MainDialogChestEvent::onChest(int chest) {
    constexpr double UNTIL_PRIZES = 0.8; // seconds: the lid is open
    constexpr double VOLUME = 0.6;       // two ring at once, and the garden's presents are greater
    // A chest that still has to wait ignores the tap without a sound; one that only lacks keys
    // clicks and explains itself.
    if (!_isResponsive || event().GetTimeForOpenChest(chest) > 0) return;
    app().snd().playSound("ClickS");
    if (!event().canOpenChest(chest)) return open(make<NotEnoughKeysDialog>());
    _isResponsive = false;
    for (const char* sound : {"FlorimEggOpenS", "Chest_openingS"}) app().snd().playSound(sound, 0, VOLUME);
    _prizes->showBoosters();
    event().openChest(chest); // by which all are shown anew
    // Must follow openChest(), which replaces the icons: opened earlier, the lid would move on an
    // icon about to be released.
    _chests[chest]->open();
    addDelayedCall(UNTIL_PRIZES, [this, chest] {
        const Rewards& prizes = OneChestData::of(chest).prizes;
        auto gifts = GiftBoosterData::of(prizes, GiftBoosterData::boosterIconPos(int(prizes.size())));
        for (GiftBoosterData& gift : gifts)
            gift.openBoosterPos = _panel->matrix() * ((PRIZES + gift.startPos) * DeviceAdapt::multiply());
        _prizes->onSelectedPanel();
        _prizes->startBoostersAnimation(std::move(gifts));
    });
}

void MainDialogChestEvent::onPrizesLanded() {
    _isResponsive = true;
}

// Not while a chest opens.
void MainDialogChestEvent::onClose() {
    // The exchange lets one call through and turns the following ones away; from then on levels
    // and chests don't answer either.
    if (std::exchange(_isResponsive, false)) Dialog::onClose();
}

void MainDialogChestEvent::startDestroy() {
    // Asked before the base is called, so that a repeated call doesn't hide the boosters again.
    if (!isClosing()) _prizes->hideBoosters();
    BaseChestEventDialog::startDestroy();
}

void MainDialogChestEvent::onDestroy() {
    // What is owned here goes before the base's own teardown, the prizes first, as they were made
    // upon the content and the panel.
    _prizes.reset();
    _mainEventTimer.reset();
    _untilNext.reset();
    _levels.clear();
    _chests.clear();
    BaseChestEventDialog::onDestroy();
}
