#pragma once

// Makes the usual buttons, placed in design units.

#include "ui/AnimatedButtons.hpp"
#include "ui/TexturedButton.hpp"

namespace ButtonUtil {

// A back with a sign on it, of the interface's atlas unless another is given. Not centred, it hangs from its upper left
// corner.
Ref<TouchButton> createButton(const std::string& backTextureName, const std::string& innerTextureName,
                              std::optional<Point> pos, Action<> onTouched, const AtlasRef& atlas = nullptr,
                              bool alignCenter = true);

// An area that only takes touches: over the whole stage, or of a size in design units.
Ref<TouchButton> createInvisibleButton(Action<> onTouched);
Ref<TouchButton> createInvisibleButton(Rect area, Action<> onTouched);

// A caption button around its middle.
Ref<TexturedButton> createTextButton(int color, const std::string& txt, std::optional<Point> pos, Action<> onTouched,
                                     int maxTextWidth = -1, int minTextWidth = -1);
// As wide as said, with a large caption, around its middle.
Ref<TexturedButton> createLargeGreenButton(int width, const std::string& txt, std::optional<Point> pos,
                                           Action<> onTouched, int maxTextWidth);

// The makers' yellow ones, all of the same width. It hangs from its upper left corner.
Ref<TexturedButton> createCheatButton(const std::string& txt, Action<> onTouched, std::uint32_t textColor = 0);

Ref<TwoDisplaysButton> createDisplayObjectsButton(const Ref<DisplayObject>& back, const Ref<DisplayObject>& front,
                                                  std::optional<Point> pos, Action<> onTouched,
                                                  bool needColored = true);

} // namespace ButtonUtil
