#pragma once

// A film that earns a diamond.

#include "framework/View.hpp"

class RewardedAdIcon : public View {
    void onMake() override;
};
