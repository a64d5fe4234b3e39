#pragma once

// What the dialogs of the chest event share: a green title between two keys, and the counter of the player's keys.

#include "ui/Dialog.hpp"

class Movie;

// Slides in above all dialogs, and out again.
class KeysCounter : public View {
public:
    explicit KeysCounter(int onTheirWay = 0) : _onTheirWay(onTheirWay) {} // won, but still to land here

    Point landingPlace() const; // in pixels of the screen
    void land();
    void slideOut();

private:
    void onMake() override;
    void update();

    int _onTheirWay;
    Ref<Movie> _key; // rests until one is spent
    Ref<TextField> _count;
};

class BaseChestEventDialog : public Dialog {
public:
    ~BaseChestEventDialog() override;
    void startDestroy() override;

protected:
    void onDestroy() override;
    Owned<DialogTitleCreator> makeTitleCreator() override;

    Owned<KeysCounter> _keysCounter;
};
