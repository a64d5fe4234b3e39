#pragma once

// Makes the texts of all screens. Places and widths are design units; so are font sizes, since the letters come in the
// scale of the art.

#include "framework/TextFieldWithShadow.hpp"
#include "platform/display/TextField.hpp"

class SmartTextField;

namespace TextGetter {
inline const std::string mainType = "vu_var_orad"; // the main font
}

namespace TextUtil {

inline const std::string GATE = "gate"; // fonts
inline const std::string SCORE = "score";
inline const std::string WORDS = "words"; // the main font's letters, drawn large, for the words over the board
inline const std::string SANS = "_sans";  // has nearly every letter there is

// The place is the upper left, upper middle or upper right of the text. A wider text is squeezed to maxWidth. With
// checkGlyphs, a text with letters that the font lacks (somebody's name) is written in the plain font.
Ref<TextField> createTxt(int x, int y, const std::string& text, const std::string& font, double size,
                         const std::string& alignHor = "left", std::uint32_t color = 0xffffff, double maxWidth = -1,
                         bool checkGlyphs = false);
Ref<TextFieldWithShadow> createTextWithShadow(int x, int y, const std::string& text, const std::string& font,
                                              double size, const std::string& alignHor = "left",
                                              std::uint32_t color = 0xffffff, std::uint32_t shadowColor = 0,
                                              int offsetX = 0, int offsetY = 6, double alpha = 1,
                                              double shadowAlpha = 0.3, double maxWidth = -1, bool checkGlyphs = false);
Ref<TextFieldWithShadow> newTextWithShadow(const std::string& text, double size = 82); // in the main font
// Broken into lines within a box; the letters shrink until all of them fit.
Ref<SmartTextField> newTextWithWordWrap(const std::string& text, double size, double width, double height,
                                        std::uint32_t color = 0xffffff, const std::string& align = "left",
                                        const std::string& font = TextGetter::mainType);
// Each line centred, the whole block around 0, 0.
Ref<Container> getTextSprite(const std::string& text, const std::string& font, double size, std::uint32_t color,
                             double rowSpacing);

// Squeezes what is wider than maxWidth; 0 or less only takes an earlier squeeze back. Call it after each new text.
void applyMaxWidth(DisplayObject& text, double maxWidth);      // from its vertical scale
void scaleXByMaxWidth(DisplayObject& object, double maxWidth); // from scale 1

bool hasGlyphs(const std::string& text, const std::string& font);
std::string getCutText(const std::string& text, int letterCount = 9); // a longer one ends with ".."

// Between lines: the letters of smaller art are smaller, but their font's line height isn't.
double leading(const std::string& font);

} // namespace TextUtil
