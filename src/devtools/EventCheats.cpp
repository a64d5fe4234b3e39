// The timed events, brought to any moment of theirs.

#include "cloud/Parse.hpp"
#include "devtools/CheatDialogs.hpp"
#include "events/ChestEventData.hpp"
#include "events/ChestEventManager.hpp"
#include "events/SavedEvents.hpp"
#include "events/SpecialEventsManager.hpp"
#include "eventui/ChestEventInfoDialogs.hpp"
#include "eventui/LevelUpDialogs.hpp"
#include "eventui/MainDialogChestEvent.hpp"
#include "eventui/WelcomeDialogChestEvent.hpp"
#include "map/LevelPack.hpp"
#include "player/AppData.hpp"

void CheatDialogAllEvents::onMake() {
    CheatsDialog::onMake();
    const auto add = [this](const char* caption, CheatColor color, void (*open)()) {
        createNewButton(caption, color, [this, open] {
            open();
            startDestroy();
        });
    };
    add("Chest Event", TXT_VIOLET, openDialog<CheatDialogChestEvent>);
    add("Safe Event", TXT_BROWN, openDialog<CheatsSafeDialog>);
    add("Build Event", TXT_VIOLET, openDialog<BuildEventCheatDialog>);
    present({});
}

void CheatDialogChestEvent::addChange(const std::string& caption, std::function<void()> change) {
    createNewButton(caption, TXT_BLACK, [change] {
        change();
        app().data().write();
        app().get<SpecialEventsManager>().ChestEvent().EventDataChanged.dispatch();
    });
}

template <class D, class... A> void CheatDialogChestEvent::addDialog(const char* caption, A... arguments) {
    createNewButton(caption, TXT_BLACK, [this, arguments...] {
        openDialog<D>(arguments...);
        startDestroy();
    });
}

void CheatDialogChestEvent::onMake() {
    CheatsDialog::onMake();
    ChestEventManager& event = app().get<SpecialEventsManager>().ChestEvent();
    ChestEventSavableData& saved = app().data().chestEventData;
    createNewButton("+1 gold key", TXT_BLACK, [&event] { event.setKeysCount(event.KeysCount() + 1); });
    createNewButton("rem keys", TXT_BLACK, [&event] { event.setKeysCount(0); });
    addSeparator();
    for (size_t slot = 0; slot < saved.levelsData.size(); ++slot)
        addChange("comp lvl" + std::to_string(slot + 1), [&saved, slot] {
            saved.levelsData[slot].isCompleted = true;
            saved.levelsData[slot].lastPlayTime = TimeUtils::toIso(TimeUtils::now());
        });
    addNewColumn();
    addChange("clear levels", [&saved] { saved.levelsData = ChestEventSavableData().levelsData; });
    addChange("clear chests", [&saved] { saved.chestsData = ChestEventSavableData().chestsData; });
    addSeparator();
    createNewButton("update Event Conf", TXT_BLACK, Parse::RequestConfig);
    addNewColumn();
    createNewButton("EventDialog", TXT_BLACK, [this, &event] {
        if (!event.IsEventReady()) return;
        openDialog<MainDialogChestEvent>();
        startDestroy();
    });
    addDialog<WelcomeDialogChestEvent>("WelcomeDialog");
    addDialog<NotEnoughKeysDialog>("Not enougth keys ");
    addDialog<ChestEventLevelNotAvailableDialog>("Level not available", 0);
    addDialog<ChestEventLevelCompleteDialog>("Level Compl");
    addDialog<ChestEventLevelFailedDialog>("Level Failed");
    addDialog<ChestEventPauseExitDialog>("Pause Exit", Action<>());
    addDialog<ChestEventPreDefeatExitDialog>("PreDefeat Exit", adaptSize(500), Action<>());
    addNote(!event.IsEventReady()  ? "No Have EVENT :("
            : event.IsEventValid() ? "event READY !"
                                   : "Event not NOT Available yet");
    present({});
}

void CheatsSafeDialog::onMake() {
    CheatsDialog::onMake();
    const auto fill = [](int diamonds) {
        app().data().setDiamondsInSafe(diamonds);
        if (auto* map = dynamic_cast<LevelPack*>(app().screens().currentScreen())) map->updateIcons();
    };
    createNewButton("+30 Diamonds", TXT_BLACK, [fill] { fill(app().data().diamondsInSafe() + 30); });
    createNewButton("Clear Diamonds", TXT_BLACK, [this, fill] {
        fill(0);
        startDestroy();
    });
    present({});
}

// The next one comes as this one leaves; on the map only, whose art they take.
template <class D> void LevelUpCheatDialog::addDialog(const char* caption) {
    constexpr double DELAY = 0.49; // seconds; soon after that this one has gone, and its calls with it
    createSimpleCheatButton(caption, [this] {
        startDestroy();
        if (app().screens().currentScreen()->name() == ScreenNames::LEVEL_PACK) addDelayedCall(DELAY, openDialog<D>);
    });
}

void LevelUpCheatDialog::onMake() {
    SpecialCheatDialog::onMake();
    addDialog<LevelUpWelcomeDialog>("Welcome Dialog");
    addDialog<LevelUpFindKeyDialog>("Find Key Dialog");
    addDialog<LevelUpKeyGoneDialog>("Key Gone Dialog");
    addDialog<LevelUpChestOpenDialog>("Open Dialog");
    createSimpleCheatButton("MaxDone - 10", [this] {
        AppData& data = app().data();
        data.maxDoneLevel = AppData::LEVEL_COUNT - 10;
        std::fill_n(data.stars.begin(), data.maxDoneLevel, 3);
        data.write();
        startDestroy();
    });
    const auto moveChest = [](int levels) {
        return [levels] {
            int& begin = app().data().levelUp.data.levelStartNum;
            if (begin == LevelUpData().levelStartNum) return; // no round has begun
            begin += levels;
            app().data().write();
        };
    };
    createSimpleCheatButton("ChestLevel-", moveChest(-1));
    createSimpleCheatButton("ChestLevel+", moveChest(1));
    present({});
}
