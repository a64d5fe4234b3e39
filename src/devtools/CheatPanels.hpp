#pragma once

// The three columns of the makers' overlay.

#include "devtools/CheatView.hpp"
#include "rules/Board.hpp"

// Where to go, and what else can be opened.
class LeftCheatsPanel : public CheatView {
public:
    using CheatView::CheatView;

private:
    void onMake() override;
    template <class D> void addDialog(const char* caption, CheatColor color);
    void switchAds();
};

// The running level, and the player's progress.
class MiddleCheatsPanel : public CheatView {
public:
    using CheatView::CheatView;

private:
    void onMake() override;
    void onWinLevel(Board::Cheat how); // on the map it opens the next level
    void onLooseLevel();               // on the map the last one is taken back
    void openNext(int count);
    void openLevels(int first, int last); // the last one is the highest from then on
};

// Shops, questions and news with sample contents.
class RightCheatsPanel : public CheatView {
public:
    using CheatView::CheatView;

private:
    void onMake() override;
    void clearData();

    int _starterPackCounter = 1;
};
