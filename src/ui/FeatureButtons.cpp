#include "ui/FeatureButtons.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/CounterElement.hpp"
#include "ui/RowButton.hpp"

namespace {

constexpr int DIAMONDS_FOR_CONNECTING = 18;
constexpr double WATCH_WIDTH = 234; // of the play sign on the right end of advertisement buttons, design units

Ref<DisplayObject> createSign(const AtlasRef& atlas, const char* name, double scale) {
    return ImageUtil::createNewImage(atlas, name, 0, 0, scale, scale);
}
Ref<DisplayObject> createDiamond() {
    return createSign(app().commonAtlas(), "diamond", 0.78);
}
Ref<DisplayObject> createNumber(const std::string& text, double size) {
    return TextUtil::createTxt(text, {}, {.size = size, .maxWidth = 126});
}

Ref<RowButton> createAdButton(const char* textId, std::vector<Ref<DisplayObject>> after, Action<> onTouched) {
    const ButtonStyle style{.color = ButtonImagesData::YELLOW, .maxTextWidth = 468, .isCentered = true};
    const auto button = make<RowButton>(std::optional<Point>(), Language::getText(textId), style,
                                        RowButton::Row{{}, std::move(after), WATCH_WIDTH / 2}, std::move(onTouched));
    // The play sign sits on the right end.
    const auto watch = button->addChild(createSign(app().uiAtlas(), "icon_watch_base", 1));
    watch->alignPivot();
    watch->setPosition(button->pivotX() * 2, button->pivotY());
    return button;
}

Ref<TexturedButton> createSocialButton(std::optional<Point> pos, const std::string& txt, Action<> onTouched,
                                       int maxTextWidth, std::vector<Ref<DisplayObject>> after) {
    const ButtonStyle style{.color = ButtonImagesData::FACEBOOK, .maxTextWidth = maxTextWidth, .isCentered = true};
    return make<RowButton>(TouchButton::inStageUnits(pos), txt, style,
                           RowButton::Row{{createSign(app().uiAtlas(), "fb_icon_small", 1.2)}, std::move(after)},
                           std::move(onTouched));
}

} // namespace

Ref<TexturedButton> FeatureButtons::createUseContinueButton(const std::string& txt, int cost, Action<> onTouched) {
    return make<RowButton>(std::optional<Point>(), txt, ButtonStyle{.maxTextWidth = 380, .isCentered = true},
                           RowButton::Row{{}, {createDiamond(), createNumber(std::to_string(cost), 72)}},
                           std::move(onTouched));
}

Ref<TexturedButton> FeatureButtons::createSpendCoinsButton(const std::string& price, Point pos, Action<> onTouched) {
    return make<RowButton>(TouchButton::inStageUnits(pos), price, ButtonStyle{.width = 660, .isCentered = true},
                           RowButton::Row{{createSign(app().uiAtlas(), "diamond", 1)}, {}}, std::move(onTouched));
}

Ref<TexturedButton> FeatureButtons::createRewardedAdPlayButton(Action<> onTouched) {
    const auto button = createAdButton("txt_play", {}, std::move(onTouched));
    const auto moves = button->addChild(ImageUtil::createStaticMovie("moves2_Mc", app().uiLib(), {}, true));
    moves->setScale(0.82);
    moves->setY(button->pivotY());
    button->addChild(make<CounterElement>("+1"))->setPosition(adaptSize(80), adaptSize(10));
    return button;
}

Ref<TexturedButton> FeatureButtons::createRewardedAdWatchButton(Action<> onTouched) {
    return createAdButton("watch_word", {}, std::move(onTouched));
}

Ref<TexturedButton> FeatureButtons::createRewardedAdFreeButton(Action<> onTouched) {
    return createAdButton("free_word", {createSign(app().uiAtlas(), "diamond", 0.8)}, std::move(onTouched));
}

Ref<TexturedButton> FeatureButtons::createFacebookTextButton(std::optional<Point> pos, const std::string& txt,
                                                             Action<> onTouched, int maxTextWidth) {
    return createSocialButton(pos, txt, std::move(onTouched), maxTextWidth, {});
}

Ref<TexturedButton> FeatureButtons::createFacebookConnectButton(std::optional<Point> pos, Action<> onTouched) {
    std::vector<Ref<DisplayObject>> reward;
    if (!app().data().wasFBConnected)
        reward = {createDiamond(), createNumber("+" + std::to_string(DIAMONDS_FOR_CONNECTING), 64)};
    return createSocialButton(pos, Language::getText("connect"), std::move(onTouched), 300, std::move(reward));
}

Ref<TouchButton> FeatureButtons::createPauseButton(Point pos, Action<> onTouched) {
    const auto picture = ImageUtil::createStaticMovie("PauseButtonStatic", app().gameLib(), {}, true);
    picture->alignPivot();
    return make<DisplayContainerButton>(picture, TouchButton::inStageUnits(pos), std::move(onTouched), true);
}
