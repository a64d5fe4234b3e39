#include "ui/RewardBigIconElement.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "ui/CounterElement.hpp"

namespace {

void addMovie(Container& parent, const std::string& name, Point place, double scale) {
    const auto movie = parent.addChild(ImageUtil::createLoopPlayMovie(name, app().uiLib(), place));
    movie->setScale(scale);
    Main::instance().clock().add(movie.get());
}

void addCounter(Container& parent, int count, Point place) {
    const auto counter = parent.addChild(make<CounterElement>(std::to_string(count)));
    counter->setPosition(place * DeviceAdapt::multiply());
}

} // namespace

RewardBigIconElement::RewardBigIconElement(Reward reward) {
    addChild(ImageUtil::createStaticMovie("icon_reward_bg_mc", app().uiLib()));
    addMovie(*this, Goods::of(reward.good).movie, {0, 0}, reward.good == DiamondId ? 1 : 1.24);
    addCounter(*this, reward.count, {128, -80});
}

BoosterIcon::BoosterIcon(const std::string& iconName, int count) {
    addChild(ImageUtil::createStaticMovie("BoostersBackStatic", app().gameLib()))->setScale(1.2);
    addMovie(*this, iconName, {130, 136}, iconName == "booster_rabbit_hand_static" ? 0.78 : 1.2);
    addCounter(*this, count, {230, 32});
}
