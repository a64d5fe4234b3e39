#pragma once

// The garden's long buttons, glossy ones with two glints. All stand around their middle.

#include "ui/TexturedButton.hpp"

class LibraryKinora;

namespace BuildButtons {

// With a caption, as wide as said in design units: GREEN_EVENT, BLUE_EVENT or PINK_EVENT.
Ref<TexturedButton> createCaptionButton(const AtlasRef& atlas, ButtonImagesData::Id color, const std::string& txt,
                                        int width, int maxTextWidth, Action<> onTouched);

// At an object: what its next state costs, and what ending a building now does.
Ref<TexturedButton> createBuyUpgradeButton(const AtlasRef& atlas, int suns, Action<> onTouched);
Ref<TexturedButton> createSpeedUpButton(const AtlasRef& atlas, int diamonds, Action<> onTouched);

// More moves for diamonds.
Ref<TexturedButton> createUseContinueButton(const AtlasRef& atlas, int diamonds, bool showsMoves, Action<> onTouched);

// A still movie of the garden's library that can be pressed.
Ref<TouchButton> createMovieButton(const LibraryKinora& library, const char* movie, Action<> onTouched);

Ref<TexturedButton> createPhotoButton(const AtlasRef& atlas, int width, Action<> onTouched);

} // namespace BuildButtons
