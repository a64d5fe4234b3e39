#pragma once

// The sheet with a level's goals: the colours in play and how many of each are asked for, the stars, and the drop-downs
// that come during play. It slides in from above.

#include "framework/View.hpp"

class ElementCell;
class Stepper;
class TextField;
class TouchButton;
struct LevelData;

class TaskDialog : public View {
public:
    explicit TaskDialog(Container& layer) : _layer(layer) {}

    void show();
    void hide();
    bool isShown() const { return _isShown; }
    void step() override;
    void updateCounts(); // the level has changed elsewhere
    void fitStage();

private:
    void onMake() override;
    void createElementCells();
    void createPercentCells();
    void createDropDownCells();
    void slide();
    double top() const; // where it stands, stage units

    Container& _layer;
    Ref<TouchButton> _back;
    std::vector<Ref<ElementCell>> _elementCells;
    struct PercentCell {
        Ref<Stepper> percent;
        Ref<TextField> count;
    };
    std::vector<PercentCell> _percentCells;
    std::vector<Ref<Stepper>> _dropDownCells;
    bool _isShown = false;
};
