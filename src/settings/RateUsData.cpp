/*
 * Ties the level and the state to their names in the saved record, through one table built at the
 * first call.
 */
#include "settings/RateUsData.hpp"

const Fields<RateUsData>& RateUsData::fields() {
    static const Fields<RateUsData> fields = Fields<RateUsData>()
                                                 .add("lastShowAtLevel", &RateUsData::lastShowAtLevel)
                                                 .both("state", &RateUsData::state, "initState");
    return fields;
}
