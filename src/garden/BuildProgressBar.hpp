#pragma once

// How near the next chest is: a bar of suns, and a present at its end. In a dialog it grows by what a level has brought, or
// shows what giving up would lose.

#include "framework/View.hpp"

class Image;

class BuildProgressBar : public View {
public:
    enum Mode { MODE_DECREASE, MODE_INCREASE };
    struct Fill { // suns
        int max;  // that the chest needs
        int from, to;
    };

    BuildProgressBar(double width, Fill fill, Mode mode) : _width(width), _fill(fill), _mode(mode) {} // design units

    // For the current chest: up to now, from how far it was before the last win.
    static Fill lastWin();

    void animate();                         // once it can be seen
    void hideLegs(Container& figure) const; // of whoever stands behind it, with the same parent

protected:
    void onMake() override;
    virtual double maxFillWidth() const { return _width - 144; } // design units, as the next
    virtual double minFillWidth() const { return 52; }
    virtual std::string startText() const;
    virtual double textX() const { return _width / 2; }
    virtual void createDecor();
    virtual void onGrowing(double) {} // 0 to 1
    virtual void onFilled() {}

    double share(int suns) const; // of the bar
    void setText(const std::string& text);
    Ref<Image> addPiece(const char* name, double x, double width); // of the fill

    const double _width;
    const Fill _fill;
    Ref<Container> _text;
    Ref<Image> _bar;

private:
    void createFrame();
    void createText(double x);
    void createRisk(double x, double width);
    void grow();
    void flash();

    const Mode _mode;
    Ref<Image> _cap, _shadow; // of the fill, at its left and right end
    Ref<Container> _risk;
};
