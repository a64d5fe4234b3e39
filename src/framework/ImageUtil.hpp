#pragma once

// Makes the pictures and movies of all screens, placed in design units. Nothing made here takes touches unless it is
// asked to, and no movie is on a clock: the caller adds it.

#include "framework/DeviceAdapt.hpp"
#include "kinora/LibraryKinora.hpp"
#include "kinora/Movie.hpp"
#include "kinora/SampleMovie.hpp"
#include "kinora/StaticMovie.hpp"

#include <optional>

namespace ImageUtil {

constexpr std::uint32_t WHITE = 0xffffff;

// At whole design units, or stage units without adapt; rotation in degrees.
Ref<Image> createNewImage(const AtlasRef& atlas, const std::string& textureName, int x = 0, int y = 0,
                          double scaleX = 1, double scaleY = 1, double rotation = 0, bool touchable = false,
                          bool adapt = true, std::uint32_t color = WHITE);
// Stretched to a rectangle.
Ref<Image> createSquare(const AtlasRef& atlas, const std::string& textureName, double x, double y, double width,
                        double height, bool adapt = true, bool touchable = false);
// From the upper left corner, a piece of the left edge and a piece of the inside.
Ref<Container> createPanelFromParts(const AtlasRef& atlas, const std::string& cornerName, const std::string& lineName,
                                    const std::string& backName, double width, double height,
                                    std::uint32_t color = WHITE, bool isButton = false);
// Evenly, until the longer side has that size in design units.
void scaleImage(DisplayObject& object, double size);

Ref<StaticMovie> createStaticMovie(const std::string& name, const LibraryKinora& library, std::optional<Point> pos = {},
                                   bool touchable = false);
Ref<Movie> createLoopPlayMovie(const std::string& name, const LibraryKinora& library, std::optional<Point> pos = {},
                               bool touchable = false);
Ref<Movie> createOnePlayMovie(const std::string& name, const LibraryKinora& library, std::optional<Point> pos = {},
                              bool touchable = false, Action<> onEnd = {});
// Plays a motion once on something in the container: takes its place there, and gives it back at the end.
Ref<SampleMovie> createOPSampleMovieContRemove(const std::string& name, const LibraryKinora& library,
                                               const Ref<DisplayObject>& target, Container* container = nullptr,
                                               Action<> onEnd = {});

} // namespace ImageUtil
