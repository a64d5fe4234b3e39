#pragma once

// The player's data: named records of named values, each a file of its own. A record is written whole, by a thread, so
// that the disk doesn't hold up the picture. The last good one is kept and used when the newest can't be read.

#include "base/Object.hpp"
#include "platform/files/Worker.hpp"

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

    // Somebody holds some of the values as members while the game runs. Each writing asks for a copy of them; the thread
    // that writes then calls it, and it adds them to what is saved.
    using Copy = std::function<void(nlohmann::json& saved)>;
    void hold(std::function<Copy()> copy);
    void release(); // they are back among the values, for whoever opens the record next

    void write();    // soon: once a step, with all that has changed until then
    bool writeNow(); // at once, and waits for the disk: false when that refuses

private:
    friend class Records;
    void step(Worker& worker);
    bool settle(); // true when the disk has all that was to be written
    std::function<void()> takeJob();
    void finish();
    void store(const nlohmann::json& saved);

    template <class T> static bool fits(const nlohmann::json& value) {
        if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
            if (!value.is_number()) return false;
            const double number = value.get<double>(), limit = std::ldexp(1.0, std::numeric_limits<T>::digits);
            return number >= (std::is_signed_v<T> ? -limit : 0) && number < limit;
        }
        return true;
    }

    std::filesystem::path _file;
    std::function<Copy()> _held;
    std::string _written; // what the file holds; while it is being written, only the thread looks
    std::future<void> _writing;
    bool _isChanged = false;
    bool _isRefused = false; // the disk lacks the newest
    bool _isDamaged = false; // the file, and there is no older one
};

// When the disk refuses, the game is played all the same. That it isn't saved is told as an error:
// once for a row of failures, and each time that somebody waits for the disk.
class Records : public Object {
public:
    explicit Records(std::filesystem::path folder) : _folder(std::move(folder)) {}

    Record& open(const std::string& name);     // an empty one when none exists; always the same object for a name
    void step();                               // at the end of each, when all have said what has changed
    void writeNow();                           // what has changed, and what the disk has refused
    void wait() const;                         // for the disk, as the driver does after each step
    bool isSaving() const;                     // the disk has refused nothing lately
    nlohmann::json stored();                   // all records by name, as they are on disk then
    void store(const nlohmann::json& records); // throws when the disk refuses
    const std::filesystem::path& folder() const { return _folder; }

private:
    void onDestroy() override { writeNow(); }

    std::filesystem::path _folder;
    std::map<std::string, Record> _records;
    Worker _worker;
};
