#pragma once

// The button that buys more moves. From the second offer of a level on, a strip hangs from it with all that they bring.

#include "framework/View.hpp"

class BuildContinueOffer : public View {
public:
    BuildContinueOffer(int offer, Action<> onTouched) : _offer(offer), _onTouched(std::move(onTouched)) {} // from 1

private:
    void onMake() override;
    void createStrip(double width, double ropes);
    void createGoods(double width);

    const int _offer;
    const Action<> _onTouched;
};
