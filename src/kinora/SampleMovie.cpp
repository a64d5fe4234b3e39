#include "kinora/SampleMovie.hpp"

#include "kinora/LibraryKinora.hpp"

#include <stdexcept>

SampleMovie::SampleMovie(std::shared_ptr<const MovieMold> mold, const LibraryKinora& library)
    : Timeline(std::move(mold)), _library(&library) {
    setName(_mold->id);
}

void SampleMovie::startInit(const Ref<DisplayObject>& target, bool afterEndRemove, Action<> onRemove) {
    if (!_library) throw std::logic_error("the library of " + _mold->id + " is gone");
    _afterEndRemove = afterEndRemove;
    _target = target;
    _start.read(*target);
    _onRemove = afterEndRemove ? std::move(onRemove) : Action<>();
    build(*_library.get(), target);
}

void SampleMovie::setStartParamsToMovie() {
    _start.write(*this);
}

void SampleMovie::removeLoopMovie() {
    stop();
    goTo(numFrames() - 1);
    restore();
}

void SampleMovie::onStopped() {
    if (_afterEndRemove) restore();
}

void SampleMovie::restore() {
    const Ref<DisplayObject> target = _target; // the callback may end this movie
    const Placement start = _start;
    _onRemove();
    start.write(*target);
}

void SampleMovie::Placement::read(const DisplayObject& o) {
    position = o.position();
    scale = {o.scaleX(), o.scaleY()};
    pivot = {o.pivotX(), o.pivotY()};
    skew = {o.skewX(), o.skewY()};
    alpha = o.alpha();
}

void SampleMovie::Placement::write(DisplayObject& o) const {
    o.setPosition(position);
    o.setScaleX(scale.x), o.setScaleY(scale.y);
    o.setPivot(pivot.x, pivot.y);
    o.setSkew(skew.x, skew.y);
    o.setAlpha(alpha);
}
