#include "assets/ArtFolder.hpp"

#include "assets/ArtError.hpp"

namespace fs = std::filesystem;

fs::path artFolderOf(const fs::path& file) {
    for (fs::path folder = fs::absolute(file).lexically_normal().parent_path(); folder != folder.parent_path();
         folder = folder.parent_path())
        if (exists(folder / "defs.svg")) return folder;
    return ART_FOLDER;
}

ArtFolder::ArtFolder(const fs::path& art, const std::string& atlas, const std::string& sharedDefs)
    : _sharedDefs(sharedDefs) {
    add(art / "shared", "shared/");
    if (atlas != "shared") add(art / atlas, "");
}

void ArtFolder::add(const fs::path& folder, const std::string& prefix) {
    if (!exists(folder)) return;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        const fs::path& file = entry.path();
        if (file.extension() == ".svg")
            _drawings[prefix + relative(file, folder).replace_extension().generic_string()] = file;
        if (file.extension() != ".movie") continue;
        fs::path& place = _movies[file.stem()];
        if (!place.empty() && relative(place, folder).native()[0] != '.')
            throw ArtError(file, "this movie is there twice, also as " + place.string());
        place = file;
    }
}

std::string ArtFolder::findDrawing(const std::string& name) const {
    if (_drawings.contains(name)) return name;
    std::string found;
    for (const auto& [candidate, file] : _drawings) {
        if (candidate.starts_with("shared/") || !candidate.ends_with("/" + name)) continue;
        if (!found.empty())
            throw ArtError(file, "\"" + name + "\" is there twice, also as " + _drawings.at(found).string());
        found = candidate;
    }
    return !found.empty() ? found : _drawings.contains("shared/" + name) ? "shared/" + name : "";
}

void ArtFolder::useDrawing(const std::string& name, const fs::path& file) {
    _drawings[name] = file;
    _loaded.erase(name);
}

const Drawing& ArtFolder::drawing(const std::string& name) const {
    std::lock_guard lock(_mutex);
    std::unique_ptr<Drawing>& drawing = _loaded[name];
    if (!drawing) drawing = std::make_unique<Drawing>(_drawings.at(name), _sharedDefs);
    return *drawing;
}
