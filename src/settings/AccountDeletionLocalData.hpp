#pragma once

#include "base/TimeUtils.hpp"

template <class R> class Fields;

// The player's wish to be forgotten, as it is kept until it is carried out.
struct AccountDeletionLocalData {
    std::optional<Date> requestTimestamp; // none: cancelled
    std::string parseObjectId;            // of its row on the makers' server

    static const Fields<AccountDeletionLocalData>& fields();
};
