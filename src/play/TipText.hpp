#pragma once

// What a tip says: the rabbit with its bubble, and the hand that shows the move.

#include "framework/View.hpp"

class BonusIcon;
class GameLocation;
class Movie;
struct TipData;

class TipText : public View {
public:
    static constexpr double SLIDE = 0.5; // seconds

    TipText(GameLocation& level, const TipData& tip, BonusIcon* icon) : _level(level), _tip(tip), _icon(icon) {}

    void show();       // slides in, and the hand begins
    void beginAgain(); // the hand

private:
    void onMake() override;
    void createBubble();
    void createRabbit();
    void createHand();
    void swipe(Point from, Point to); // again and again
    double bubbleTop() const;

    GameLocation& _level;
    const TipData& _tip;
    Link<BonusIcon> _icon; // of the booster to be taken
    Ref<Container> _bubble, _rabbit;
    Ref<Movie> _hand;
};
