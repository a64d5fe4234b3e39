#pragma once

#include "platform/display/Container.hpp"

// What a letter style of animated words is: something that shows a text at a size.
class TextDisplayObject : public Container {
public:
    std::string text() const override { return _text; }
    virtual void setText(const std::string& text) { _text = text; }
    int size() const { return _size; }
    virtual void setSize(int size) { _size = size; }

protected:
    std::string _text;
    int _size = 0;
};
