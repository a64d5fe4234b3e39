#include "garden/BuildButtons.hpp"

#include "base/MathUtils.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "garden/BuildResourcesConfig.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/RowButton.hpp"

namespace {

constexpr double PRICE_SCALE = 0.813; // of the small ones at an object
constexpr int PRICE_WIDTH = 374;

class BuildButton : public RowButton {
public:
    BuildButton(const std::string& txt, ButtonStyle style, Row row, Action<> onTouched)
        : RowButton({}, txt, std::move(style), std::move(row), std::move(onTouched)) {}

private:
    void createButtonBack() override {
        RowButton::createButtonBack();
        const double width = DeviceAdapt::deAdaptSize(_buttonCont->width()), s = _style.scale;
        const auto addGlint = [&](Point place, double scaleX, double scaleY, double degrees) {
            _buttonCont->addChild(ImageUtil::createNewImage(_style.atlas, "btn_e_blink", int(place.x), int(place.y),
                                                            scaleX * s, scaleY * s, degrees));
        };
        addGlint({46 * s, 118 * s}, 0.42, 0.6, 34);
        addGlint({width - 150 * s, 20 * s}, 0.45, 0.63, 32);
    }

    void createInButtonContent() override {
        constexpr double LIP = 9; // its face ends above its lower edge
        RowButton::createInButtonContent();
        DisplayObject& row = *childAt(numChildren() - 1);
        row.setY(row.y() - adaptSize(LIP * _style.scale));
    }

    Ref<DisplayObject> createCaption() const override {
        static const std::map<int, std::uint32_t> SHADOWS{{ButtonImagesData::GREEN_EVENT, 0x1b5c26},
                                                          {ButtonImagesData::PINK_EVENT, 0x8f1d55},
                                                          {ButtonImagesData::BLUE_EVENT, 0x124c92}};
        return TextUtil::createTextWithShadow(
            _txt, {}, {.size = _style.textSize, .color = _style.textColor, .maxWidth = double(_style.maxTextWidth)},
            {.color = SHADOWS.at(_style.color), .alpha = 0.8, .offset = {0, 5}});
    }
};

Ref<DisplayObject> sign(const AtlasRef& atlas, const char* name, double scale) {
    return ImageUtil::createNewImage(atlas, name, 0, 0, scale, scale);
}

ButtonStyle priceStyle(const AtlasRef& atlas, int color) {
    return {.color = color,
            .maxTextWidth = 133,
            .width = PRICE_WIDTH,
            .textSize = 74,
            .scale = PRICE_SCALE,
            .isCentered = true,
            .atlas = atlas};
}

} // namespace

Ref<TexturedButton> BuildButtons::createCaptionButton(const AtlasRef& atlas, ButtonImagesData::Id color,
                                                      const std::string& txt, int width, int maxTextWidth,
                                                      Action<> onTouched) {
    const ButtonStyle style{.color = color,
                            .maxTextWidth = maxTextWidth,
                            .width = width,
                            .textSize = 100,
                            .isCentered = true,
                            .atlas = atlas};
    return make<BuildButton>(txt, style, RowButton::Row{}, std::move(onTouched));
}

Ref<TexturedButton> BuildButtons::createBuyUpgradeButton(const AtlasRef& atlas, int suns, Action<> onTouched) {
    return make<BuildButton>(std::to_string(suns), priceStyle(atlas, ButtonImagesData::BLUE_EVENT),
                             RowButton::Row{{}, {sign(atlas, BuildResourcesConfig::currencyIcon, 0.68)}},
                             std::move(onTouched));
}

Ref<TexturedButton> BuildButtons::createSpeedUpButton(const AtlasRef& atlas, int diamonds, Action<> onTouched) {
    return make<BuildButton>(std::to_string(diamonds), priceStyle(atlas, ButtonImagesData::GREEN_EVENT),
                             RowButton::Row{{sign(atlas, "arrow_btn_green", 0.86)}, {sign(atlas, "diamond", 0.77)}},
                             std::move(onTouched));
}

Ref<TexturedButton> BuildButtons::createUseContinueButton(const AtlasRef& atlas, int diamonds, bool showsMoves,
                                                          Action<> onTouched) {
    const ButtonStyle style{
        .color = ButtonImagesData::GREEN_EVENT, .maxTextWidth = 288, .width = 720, .isCentered = true, .atlas = atlas};
    RowButton::Row row{
        .after = {sign(atlas, "diamond", 1.08), TextUtil::createTextWithShadow(std::to_string(diamonds), {})},
        .gap = 36};
    if (showsMoves) row.before = {sign(atlas, "icon_moves", 1)};
    return make<BuildButton>(getText("play_on_for"), style, std::move(row), std::move(onTouched));
}

Ref<TouchButton> BuildButtons::createMovieButton(const LibraryKinora& library, const char* movie, Action<> onTouched) {
    const auto face = ImageUtil::createStaticMovie(movie, library, {}, true);
    face->alignPivot();
    return make<TwoDisplaysButton>(face, nullptr, std::nullopt, std::move(onTouched));
}

Ref<TexturedButton> BuildButtons::createPhotoButton(const AtlasRef& atlas, int width, Action<> onTouched) {
    const ButtonStyle style{.color = ButtonImagesData::BLUE_EVENT, .width = width, .isCentered = true, .atlas = atlas};
    return make<BuildButton>("", style, RowButton::Row{{sign(atlas, "h_photo_icon", 1)}, {}}, std::move(onTouched));
}
