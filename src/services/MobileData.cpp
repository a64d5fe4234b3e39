#include "services/MobileData.hpp"

#include "base/Fields.hpp"

const Fields<MobileData>& MobileData::fields() {
    using R = MobileData;
    static const Fields<R> fields = Fields<R>()
                                        .add("firstlaunch", &R::firstlaunch, true)
                                        .add("firstlaunchtime", &R::firstlaunchtime)
                                        .add("pptosAccepted", &R::pptosAccepted)
                                        .add("ppDate", &R::ppDate)
                                        .add("ppAcceptedDate", &R::ppAcceptedDate)
                                        .add("personalizedAdsConsent", &R::personalizedAdsConsent)
                                        .add("payinguser", &R::payinguser)
                                        .add("pendingPurchases", &R::pendingPurchases)
                                        .add("iapsaledata", &R::iapsaledata)
                                        .add("iappushdata", &R::iappushdata)
                                        .add("fsadstrategy", &R::fsadstrategy)
                                        .add("lastFullscreenAdTime", &R::lastFullscreenAdTime)
                                        .add("lastRewardedTime", &R::lastRewardedTime)
                                        .add("rewardedCount", &R::rewardedCount)
                                        .add("deviceToken", &R::deviceToken)
                                        .add("pushedGifts", &R::pushedGifts)
                                        .add("levelsversion", &R::levelsversion);
    return fields;
}
