/*
 * Keeps the values of records in memory and brings them to disk as copies. The game changes values
 * and calls write(), which only marks; step() then hands the worker a job, one per record at a
 * time, and a later finish() collects its success or failure. settle() writes in the calling
 * thread and waits. _written belongs to the job while one is out, so finish() must come before the
 * next.
 */
#include "platform/files/Records.hpp"

#include "base/Errors.hpp"
#include "base/Json.hpp"
#include "platform/files/Files.hpp"

#include <algorithm>
#include <stdexcept>

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

const std::string ENDING = ".json";

fs::path lastGood(const fs::path& file) {
    return file.string() + ".old";
}

void putAside(const fs::path& place) {
    fs::path aside = place;
    while (fs::exists(aside)) aside += ".aside";
    fs::rename(place, aside);
}

// One in a file's place would keep the game from ever saving.
void putFolderAside(const fs::path& place) {
    if (fs::is_directory(place)) putAside(place);
}

} // namespace

// Takes the first of the two files that can be read. With values from the older one _written stays
// empty, so that store() doesn't move the broken newest over it. _isDamaged stays true only when a
// file exists and none could be read.
Record::Record(fs::path file) : _file(std::move(file)) {
    for (const fs::path& candidate : {_file, lastGood(_file)}) {
        std::error_code hidden;
        if (!fs::exists(candidate, hidden)) continue;
        bool isRead = false;
        Errors::boundary("reading the player's data", [&] {
            const std::string text = Files::read(candidate);
            json stored = readJson(text);
            if (!stored.is_object()) throw std::runtime_error(candidate.string() + " is no record");
            values = std::move(stored);
            isRead = true;
            if (candidate == _file) _written = text;
        });
        if (isRead) {
            _isDamaged = false;
            return;
        }
        _isDamaged = true;
    }
}

bool Record::has(const std::string& key) const {
    const auto it = values.find(key);
    return it != values.end() && !it->is_null();
}

// One copy is made at once just to learn the keys; these leave values, so that each has a single
// home until release() puts them back.
void Record::hold(std::function<Copy()> copy) {
    _held = std::move(copy);
    json held = json::object();
    _held()(held);
    for (auto& [key, value] : held.items()) values.erase(key);
}

void Record::release() {
    if (const auto copy = std::exchange(_held, nullptr)) copy()(values);
}

void Record::write() {
    _isChanged = true;
}

bool Record::writeNow() {
    write();
    return settle();
}

bool Record::settle() {
    if (_writing.valid()) {
        _isRefused = true; // not to be told: there is another try
        finish();
    }
    // A refused writing is tried again even when nothing has changed since; step() waits for a
    // change.
    if (!_isChanged && !_isRefused) return true;
    _isRefused = false;
    // Deferred, so the job runs in this thread, inside finish().
    _writing = std::async(std::launch::deferred, takeJob());
    finish();
    return !_isRefused;
}

void Record::step(Worker& worker) {
    if (_writing.valid() && _writing.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return;
    finish();
    if (_isChanged) _writing = worker.add(takeJob());
}

// Runs in the game's thread; the job saves copies, so values may change meanwhile. It uses the
// record itself too, which must outlive it: Records declares its worker last, so that ends first.
std::function<void()> Record::takeJob() {
    _isChanged = false;
    return [this, copy = values, held = _held ? _held() : nullptr] {
        json saved = copy;
        if (held) held(saved);
        store(saved);
    };
}

void Record::finish() {
    if (!_writing.valid()) return;
    try {
        _writing.get();
        _isRefused = false;
    } catch (...) {
        if (!std::exchange(_isRefused, true)) Errors::boundary("saving the player's data", [] { throw; });
    }
}

void Record::store(const json& saved) {
    // Texts from outside may hold broken UTF-8: it must not keep the rest from being saved.
    const std::string text = saved.dump(1, ' ', false, json::error_handler_t::replace);
    if (text == _written) return;
    fs::create_directories(_file.parent_path());
    std::error_code gone;    // somebody has removed the file: the record is written all the same
    if (!_written.empty()) { // a broken one never takes the place of the last good one
        putFolderAside(lastGood(_file));
        fs::rename(_file, lastGood(_file), gone);
    }
    // Cleared before the writing, which may fail. Were A still noted after B had failed, a return
    // to A would count as written, though its file has been moved away.
    _written.clear();
    if (std::exchange(_isDamaged, false) && fs::exists(_file))
        putAside(_file); // whoever helps the player may still read something there
    putFolderAside(_file);
    Files::write(_file, text);
    _written = text;
}

Record& Records::open(const std::string& name) {
    // The name becomes a file's name: ../a would lead out of the folder and is refused, a.b is
    // fine.
    const bool isSafe = !name.empty() && name.front() != '.' && name.find_first_of("/\\:") == std::string::npos;
    if (!isSafe) throw std::runtime_error("no name for a record: " + name);
    return _records.try_emplace(name, _folder / (name + ENDING)).first->second;
}

void Records::step() {
    for (auto& [name, record] : _records) record.step(_worker);
}

void Records::wait() const {
    for (auto& [name, record] : _records)
        if (record._writing.valid()) record._writing.wait();
}

bool Records::isSaving() const {
    return std::ranges::none_of(_records, [](auto& entry) { return entry.second._isRefused; });
}

void Records::writeNow() {
    for (auto& [name, record] : _records) record.settle();
}

json Records::stored() {
    writeNow();
    json all = json::object();
    std::error_code none;
    for (auto& entry : fs::directory_iterator(_folder, none)) {
        fs::path file = entry.path();
        if (file.extension() == lastGood("").extension()) file.replace_extension();
        // Read afresh from disk by a record of its own, so that those never opened are there too.
        if (file.extension() == ENDING) all[file.stem().string()] = Record(file).values;
    }
    return all;
}

void Records::store(const json& records) {
    // One after the other: when one throws, those before it are already on disk.
    for (auto& [name, values] : records.items()) {
        if (!values.is_object()) throw std::runtime_error("no record: " + name);
        Record& record = open(name);
        record.values = values;
        if (!record.writeNow()) throw std::runtime_error("the disk refuses the record " + name);
    }
}
