#pragma once

// Dims the whole stage, whatever height the window takes, and keeps touches from what lies below. Clear at first: its
// owner fades it in.

#include "platform/display/Image.hpp"

class Shade : public Image {
public:
    static constexpr const char* HALF = "blackBack"; // half-transparent in itself
    static constexpr const char* FULL = "blackBackReal";

    explicit Shade(const char* textureName = HALF);

private:
    void onMake() override;
    void fit();
};
