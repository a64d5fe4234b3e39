#pragma once

// A caption button whose caption makes a row with signs before and after it.

#include "ui/TexturedButton.hpp"

class RowButton : public TexturedButton {
public:
    struct Row {
        std::vector<Ref<DisplayObject>> before, after;
        double roomAtRight = 0; // taken by something else, design units
        double gap = 16;        // between two parts
    };
    RowButton(std::optional<Point> pos, std::string txt, ButtonStyle style, Row row, Action<> touchFunction)
        : TexturedButton(pos, std::move(txt), std::move(style), std::move(touchFunction)), _row(std::move(row)) {}

    void setBWFilter(bool isGrey) override;

protected:
    double getMiddleWidth() const override;
    void createInButtonContent() override;

private:
    std::vector<Ref<DisplayObject>> parts() const;
    Row _row;
};
