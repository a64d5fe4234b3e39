#include "map/RewardedAdIcon.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "screens/MapArt.hpp"
#include "services/RewardedAdsManager.hpp"
#include "sound/SoundManager.hpp"
#include "ui/AnimatedButtons.hpp"

void RewardedAdIcon::onMake() {
    createContent();
    const auto movie = ImageUtil::createLoopPlayMovie("icon_watch", MapArt::library(), {}, true);
    movieClock().add(movie.get());
    const auto onTouched = Action<>(this, [] {
        app().snd().playSound("ClickS");
        app().get<RewardedAdsManager>().tryToShowRewardedAd(RewardedAdsManager::AD_FOR_DIAMONDS,
                                                            RewardedAdsManager::REWARD_AD_LOCATION_ICON);
    });
    addChild(make<DisplayContainerButton>(movie, Point{}, onTouched))->setName("watch");
}
