#include "platform/files/Records.hpp"

#include "base/Errors.hpp"
#include "platform/files/Files.hpp"

#include <stdexcept>

using nlohmann::json;
namespace fs = std::filesystem;

namespace {

const std::string ENDING = ".json";

fs::path lastGood(const fs::path& file) {
    return file.string() + ".old";
}

json parse(const fs::path& file, const std::string& text) {
    json values = json::parse(text, nullptr, false);
    if (!values.is_object()) throw std::runtime_error(file.string() + " is no record");
    return values;
}

} // namespace

Record::Record(fs::path file) : _file(std::move(file)) {
    for (const fs::path& candidate : {_file, lastGood(_file)}) {
        if (!fs::exists(candidate)) continue;
        bool isRead = false;
        Errors::boundary("reading the player's data", [&] {
            const std::string text = Files::read(candidate);
            values = parse(candidate, text);
            isRead = true;
            if (candidate == _file) _written = text;
        });
        if (isRead) return;
    }
}

bool Record::has(const std::string& key) const {
    const auto it = values.find(key);
    return it != values.end() && !it->is_null();
}

void Record::write() {
    // Texts from outside may hold broken UTF-8: it must not keep the rest from being saved.
    const std::string text = values.dump(1, ' ', false, json::error_handler_t::replace);
    if (text == _written) return;
    std::error_code gone;  // somebody has removed the file: the record is written all the same
    if (!_written.empty()) // a broken one never takes the place of the last good one
        fs::rename(_file, lastGood(_file), gone);
    _written.clear();
    Files::write(_file, text);
    _written = text;
}

Records::Records(fs::path folder) : _folder(std::move(folder)) {
    fs::create_directories(_folder);
}

Record& Records::open(const std::string& name) {
    const bool isSafe = !name.empty() && name.front() != '.' && name.find_first_of("/\\:") == std::string::npos;
    if (!isSafe) throw std::runtime_error("no name for a record: " + name);
    return _records.try_emplace(name, _folder / (name + ENDING)).first->second;
}

json Records::stored() const {
    json all = json::object();
    for (auto& entry : fs::directory_iterator(_folder)) {
        fs::path file = entry.path();
        if (file.extension() == lastGood("").extension()) file.replace_extension();
        if (file.extension() == ENDING) all[file.stem().string()] = Record(file).values;
    }
    return all;
}

void Records::store(const json& records) {
    for (auto& [name, values] : records.items()) {
        if (!values.is_object()) throw std::runtime_error("no record: " + name);
        Record& record = open(name);
        record.values = values;
        record.write();
    }
}
