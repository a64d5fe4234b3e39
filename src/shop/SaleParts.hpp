#pragma once

// What everything on sale wears: golden amounts, badges with words, and prices that no longer count.

#include "framework/TextUtil.hpp"
#include "platform/display/Container.hpp"

#include <span>

namespace SaleParts {

Ref<TextField> createAmount(const std::string& text, Point place, double size, const char* horizontal = "center");
// One word or two: what is too wide squeezes both alike. Around its middle, leaning a little.
Ref<Container> createSeal(const char* art, std::span<const std::string> words, double turn = -8);
// Around its middle; a long one is smaller. An old price is struck out.
Ref<Container> createPrice(const std::string& price, TextStyle style, bool isOld = false);

} // namespace SaleParts
