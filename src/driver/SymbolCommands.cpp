// The symbols of a loaded library as pictures, without the game around them.

#include "app/Application.hpp"
#include "driver/Driver.hpp"
#include "kinora/LibraryKinora.hpp"
#include "kinora/Timeline.hpp"
#include "platform/window/Window.hpp"
#include "screens/ScreenManager.hpp"

#include <cmath>

namespace {

constexpr double MARGIN = 0.05; // of a symbol's place, at each side

const LibraryKinora& library(const std::string& name) {
    // These three belong to the application and are reached by methods of it. Any other name is
    // asked of the assets of the screens.
    for (const auto& [shared, get] : {std::pair{"gate", &Application::gateLib},
                                      {"game_lib", &Application::gameLib},
                                      {"ui_lib", &Application::uiLib}})
        if (name == shared) return (app().*get)();
    return app().screens().assets().getKinoraLibraryByName(name);
}

// An empty page of the screen's size, pale blue.
Ref<Stage> makePage(const Stage& screen) {
    const auto page = make<Stage>(screen.screenWidth(), screen.screenHeight());
    // A single opaque pixel, stretched over the whole page below.
    const auto color = std::make_shared<TexturePage>(1, 1, [] { return Pixels{1, 1, {196, 222, 240, 255}}; });
    const auto ground = page->addChild(make<Image>(Texture::whole(color)));
    ground->setWidth(page->screenWidth());
    ground->setHeight(page->screenHeight());
    return page;
}

// In the middle of the place, as large as in the game or as fits.
void put(Stage& page, const Ref<DisplayObject>& symbol, const Rect& place) {
    page.addChild(symbol);
    // Measured before scale and position are set. Its x and y tell how far the drawn part lies
    // from the symbol's origin, which needn't be its corner.
    const Rect size = symbol->bounds();
    // Also keeps the divisions below from a size of zero. The symbol stays on the page, unscaled.
    if (size.width <= 0 || size.height <= 0) return; // nothing is to be seen in this frame
    const double room = 1 - 2 * MARGIN;
    // The smallest of three, so a symbol is never drawn larger than in the game. In a place of 768
    // by 1365, one of 1000 by 500 may have 691.2 / 1000 = 0.69 across and 1228.5 / 500 = 2.46
    // down; with a game scale of 1 it gets 0.69.
    const double scale =
        std::min({Main::instance().scale(), room * place.width / size.width, room * place.height / size.height});
    symbol->setScale(scale);
    // Puts the middle of the drawn part, not the origin, on the middle of the place. In the
    // example above, with x at 0, this gives 384 - 0.6912 * 500 = 38.4, which is the margin of 5
    // percent.
    symbol->setPosition(place.x + place.width / 2 - scale * (size.x + size.width / 2),
                        place.y + place.height / 2 - scale * (size.y + size.height / 2));
}

} // namespace

void Driver::addSymbolCommands() {
    add("symbol", [this](auto& line) {
        awaitFirstScreen();
        const LibraryKinora& from = library(word(line, "library"));
        const auto symbol = from.createDisplayObject(word(line, "name"));
        // Read for every symbol, also for one without frames, so that the file name always comes
        // fourth.
        const int frame = int(number(line, "frame"));
        if (auto* movie = dynamic_cast<Timeline*>(symbol.get())) movie->goTo(frame);
        const auto page = makePage(_main->stage());
        put(*page, symbol, {0, 0, double(page->screenWidth()), double(page->screenHeight())});
        // The page is never added to the game's stage, so the running game isn't in the picture.
        // The file is read last, as rest() takes all that remains, blanks included.
        savePicture(_main->window().picture(*page), rest(line, "file"));
        return Json::object();
    });
    add("sheet", [this](auto& line) {
        awaitFirstScreen();
        const LibraryKinora& from = library(word(line, "library"));
        std::vector<std::string> names;
        // Images first, then static movies, then movies. The cells and the answer keep this order.
        for (auto list :
             {&LibraryKinora::imageSymbols, &LibraryKinora::staticMovieSymbols, &LibraryKinora::movieSymbols})
            for (const std::string& name : (from.*list)()) names.push_back(name);
        const auto page = makePage(_main->stage());
        const double width = page->screenWidth(), height = page->screenHeight();
        // Makes the cells roughly square. On a page of 768 by 1365, 20 names give the root of
        // 11.25, rounded up to 4 columns, and so 5 rows. Without names rows is no number, but then
        // the loop that uses it doesn't run.
        const double columns = std::ceil(std::sqrt(double(names.size()) * width / height));
        const double rows = std::ceil(double(names.size()) / columns);
        for (size_t i = 0; i < names.size(); ++i) {
            const auto symbol = from.createDisplayObject(names[i]);
            // Many movies begin and end with nothing.
            if (auto* movie = dynamic_cast<Timeline*>(symbol.get())) movie->goTo(movie->numFrames() / 2);
            // With 4 columns, symbol 6 falls in row 1 and column 2, both counted from 0.
            const double row = std::floor(double(i) / columns), column = double(i) - row * columns;
            put(*page, symbol, {column * width / columns, row * height / rows, width / columns, height / rows});
        }
        savePicture(_main->window().picture(*page), rest(line, "file"));
        // The picture has no labels; the position in this list tells which cell shows which
        // symbol.
        return Json{{"symbols", names}}; // row by row
    });
}
