#pragma once

// Another game of the makers, at the lower right of the screen: a touch opens it in the store.

#include "framework/View.hpp"

class CrossPromoIcon : public View {
public:
    bool isInited() const { return bool(content()); } // there is one to show
    void setPositions();                              // the banner has come or gone

    static void tryShowCrossPromoDialog(); // the same game on the whole screen, if there is a picture

private:
    void onMake() override;
};
