#pragma once

// The pictures and movies of one atlas. Movies are read first: they tell which pictures are needed and how large
// they are ever shown, and none is drawn larger than that.

#include "assets/Timeline.hpp"

#include <functional>
#include <set>

class AtlasArt {
public:
    // Gives the pixels for a text that names them, from an earlier run if it can.
    using Source = std::function<LimbPicture(const std::string& key, const std::function<LimbPicture()>& draw)>;

    explicit AtlasArt(const ArtFolder& folder) : _folder(folder) {}

    const ArtFolder& folder() const { return _folder; }

    // A picture that the game asks for by name, at its full size.
    void addPicture(const std::string& drawing) { _scales[{drawing}] = 1; }
    void addMovie(const std::string& id, const std::filesystem::path& file);

    // Movies' pictures get other names than these.
    void avoidNames(std::set<std::string> names) { _movieNames = std::move(names); }

    void draw(const Source& source);
    const std::vector<std::string>& faults() const { return _faults; } // pictures that couldn't be drawn

    // After drawing:
    const std::map<PictureName, Symbol>& symbols() const { return _symbols; }
    const Picture& pixels(const PictureName& name) const { return _pixels.at(name); }
    Timeline timeline(const std::string& id) const;
    const Recipe& recipe(const std::string& id) const { return _movies.at(id).recipe; }

private:
    struct Movie {
        Recipe recipe;
        std::vector<std::vector<Shown>> shown;
    };

    LimbPicture drawOne(const PictureName& name, double scale) const;

    const ArtFolder& _folder;
    std::map<std::string, Movie> _movies;
    std::set<std::string> _movieNames;
    std::map<PictureName, double> _scales; // largest scale that each picture is shown at
    std::map<PictureName, Symbol> _symbols;
    std::map<PictureName, Picture> _pixels;
    std::vector<std::string> _faults;
};
