#pragma once

// A stored level in the browser: its board in small, who made it and how often it was won. Chosen, it shows what can be done
// with it.

#include "platform/display/Container.hpp"
#include "rules/levels/LevelData.hpp"

class StillBoard;

class LevelPreview : public Container {
public:
    LevelPreview(LevelData level, Point pos); // design units
    ~LevelPreview() override;

    const LevelData levelData;
    void createEditButtons();
    void destroyEditButtons() { _editButtons->destroyChildren(); }

    EventSender<LevelPreview> selectEvent{this};
    EventSender<LevelPreview> playEvent{this};
    EventSender<LevelPreview> editEvent{this};
    EventSender<LevelPreview> removeEvent{this};

private:
    void onMake() override;
    void onDestroy() override;

    Owned<StillBoard> _board;
    Ref<Container> _editButtons;
};
