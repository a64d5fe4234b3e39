#include "ui/FeatureButtons.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "framework/Language.hpp"
#include "framework/TextUtil.hpp"
#include "player/AppData.hpp"
#include "ui/AnimatedButtons.hpp"
#include "ui/CounterElement.hpp"

namespace {

constexpr double GAP = 16; // between two parts of a row, design units
constexpr int DIAMONDS_FOR_CONNECTING = 18;
constexpr double WATCH_WIDTH = 234; // of the play sign on the right end of advertisement buttons, design units

// Its caption makes a row with what stands before and after it.
class RowButton : public TexturedButton {
public:
    struct Row {
        std::vector<Ref<DisplayObject>> before, after;
        double roomAtRight = 0; // taken by something else, design units
    };
    RowButton(std::optional<Point> pos, std::string txt, ButtonStyle style, Row row, Action<> touchFunction)
        : TexturedButton(pos, std::move(txt), style, std::move(touchFunction)), _row(std::move(row)) {}

protected:
    double getMiddleWidth() const override {
        if (_style.width >= 0) return TexturedButton::getMiddleWidth();
        double width = adaptSize(_row.roomAtRight);
        for (auto& part : parts()) width += part->width() + adaptSize(GAP);
        return std::floor(width);
    }

    void createInButtonContent() override {
        const auto row = addChild(make<Container>());
        double x = 0;
        for (auto& part : parts()) {
            row->addChild(part);
            part->alignPivot("left", "center");
            part->setPosition(x, 0);
            x += part->width() + adaptSize(GAP);
        }
        row->setTouchable(false);
        row->alignPivot("center", "center");
        row->setPosition((_buttonCont->width() - adaptSize(_row.roomAtRight)) / 2, _buttonCont->height() / 2);
    }

private:
    std::vector<Ref<DisplayObject>> parts() const {
        std::vector<Ref<DisplayObject>> parts = _row.before;
        if (!_txt.empty()) parts.push_back(createCaption());
        parts.insert(parts.end(), _row.after.begin(), _row.after.end());
        return parts;
    }
    Row _row;
};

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
    button->addChild(make<CounterElement>("1"))->setPosition(adaptSize(80), adaptSize(10));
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
