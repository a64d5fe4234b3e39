#pragma once

// The countdown of all that ends: offers, events, lives. It follows the device's clock, wherever the player was meanwhile.
//
//     _timer = make<TimerElement>(170, 40, 0xffffff);
//     _timer->TimerExpiredEvent.addListener<&OfferIcon::onExpired>(this);
//     _timer->StartTimer(offer.timeLeft()); // tells at once when that is over

#include "base/TimeUtils.hpp"
#include "framework/View.hpp"

class TextField;

struct TimerData {
    enum ViewMode { TIME_VIEW_MODE_LONG, TIME_VIEW_MODE_SHORT }; // 71:59:59, and "4 days" from there on; or 59:59

    ViewMode mode = TIME_VIEW_MODE_LONG;
    int secondsShift = 0; // added to what is shown, for a long time that is counted down in steps

    std::string getFormattedTime(Date timeLeft) const; // below 0 it is over
};

// Tells the time each second; how it is drawn is up to the subclass.
class StandardTimerView : public View {
public:
    void manuallyUpdateTimer(Date timeLeft); // for an owner that counts by itself
    EventSender<StandardTimerView> TimerExpiredEvent{this};

protected:
    void createTimer(Date timeLeft, TimerData data = {});
    virtual void updateTimerText(const std::string& text) = 0;

    TimerData _timerData;

private:
    void tick() { manuallyUpdateTimer(_finalDate - TimeUtils::now()); }

    Date _finalDate = 0;
    Link<DelayedCall> _timer;
};

// A line of text, hanging from its upper middle; what is too wide for its place shrinks.
class TimerElement : public StandardTimerView {
public:
    explicit TimerElement(double maxWidth, double fontSize = 52, std::uint32_t color = 0xcf8e47)
        : _maxWidth(maxWidth), _fontSize(fontSize), _color(color) {}

    void StartTimer(Date timeLeft, TimerData data = {}) { createTimer(timeLeft, data); }

protected:
    void onMake() override;
    Ref<TextField> _timerText;

private:
    void updateTimerText(const std::string& text) override;

    const double _maxWidth, _fontSize; // design units
    const std::uint32_t _color;
};

// Beside a clock, on a plate that hangs from its upper left corner.
class TimerBlockWithBack : public TimerElement {
public:
    TimerBlockWithBack() : TimerElement(400, 74, 0xffffff) {}

private:
    void onMake() override;
};
