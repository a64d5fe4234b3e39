#pragma once

// The two buttons that switch effects and music off and on, in the pause and the settings. A silent one wears a mark.

#include "framework/View.hpp"

class TouchButton;

class SoundsIndicators : public View {
public:
    // Around these points of the parent, in design units.
    SoundsIndicators(Container& parent, Point soundPoint, Point musicPoint, double scale = 1)
        : _parent(parent), _soundPoint(soundPoint), _musicPoint(musicPoint), _scale(scale) {}

private:
    void onMake() override;
    Ref<DisplayObject> addButton(const char* icon, Point place, Action<> action);
    void onSound();
    void onMusic();
    void showMarks();

    Container& _parent;
    Point _soundPoint, _musicPoint;
    double _scale;
    Ref<DisplayObject> _soundOff, _musicOff;
};
