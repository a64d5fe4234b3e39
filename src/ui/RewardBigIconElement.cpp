#include "ui/RewardBigIconElement.hpp"

#include "app/Application.hpp"
#include "app/Main.hpp"
#include "framework/ImageUtil.hpp"
#include "ui/CounterElement.hpp"

#include <stdexcept>

namespace {

constexpr struct {
    const char* movie;
    double scale;
} REWARDS[] = {
    {"boost_bomb_static", 1.24},          {"booster_cross_bomb_static", 1.24}, {"boost_colored_bomb_static", 1.24},
    {"booster_rabbit_hand_static", 1.24}, {"RewardDiamondIconStatic", 1},
};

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

RewardBigIconElement::RewardBigIconElement(int rewardType, int rewardCount) {
    if (rewardType < 0 || rewardType >= int(std::size(REWARDS)))
        throw std::out_of_range("no such reward: " + std::to_string(rewardType));
    addChild(ImageUtil::createStaticMovie("icon_reward_bg_mc", app().uiLib()));
    addMovie(*this, REWARDS[rewardType].movie, {0, 0}, REWARDS[rewardType].scale);
    addCounter(*this, rewardCount, {128, -80});
}

BoosterIcon::BoosterIcon(const std::string& iconName, int count) {
    addChild(ImageUtil::createStaticMovie("BoostersBackStatic", app().gameLib()))->setScale(1.2);
    addMovie(*this, iconName, {130, 136}, iconName == "booster_rabbit_hand_static" ? 0.78 : 1.2);
    addCounter(*this, count, {230, 32});
}
