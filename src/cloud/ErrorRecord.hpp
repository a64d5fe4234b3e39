#pragma once

#include <stdexcept>
#include <string>

template <class R> class Fields;

// An error as the makers get it. Two with the same fields are the same error, also in a later run.
struct ErrorRecord {
    static constexpr int NO_ID = 2147483647;
    std::string message;
    int id = NO_ID;
    std::string name;
    std::string stack;

    friend bool operator==(const ErrorRecord&, const ErrorRecord&) = default;
    static const Fields<ErrorRecord>& fields();
};

// An error whose record is known to whoever throws it.
struct RecordedError : std::runtime_error {
    explicit RecordedError(ErrorRecord r) : std::runtime_error(r.message), record(std::move(r)) {}
    ErrorRecord record;
};
