// The timed events, brought to any moment of theirs.

#include "devtools/CheatDialogs.hpp"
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
    add("Safe Event", TXT_BROWN, openDialog<CheatsSafeDialog>);
    add("Build Event", TXT_VIOLET, openDialog<BuildEventCheatDialog>);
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
