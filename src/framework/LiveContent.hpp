#pragma once

// The endless breathing of buttons, icons and counters: between 0.97 and 1.03 of the object's own scale.

#include "platform/display/DisplayObject.hpp"
#include "platform/time/Clock.hpp"

class LiveContent : public Object, public Animatable {
public:
    // Starts at once, on the global clock, at its largest; the smooth one is slower and eased.
    explicit LiveContent(DisplayObject* object, bool isSmooth = false);

    void advanceTime(double seconds) override;

private:
    void onMake() override { _clock->add(this); }
    void onDestroy() override; // and with it every change over time of the object on the global clock
    void show(double scale);

    Link<DisplayObject> _object;
    Link<Clock> _clock;
    double _scaleX, _scaleY;
    bool _isSmooth;
    int _step = 0;
};
