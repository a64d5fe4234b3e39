#include "board/TileView.hpp"

#include "board/SockView.hpp"
#include "board/Stock.hpp"
#include "board/TileFactory.hpp"
#include "framework/DeviceAdapt.hpp"
#include "rules/Tile.hpp"

#include <numbers>

namespace {

constexpr Look LIT{{26, 26, 26}, false}; // a fifth brighter

} // namespace

void TileView::onMake() {
    setTouchable(false);
    _body = addChild(make<Container>());
}

void TileView::show(const Tile& tile, double blockSize) {
    const char* movie = TileFactory::getTileMovieByNum(tile.tileNum);
    const char* image = TileFactory::getTileStrByNum(tile.tileNum, _stock.mode());
    if (isSock(tile.tileNum))
        _sock = _body->addChild(make<SockView>(_stock, tile, blockSize, _clock));
    else if (*movie)
        showMovie(movie);
    else if (*image)
        showPicture(image);
    showLock(tile.lockNum);
}

void TileView::clear() {
    _clock.removeTweens(this);
    _clock.removeTweens(_body.get());
    if (_sock) std::exchange(_sock, nullptr)->destroy();
    removePicture();
    removeMovie();
    showLock(0);
    setStarred(false);
    discharge();
    _body->setScale(1);
    _body->setPosition(0, 0);
    _body->setRotation(0);
    setVisible(true);
    isFalling = _isLit = _isHinted = false;
}

void TileView::showPicture(std::string_view name) {
    removePicture();
    _picture = _stock.image(name);
    _body->addChild(_picture, 0);
}

void TileView::showMovie(std::string_view name) {
    removeMovie();
    _movie = _stock.movie(name);
    _body->addChild(_movie, 0);
    _clock.add(_movie.get());
}

void TileView::playMovie(std::string_view name, std::string_view then) {
    showMovie(name);
    _movie->playTo(_movie->numFrames() - 1);
    if (then.empty()) return;
    _movie->completeEvent.listenOnce(this, [this, then = std::string(then)] { showMovie(then); });
}

void TileView::removePicture() {
    if (!_picture) return;
    _clock.removeTweens(_picture.get());
    _stock.putBack(std::exchange(_picture, nullptr));
}

void TileView::removeMovie() {
    if (!_movie) return;
    _clock.removeTweens(_movie.get());
    _movie->completeEvent.removeAllListeners();
    _stock.putBack(std::exchange(_movie, nullptr));
}

void TileView::showLock(int lockNum) {
    static constexpr const char* LOCKS[] = {"", "lock1", "lock2", "lock3"};
    if (_lock) _stock.putBack(std::exchange(_lock, nullptr));
    if (lockNum > 0) _lock = _body->addChild(_stock.image(LOCKS[lockNum]));
}

// It comes a little towards the finger.
void TileView::setLit(bool on) {
    if (on == _isLit) return;
    _isLit = on;
    if (_picture) _picture->setLook(on ? LIT : Look{});
    _clock.removeTweens(_body.get());
    _clock.tween(_body.get(), on ? 0.07 : 0.2, on ? Ease::out : Ease::outBack).scaleTo(on ? 1.1 : 1);
}

void TileView::setStarred(bool on) {
    if (on == bool(_star)) return;
    if (!on) {
        _clock.removeTweens(_star.get());
        _stock.putBack(std::exchange(_star, nullptr));
        return;
    }
    _star = _stock.movie("star_for_selection_an");
    addChild(_star, 0);
    _clock.add(_star.get());
    _star->setAlpha(0);
    _clock.tween(_star.get(), 0.25).fadeTo(1);
}

void TileView::charge(std::uint32_t light, double delay, double seconds) {
    constexpr double GROWS = 0.3, TREMBLES = 0.12, SWINGS = 24; // of its size; radians; radians a second
    discharge();
    _halo = _stock.image("color_glow");
    _halo->setColor(light);
    _halo->setScale(0);
    addChild(_halo, 0);
    _clock.removeTweens(_body.get());
    _clock.tween(_halo.get(), seconds)
        .delay(delay)
        .run([this, seconds](double t) {
            _halo->setScale((1 + 1.1 * t) * _stock.scale());
            _body->setScale(1 + GROWS * t);
            _body->setRotation(TREMBLES * t * std::sin(SWINGS * seconds * t));
        })
        .onComplete(this, [this] { discharge(); });
}

void TileView::discharge() {
    if (!_halo) return;
    _clock.removeTweens(_halo.get());
    _stock.putBack(std::exchange(_halo, nullptr));
    _body->setScale(1);
    _body->setRotation(0);
}

void TileView::lean(Point way, double turn, double delay) {
    constexpr double TIME = 0.4, ANGLE = 5 * std::numbers::pi;
    if (_body->numChildren() == 0) return; // it isn't seen
    _clock.tween(_body->childAt(0), TIME).delay(delay).run([this, way, turn](double t) {
        const double side = (1 - t) * std::sin(ANGLE * t);
        _body->setPosition(way * side);
        _body->setRotation(turn * side);
    });
}

void TileView::tremble(double seconds) {
    constexpr double ANGLE = 8 * std::numbers::pi;
    _clock.tween(_body->childAt(0), seconds).run([this](double t) {
        const double side = t < 1 ? t * std::sin(ANGLE * t) : 0;
        _body->setPosition(adaptSize(7) * _stock.scale() * side, 0);
        _body->setRotation(0.06 * side);
    });
}

void TileView::startHint() {
    _isHinted = true;
    _clock.removeTweens(_body.get());
    pulse(1.1);
}

void TileView::pulse(double scale) {
    _clock.tween(_body.get(), 0.5, Ease::inOutSine).scaleTo(scale).onComplete(this, [this, scale] {
        pulse(2 - scale);
    });
}

void TileView::stopHint() {
    if (!std::exchange(_isHinted, false)) return;
    _clock.removeTweens(_body.get());
    _body->setScale(1);
}
