#pragma once

// The player's data: named records of named values, each a file of its own. A record is written whole; the last good
// one is kept and used when the newest can't be read.

#include "base/Object.hpp"

#include <cmath>
#include <filesystem>
#include <limits>
#include <map>
#include <nlohmann/json.hpp>

// Values are booleans, numbers, texts, lists, nested objects and null; a date is its milliseconds since 1970.
class Record {
public:
    explicit Record(std::filesystem::path file);
    Record(const Record&) = delete;

    nlohmann::json values = nlohmann::json::object();

    bool has(const std::string& key) const; // null counts as absent
    // The value, or the other one when it is absent, null or of another kind.
    template <class T> T get(const std::string& key, T otherwise = {}) const {
        const auto it = values.find(key);
        if (it == values.end() || it->is_null() || !fits<T>(*it)) return otherwise;
        try {
            return it->get<T>();
        } catch (const nlohmann::json::exception&) {
            return otherwise;
        }
    }

    void write(); // throws when the disk refuses; the values stay

private:
    template <class T> static bool fits(const nlohmann::json& value) {
        if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
            if (!value.is_number()) return false;
            const double number = value.get<double>(), limit = std::ldexp(1.0, std::numeric_limits<T>::digits);
            return number >= (std::is_signed_v<T> ? -limit : 0) && number < limit;
        }
        return true;
    }

    std::filesystem::path _file;
    std::string _written; // what the file holds
};

class Records : public Object {
public:
    explicit Records(std::filesystem::path folder);

    Record& open(const std::string& name); // an empty one when none exists; always the same object for a name
    nlohmann::json stored() const;         // all records by name, as they are on disk
    void store(const nlohmann::json& records);
    const std::filesystem::path& folder() const { return _folder; }

private:
    std::filesystem::path _folder;
    std::map<std::string, Record> _records;
};
