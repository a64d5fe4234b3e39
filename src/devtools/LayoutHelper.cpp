/*
 * Turns key presses into changes of the one object in objectToOperate. Real keys from the window
 * and simulated ones both end in onKey(), which first updates the mode or the step sizes and then
 * passes the key to act(). Only one helper may live at a time, as simulateKey() reaches it through
 * the static instance.
 */
#include "devtools/LayoutHelper.hpp"

#include "app/Main.hpp"
#include "base/MathUtils.hpp"
#include "framework/DeviceAdapt.hpp"
#include "platform/display/DisplayObject.hpp"
#include "platform/window/Window.hpp"

void LayoutHelper::onMake() {
    if (instance) throw std::logic_error("LayoutHelper is Singleton");
    instance = this;
    Main::instance().window().keyEvent.addListener(this, [this](Window*, const Key& key) {
        if (key.isDown) onKey(key.code);
    });
}

void LayoutHelper::onDestroy() {
    // A second helper that was refused in onMake() must not clear the pointer to the first.
    if (instance == this) instance = nullptr;
}

void LayoutHelper::simulateKey(int key) {
    if (instance) instance->onKey(key);
}

void LayoutHelper::onKey(int key) {
    // F1 moves, F2 scales and F3 turns, which relies on the order of the State values.
    if (key >= Key::F1 && key < Key::F1 + 3) _state = State(STATE_MOVE + key - Key::F1);
    if (key >= '1' && key <= '4') setSteps(key - '1');
    if (DisplayObject* object = objectToOperate.get()) act(*object, key);
}

void LayoutHelper::setSteps(int preset) {
    static const struct {
        // act() passes the move step through adaptSize(), which undoes deAdaptSize(1), so preset 1
        // moves by a single unit of the screen.
        double move, scale, turn;
    } PRESETS[] = {{DeviceAdapt::deAdaptSize(1), 1.01, 5}, {10, 1.05, 10}, {50, 1.1, 15}, {100, 1.5, 30}};
    objectStepSize = PRESETS[preset].move;
    objectScaleStepSize = PRESETS[preset].scale;
    objectRotationStepSize = PRESETS[preset].turn;
}

void LayoutHelper::act(DisplayObject& object, int key) const {
    if (key == Key::PAD_0) return object.setPivot(0, 0);
    if (key > Key::PAD_0 && key <= Key::PAD_0 + 9) { // as the keys lie
        static constexpr const char *COLUMNS[] = {"left", "center", "right"}, *ROWS[] = {"bottom", "center", "top"};
        // Pad 7 gives place 6, so column 0 and row 2: left and top.
        const int place = key - Key::PAD_0 - 1;
        return object.alignPivot(COLUMNS[place % 3], ROWS[place / 3]);
    }
    if (key < Key::LEFT || key > Key::DOWN) return;
    const bool isForward = key == Key::RIGHT || key == Key::DOWN, isAcross = key == Key::LEFT || key == Key::RIGHT;
    const double step = (isForward ? 1 : -1) * adaptSize(objectStepSize);
    switch (_state) {
    case STATE_MOVE: return isAcross ? object.setX(object.x() + step) : object.setY(object.y() + step);
    case STATE_ROTATE:
        return object.setRotation(object.rotation() +
                                  (isForward ? 1 : -1) * objectRotationStepSize * MathUtils::DEGREE);
    case STATE_SCALE:
        if (isAcross) {
            // The width changes by the move step, and the height then takes over the resulting
            // scale.
            object.setWidth(object.width() + step);
            return object.setScaleY(object.scaleX());
        }
        // Right and down count as forward, so down divides and shrinks: at 1.05 a scale of 1
        // becomes 0.95. ROUNDING keeps a product a hair under a whole number from losing a
        // hundredth.
        const auto scaled = [&](double scale) { // two places are kept, the rest is cut
            constexpr double ROUNDING = 1e-9;
            return std::trunc(100 * (isForward ? scale / objectScaleStepSize : scale * objectScaleStepSize) +
                              ROUNDING) /
                   100;
        };
        object.setScaleX(scaled(object.scaleX()));
        object.setScaleY(scaled(object.scaleY()));
    }
}
