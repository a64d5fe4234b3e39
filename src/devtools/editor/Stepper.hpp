#pragma once

// A number with a button for less and one for more.

#include "devtools/editor/TextButton.hpp"

class TextField;

class Stepper : public Container {
public:
    // Design units: the buttons by their upper left corner, the number by its middle.
    struct Places {
        Point minus, value, plus;
    };
    static constexpr double BUTTON = 76;                               // their size
    static constexpr Places UPRIGHT{{0, 168}, {38, 142}, {0, 40}};     // with room for a label above
    static constexpr Places FLAT{{0, 0}, {BUTTON + 60, 38}, {196, 0}}; // the label stands before it

    struct Range {
        int least = 0;
        int most = 9999;
        int step = 1;
    };
    // Its buttons are called by the name, with a minus or a plus behind it.
    Stepper(const std::string& name, const Places& places, int value, Range range,
            std::function<void(int value)> onChange);

    int value() const { return _value; }
    void setValue(int value); // tells nobody
    void step();              // called by an owner who wants a held button to go on

private:
    void change(int by);

    const Range _range;
    const std::function<void(int)> _onChange;
    int _value = 0;
    Ref<TextButton> _minus, _plus;
    Ref<TextField> _txt;
};
