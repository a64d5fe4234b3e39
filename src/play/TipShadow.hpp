#pragma once

// Darkens the screen around the cells or the booster that a tip speaks of, and takes the touches that fall on the dark.

#include "framework/View.hpp"

class BonusIcon;
class GameLocation;
struct TipData;

class TipShadow : public View {
public:
    // The icon of the booster to be taken, or null: it's lifted above the dark, and put back at the end.
    TipShadow(GameLocation& level, const TipData& tip, BonusIcon* icon);

    void show(); // fades in; until then it's there but not seen

private:
    void onMake() override;
    void onDestroy() override;
    void darken(double left, double top, double right, double bottom); // stage units

    GameLocation& _level;
    const TipData& _tip;
    Link<BonusIcon> _icon;
    Link<Container> _iconParent;
    Point _iconPlace; // there
};
