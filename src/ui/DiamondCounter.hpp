#pragma once

// The player's diamonds at the top of the screen. It follows the bank; with a button, it asks its owner for the shop.

#include "framework/View.hpp"
#include "platform/display/TextField.hpp"

class Image;
class TouchButton;

class DiamondCounter : public View {
public:
    DiamondCounter(Point pos, bool withButton) : _pos(pos), _withButton(withButton) {} // stage units

    static void showPlusButtons(bool isShown); // of all counters
    EventSender<DiamondCounter> showDiamondDialogEvent{this};

private:
    void onMake() override;
    void onDestroy() override;
    void onDiamondsChanged();
    void onTouched();
    void setPlusShown(bool isShown);

    static inline std::vector<DiamondCounter*> _shown;

    Point _pos;
    bool _withButton;
    Ref<Image> _diamondIcon;
    Ref<TextField> _diamondsCountText;
    Ref<TouchButton> _backButton, _plusButton;
};
