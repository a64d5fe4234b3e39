#pragma once

// The base of everything that is seen and has a logic of its own: a controller with a container, its content.

#include "framework/Controller.hpp"
#include "framework/DeviceAdapt.hpp"
#include "framework/Language.hpp"
#include "framework/LiveContent.hpp"
#include "framework/Transform.hpp"
#include "platform/display/Container.hpp"

#include <optional>

class Timeline;

// What a running level lends to all views. The level puts it up in its constructor and takes it down when it ends.
struct LevelMeasures {
    Clock* clock;      // stands still while the level is paused
    double blockSize;  // side of a board cell, stage units
    double blockScale; // of the art on the board

    static inline const LevelMeasures* current = nullptr; // null outside of a level
};

class View : public Controller {
public:
    const Ref<Container>& content() const { return _content; } // null before createContent() and after the end
    virtual void setPosition(Point designUnits);

    // Animated, a movie joins the level's clock (outside of a level the global one) and anything else breathes.
    template <class T> const Ref<T>& addChild(const Ref<T>& object, bool animate = false) {
        add(object, animate);
        return object;
    }
    void tweenLive(const Ref<DisplayObject>& object, bool isSmooth = false); // it breathes as long as this view lives

    static double blockSize(); // 160 design units outside of a level
    static double blockScale();
    static double bannerHeight(); // stage units to keep free at the bottom
    static Clock& movieClock();   // the level's, outside of one the global clock

protected:
    // A place given here is in stage units; without one, that of setPosition() holds.
    void createContent(Container* layer = nullptr, std::optional<Point> stageUnits = {});
    virtual void updatePosition();
    void onDestroy() override; // ends the content with all that is in it

    std::optional<Point> _position; // design units

private:
    void add(const Ref<DisplayObject>& object, bool animate);
    Ref<Container> _content;
    std::vector<Owned<LiveContent>> _liveDisplayObjects;
};
