#pragma once

// A booster's slot: its picture, and the player's stock of it or a plus sign. It follows the bank.

#include "framework/View.hpp"
#include "player/BonusesBank.hpp"
#include "ui/CounterElement.hpp"
#include "ui/TouchButton.hpp"

class Movie;
class StaticMovie;

// The slot itself; hangs from its upper left corner.
class BonusButton : public TouchButton {
public:
    BonusButton(std::string iconStr, bool isAvailable, Action<> touchFunction = {});

    void setPlusShown(bool isShown); // for available ones, as the next
    void startBackAnimation();       // glows
    void removeBackAnimation();
    void rattle(); // a locked one

protected:
    void createButtonBack() override;

private:
    std::string _iconStr;
    bool _isAvailable;
    Ref<Image> _plusBackImage, _plusImage;
    Ref<StaticMovie> _backStatic;
    Ref<Movie> _backAnimated;
};

class BoosterSlot : public View {
public:
    explicit BoosterSlot(int booster, bool isAvailable = true) : _booster(booster), _isAvailable(isAvailable) {}

    int booster() const { return _booster; }
    bool isAvailable() const { return _isAvailable; }
    virtual int shownCount() const;
    static std::optional<Point> landingPlace(int booster); // of its newest slot, in pixels of the screen
    virtual void updateTextField();

protected:
    void onMake() override;
    void onDestroy() override;
    virtual void onTouched() {}

    Ref<BonusButton> _button;
    Ref<CounterElement> _counter; // null when locked

private:
    static inline std::vector<BoosterSlot*> _slots;
    int _booster;
    bool _isAvailable;
};
