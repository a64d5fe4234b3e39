#pragma once

// Moves, scales, turns and re-pivots one display object by keyboard while the game runs. Which one is said by a developer's
// own code:
//
//     LayoutHelper::objectToOperate = button.get();

#include "base/Object.hpp"

class DisplayObject;
struct Key;

class LayoutHelper : public Object {
public:
    static inline Link<DisplayObject> objectToOperate;
    static void simulateKey(int key); // as if it were pressed; its code is one of Key's

private:
    enum State { STATE_MOVE = 1, STATE_SCALE, STATE_ROTATE };

    void onMake() override; // throws when there is one already
    void onDestroy() override;
    void onKey(int key);
    void setSteps(int preset);
    void act(DisplayObject& object, int key) const;

    static inline LayoutHelper* instance = nullptr;
    State _state = STATE_MOVE;
    double objectStepSize = 10; // design units
    double objectScaleStepSize = 1.05;
    double objectRotationStepSize = 15; // degrees
};
