#pragma once

// The level-up event on the map: the winged chest that waits at a level, and later its key. They come and go with the event's
// states, and tell it when they have.

#include "framework/View.hpp"

class LevelUpPopUp;
class TimerElement;

class LevelUpMapElement : public View {
public:
    // The layer glides with the map; the places are those of players who have finished so many levels.
    using Places = std::function<Point(int doneLevel)>;
    LevelUpMapElement(Container& layer, Places places) : _layer(layer), _places(std::move(places)) {}
    ~LevelUpMapElement() override;

private:
    void onMake() override;
    void onDestroy() override;
    void show();
    void createChest();
    void createKey();
    void onChestTouched();
    void appear(int nextState);
    void vanish(int nextState);

    enum class Thing { none, chest, key };
    Container& _layer;
    const Places _places;
    Thing _thing = Thing::none;
    Ref<Container> _view;
    Owned<TimerElement> _timer;
    Owned<LevelUpPopUp> _popUp;
};

// In the row of the map's buttons; it tells whether there is a key.
class LevelUpMapButton : public View {
public:
    ~LevelUpMapButton() override;

private:
    void onMake() override;
    void onDestroy() override;

    Owned<LevelUpPopUp> _popUp;
};

// A speech bubble whose tip is its place; it is gone after a while.
class LevelUpPopUp : public View {
public:
    LevelUpPopUp(std::string message, bool isUpsideDown) : _message(std::move(message)), _isUpsideDown(isUpsideDown) {}

    EventSender<LevelUpPopUp> goneEvent{this};

private:
    void onMake() override;

    const std::string _message;
    const bool _isUpsideDown; // below its tip
};
