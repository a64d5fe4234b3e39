#pragma once

// A won level of the chest event: the golden key, which a tap anywhere sends to the others. Then the way leads to the map.

#include "eventui/BaseChestEventDialog.hpp"

class EventCompleteDialog : public BaseChestEventDialog {
private:
    void onMake() override;
    void createKey();
    void createBanner();
    void createRabbit();
    void createTapToContinue();
    void onTapped();
    void fly();

    Ref<Container> _key;
    bool _isTapped = false;
};
