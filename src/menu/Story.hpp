#pragma once

// The opening story in twelve parts that follow each other by themselves; a tap goes on to the next one.

#include "screens/Screen.hpp"
#include "screens/Ways.hpp"

class Movie;
class TouchButton;

class Story : public Screen {
public:
    explicit Story(Ways::StoryExit exit);
    Ways::StoryExit exit() const { return _exit; }

    void add() override;
    void step() override;
    void updateButtonsPos() override;
    void onResize() override;
    std::vector<ResourceLoadLibrary> getResourcesLibraryForDownload() const override;

private:
    void startNextPart();
    void createButtons();
    void onNext();
    void onSkip();
    void leave();

    Ways::StoryExit _exit;
    int _animNum = 0; // the part last started; beyond the last one when the story has run out
    Ref<DisplayObject> _back;
    Ref<Container> _layerMovie;
    Ref<Movie> _currentMovie;
    Ref<TouchButton> _tapAnywhere, _btnNext, _btnSkip;
};
