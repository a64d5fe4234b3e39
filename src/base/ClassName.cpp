#include "base/ClassName.hpp"

#include <cstdlib>
#include <cxxabi.h>

std::string className(const std::type_info& type) {
    char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string name = text ? text : type.name();
    std::free(text);
    if (const size_t colons = name.rfind("::"); colons != std::string::npos) name.erase(0, colons + 2);
    return name;
}
