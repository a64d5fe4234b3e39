#include "kinora/Timeline.hpp"

#include "kinora/LibraryKinora.hpp"
#include "kinora/Movie.hpp"
#include "kinora/Tint.hpp"

#include <stdexcept>

namespace {
constexpr double TOLERANCE = 1e-6; // seconds: sums of 1/60 fall short of whole frames
const char* const TARGET_LAYER = "animObj";
} // namespace

void Timeline::build(const LibraryKinora& library, const Ref<DisplayObject>& target) {
    setName(_mold->id);
    const bool isFlipbook = _mold->flipbook() && !target;
    _layers.clear();
    _layers.reserve(_mold->layers.size());
    for (const LayerMold& layer : _mold->layers) {
        _layers.push_back(makeLayer(layer, isFlipbook, library, target));
        _numFrames = std::max(_numFrames, _layers.back().numFrames);
        if (isFlipbook) break; // it has one layer
    }
    _duration = _numFrames / _frameRate;
    updateFrame(0, 0);
}

Timeline::Layer Timeline::makeLayer(const LayerMold& mold, bool isFlipbook, const LibraryKinora& library,
                                    const Ref<DisplayObject>& target) {
    const auto& keyframes = mold.keyframes;
    if (keyframes.empty())
        throw std::runtime_error("Vond: no keyframes at " + _mold->id + " movie at layer " + mold.name);
    Layer layer;
    layer.mold = &mold;
    layer.numFrames = mold.frames();
    const auto showsNothing = [](const KeyframeMold& k) { return k.ref.empty(); };
    if (!isFlipbook && std::all_of(keyframes.begin(), keyframes.end(), showsNothing)) {
        addChild(make<Container>())->setName(mold.name);
        return layer;
    }
    layer.displays.reserve(keyframes.size());
    for (size_t i = 0; i < keyframes.size(); ++i) {
        const KeyframeMold& k = keyframes[i];
        if (i > 0 && keyframes[i - 1].ref == k.ref) {
            layer.displays.push_back(layer.displays.back());
            continue;
        }
        Ref<DisplayObject> display;
        if (k.ref.empty())
            display = make<Container>();
        else if (target && mold.name == TARGET_LAYER)
            display = target;
        else
            display = library.createDisplayObject(k.ref);
        if (auto* image = dynamic_cast<Image*>(display.get()); image && !target) tint(*image, k);
        display->setVisible(false);
        if (display->parent() != this) addChild(display);
        layer.displays.push_back(std::move(display));
    }
    layer.show(layer.displays[0].get());
    layer.current->setVisible(true);
    return layer;
}

void Timeline::Layer::show(DisplayObject* display) {
    current = display;
    current->setName(mold->name);
    movie = dynamic_cast<Movie*>(current);
}

int Timeline::getFrameForLabel(const std::string& label) const {
    for (size_t i = 0; i < _mold->labels.size(); ++i)
        if (std::find(_mold->labels[i].begin(), _mold->labels[i].end(), label) != _mold->labels[i].end()) return int(i);
    return -1;
}

int Timeline::frameOf(const std::string& label) const {
    if (const int frame = _numFrames ? getFrameForLabel(label) : -1; frame >= 0) return frame;
    throw std::runtime_error("No such label '" + label + "'");
}

Timeline& Timeline::loop() {
    _state = State::playing;
    _stopFrame = -1;
    return *this;
}

Timeline& Timeline::playTo(int frame) {
    return stopAt(frame).play();
}

Timeline& Timeline::stopAt(int frame) {
    _stopFrame = frame;
    return *this;
}

Timeline& Timeline::play() {
    _state = _frame >= 0 && _frame == _stopFrame ? State::stopped : State::playing;
    return *this;
}

Timeline& Timeline::stop() {
    _state = State::stopped;
    return *this;
}

Timeline& Timeline::playChildrenOnly() {
    _state = State::playingChildrenOnly;
    return *this;
}

Timeline& Timeline::goTo(int frame) {
    updateFrame(frame, 0);
    return *this;
}

void Timeline::setFrameRate(double framesPerSecond) {
    _frameRate = framesPerSecond;
    _duration = _numFrames / _frameRate;
}

void Timeline::restart() {
    goTo(0);
    _skipsAdvance = true;
}

void Timeline::advanceTime(double seconds) {
    if (seconds < 0) throw std::logic_error("Invalid time [dt=" + std::to_string(seconds) + "]");
    if (std::exchange(_skipsAdvance, false) || _state == State::stopped) return;
    if (_state == State::playing && _numFrames > 1) {
        const auto framesUntil = [this](double time) { return int((time + TOLERANCE) * _frameRate); };
        const int begin = framesUntil(_playTime), end = framesUntil(_playTime += seconds); // before it starts over
        if (_playTime >= _duration - TOLERANCE)
            _playTime = std::max(0.0, std::fmod(_playTime + TOLERANCE, _duration) - TOLERANCE);
        int frame = std::clamp(framesUntil(_playTime), 0, _numFrames - 1);
        if (_stopFrame >= 0) { // the way is counted from the frame shown; time may have run on when it stopped there
            const int ahead = (begin - _frame + _numFrames) % _numFrames;
            const int distance = (_stopFrame - _frame + _numFrames - 1) % _numFrames + 1;
            if (end - begin + ahead >= distance) {
                _state = State::stopped;
                frame = _stopFrame;
            }
        }
        updateFrame(frame, seconds);
        if (isDestroyed()) return;
        if (_state == State::stopped) {
            onStopped();
            completeEvent.dispatch();
        }
    }
    if (_mold->kind == MovieKind::sample) return; // movies around the target stand still
    for (size_t i = 0; i < _layers.size() && !isDestroyed(); ++i)
        if (Movie* movie = _layers[i].movie) movie->advanceTime(seconds);
}

