#pragma once

// Large papers on which the rabbit tells how the garden stands: it is open, not open yet, something has been built, it is
// over.

#include "garden/BuildDialogs.hpp"

class TimerElement;

class BuildNotice : public BuildAnimatedDialog {
protected:
    struct Look {
        const char *paper, *title, *description;
        double textSize, textY; // of the description, its middle; design units
        const char* rabbit;     // a movie
        Point rabbitPlace;
        const char* button;
    };
    void build() override;
    void onAllAnimationsEnded() override; // from now on he speaks now and then
    void onDestroy() override;
    virtual const Look& look() const = 0;
    virtual void addParts() {} // behind the rabbit
    virtual void onButton() { onClose(); }
    void addPlate(); // below the title

    Ref<Movie> _rabbit;
};

// Comes on the map until the player has started, and then every three hours. It starts the event.
class BuildWelcomeDialog : public BuildNotice {
public:
    BuildWelcomeDialog();
    ~BuildWelcomeDialog() override;
    void startDestroy() override;

private:
    void build() override;
    void onDestroy() override;
    const Look& look() const override;
    void addParts() override;
    void onButton() override;

    Owned<TimerElement> _timer;
};

// The garden opens at a higher level of the map.
class BuildLevelLockedEventDialog : public BuildNotice {
    const Look& look() const override;
    void addParts() override;
};

// On the map: something new stands in the garden.
class BuildEventUpgradeFinishedDialog : public BuildNotice {
    void build() override;
    void onAllAnimationsEnded() override {}
    const Look& look() const override;
    void addParts() override;
    void onButton() override;
};

// The farewell, once for each garden.
class BuildEventEndedDialog : public BuildNotice {
    void onMake() override;
    const Look& look() const override;
    void onButton() override { onClose(); }
    void onClose() override; // from the garden to the map
};
