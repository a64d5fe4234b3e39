#include "framework/TextUtil.hpp"

#include "app/Launch.hpp"
#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/SmartTextField.hpp"
#include "platform/display/OutlineFont.hpp"

#include <sstream>
#include <stdexcept>

namespace {

// The font of friends' names, opened when the first of them needs it. The leaderboards write at its size.
const std::string& sans() {
    if (!Font::find(TextUtil::SANS)) {
        const auto folder = Main::instance().launch().install / "assets/fonts";
        const std::vector files{folder / "DejaVuSans.ttf", folder / "DroidSansFallback.ttf"};
        Font::add(TextUtil::SANS, std::make_shared<OutlineFont>(files, 42, DeviceAdapt::multiply()));
    }
    return TextUtil::SANS;
}

void squeeze(DisplayObject& object, double maxWidth) {
    const double most = adaptSize(maxWidth), width = object.width();
    if (width > most) object.setScaleX(object.scaleX() * most / width);
}

} // namespace

double TextUtil::leading(const std::string& name) {
    const Font* font = Font::find(name);
    return font ? font->lineHeight * (DeviceAdapt::multiply() - 1) : 0;
}

Ref<TextField> TextUtil::createTxt(int x, int y, const std::string& text, const std::string& font, double size,
                                   const std::string& alignHor, std::uint32_t color, double maxWidth,
                                   bool checkGlyphs) {
    TextFormat format{checkGlyphs && !hasGlyphs(text, font) ? sans() : font, size, color, alignHor};
    format.leading = leading(format.font);
    const auto field = make<TextField>(text, format);
    field->setTouchable(false);
    if (maxWidth != -1) squeeze(*field, maxWidth);
    field->setPosition(adaptSize(x), adaptSize(y));
    field->alignPivot(alignHor, "top");
    return field;
}

Ref<TextFieldWithShadow> TextUtil::createTextWithShadow(int x, int y, const std::string& text, const std::string& font,
                                                        double size, const std::string& alignHor, std::uint32_t color,
                                                        std::uint32_t shadowColor, int offsetX, int offsetY,
                                                        double alpha, double shadowAlpha, double maxWidth,
                                                        bool checkGlyphs) {
    const auto shadow =
        createTxt(x + offsetX, y + offsetY, text, font, size, alignHor, shadowColor, maxWidth, checkGlyphs);
    const auto front = createTxt(x, y, text, font, size, alignHor, color, maxWidth, checkGlyphs);
    shadow->setAlpha(shadowAlpha);
    front->setAlpha(alpha);
    return make<TextFieldWithShadow>(shadow, front);
}

Ref<TextFieldWithShadow> TextUtil::newTextWithShadow(const std::string& text, double size) {
    return createTextWithShadow(0, 0, text, TextGetter::mainType, size);
}

Ref<SmartTextField> TextUtil::newTextWithWordWrap(const std::string& text, double size, double width, double height,
                                                  std::uint32_t color, const std::string& align,
                                                  const std::string& font) {
    const auto field = make<SmartTextField>(text, TextFormat{font, size, color, align, "top", leading(font)});
    field->applyWordWrap(adaptSize(width), adaptSize(height));
    return field;
}

Ref<Container> TextUtil::getTextSprite(const std::string& text, const std::string& font, double size,
                                       std::uint32_t color, double rowSpacing) {
    const auto sprite = make<Container>();
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);)
        sprite->addChild(createTxt(0, 0, line, font, size, "left", color));
    const double pitch = adaptSize(size + rowSpacing);
    const double height = sprite->numChildren() * pitch - adaptSize(rowSpacing);
    for (int i = 0; i < sprite->numChildren(); ++i) {
        DisplayObject& line = *sprite->childAt(i);
        line.setPosition(-line.width() / 2, -height / 2 + i * pitch);
    }
    return sprite;
}

void TextUtil::applyMaxWidth(DisplayObject& text, double maxWidth) {
    text.setScaleX(text.scaleY());
    if (maxWidth > 0) squeeze(text, maxWidth);
}

void TextUtil::scaleXByMaxWidth(DisplayObject& object, double maxWidth) {
    object.setScaleX(1);
    if (maxWidth > 0) squeeze(object, maxWidth);
}

bool TextUtil::hasGlyphs(const std::string& text, const std::string& name) {
    const Font* font = Font::find(name);
    if (!font) throw std::logic_error("no font " + name);
    for (const char32_t letter : lettersOf(text))
        if (letter != '\n' && letter != '\r' && !font->glyph(letter)) return false;
    return true;
}

std::string TextUtil::getCutText(const std::string& text, int letterCount) {
    const std::u32string letters = lettersOf(text);
    return int(letters.size()) > letterCount ? utf8Of(letters.substr(0, letterCount)) + ".." : text;
}
