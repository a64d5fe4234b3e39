#include "ui/PlayOnce.hpp"

#include "app/Application.hpp"
#include "framework/ImageUtil.hpp"
#include "platform/time/Clock.hpp"

Movie& playOnce(const char* name, Container& layer, Clock& clock) {
    Movie& movie = *layer.addChild(ImageUtil::createOnePlayMovie(name, app().uiLib()));
    movie.completeEvent.addListener(&movie, [](Timeline* ended) { ended->destroy(); });
    clock.add(&movie);
    return movie;
}
