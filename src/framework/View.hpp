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

    static double bannerHeight(); // stage units to keep free at the bottom

    // What moves in a running level stands still while it is paused.
    static Clock& movieClock();                // the level's, outside of one the global clock
    static inline Clock* levelClock = nullptr; // lent by the level as long as it lives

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
