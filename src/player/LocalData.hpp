#pragma once

// Small things that the player's phone remembers apart from the game, each in a record of its own. The type has a NAME and
// its fields.

#include "base/Fields.hpp"
#include "platform/files/Records.hpp"

template <class T> T loadVO(Records& records) {
    T value;
    Stored::read(records.open(std::string("save_") + T::NAME).values[T::NAME], value);
    return value;
}

template <class T> void saveVO(Records& records, const T& value) {
    Record& record = records.open(std::string("save_") + T::NAME);
    record.values[T::NAME] = Stored::from(value);
    record.write();
}
