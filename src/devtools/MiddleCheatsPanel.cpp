#include "devtools/CheatPanels.hpp"

void MiddleCheatsPanel::onMake() {
    CheatView::onMake();
    iteratorX = 1;
    createNewButton("restart", TXT_BROWN, [this] { updateScreen(); });
}
