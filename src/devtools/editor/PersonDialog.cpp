/*
 * Lets a maker choose a name from the server's settings and stores it in the app data. The check
 * boxes work as a group in which a touch moves the tick, and _selected and _name change together.
 * Saving leads on to the level list or to _reopen; with nothing chosen it only shows an error that
 * fades.
 */
#include "devtools/editor/PersonDialog.hpp"

#include "app/Application.hpp"
#include "devtools/editor/LevelWorkshop.hpp"
#include "play/LevelScreen.hpp"
#include "player/AppData.hpp"
#include "screens/BackKey.hpp"
#include "screens/ScreenManager.hpp"
#include "ui/CheckBox.hpp"

void PersonDialog::onMake() {
    constexpr double FIRST = 204, GAP = 112, LEFT = 100; // design units
    Dialog::onMake();
    const auto save = Action<>::of<&PersonDialog::onSave>(this);
    setSize(880, 1350);
    createBlackBack();
    createDialog(false);
    addText("you have to register", {440, 96}, {.size = 56});
    double y = FIRST;
    for (const std::string& person : LevelWorkshop::instance().server().settings().persons) {
        const auto box = addPart(make<CheckBoxElement>(person), {LEFT, y});
        box->alignPivot("left", "top");
        box->checkBox().setName(person);
        box->checkBox().onValueChanged.addListener(this, [this, box = box.get(), person] {
            if (_selected) _selected->checkBox().setSelected(false);
            _selected = box;
            _name = person;
            box->checkBox().setSelected(true); // also when it was before
        });
        y += GAP;
    }
    addButton("save", {600, 1160},
              make<TexturedButton>(std::nullopt, "save", ButtonStyle{.width = 300, .isCentered = true}, save));
    present(save);
}

void PersonDialog::onSave() {
    if (!_selected) return showError();
    app().data().personName = _name;
    app().data().write();
    const Screen* screen = app().screens().currentScreen();
    // A LevelScreen goes to _reopen even if again() has an answer for it.
    const bool isTool = LevelWorkshop::again(*screen) && !dynamic_cast<const LevelScreen*>(screen);
    isTool ? LevelWorkshop::instance().showLevels() : _reopen();
}

void PersonDialog::showError() {
    // Removing before adding leaves one action for this dialog, whichever way led here. It comes
    // before the check of _error, so the key is renewed while an older text still fades.
    app().get<BackKey>().removeBackButtonCurrentAction(this); // the key uses it up, the button doesn't
    app().get<BackKey>().addBackButtonCurrentAction(Action<>::of<&PersonDialog::onSave>(this));
    if (_error) return;
    _error = addText("invalid data", {260, 1140}, {.size = 40, .color = 0xff0000});
    clock().tween(_error.get(), 0.4).delay(0.5).fadeTo(0).onComplete(this, [this] {
        // _error is emptied before the text goes, so that the next failed save can show a new one.
        std::exchange(_error, nullptr)->destroy();
    });
}
