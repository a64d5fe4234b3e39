#pragma once

#include "kinora/Timeline.hpp"

// A movie of the library: nearly all that moves in the game.
class Movie : public Timeline {
public:
    Movie(std::shared_ptr<const MovieMold> mold, const LibraryKinora& library)
        : Timeline(std::move(mold)), _library(&library) {}
    std::string kind() const override { return "movie"; }

private:
    void onMake() override { build(*std::exchange(_library, nullptr)); }
    const LibraryKinora* _library; // only while it is made
};
