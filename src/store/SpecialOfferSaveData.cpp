#include "store/SpecialOfferSaveData.hpp"

#include "base/Fields.hpp"

const Fields<SpecialOfferSaveData>& SpecialOfferSaveData::fields() {
    static const Fields<SpecialOfferSaveData> fields = Fields<SpecialOfferSaveData>()
                                                           .add("config", &SpecialOfferSaveData::config)
                                                           .add("IAPStory", &SpecialOfferSaveData::IAPStory);
    return fields;
}
