#pragma once

// The points of the level; the number swells with each change.

#include "framework/View.hpp"

class TextField;

class ScorePanel : public View {
public:
    explicit ScorePanel(Container& parent) : _parent(parent) {}
    void update(int score);

private:
    void onMake() override;
    Container& _parent;
    Ref<TextField> _score;
};
