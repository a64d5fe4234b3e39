#include "settings/AccountDeletionLocalData.hpp"

#include "base/Fields.hpp"

const Fields<AccountDeletionLocalData>& AccountDeletionLocalData::fields() {
    using D = AccountDeletionLocalData;
    static const Fields<D> fields =
        Fields<D>().add("requestTimestamp", &D::requestTimestamp).add("parseObjectId", &D::parseObjectId);
    return fields;
}
