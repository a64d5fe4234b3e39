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

TextFormat formatOf(const std::string& text, const TextStyle& style) {
    const bool isPlain = style.checkGlyphs && !TextUtil::hasGlyphs(text, style.font);
    TextFormat format{isPlain || style.font == TextUtil::SANS ? sans() : style.font, style.size,
                      style.color.value_or(0xffffff), style.horizontal};
    format.leading = TextUtil::leading(format.font);
    return format;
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

Ref<TextField> TextUtil::createTxt(const std::string& text, Point place, const TextStyle& style) {
    const auto field = make<TextField>(text, formatOf(text, style));
    field->setTouchable(false);
    if (style.maxWidth > 0) squeeze(*field, style.maxWidth);
    field->setPosition(adaptSize(place.x), adaptSize(place.y));
    field->alignPivot(style.horizontal, style.vertical);
    return field;
}

Ref<TextFieldWithShadow> TextUtil::createTextWithShadow(const std::string& text, Point place, const TextStyle& style,
                                                        const TextShadow& shadow) {
    const auto back = createTxt(text, place + shadow.offset, style), front = createTxt(text, place, style);
    back->setColor(shadow.color);
    back->setAlpha(shadow.alpha);
    return make<TextFieldWithShadow>(back, front);
}

Ref<SmartTextField> TextUtil::newTextWithWordWrap(const std::string& text, double width, double height,
                                                  const TextStyle& style) {
    const auto field = make<SmartTextField>(text, formatOf(text, style));
    field->applyWordWrap(adaptSize(width), adaptSize(height));
    return field;
}

Ref<Container> TextUtil::getTextSprite(const std::string& text, double rowSpacing, TextStyle style) {
    style.horizontal = "left", style.vertical = "top";
    const auto sprite = make<Container>();
    std::istringstream lines(text);
    for (std::string line; std::getline(lines, line);) sprite->addChild(createTxt(line, {}, style));
    const double pitch = adaptSize(style.size + rowSpacing);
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
