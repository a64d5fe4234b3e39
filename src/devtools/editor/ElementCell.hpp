#pragma once

// One colour on the sheet of goals: how many tiles of it are asked for, and whether it is in play at all. It changes the
// level itself.

#include "platform/display/Container.hpp"

class Image;
class Stepper;
struct LevelData;

class ElementCell : public Container {
public:
    ElementCell(int colorNum, LevelData& level);

    void step();
    EventSender<ElementCell> changeCountEvent{this};

private:
    void setCount(int count);
    void onCheck();
    void showAvailability();
    bool isAvailable() const;

    const int _colorNum;
    LevelData& _level;
    Ref<Stepper> _count;
    Ref<Image> _tile, _check;
};
