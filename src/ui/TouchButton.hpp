#pragma once

// What a player taps. Its pictures turn grey under the finger; the action runs when the finger leaves the screen near the
// place where it came down, whatever way it took. It makes no sound: the action does.

#include "base/Action.hpp"
#include "platform/display/Container.hpp"
#include "platform/display/Texture.hpp"

#include <optional>

class Image;

class TouchButton : public Container {
public:
    static constexpr double MIN_DISTANCE = 100; // design units between press and release that make it no tap

    // Pictures by name, "" for none; the place in stage units. Without an atlas they come from the interface's.
    // Not centred, they hang from their upper left corner.
    TouchButton(std::string backTextureName, std::string innerTextureName, std::optional<Point> pos = {},
                Action<> touchFunction = {}, AtlasRef atlas = nullptr, bool alignCenter = true);

    static std::optional<Point> inStageUnits(std::optional<Point> designUnits);

    void addListener();
    void removeListener(); // it ignores touches until addListener()
    bool isPressed() const { return _isPressed; }
    void step(); // called once a frame by an owner who wants the action repeated while the finger stays down

    EventSender<TouchButton> onButtonTouched{this};
    EventSender<TouchButton> onButtonUnTouched{this};

    Ref<Image> backImage; // null when there is none
    Ref<Image> innerImage;
    double primaryScaleX = 1; // to which a squash returns; whoever scales a squashing button sets both
    double primaryScaleY = 1;

    std::string kind() const override { return "button"; }

protected:
    void onMake() override; // back, content, place

    virtual AtlasRef uiAtlas() const; // where its pictures come from
    virtual void createButtonBack();
    virtual void createInButtonContent();
    virtual void onButtonTouch();
    virtual void onButtonUnTouch();
    virtual void makeTouch(); // runs the action

    // A part that the press turns grey; it joins the container, by default the button.
    template <class T> const Ref<T>& addTinted(const Ref<T>& part, Container* container = nullptr) {
        _images.push_back(part);
        return (container ? container : this)->addChild(part);
    }

    Action<> _touchFunction;

private:
    void onTouch(DisplayObject*, const Touch& touch);
    bool isReachable() const;
    void tint(std::uint32_t color);

    std::string _backTextureName, _innerTextureName;
    std::optional<Point> _pos;
    AtlasRef _atlas;
    bool _alignCenter;
    std::vector<Ref<DisplayObject>> _images;
    Point _startPoint;
    bool _isPressed = false;
    int _heldFrames = 0;
};
