#include "cloud/ConsentRecord.hpp"

#include "base/Fields.hpp"

const Fields<ConsentRecord>& ConsentRecord::fields() {
    static const Fields<ConsentRecord> fields = Fields<ConsentRecord>()
                                                    .both("type", &ConsentRecord::type, "personalisedAds")
                                                    .add("accepted", &ConsentRecord::accepted)
                                                    .add("acceptionDateUTC", &ConsentRecord::acceptionDateUTC);
    return fields;
}
