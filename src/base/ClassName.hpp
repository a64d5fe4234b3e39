#pragma once

#include <string>
#include <typeinfo>

// The name of a type as it stands in the code, without its namespace.
std::string className(const std::type_info& type);

template <class T> std::string className(const T& object) {
    return className(typeid(object)); // of what it really is
}
