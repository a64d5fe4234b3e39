#pragma once

// The banner that comes down at the start of a level of the chest event. It goes by itself, or when the player begins.

#include "framework/View.hpp"

class ChestEventTipDialog : public View {
public:
    explicit ChestEventTipDialog(Container& layer) : _layer(layer) {}
    void leave();

private:
    void onMake() override;

    Container& _layer;
};
