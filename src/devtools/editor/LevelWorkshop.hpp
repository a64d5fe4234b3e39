#pragma once

// What the level tools keep while the program runs: the level being edited, whatever screen is shown, and the stored levels
// that the browser has loaded last.

#include "devtools/editor/DataBaseManager.hpp"
#include "devtools/editor/EditingLevelData.hpp"

class Dialog;
class Screen;

class LevelWorkshop : public Object {
public:
    LevelWorkshop();
    static LevelWorkshop& instance();

    EditingLevelData& drawing() { return _drawing; } // the level being edited; at first a new one
    const LevelData* findListed(int num) const; // the first of the list when none has that number; null without a list

    // Each shows another screen, without the gate.
    void createNew();
    void edit(); // the level being edited
    void edit(const LevelData& listed);
    void showLevels();
    // To try it out; nobody could play what has no cells, no moves or too few colours, and is told so.
    void play() { play(Action<>::of<&LevelWorkshop::backToEditor>(this)); }
    void play(const LevelData& listed);

    void save();
    void onRemoved(int levelID); // from the server: if it is being edited, it is a new one again

    static Owned<Screen> again(const Screen& screen); // another like it, when it is one of the level tools

    DataBaseManager& server() { return *_server; }
    std::vector<LevelData> levelsData; // the page of the list that was loaded last
    int startLevelNumFromLevels = 1;   // on the page chosen last
    int editorMoveCount = 25;          // with which the next new level begins

private:
    void onMake() override;
    void onDestroy() override;
    void open(EditingLevelData drawing, int levelID);
    void open(const LevelData& listed);
    void play(Action<> wayBack);
    void backToEditor() { edit(); }

    EditingLevelData _drawing;
    int _levelID = -1;  // of the stored level that is edited; -1: a new one
    int _openedNum = 0; // counts those opened: a reply from the server belongs to the one that was sent
    bool _isSaving = false;
    Link<Dialog> _savedNotice;
    Owned<DataBaseManager> _server;
};
