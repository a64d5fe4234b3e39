#pragma once

// One choice of the tool panels: a framed picture of what it puts on the board.

#include "devtools/editor/EditorTool.hpp"
#include "ui/TouchButton.hpp"

class StillBoard;

class PartCell : public TouchButton {
public:
    PartCell(EditorTool tool, Point pos, std::function<void(PartCell&)> onTouched); // design units
    ~PartCell() override;

    const EditorTool tool;
    void setSelected(bool isSelected);

private:
    void onMake() override;
    void onDestroy() override;
    void createPicture();

    Owned<StillBoard> _picture;
    Ref<Image> _selector;
};
