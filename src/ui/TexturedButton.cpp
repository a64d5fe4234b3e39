/*
 * Builds a button's back from three pictures and lays a caption over it. The base's onMake() calls
 * createButtonBack() first, which measures a caption to find the width of the middle, and then
 * createInButtonContent(), which centres a second caption on the finished back. Colours are looked
 * up by number in one table, and all widths pass through adaptSize() on their way to the stage.
 */
#include "ui/TexturedButton.hpp"

#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"
#include "platform/display/Image.hpp"

namespace {

// Indexed by ButtonImagesData::Id, so the rows must keep the order of that enum.
constexpr ButtonImagesData IMAGES[] = {
    {"btn_long_gr_e1", "btn_long_gr_e2"},      // GREEN
    {"btn_long_blue2_e", "btn_long_blue2_e2"}, // BLUE
    {"btn_long_blue_e", "btn_long_blue_e2"},   // DARKBLUE
    {"btn_long_yell_e", "btn_long_yell_e2"},   // YELLOW
    {"btn_long_red_e", "btn_long_red_e2"},     // RED
    {"btn_long_blue_e", "btn_long_blue_e2"},   // FACEBOOK
    {"skipBtnLeftPath", "skipBtnMiddlePath"},  // SKIP
    {"btn_long_grey_e", "btn_long_grey_e2"},   // GREY
    {"btn_long_gr_e1", "btn_long_gr_e2"},      // GREEN_EVENT: the event's buttons have an atlas of their own
    {"btn_long_pink_e", "btn_pink_blue2_e2"},  // PINK_EVENT
    {"btn_long_blue2_e", "btn_long_blue2_e2"}, // BLUE_EVENT
    {"btn_long_black_e", "btn_long_black_e2"}, // BLACK_APPLE
};
constexpr double IMAGE_LEFT_WIDTH = 80; // design units
constexpr double TEXT_ROOM = 16;
constexpr double SEAM = 2; // so far the middle reaches under the ends: enlarged, they would show a gap

} // namespace

const ButtonImagesData& ButtonImagesData::getDataByName(int nameId) {
    return IMAGES[nameId >= 0 && nameId < int(std::size(IMAGES)) ? nameId : int(GREEN)];
}

TexturedButton::TexturedButton(std::optional<Point> pos, std::string txt, ButtonStyle style, Action<> touchFunction)
    : TouchButton("", "", pos, std::move(touchFunction)), _txt(std::move(txt)), _style(std::move(style)) {}

void TexturedButton::onMake() {
    TouchButton::onMake();
    // Only now do the back and the caption exist, from whose size the middle is found.
    if (_style.isCentered) alignPivot();
}

void TexturedButton::createButtonBack() {
    const ButtonImagesData& images = ButtonImagesData::getDataByName(_style.color);
    const AtlasRef atlas = uiAtlas();
    _buttonCont = addChild(make<Container>());
    const auto part = [&](const char* name) {
        const auto image = addTinted(make<Image>(atlas->texture(name)), _buttonCont.get());
        image->setScale(_style.scale);
        return image;
    };
    // The middle is added first and so lies beneath the ends, which cover its seams.
    const auto middle = part(images.pathMiddle), left = part(images.pathEnd), right = part(images.pathEnd);
    const double width = getMiddleWidth(), seam = adaptSize(SEAM);
    middle->setX(left->width() - seam);
    middle->setWidth(width + 2 * seam);
    right->setScaleX(-_style.scale);
    // Mirrored, the right end reaches leftwards from its x. With ends of 80, a middle of 200 and a
    // seam of 2, the middle covers 78 to 282 and the right end 360 back to 280.
    right->setX(left->width() + width + right->width());
}

double TexturedButton::getMiddleWidth() const {
    // A fixed width counts both ends: 400 leaves 400 - 2 * 80 = 240 for the middle.
    if (_style.width >= 0) return adaptSize(_style.width - 2 * IMAGE_LEFT_WIDTH);
    return std::floor(std::max(createCaption()->width() + adaptSize(TEXT_ROOM), adaptSize(_style.minTextWidth)));
}

Ref<DisplayObject> TexturedButton::createCaption() const {
    return TextUtil::createTxt(_txt, {},
                               {.size = _style.textSize,
                                .color = _style.textColor,
                                .maxWidth = double(_style.maxTextWidth),
                                .checkGlyphs = true}); // a price may be in any money
}

void TexturedButton::createInButtonContent() {
    // Not added through addTinted() and not inside _buttonCont, so neither the press nor the grey
    // filter changes it.
    const auto caption = addChild(createCaption());
    caption->alignPivot();
    caption->setPosition(_buttonCont->width() / 2, _buttonCont->height() / 2);
}
