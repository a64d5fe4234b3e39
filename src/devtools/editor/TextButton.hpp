#pragma once

// The plain buttons of the level tools: one picture, stretched, with a caption in its middle. They hang from their upper
// left corner.

#include "devtools/editor/EditorArt.hpp"
#include "ui/TouchButton.hpp"

class TextButton : public TouchButton {
public:
    struct Look {
        const char* back = "editorBtn";
        Point size{180, 80}; // design units, as all here
        double textSize = 40;
        std::uint32_t textColor = 0xffffff;
    };
    TextButton(std::string txt, Point pos, const Look& look, Action<> onTouched);

    std::string text() const override { return _txt; }
    void repeat(); // called once a frame: the action goes on while the button is held, but a tap remains one

protected:
    void createButtonBack() override;
    void createInButtonContent() override;
    void onButtonTouch() override;
    AtlasRef uiAtlas() const override { return editorAtlas(); }

private:
    const std::string _txt;
    const Look _look;
    int _heldSteps = 0;
};

// Of a page of levels.
class LevelsTextButton : public TextButton {
public:
    static constexpr double SIZE = 100;
    LevelsTextButton(int pageNum, Point pos, Action<> onTouched)
        : TextButton(std::to_string(pageNum), pos, {"brownSquare", {SIZE, SIZE}, 46, 0xffcc00}, std::move(onTouched)) {}

private:
    void createInButtonContent() override;
};
