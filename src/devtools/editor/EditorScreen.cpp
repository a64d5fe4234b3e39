/*
 * Joins the board and the tool panel on one screen and passes steps and changes of size on to
 * both. The panel is given the board's view, so the board is made before the panel and let go
 * after it.
 */
#include "devtools/editor/EditorScreen.hpp"

#include "devtools/editor/BigPanelPC.hpp"
#include "devtools/editor/EditorArt.hpp"
#include "devtools/editor/EditorLocation.hpp"

EditorScreen::EditorScreen() : Screen(ScreenNames::LEVEL_EDITOR) {}
EditorScreen::~EditorScreen() = default;

std::vector<ResourceLoadLibrary> EditorScreen::getResourcesLibraryForDownload() const {
    return {createResourceForBack(), createResourceForEditor()};
}

void EditorScreen::add() {
    Screen::add();
    createBackGround();
    _location = make<EditorLocation>(*content());
    _bigPanel = make<BigPanelPC>(*content(), *_location);
}

void EditorScreen::step() {
    _location->step();
    _bigPanel->step();
    Screen::step();
}

void EditorScreen::onResize() {
    Screen::onResize();
    _location->fitStage();
    _bigPanel->fitStage();
}

void EditorScreen::onDestroy() {
    _bigPanel.reset();
    _location.reset();
    Screen::onDestroy();
}
