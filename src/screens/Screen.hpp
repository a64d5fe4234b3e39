#pragma once

// One screen of the game: its content, the dialogs that are open on it, and those that wait for their turn.
// Whoever changes to a screen only constructs it; it builds itself in add(), when its assets are in.

#include "framework/SpecialResourceManager.hpp"
#include "framework/View.hpp"

class Dialog;
class Gate;

// By its name a screen gets its assets.
namespace ScreenNames {
constexpr const char* LEVELS = "levels";
constexpr const char* LEVEL_EDITOR = "levelEditor";
constexpr const char* LEVEL_PACK = "levelPack";
constexpr const char* LEVEL_SCREEN = "levelScreen";
constexpr const char* MAIN_MENU = "mainMenu";
constexpr const char* STORY_SCREEN = "story";
constexpr const char* BUILD_EVENT = "buildEventScreen";
} // namespace ScreenNames

class Screen : public View {
public:
    explicit Screen(std::string name) : _name(std::move(name)) {}

    const std::string& name() const { return _name; }
    virtual void add(); // once; a subclass calls the base first, then builds
    void step() override;

    // On the dialog layer, or above everything when its isSuperDialog() says so. It ends when it has closed, or with the
    // screen.
    virtual Dialog* addDialog(Owned<Dialog> dialog);
    Dialog* addSuperDialog(Owned<Dialog> dialog); // above everything
    virtual void onRemoveDialog(Dialog* dialog);  // it has closed

    const std::vector<Owned<Dialog>>& dialogs() const { return _dialogs; } // in the order in which they were added
    bool isHaveActiveDialogs() const { return !_dialogs.empty(); }
    template <class D> D* getDialogByClass() const { // the first one of that class, or null
        for (auto& dialog : _dialogs)
            if (auto* found = dynamic_cast<D*>(dialog.get())) return found;
        return nullptr;
    }
    template <class D> bool isHaveDialogByClass() const { return getDialogByClass<D>(); }
    template <class D> bool removeDialogByClass() { // at once, without its closing movement
        D* dialog = getDialogByClass<D>();
        if (dialog) onRemoveDialog(dialog);
        return dialog;
    }

    // Dialogs one after the other, each when no other is open. A function answers whether it opened one; the same one
    // waits only once.
    void addDialogQueue(Action<bool> show);
    void startShowDialogsFromQueue();
    void clearDialogsQueue() { _dialogsQueue.clear(); }
    void setRemoveInProgress(); // a change away has begun: nothing more is queued

    // Asked when no dialog has an answer to the back key. A level pauses; elsewhere the player may leave the game.
    virtual bool isBackKeyIgnored() const { return false; }
    virtual void onBackKey();
    virtual void onReturn() {}                          // from the background
    virtual void updateButtonsPos() {}                  // the banner has come or gone
    virtual void onResize();                            // the stage has another height
    virtual int leftMoves() const { return -1; }        // of a running level, for error reports
    virtual double topPanelHeight() const { return 0; } // design units; notices slide in below it

    // What is loaded for it alone. It goes with the screen.
    virtual std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const { return {}; }
    virtual Owned<Gate> makeGate() const; // behind which that happens

protected:
    virtual void createBackGround();                                    // the left half, and the same mirrored
    void addToBackGround(const Ref<DisplayObject>& part, double width); // as high as the stage
    static ResourceLoadLibrary createResourceForBack();
    void onDestroy() override;

private:
    Dialog* place(Owned<Dialog> dialog, Container& layer);

    std::string _name;
    std::vector<Ref<DisplayObject>> _backParts;
    std::vector<Owned<Dialog>> _dialogs;
    std::vector<Action<bool>> _dialogsQueue;
    bool _removeInProgress = false;
    bool _isAdded = false;
};
