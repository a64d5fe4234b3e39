#pragma once

// The map: the player picks a level, sees the way ahead, and walks it after each win.

#include "screens/LevelPackInitVO.hpp"
#include "screens/Screen.hpp"

class LevelPackDialogPriorityResolver;
class LevelPackUIElementsContainer;
class LevelUpMapElement;
class ScrollElement;

class LevelPack : public Screen {
public:
    explicit LevelPack(const LevelPackInitVO& arrival) : Screen(ScreenNames::LEVEL_PACK), _arrival(arrival) {}

    void add() override;
    void onResize() override { rebuild(); }
    Dialog* addDialog(Owned<Dialog> dialog) override; // the map stops gliding
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;
    void onRemoveDialog(Dialog* dialog) override;
    void onReturn() override;
    void updateButtonsPos() override;
    void updateIcons();              // what they show has changed
    void setDiamondsCounterAtBack(); // below a dialog that must be answered first …
    void setDiamondsCounterAtTop();  // … and above it again
    void addDialogAndShowInQueue(std::function<Owned<Dialog>()> makeDialog); // it is made when its turn comes
    bool isAtRest() const;                                                   // nothing glides, walks, opens or closes

private:
    void onDestroy() override;
    void createBackGround() override;
    void createLayers();
    void clearLayers();
    void center();
    void rebuild();
    void onEndMove();
    void makeRoomForKeys();
    bool hideReached();
    void onLevelUp();

    LevelPackInitVO _arrival;
    bool _isGreeting = false; // the player sees the map, and the way to the next level
    Owned<ScrollElement> _scrollElement;
    Owned<LevelUpMapElement> _levelUp; // its chest, or its key
    Owned<LevelPackUIElementsContainer> _uiElements;
    Owned<LevelPackDialogPriorityResolver> _greetings;
};
