#include "events/StorySaleEventData.hpp"

#include "base/Fields.hpp"

const Fields<SalePlace>& SalePlace::fields() {
    using R = SalePlace;
    static const Fields<R> fields =
        Fields<R>::ofConfig().add("x", &R::x).add("y", &R::y).add("width", &R::width).add("height", &R::height);
    return fields;
}

const Fields<SaleTexts>& SaleTexts::fields() {
    using R = SaleTexts;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("title", &R::title)
                                        .add("descrTop", &R::descrTop)
                                        .add("descrBottom", &R::descrBottom)
                                        .add("buttonFree", &R::buttonFree);
    return fields;
}

const Fields<StorySaleEventData>& StorySaleEventData::fields() {
    using R = StorySaleEventData;
    static const Fields<R> fields = Fields<R>::ofConfig()
                                        .add("iteration", &R::iteration)
                                        .add("availableFromLevel", &R::availableFromLevel)
                                        .date("startTime", &R::startTime)
                                        .date("endTime", &R::endTime)
                                        .add("duration", &R::duration)
                                        .add("localization", &R::localization)
                                        .add("iconName", &R::iconName)
                                        .add("imageName", &R::imageName)
                                        .add("decorName", &R::decorName)
                                        .add("decorSideName", &R::decorSideName)
                                        .add("dataURL", &R::dataURL)
                                        .add("isFullURL", &R::isFullURL)
                                        .date("imagesRefreshData", &R::imagesRefreshData)
                                        .add("iconData", &R::iconData)
                                        .add("decorTopData", &R::decorTopData)
                                        .add("decorSideData", &R::decorSideData);
    return fields;
}

bool StorySaleEventData::isComplete() const {
    return TimeUtils::fromIso(startTime) && TimeUtils::fromIso(endTime) && duration && !iconName.empty() && iconData &&
           !localization.empty();
}
