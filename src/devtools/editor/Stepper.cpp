/*
 * Shows a number and changes it by two buttons. Both go through change(), which keeps to the range
 * and reports to _onChange, while setValue() takes any number and reports nothing.
 */
#include "devtools/editor/Stepper.hpp"

#include "framework/DeviceAdapt.hpp"
#include "framework/TextUtil.hpp"

Stepper::Stepper(const std::string& name, const Places& places, int value, Range range,
                 std::function<void(int)> onChange)
    : _range(range), _onChange(std::move(onChange)) {
    const TextButton::Look look{"editorBtn2", {BUTTON, BUTTON}, 50};
    _minus = addChild(make<TextButton>("-", places.minus, look, Action<>(this, [this] { change(-_range.step); })));
    _plus = addChild(make<TextButton>("+", places.plus, look, Action<>(this, [this] { change(_range.step); })));
    _minus->setName(name + "-");
    _plus->setName(name + "+");
    _txt = addChild(TextUtil::createTxt("", places.value, {.size = 40}));
    setValue(value);
}

void Stepper::setValue(int value) {
    _value = value;
    _txt->setText(std::to_string(value));
    _txt->alignPivot();
}

void Stepper::change(int by) {
    // The limits widen to take in the present value, so one set from outside isn't pulled in: from
    // -5 with least 0, plus gives -4 and minus does nothing.
    const int next = std::clamp(_value + by, std::min(_value, _range.least), std::max(_value, _range.most));
    if (next == _value) return;
    setValue(next);
    _onChange(next);
}

void Stepper::step() {
    _minus->repeat();
    _plus->repeat();
}
