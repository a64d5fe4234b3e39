#include "devtools/CheatPanels.hpp"
#include "screens/Ways.hpp"

void LeftCheatsPanel::onMake() {
    CheatView::onMake();
    iteratorY = 1; // the corner that opens the menu stays free
    createNewButton("main menu", TXT_BROWN, [this] {
        hideCheats();
        Ways::toMenu();
    });
}