void Timeline::updateFrame(int frame, double seconds) {
    if (frame < 0 || frame >= _numFrames)
        throw std::out_of_range("Invalid frame [frame=" + std::to_string(frame) + " validRange=0-" +
                                std::to_string(_numFrames - 1) + "]");
    if (_isUpdating) {
        _pendingFrame = frame;
        return;
    }
    _pendingFrame = -1;
    _isUpdating = true;
    const bool isJump = seconds <= 0;
    const bool hasWrapped = seconds >= _duration || frame < _frame;
    if (frame != _frame)
        for (Layer& layer : _layers) {
            if (hasWrapped) layer.cursor = 0, layer.needsDisplay = true;
            drawFrame(layer, frame);
        }
    if (isJump) _playTime = frame / _frameRate;

    const int old = std::exchange(_frame, frame);
    int passed = isJump ? frame : (old + 1) % _numFrames;
    const int count = isJump ? 1 : frame - old + (hasWrapped ? _numFrames : 0);
    for (int i = 0; i < count && _pendingFrame < 0 && !isDestroyed(); ++i, passed = (passed + 1) % _numFrames)
        for (const std::string& label : _mold->labels[size_t(passed)]) {
            Errors::boundary("label of a movie", [&] { labelPassed.dispatch(label); });
            if (_pendingFrame >= 0 || isDestroyed()) break;
        }
    _isUpdating = false;
    if (_pendingFrame >= 0 && !isDestroyed()) updateFrame(_pendingFrame, 0);
}

void Timeline::drawFrame(Layer& layer, int frame) {
    if (layer.displays.empty()) return;
    const auto& keyframes = layer.mold->keyframes;
    if (frame >= layer.numFrames) {
        layer.current->setVisible(false);
        layer.cursor = keyframes.size() - 1;
        layer.needsDisplay = true;
        return;
    }
    while (layer.cursor + 1 < keyframes.size() && keyframes[layer.cursor + 1].index <= frame)
        ++layer.cursor, layer.needsDisplay = true;
    if (std::exchange(layer.needsDisplay, false) && layer.displays[layer.cursor].get() != layer.current) {
        layer.current->setName({});
        layer.current->setVisible(false);
        layer.show(layer.displays[layer.cursor].get());
        if (layer.movie) static_cast<Timeline*>(layer.movie)->restart();
    }

    const KeyframeMold& k = keyframes[layer.cursor];
    DisplayObject& o = *layer.current;
    if (layer.cursor + 1 == keyframes.size() || frame == k.index || !k.tweened) {
        o.setPosition(k.x, k.y);
        o.setScaleX(k.scaleX), o.setScaleY(k.scaleY);
        o.setSkew(k.skewX, k.skewY);
        o.setAlpha(k.alpha);
    } else {
        const KeyframeMold& n = keyframes[layer.cursor + 1];
        double t = double(frame - k.index) / k.duration;
        if (k.ease < 0)
            t = -k.ease * (1 - (1 - t) * (1 - t)) + (1 + k.ease) * t;
        else if (k.ease > 0)
            t = k.ease * t * t + (1 - k.ease) * t;
        const auto between = [t](double from, double to) { return from + (to - from) * t; };
        o.setPosition(between(k.x, n.x), between(k.y, n.y));
        o.setScaleX(between(k.scaleX, n.scaleX)), o.setScaleY(between(k.scaleY, n.scaleY));
        o.setSkew(between(k.skewX, n.skewX), between(k.skewY, n.skewY));
        o.setAlpha(between(k.alpha, n.alpha));
    }
    o.setPivot(k.pivotX, k.pivotY);
    o.setVisible(k.visible);
}

void Timeline::setTouchable(bool touchable) {
    for (Layer& layer : _layers)
        for (auto& display : layer.displays) display->setTouchable(touchable);
    Container::setTouchable(touchable);
}

Rect Timeline::boundsAfter(const Matrix& m) const {
    Rect all;
    for (const Layer& layer : _layers) {
        if (layer.displays.empty() || layer.mold->keyframes[layer.cursor].ref.empty()) continue;
        const Rect r = layer.current->boundsAfter(m * layer.current->matrix());
        all = all.isEmpty() ? r : all.united(r);
    }
    return all.isEmpty() ? Rect{m.tx, m.ty, 0, 0} : all;
}

void Timeline::onStageChanged() {
    if (!stage()) leaveClocks();
}

void Timeline::onDestroy() {
    labelPassed.destroy();
    completeEvent.destroy();
    Container::onDestroy();
}
