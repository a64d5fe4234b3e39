#pragma once

// The three columns of the makers' overlay.

#include "devtools/CheatView.hpp"

// Where to go, and what else can be opened.
class LeftCheatsPanel : public CheatView {
public:
    using CheatView::CheatView;

private:
    void onMake() override;
};

// The running level, and the player's progress.
class MiddleCheatsPanel : public CheatView {
public:
    using CheatView::CheatView;

private:
    void onMake() override;
};
