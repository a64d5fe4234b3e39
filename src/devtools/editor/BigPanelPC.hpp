#pragma once

// The two bars of the editor: above the level's settings and the commands, below the tools, which slide sideways, since
// the bar is wider than the screen.

#include "devtools/editor/EditorTool.hpp"
#include "framework/View.hpp"

class EditorLocation;
class PartCell;
class Stepper;
class TaskDialog;
class TouchButton;

class BigPanelPC : public View {
public:
    BigPanelPC(Container& layer, EditorLocation& location) : _layer(layer), _location(location) {}
    ~BigPanelPC() override;

    void step() override;
    void fitStage();

private:
    void onMake() override;
    void onDestroy() override;
    void createTopPanel();
    void createSizeButtons();
    void createButtons();
    void createBottomPanel();
    void createTools(const char* title, EditorTool::Panel panel, Point pos, int first, int last);
    Ref<Stepper> addStepper(const char* label, Point pos, int value, int least, int most, std::function<void(int)> set);
    void onCell(PartCell& cell);
    void onArrowTouch();

    Container& _layer;
    EditorLocation& _location;
    Ref<Container> _bottomPanel;
    Ref<TouchButton> _arrow;
    std::vector<Ref<Stepper>> _steppers; // those that go on while they are held
    Owned<TaskDialog> _taskDialog;
    PartCell* _selectedPartCell = nullptr; // one at most, in all panels
    std::optional<EditorTool>
        _activeTool; // stays when its cell is no longer chosen; a fixed colour only comes before it
    bool _inLeftCorner = true;
};
