#include "ui/ButtonUtil.hpp"

#include "app/Main.hpp"
#include "framework/DeviceAdapt.hpp"
#include "platform/display/Image.hpp"

Ref<TouchButton> ButtonUtil::createButton(const std::string& backTextureName, const std::string& innerTextureName,
                                          std::optional<Point> pos, Action<> onTouched, const AtlasRef& atlas,
                                          bool alignCenter) {
    return make<TouchButton>(backTextureName, innerTextureName, TouchButton::inStageUnits(pos), std::move(onTouched),
                             atlas, alignCenter);
}

Ref<TouchButton> ButtonUtil::createInvisibleButton(Action<> onTouched) {
    const Main& main = Main::instance();
    return createInvisibleButton(
        {0, 0, DeviceAdapt::deAdaptSize(main.stageWidth()), DeviceAdapt::deAdaptSize(main.stageHeight())},
        std::move(onTouched));
}

Ref<TouchButton> ButtonUtil::createInvisibleButton(Rect area, Action<> onTouched) {
    const auto button = createButton("blackBack", "", Point{area.x, area.y}, std::move(onTouched), nullptr, false);
    button->backImage->setWidth(adaptSize(area.width));
    button->backImage->setHeight(adaptSize(area.height));
    button->setAlpha(0);
    return button;
}

Ref<TexturedButton> ButtonUtil::createTextButton(int color, const std::string& txt, std::optional<Point> pos,
                                                 Action<> onTouched, int maxTextWidth, int minTextWidth) {
    return make<TexturedButton>(
        TouchButton::inStageUnits(pos), txt,
        ButtonStyle{.color = color, .maxTextWidth = maxTextWidth, .minTextWidth = minTextWidth, .isCentered = true},
        std::move(onTouched));
}

Ref<TexturedButton> ButtonUtil::createLargeGreenButton(int width, const std::string& txt, std::optional<Point> pos,
                                                       Action<> onTouched, int maxTextWidth) {
    return make<TexturedButton>(
        TouchButton::inStageUnits(pos), txt,
        ButtonStyle{.maxTextWidth = maxTextWidth, .width = width, .textSize = 104, .scale = 1.3, .isCentered = true},
        std::move(onTouched));
}

Ref<TexturedButton> ButtonUtil::createCheatButton(const std::string& txt, Action<> onTouched, std::uint32_t textColor) {
    return make<TexturedButton>(std::nullopt, txt,
                                ButtonStyle{.color = ButtonImagesData::YELLOW,
                                            .maxTextWidth = 400,
                                            .width = 520,
                                            .textSize = 70,
                                            .textColor = textColor},
                                std::move(onTouched));
}

Ref<TwoDisplaysButton> ButtonUtil::createDisplayObjectsButton(const Ref<DisplayObject>& back,
                                                              const Ref<DisplayObject>& front, std::optional<Point> pos,
                                                              Action<> onTouched, bool needColored) {
    return make<TwoDisplaysButton>(back, front, TouchButton::inStageUnits(pos), std::move(onTouched), needColored);
}
