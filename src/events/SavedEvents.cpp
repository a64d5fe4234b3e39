#include "events/SavedEvents.hpp"

#include "base/Fields.hpp"

const Fields<BuildEventSavedData>& BuildEventSavedData::fields() {
    using D = BuildEventSavedData;
    static const Fields<D> fields = Fields<D>().add("config", &D::config).add("data", &D::data);
    return fields;
}

const Fields<LevelUpSavableData>& LevelUpSavableData::fields() {
    using D = LevelUpSavableData;
    static const Fields<D> fields = Fields<D>().add("config", &D::config).add("data", &D::data);
    return fields;
}
