#pragma once

// What stands on the chest event's main dialog: its levels and its chests. Each shows its state as it is when made, and tells
// when that is over.

#include "events/ChestEventManager.hpp"
#include "ui/TimerElement.hpp"

class TextField;

// A line of figures around its middle.
class EventCountdown : public StandardTimerView {
protected:
    void createCountdown(Point place, double size, std::uint32_t color, double maxWidth, Date timeLeft);

private:
    void updateTimerText(const std::string& text) override;

    Ref<TextField> _text;
    double _maxWidth = 0; // design units
};

class EventLevelIcon : public EventCountdown {
public:
    EventLevelIcon(int slot, Action<> onTouched);

    IconStates iconState() const { return _state; }

private:
    void onMake() override;

    const int _slot;
    const IconStates _state;
    const Action<> _onTouched;
};

// It sleeps until the player has the keys for it: then it stirs, and light comes out of its lid.
class ChestIcon : public EventCountdown {
public:
    ChestIcon(int chest, Action<> onTouched) : _chest(chest), _onTouched(std::move(onTouched)) {}

    void open(); // after it has been paid

private:
    void onMake() override;

    const int _chest;
    const Action<> _onTouched;
    Ref<Container> _closed;
};
