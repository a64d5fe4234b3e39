#pragma once

// What a player ticks.

#include "platform/display/Container.hpp"
#include "platform/display/TextField.hpp"

class Image;

// A box that a touch ticks; around its own middle.
class CheckBox2 : public Container {
public:
    CheckBox2();

    bool isSelected() const { return _isSelected; }
    void setSelected(bool isSelected);           // tells nobody
    EventSender<CheckBox2> onValueChanged{this}; // the player has touched it

private:
    bool _isSelected = false;
    Ref<Image> _tick;
};

// The same with a text beside it, around the middle of both.
class CheckBoxElement : public Container {
public:
    explicit CheckBoxElement(const std::string& text, bool isSelected = false);

    CheckBox2& checkBox() const { return *_checkBox; }
    void updateText(const std::string& text); // after the language has changed

private:
    Ref<CheckBox2> _checkBox;
    Ref<TextField> _label;
};
