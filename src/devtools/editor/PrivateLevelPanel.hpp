#pragma once

// Whether levels are stored, and listed, for the maker alone.

#include "platform/display/Container.hpp"

class Image;

class PrivateLevelPanel : public Container {
public:
    explicit PrivateLevelPanel(Point pos); // design units

    EventSender<PrivateLevelPanel> changeEvent{this};

private:
    void onTouch();

    Ref<Image> _tick;
};
