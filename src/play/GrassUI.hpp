#pragma once

// Flowers at the board's corners and petals on the meadow around it.

#include "framework/View.hpp"

class GrassUI : public View {
public:
    explicit GrassUI(Container& layer) : _layer(layer) {}
    void place(Rect board); // stage units

private:
    void onMake() override;
    Container& _layer;
};
