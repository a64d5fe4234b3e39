#pragma once

// How a record of the player's data becomes a stored object and back. The record lists its fields once: key, member, value
// in a new record, value when a stored record lacks it. What is stored is checked here: a value of another kind counts as
// missing. Configurations are written by people, and begin their list with ofConfig(): there "18" counts as 18 and 14.99 as
// "14.99", and what still can't be read is said on standard error, with its key.
//
//     struct RateUsData {
//         int lastShowAtLevel;
//         std::string state;
//         static const Fields<RateUsData>& fields(); // Fields<RateUsData>().add("state", &RateUsData::state, "initState")
//     };

#include "base/TimeUtils.hpp"

#include <cmath>
#include <functional>
#include <limits>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

template <class R> class Fields;

namespace Stored {

using Json = nlohmann::json;

template <class T>
concept Listed = requires {
    T::fields();
};
template <class T> struct IsList : std::false_type {};
template <class T> struct IsList<std::vector<T>> : std::true_type {};
template <class T> struct IsOptional : std::false_type {};
template <class T> struct IsOptional<std::optional<T>> : std::true_type {};

template <class T> Json from(const T& value) {
    if constexpr (Listed<T>) {
        Json object = Json::object();
        T::fields().write(value, object);
        return object;
    } else if constexpr (IsList<T>::value) {
        Json list = Json::array();
        for (const auto& entry : value) list.push_back(from(entry));
        return list;
    } else if constexpr (IsOptional<T>::value) {
        return value ? from(*value) : Json();
    } else {
        return value;
    }
}

double numberIn(const Json& text); // NaN when there is none
std::string textOf(double number);
bool refuse(const Json& value, const char* configKey); // false, and says so of a configuration

// False when the value is missing or of another kind; then the target stays. Values of a configuration come with their key.
template <class T> bool read(const Json& value, T& target, const char* configKey = nullptr) {
    if constexpr (std::is_same_v<T, Json>) {
        target = value;
        return !value.is_null();
    } else if constexpr (Listed<T>) {
        if (!value.is_object()) return refuse(value, configKey);
        T::fields().read(target, value);
    } else if constexpr (IsList<T>::value) {
        if (!value.is_array()) return refuse(value, configKey);
        target.assign(value.size(), {});
        for (size_t i = 0; i < value.size(); ++i) read(value[i], target[i], configKey);
    } else if constexpr (IsOptional<T>::value) {
        typename T::value_type inner{};
        if (!read(value, inner, configKey)) return false;
        target = std::move(inner);
    } else if constexpr (std::is_same_v<T, bool>) {
        if (!value.is_boolean()) return refuse(value, configKey);
        target = value.get<bool>();
    } else if constexpr (std::is_arithmetic_v<T>) { // a whole one loses its fraction
        const double number = value.is_number() ? value.get<double>() : configKey ? numberIn(value) : NAN;
        const double limit = std::is_integral_v<T> ? std::ldexp(1.0, std::numeric_limits<T>::digits) : INFINITY;
        if (!(number >= -limit && number < limit)) return refuse(value, configKey);
        target = T(number);
    } else if (configKey && value.is_number()) {
        target = textOf(value.get<double>());
    } else {
        if (!value.is_string()) return refuse(value, configKey);
        target = value.get<T>();
    }
    return true;
}

} // namespace Stored

template <class R> class Fields {
    template <class T> using Of = std::type_identity_t<T>;

public:
    static Fields ofConfig() {
        Fields fields;
        fields._isOfConfig = true;
        return fields;
    }

    // Without a value of their own, missing ones are empty: 0, false, no text.
    template <class T> Fields& add(std::string key, T R::*member, Of<T> fresh = {}, Of<T> absent = {}) {
        _fields.push_back({std::move(key), [=](R& r) { r.*member = fresh; },
                           [=](R& r, const Stored::Json* value, const char* configKey) {
                               if (!value || !Stored::read(*value, r.*member, configKey)) r.*member = absent;
                           },
                           [=](const R& r) { return Stored::from(r.*member); }});
        return *this;
    }
    // Missing and new are the same.
    template <class T> Fields& both(std::string key, T R::*member, Of<T> value) {
        return add(std::move(key), member, value, value);
    }
    // A date, as the text that it came as.
    Fields& date(std::string key, std::string R::*member) {
        add(std::move(key), member);
        _fields.back().read = [=, read = _fields.back().read](R& r, const Stored::Json* value, const char* configKey) {
            read(r, value, configKey);
            if (!(r.*member).empty() && !TimeUtils::fromIso(r.*member)) Stored::refuse(*value, configKey);
        };
        return *this;
    }

    void clear(R& record) const {
        for (auto& field : _fields) field.clear(record);
    }
    void read(R& record, const Stored::Json& object) const {
        for (auto& field : _fields) {
            const auto it = object.find(field.key);
            const bool isThere = it != object.end() && !it->is_null();
            field.read(record, isThere ? &*it : nullptr, _isOfConfig ? field.key.c_str() : nullptr);
        }
    }
    void write(const R& record, Stored::Json& object) const {
        for (auto& field : _fields) object[field.key] = field.write(record);
    }
    // The same in two parts: the values as they are now, put into an object whenever, and by whichever thread, it is called.
    std::function<void(Stored::Json& object)> copy(const R& record) const {
        std::vector<Stored::Json> values;
        values.reserve(_fields.size());
        for (auto& field : _fields) values.push_back(field.write(record));
        return [this, values = std::move(values)](Stored::Json& object) {
            for (size_t i = 0; i < values.size(); ++i) object[_fields[i].key] = values[i];
        };
    }

private:
    struct Field {
        std::string key;
        std::function<void(R&)> clear;
        std::function<void(R&, const Stored::Json* value, const char* configKey)> read;
        std::function<Stored::Json(const R&)> write;
    };
    std::vector<Field> _fields;
    bool _isOfConfig = false;
};
