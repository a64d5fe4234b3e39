#pragma once

// What lies over the map and doesn't glide: the counters of stars and diamonds, the way to friends, icons of what is
// offered just now, and buttons.

#include "framework/View.hpp"

class CrossPromoIcon;
class DiamondCounter;
class LevelUpMapButton;
struct IAPData;
class TouchButton;

class LevelPackUIElementsContainer : public View {
public:
    void updateIcons();              // what they offer may have come or gone
    void updateButtonsPositions();   // the banner has come or gone
    void setDiamondsCounterAtBack(); // below the dialogs …
    void setDiamondsCounterAtTop();  // … and above them, as always
    void setStarsShown(bool areShown);

private:
    void onMake() override;
    void onDestroy() override;
    void createStarsCounter(double y);
    void createButtons();
    void createFriendsElements();
    void createReviewButton(); // for the store
    void showSync();
    void onSettings();
    void updateIconsLater();
    void addSale(const std::optional<IAPData>& sale);
    using Icons = std::vector<Owned<View>>;
    void addIcon(Owned<View> icon, double width); // the next one at the right
    void addLeftIcon(Owned<View> icon);
    void place(Icons& column, Owned<View> icon, double x);
    void addGarden();
    void updateChestEvent();
    void updateLevelUpButton();

    Ref<Container> _stars;
    Owned<DiamondCounter> _diamondCounter;
    Ref<TouchButton> _settingsButton, _friendsButton;
    Ref<DisplayObject> _sync; // turns while friends are looked up
    Owned<CrossPromoIcon> _promoIcon;
    Icons _icons, _leftIcons; // along the right edge, and along the left one
    bool _hasChestEvent = false;
    Owned<LevelUpMapButton> _levelUpButton;
};
