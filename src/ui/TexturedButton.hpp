#pragma once

// The caption buttons: a left end, a middle as wide as the caption needs, and the left end mirrored.

#include "platform/display/TextField.hpp"
#include "ui/TouchButton.hpp"

// The pictures of each colour.
struct ButtonImagesData {
    enum Id {
        GREEN,
        BLUE,
        DARKBLUE,
        YELLOW,
        RED,
        FACEBOOK,
        SKIP,
        GREY,
        GREEN_EVENT,
        PINK_EVENT,
        BLUE_EVENT,
        BLACK_APPLE
    };
    const char* pathEnd; // the right end is the left one, mirrored
    const char* pathMiddle;

    static const ButtonImagesData& getDataByName(int nameId); // green for an unknown one
};

// Everything in which caption buttons differ. Widths are design units, -1 for none.
struct ButtonStyle {
    int color = ButtonImagesData::GREEN;
    int maxTextWidth = -1; // a longer caption is squeezed
    int minTextWidth = -1; // of the middle, however short the caption
    int width = -1;        // of the whole button, whatever the caption
    double textSize = 72;
    std::uint32_t textColor = 0xffffff;
    double scale = 1;         // of the art; the caption has its own size
    bool isCentered = false;  // its origin is its middle, not its upper left corner
    AtlasRef atlas = nullptr; // of its art; null: the interface's
};

class TexturedButton : public TouchButton {
public:
    TexturedButton(std::optional<Point> pos, std::string txt, ButtonStyle style, Action<> touchFunction);

    std::string text() const override { return _txt; }

    // The look of what isn't possible now; the caption stays bright. It still takes touches: see removeListener().
    virtual void setBWFilter(bool isGrey) { _buttonCont->setGrey(isGrey); }
    bool hasBWFilter() const { return _buttonCont->isGrey(); }

protected:
    void onMake() override;
    AtlasRef uiAtlas() const override { return _style.atlas ? _style.atlas : TouchButton::uiAtlas(); }
    void createButtonBack() override;
    void createInButtonContent() override;
    virtual double getMiddleWidth() const; // stage units
    virtual Ref<DisplayObject> createCaption() const;

    const std::string _txt;
    const ButtonStyle _style;
    Ref<Container> _buttonCont; // the three parts
};
