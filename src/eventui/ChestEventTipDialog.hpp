#pragma once

// The banner that comes down at the start of a level of the chest event, and goes by itself.

#include "framework/View.hpp"

class ChestEventTipDialog : public View {
public:
    explicit ChestEventTipDialog(Container& layer) : _layer(layer) {}

private:
    void onMake() override;

    Container& _layer;
};
