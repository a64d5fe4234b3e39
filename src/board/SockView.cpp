#include "board/SockView.hpp"

#include "base/MathUtils.hpp"
#include "board/ElementCounter.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/Tile.hpp"

namespace {

constexpr double ANGLE = 4 * MathUtils::DEGREE;

} // namespace

SockView::SockView(Stock& stock, const Tile& tile, double blockSize, Clock& clock) : _clock(clock) {
    const double unit = adaptSize(1) * stock.scale();
    const double middle = (tile.cols() - 1) * blockSize / 2;
    const double floor = (tile.rows() - 0.5) * blockSize;
    _hook = addChild(make<Container>());
    _hook->setPosition(middle, -80 * unit);
    _sock = _hook->addChild(stock.image(TileFactory::getTileStrByNum(tile.tileNum)));
    _sock->setPivotY(_sock->texture()->height);
    _sock->setWidth(160 * unit * tile.cols());
    _sock->setHeight(160 * unit * tile.rows());
    _sock->setPosition(0, floor - _hook->y());
    _restY = _sock->y(), _scaleX = _sock->scaleX(), _scaleY = _sock->scaleY();
    _dip = (tile.cols() > 1 ? 16 : 8) * unit;

    _counter = addChild(make<ElementCounter>(stock));
    _counter->update(tile.startCount);
    _counter->setPosition((tile.cols() - 0.5) * blockSize - _counter->width() / 2, floor - _counter->height() / 2);
}

void SockView::onDestroy() {
    _clock.removeTweens(_hook.get());
    _clock.removeTweens(_sock.get());
    Container::onDestroy();
}

void SockView::swing(int side) {
    if (_hook->rotation() == 0) {
        if (MathUtils::getRandomInt(0, 1)) side = -side;
        _hook->setRotation(-side * ANGLE);
    }
    _clock.tween(_hook.get(), MathUtils::getRandom(1.5, 2), Ease::inOutSine)
        .to(Property::rotation, side * ANGLE)
        .onComplete(this, [this, side] { swing(-side); });
}

void SockView::swallow() {
    _clock.removeTweens(_sock.get());
    _sock->setY(_restY);
    _clock.tween(_sock.get(), 0.1)
        .delay(0.1)
        .to(Property::y, _restY + _dip)
        .to(Property::scaleX, 1.05 * _scaleX)
        .to(Property::scaleY, 0.95 * _scaleY);
    _clock.tween(_sock.get(), 0.2, Ease::outBack)
        .delay(0.2)
        .to(Property::y, _restY)
        .to(Property::scaleX, _scaleX)
        .to(Property::scaleY, _scaleY);
}

void SockView::count(int left) {
    _counter->update(left, &_clock);
}
