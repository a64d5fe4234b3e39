#pragma once

// Makes the texts of all screens. Places and widths are design units; so are font sizes, since the letters come in the
// scale of the art.

#include "framework/TextFieldWithShadow.hpp"
#include "platform/display/TextField.hpp"

#include <optional>

class SmartTextField;

namespace TextGetter {
inline const std::string mainType = "vu_var_orad"; // the main font
}

// How a text looks, and how it stands at its place: createTxt("Hello", {768, 100}, {.size = 54, .maxWidth = 300}).
struct TextStyle {
    double size = 72;
    std::optional<std::uint32_t> color; // without one it is white, on a dialog's panel brown
    double maxWidth = 0;                // a wider text is squeezed; 0 for as wide as it is
    std::string horizontal = "center";  // or "left", "right": this point of the text is at its place
    std::string vertical = "top";       // or "center", "bottom"
    std::string font = TextGetter::mainType;
    bool checkGlyphs = false; // a text with letters that the font lacks (somebody's name) is written in the plain font
};

struct TextShadow {
    std::uint32_t color = 0;
    double alpha = 0.3;
    Point offset{0, 6};
};

namespace TextUtil {

inline const std::string GATE = "gate"; // fonts
inline const std::string SCORE = "score";
inline const std::string AMOUNTS = "amounts"; // golden figures of what can be bought
inline const std::string WORDS = "words";     // the main font's letters, drawn large, for the words over the board
inline const std::string SANS = "_sans";      // has nearly every letter there is

Ref<TextField> createTxt(const std::string& text, Point place, const TextStyle& style = {});
Ref<TextFieldWithShadow> createTextWithShadow(const std::string& text, Point place, const TextStyle& style = {},
                                              const TextShadow& shadow = {});
// Broken into lines within a box; the letters shrink until all of them fit.
Ref<SmartTextField> newTextWithWordWrap(const std::string& text, double width, double height,
                                        const TextStyle& style = {});
// Each line centred, the whole block around 0, 0.
Ref<Container> getTextSprite(const std::string& text, double rowSpacing, TextStyle style = {});

// Squeezes what is wider than maxWidth; 0 or less only takes an earlier squeeze back. Call it after each new text.
void applyMaxWidth(DisplayObject& text, double maxWidth);      // from its vertical scale
void scaleXByMaxWidth(DisplayObject& object, double maxWidth); // from scale 1

bool hasGlyphs(const std::string& text, const std::string& font);
std::string getCutText(const std::string& text, int letterCount = 9); // a longer one ends with ".."

// Between lines: the letters of smaller art are smaller, but their font's line height isn't.
double leading(const std::string& font);

} // namespace TextUtil
