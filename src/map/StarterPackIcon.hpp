#pragma once

// A sale on the map, with the time that is left for it. A touch opens its dialog.

#include "framework/View.hpp"
#include "store/IAPData.hpp"

class TimerElement;

class StarterPackIcon : public View {
public:
    explicit StarterPackIcon(const IAPData& sale) : _sale(sale) {}
    ~StarterPackIcon() override;

    EventSender<StarterPackIcon> saleHasExpired{this};
    void start(); // the countdown, once somebody listens

private:
    void onMake() override;
    void onDestroy() override;
    Ref<DisplayObject> createPicture();
    void onTouched();

    const IAPData _sale;
    Owned<TimerElement> _timer;
};
