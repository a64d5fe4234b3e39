#pragma once

// Three lessons in the garden: where its levels begin, how something is built, and that there is more to build. All but what
// a lesson speaks of lies in the dark.

#include "framework/Controller.hpp"
#include "platform/display/Container.hpp"

class BuildEventLocationScreen;
class BuildEventUpgradeElement;
class Movie;
class PopUpDialog;

class BuildTutorialsManager : public Controller {
public:
    explicit BuildTutorialsManager(BuildEventLocationScreen& garden) : _garden(garden) {}

    bool hasLesson(bool isQuiet) const; // the last one waits until nothing else is to be seen
    void start();                       // it
    void step() override;               // whether the player has done what it asks for

    bool isAtPlay() const { return _lesson == 1; } // which the player may press, though a lesson is open
    void onPlay();                                 // he has: the lesson is over, and the caller saves

private:
    void onDestroy() override { restore(); }
    bool isLessonDue(int lesson) const;
    BuildEventUpgradeElement* object() const; // which the lesson is about
    void say(const char* textId, bool isRight, double y);
    void point(const Ref<Container>& at, bool isMirrored = true);
    void placeHand();
    void lift(const Ref<Container>& part, Container& layer);
    void restore();
    void end();

    struct Lifted {
        Ref<Container> part;
        Link<Container> home;
        int index; // there
        Point place;
    };
    BuildEventLocationScreen& _garden;
    int _lesson = 0; // that is open
    int _part = 0;
    std::vector<Lifted> _lifted;
    Ref<Movie> _hand;
    Link<PopUpDialog> _popUp;
};
