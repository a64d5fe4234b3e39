#pragma once

// A column of the makers' overlay. Each panel lists its buttons in onMake(), from top to bottom:
//
//     void LeftCheatsPanel::onMake() {
//         CheatView::onMake();
//         createNewButton("main menu", TXT_BROWN, [this] {
//             hideCheats();
//             Ways::toMenu();
//         });
//         addSeparator();
//     }

#include "devtools/CheatButtons.hpp"
#include "framework/View.hpp"

class Cheats;

class CheatView : public View, protected CheatButtons {
public:
    CheatView(Cheats& cheats, Container& target)
        : CheatButtons({.first = {20, 20}, .pitch = {520, 110}, .scale = 0.75}), _cheats(cheats), _target(target) {}

protected:
    void onMake() override { createContent(&_target); }

    void hideCheats();   // closes the whole menu, with this panel
    void updateScreen(); // builds the current screen anew and closes the menu
    Cheats& cheats() { return _cheats; }

private:
    Object* buttonsOwner() override { return this; }
    Container& buttonsPlace() override { return *content(); }

    Cheats& _cheats;
    Container& _target;
};
