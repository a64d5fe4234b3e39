#pragma once

// The player's diamonds. It follows the bank; with a button, it opens the shop.

#include "framework/View.hpp"
#include "platform/display/TextField.hpp"

class Image;
class TouchButton;

class DiamondCounter : public View {
public:
    DiamondCounter(Point pos, bool withButton) : _pos(pos), _withButton(withButton) {} // stage units

    static Point topPlace(); // of counters at the top of the screen
    void slideIn();          // above all dialogs, from beyond the top of the screen …
    void slideOut();         // … and back
    void openShop();         // and stands at the top until it closes

    EventSender<DiamondCounter, bool> shopEvent{this}; // it has opened the shop (true), or that has closed
    static void showPlusButtons(bool isShown);         // of all counters

    // For diamonds that fly to the newest counter: where they land, in pixels of the screen, and how many have.
    static std::optional<Point> landingPlace(); // none: there is no counter
    static void showLanded(int count);

private:
    void onMake() override;
    void onDestroy() override;
    void onTouched();
    void show(int count);
    void write(int count);
    void setPlusShown(bool isShown);
    void slideTo(Point place, Easing easing);

    static inline std::vector<DiamondCounter*> _shown;

    Point _pos;
    bool _withButton;
    int _count = 0; // as shown
    Ref<Image> _diamondIcon;
    Ref<TextField> _diamondsCountText;
    Ref<TouchButton> _backButton, _plusButton;
};
