#pragma once

// The diamond safe on the map: how much it holds. A touch opens its dialog.

#include "framework/View.hpp"

class SafeEventIcon : public View {
    void onMake() override;
};
