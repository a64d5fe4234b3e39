#pragma once

// Keeps what the system noted about a crash until the next start.

#include "base/Object.hpp"
#include "base/TimeUtils.hpp"

#include <optional>
#include <string>

struct CrashReport {
    std::string name;
    std::string reason;
    std::string text;
    Date date = 0;
};

class CrashReports : public Object {
public:
    virtual bool isSupported() const = 0;
    virtual std::optional<CrashReport> take() = 0; // that of the last run, once
};
