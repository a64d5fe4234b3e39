#pragma once

// The board in the editor: what the fingers do to the level being edited, and the small buttons on its pieces.

#include "devtools/editor/EditorTool.hpp"
#include "framework/View.hpp"

class StillBoard;
class TextButton;
struct Touch;

class EditorLocation : public View {
public:
    explicit EditorLocation(Container& layer) : _layer(layer) {}
    ~EditorLocation() override;

    void setTool(std::optional<EditorTool> tool);
    void redraw(); // the level has changed elsewhere
    void fitStage();
    void step() override;
    Point centreOnStage(Cell cell) const; // stage units

private:
    void onMake() override;
    void onDestroy() override;
    void draw();
    void onTouch(const Touch& touch);
    void enter(Cell cell);
    bool turn(Cell cell); // with Alt; false when nothing there can be turned
    void onGift(Cell cell);
    void select(Cell cell, bool isGift);
    void unselect();
    void addButton(const char* caption, Point pos, std::function<void()> change); // from the piece; design units
    void createCheckBoxes();

    Container& _layer;
    Owned<StillBoard> _board;
    Ref<DisplayObject> _touchArea;
    Ref<Container> _checkBoxes; // of propagators
    Ref<Container> _pieceButtons;
    std::vector<Ref<TextButton>> _buttons; // in it: they change the selected piece
    std::optional<EditorTool> _tool;
    std::optional<Cell> _selected;
    Cell _entered;
    int _finger = -1;
    bool _isPressedAlt = false;
};
