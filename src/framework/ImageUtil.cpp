/*
 * Builds images, panels and movies by name and hands them over placed, scaled and with their touch
 * setting. Positions and sizes come in design units and are multiplied into stage units here;
 * rotations come in degrees and are turned into radians. The movie that plays once is the looping
 * one, switched over after its start. The movie that stands in for an object also changes the
 * container's children, and brings an action that restores them.
 */
#include "framework/ImageUtil.hpp"

#include <numbers>

namespace {

double radians(double degrees) {
    return degrees * std::numbers::pi / 180;
}

// Without a position the object stays where it was created, which differs from passing 0, 0.
void place(DisplayObject& object, std::optional<Point> pos) {
    if (pos) object.setPosition(adaptSize(pos->x), adaptSize(pos->y));
}

} // namespace

Ref<Image> ImageUtil::createNewImage(const AtlasRef& atlas, const std::string& textureName, int x, int y, double scaleX,
                                     double scaleY, double rotation, bool touchable, bool adapt, std::uint32_t color) {
    const auto image = make<Image>(atlas->texture(textureName));
    // The unit applies to the position alone; scaleX and scaleY are used as given, so the
    // picture's size depends on the texture.
    const double unit = adapt ? DeviceAdapt::multiply() : 1;
    image->setPosition(x * unit, y * unit);
    image->setScaleX(scaleX);
    image->setScaleY(scaleY);
    image->setRotation(radians(rotation));
    image->setTouchable(touchable);
    image->setColor(color);
    return image;
}

Ref<Image> ImageUtil::createSquare(const AtlasRef& atlas, const std::string& textureName, double x, double y,
                                   double width, double height, bool adapt, bool touchable) {
    const auto image = make<Image>(atlas->texture(textureName));
    const double unit = adapt ? DeviceAdapt::multiply() : 1;
    image->setPosition(x * unit, y * unit);
    image->setWidth(width * unit);
    image->setHeight(height * unit);
    image->setTouchable(touchable);
    return image;
}

// Nine parts make the panel: one corner and one edge piece, each used four times in quarter turns,
// and the inside stretched between them. Colour and touch setting go to each part, not to the
// container.
Ref<Container> ImageUtil::createPanelFromParts(const AtlasRef& atlas, const std::string& cornerName,
                                               const std::string& lineName, const std::string& backName, double width,
                                               double height, std::uint32_t color, bool isButton) {
    const auto panel = make<Container>();
    // A part turns about its own origin, so x and y name the place where its upper left corner
    // lands after the turn. Turned by 90 degrees at (w, 0), the corner reaches down and to the
    // left from there, into the panel.
    const auto add = [&](const TextureRef& texture, double degrees, double x, double y, double scaleX, double scaleY) {
        const auto part = panel->addChild(make<Image>(texture));
        part->setRotation(radians(degrees));
        part->setPosition(x, y);
        part->setScaleX(scaleX);
        part->setScaleY(scaleY);
        part->setColor(color);
        part->setTouchable(isButton);
    };
    const TextureRef corner = atlas->texture(cornerName), line = atlas->texture(lineName),
                     back = atlas->texture(backName);
    const double w = adaptSize(width), h = adaptSize(height), cw = corner->width, ch = corner->height;
    // What is left between the corners. A panel 400 wide with corners of 50 leaves 300 across.
    // Width and height must be at least those of two corners, since the lengths turn negative
    // below that.
    const double across = w - 2 * cw, down = h - 2 * ch;
    add(corner, 0, 0, 0, 1, 1);
    add(corner, 90, w, 0, 1, 1);
    add(corner, -90, 0, h, 1, 1);
    add(corner, 180, w, h, 1, 1);
    add(line, 0, 0, ch, 1, down / line->height);
    add(line, 180, w, h - ch, 1, down / line->height);
    // The scale works along the part's own axes, before the turn. The upper and lower edges are
    // therefore stretched in their height too: a piece 20 high gets the scale 15 to cover 300.
    add(line, 90, w - cw, 0, 1, across / line->height);
    add(line, -90, cw, h, 1, across / line->height);
    add(back, 0, cw, ch, across / back->width, down / back->height);
    return panel;
}

void ImageUtil::scaleImage(DisplayObject& object, double size) {
    // The fraction is cut off, so the side is a whole number of stage units.
    const int side = int(adaptSize(size));
    if (object.height() > object.width()) {
        object.setHeight(side);
        // Setting the height has changed the vertical scale alone; copying it to the other axis
        // keeps the proportions. A picture of 100 by 200 at scale 1, brought to 50, gets 0.25 on
        // both axes and becomes 25 by 50.
        object.setScaleX(object.scaleY());
    } else {
        object.setWidth(side);
        object.setScaleY(object.scaleX());
    }
}

Ref<StaticMovie> ImageUtil::createStaticMovie(const std::string& name, const LibraryKinora& library,
                                              std::optional<Point> pos, bool touchable) {
    const auto movie = library.createStaticMovie(name);
    movie->setTouchable(touchable);
    place(*movie, pos);
    return movie;
}

Ref<Movie> ImageUtil::createLoopPlayMovie(const std::string& name, const LibraryKinora& library,
                                          std::optional<Point> pos, bool touchable) {
    const auto movie = library.createMovie(name);
    movie->setTouchable(touchable);
    movie->play();
    place(*movie, pos);
    return movie;
}

Ref<Movie> ImageUtil::createOnePlayMovie(const std::string& name, const LibraryKinora& library,
                                         std::optional<Point> pos, bool touchable, Action<> onEnd) {
    const auto movie = createLoopPlayMovie(name, library, pos, touchable);
    // Comes after the play() of the looping movie and turns it into a single run.
    movie->playOnce();
    if (onEnd) movie->completeEvent.addListener(onEnd.owner(), [onEnd] { onEnd(); });
    return movie;
}

Ref<SampleMovie> ImageUtil::createOPSampleMovieContRemove(const std::string& name, const LibraryKinora& library,
                                                          const Ref<DisplayObject>& target, Container* container,
                                                          Action<> onEnd) {
    const auto movie = library.createSampleMovie(name);
    Action<> putBack;
    if (container) {
        container->addChild(movie);
        // The movie is added on top and then trades places with the target, which must already be
        // a child of the container. From A, target, B comes A, movie, B, target, so the movie is
        // drawn at the target's depth.
        container->swapChildren(target.get(), movie.get());
        SampleMovie* m = movie.get();
        // The action holds a Ref to the target, which keeps it alive until it can be put back.
        // Without a container, putBack stays empty.
        putBack = Action<>(container, [container, m, target] {
            container->addChild(target);
            // If the movie has left the container, there is no place to trade: the target then
            // stays on top, where addChild put it. Otherwise it takes the movie's index and the
            // movie goes.
            if (m->parent() != container) return;
            container->swapChildren(target.get(), m);
            container->removeChild(m);
        });
    }
    movie->startInit(target, true, putBack);
    movie->playOnce();
    if (onEnd) movie->completeEvent.addListener(onEnd.owner(), [onEnd] { onEnd(); });
    movie->setStartParamsToMovie();
    return movie;
}
