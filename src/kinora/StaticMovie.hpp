#pragma once

#include "kinora/Molds.hpp"
#include "platform/display/MeshBatch.hpp"

class LibraryKinora;

// A movie that never moves, placed once into one batch: panels, frames, icons, nearly all still art.
class StaticMovie : public MeshBatch {
public:
    StaticMovie(const MovieMold& mold, const LibraryKinora& library) : _mold(&mold), _library(&library) {}
    std::string kind() const override { return "static movie"; }

    // A part that lies on another page is left out, and told where that is a mistake of the art.
    void addMesh(const Image& image) override;
    void addMesh(const MeshBatch& batch) override;
    static inline std::function<void(const std::string& part, const std::string& movie)> partLeftOut;

private:
    void onMake() override;
    const MovieMold* _mold; // both only while it is made
    const LibraryKinora* _library;
};
