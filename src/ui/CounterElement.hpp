#pragma once

// A number on a pill that grows with it: the badge of boosters, moves and rewards. Around its own middle.

#include "platform/display/Container.hpp"
#include "platform/display/TextField.hpp"

class CounterElement : public Container {
public:
    explicit CounterElement(const std::string& text, double textSize = 72, std::uint32_t textColor = 0x904502);

    std::string text() const override { return _text->text(); }
    void updateText(const std::string& text);

private:
    void onMake() override { updateText(text()); }

    Ref<Container> _pill;
    Ref<TextField> _text;
};
