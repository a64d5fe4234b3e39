#pragma once

// The garden itself: its objects in their places, counted from the middle of the screen, what flies over them, and the
// feast when one of them has been built.

#include "events/BuildEventUpgradeObjectsConfig.hpp"
#include "framework/View.hpp"

class BuildEventManager;
class BuildEventUpgradeElement;
class BuildPopUp;
class Movie;

class BuildEventUpgradeLocation : public View {
public:
    void update();                                                  // all buttons and countdowns
    BuildEventUpgradeElement* getBuildUpgradeElement(int id) const; // null when there is none

    // What has been built meanwhile is shown one after the other, in the order of the table.
    bool hasNews() const;
    bool isChanging() const;
    void animateNext();

    // For the objects
    Container& buttons() const { return *_layerBuyButtons; } // above all of them
    void createInfoPopUp(const char* textId, Point place);   // takes the place of another one
    void playFireworks();
    EventSender<BuildEventUpgradeLocation> notEnoughDiamondsEvent{this};

private:
    void onMake() override;
    void onDestroy() override;
    void startButterfly(int direction);

    Link<BuildEventManager> _rules; // null when the game ends on this screen
    Ref<Container> _layerUpgrades, _layerAbove, _layerBuyButtons;
    std::vector<Owned<BuildEventUpgradeElement>> _upgradeObjects;
    Owned<BuildPopUp> _popUp;
    Link<Movie> _fireworks;
};
