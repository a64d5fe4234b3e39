/*
 * Declares the screen that owns the board's view and the tool panel; location() needs both add to
 * have run and onDestroy not yet, as it dereferences the pointer.
 */
#pragma once

// Where the makers draw a level.

#include "screens/Screen.hpp"

class BigPanelPC;
class EditorLocation;

class EditorScreen : public Screen {
public:
    EditorScreen();
    ~EditorScreen() override;

    void add() override;
    void step() override;
    void onResize() override;
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;

    const EditorLocation& location() const { return *_location; }

private:
    void onDestroy() override;

    Owned<EditorLocation> _location;
    Owned<BigPanelPC> _bigPanel;
};
