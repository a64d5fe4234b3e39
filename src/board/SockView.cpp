#include "board/SockView.hpp"

#include "base/MathUtils.hpp"
#include "board/ElementCounter.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/Tile.hpp"

namespace {

constexpr double ANGLE = 4 * MathUtils::DEGREE;
constexpr double BIG_COUNTER = 1.5; // of those that cover several cells

} // namespace

SockView::SockView(Stock& stock, const Tile& tile, double blockSize, Clock& clock) : _clock(clock) {
    const double unit = adaptSize(1) * stock.scale();
    const double middle = (tile.cols() - 1) * blockSize / 2;
    const double floor = (tile.rows() - 0.5) * blockSize;
    _foot = addChild(make<Container>());
    _foot->setPosition(middle, floor);
    _sock = _foot->addChild(stock.image(TileFactory::getTileStrByNum(tile.tileNum, stock.mode())));
    _sock->setPivotY(_sock->texture()->height);
    _sock->setWidth(160 * unit * tile.cols());
    _sock->setHeight(160 * unit * tile.rows());
    _scaleX = _sock->scaleX(), _scaleY = _sock->scaleY();

    _counter = addChild(make<ElementCounter>(stock, tile.cols() > 1 ? BIG_COUNTER : 1));
    _counter->update(tile.startCount);
    _counter->setPosition((tile.cols() - 0.5) * blockSize - _counter->width() / 2, floor - _counter->height() / 2);
}

void SockView::onDestroy() {
    _clock.removeTweens(_foot.get());
    _clock.removeTweens(_sock.get());
    Container::onDestroy();
}

void SockView::rock(int side) {
    if (_foot->rotation() == 0) {
        if (MathUtils::getRandomInt(0, 1)) side = -side;
        _foot->setRotation(-side * ANGLE);
    }
    _clock.tween(_foot.get(), MathUtils::getRandom(1.5, 2), Ease::inOutSine)
        .to(Property::rotation, side * ANGLE)
        .onComplete(this, [this, side] { rock(-side); });
}

void SockView::swallow() {
    _clock.removeTweens(_sock.get());
    _clock.tween(_sock.get(), 0.1).delay(0.1).to(Property::scaleX, 1.08 * _scaleX).to(Property::scaleY, 0.9 * _scaleY);
    _clock.tween(_sock.get(), 0.2, Ease::outBack)
        .delay(0.2)
        .to(Property::scaleX, _scaleX)
        .to(Property::scaleY, _scaleY);
}

void SockView::count(int left) {
    _counter->update(left, &_clock);
}
