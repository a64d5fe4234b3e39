#pragma once

// The choice of the language, by flags.

#include "ui/TouchButton.hpp"

// Shows the flag of the present language.
class LanguageButton : public TouchButton {
public:
    explicit LanguageButton(std::optional<Point> pos, double scale = 1); // stage units

    void updateFlag();
    EventSender<LanguageButton> selectedEvent{this}; // each time a finger leaves it

protected:
    void onMake() override;
    void createInButtonContent() override { updateFlag(); }
    void onButtonUnTouch() override;

private:
    double _scale;
    Ref<Image> _flag;
};

// All flags on a panel, each with the name that its language gives itself. Touching one takes that language and saves it.
class LanguageSelection : public Container {
public:
    LanguageSelection();
    EventSender<LanguageSelection> removeEvent{this}; // one was chosen: the owner ends it

private:
    void choose(int language);
};
