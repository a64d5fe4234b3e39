#pragma once

// When and where this program was built, for those who have several of them.

#include "base/TimeUtils.hpp"

namespace BuildFacts {

std::string machine();       // empty when assets/hostname.txt doesn't tell it
std::optional<Date> date();  // of the program's file
std::string localText(Date); // as the device writes dates

} // namespace BuildFacts
