#include "ui/PlayOnce.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/time/Clock.hpp"

Movie& playOnce(const char* name, Container& layer, Clock& clock, const LibraryKinora* library) {
    Movie& movie = *layer.addChild(ImageUtil::createOnePlayMovie(name, library ? *library : app().uiLib()));
    movie.completeEvent.addListener(&movie, [](Timeline* ended) { ended->destroy(); });
    clock.add(&movie);
    return movie;
}
