#include "devtools/CheatView.hpp"

#include "devtools/Cheats.hpp"

void CheatView::hideCheats() {
    _cheats.hide();
}

void CheatView::updateScreen() {
    _cheats.updateScreen();
    _cheats.hide();
}
