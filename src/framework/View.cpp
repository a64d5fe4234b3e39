#include "framework/View.hpp"

#include "app/Main.hpp"
#include "framework/DeviceUtils.hpp"
#include "kinora/Timeline.hpp"

#include <stdexcept>

void View::createContent(Container* layer, std::optional<Point> stageUnits) {
    _content = make<Container>();
    if (layer) layer->addChild(_content);
    if (stageUnits)
        _content->setPosition(*stageUnits);
    else
        updatePosition();
}

void View::setPosition(Point designUnits) {
    _position = designUnits;
    updatePosition();
}

void View::updatePosition() {
    if (_content && _position) _content->setPosition(adaptSize(_position->x), adaptSize(_position->y));
}

void View::add(const Ref<DisplayObject>& object, bool animate) {
    if (!_content) throw std::logic_error("Can't add child, no container");
    _content->addChild(object);
    if (!animate) return;
    if (auto* movie = dynamic_cast<Timeline*>(object.get()))
        movieClock().add(movie);
    else
        tweenLive(object);
}

void View::tweenLive(const Ref<DisplayObject>& object, bool isSmooth) {
    _liveDisplayObjects.push_back(make<LiveContent>(object.get(), isSmooth));
}

double View::bannerHeight() {
    return DeviceUtils::bannerHeight();
}
Clock& View::movieClock() {
    return levelClock ? *levelClock : Main::instance().clock();
}

void View::onDestroy() {
    _liveDisplayObjects.clear();
    if (_content) std::exchange(_content, nullptr)->destroy();
}
