#pragma once

// One reward of a show, open: a burst, its picture and its count. Opens at once.

#include "framework/View.hpp"

class OpeningBonus : public View {
public:
    OpeningBonus(std::string bonusStr, int count) : _bonusStr(std::move(bonusStr)), _count(count) {}

    void startRemove();
    EventSender<OpeningBonus> openedEvent{this};
    EventSender<OpeningBonus> removeEvent{this}; // it has shrunk away

protected:
    void onMake() override;
    virtual void createBonusBack(); // the burst
    virtual Ref<DisplayObject> createBonusIcon();
    virtual std::string getCountString() const { return std::to_string(_count); }

    const std::string _bonusStr;
    const int _count;
    Ref<Container> _bonusSprite; // picture and count
    Ref<DisplayObject> _burst;

private:
    void createTextCounter();
    Ref<DisplayObject> _icon;
};
