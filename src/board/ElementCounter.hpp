#pragma once

// The round badge of a piece that needs several hits or tiles. Around its own middle.

#include "platform/display/Container.hpp"
#include "platform/display/TextField.hpp"

class Clock;
class Stock;

class ElementCounter : public Container {
public:
    explicit ElementCounter(Stock& stock, double size = 1) : _stock(stock), _size(size) {}

    void update(int count, Clock* pulseOn = nullptr);
    std::string text() const override { return _txt->text(); }

private:
    void onMake() override;

    Stock& _stock;
    const double _size;
    Ref<TextField> _txt;
    double _extraScale = 1;
};
