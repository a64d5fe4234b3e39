#include "assets/Build.hpp"

#include "assets/ArtError.hpp"
#include "assets/AssetChecks.hpp"
#include "assets/AssetList.hpp"
#include "assets/AtlasArt.hpp"
#include "assets/Cache.hpp"
#include "assets/FontPage.hpp"
#include "assets/Lettering.hpp"
#include "assets/Page.hpp"
#include "assets/Parallel.hpp"
#include "assets/StandIn.hpp"
#include "assets/WholeFile.hpp"

#include <atomic>
#include <chrono>
#include <iostream>
#include <regex>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// Another text when drawings are rendered in another way: what earlier runs have kept isn't used any more.
constexpr const char* RENDERING = "";

// Fonts that are drawn on a page of their atlas. The letters come from a text file, some texts of the game, or stand
// here.
struct FontEntry {
    const char *atlas, *name, *file, *letters;
    FontStyle style;
};
constexpr std::string_view TEXTS = "texts "; // before a pattern of their names
const FontEntry FONTS[] = {
    {"ui", "vu_var_orad", "Nunito-Black.ttf", "fonts/letters.txt", {2048, 1024}},
    {"ui", "amounts", "ShantellSans-ExtraBold.ttf", "0123456789+?", {1024, 512, 8, 0xffffff, 0xffe27a, 0x7a3606, 140}},
    {"gate", "gate", "ShantellSans-ExtraBold.ttf", "texts loading", {512, 512}},
    {"common", "score", "ShantellSans-ExtraBold.ttf", "0123456789+ ", {512, 128, 4, 0xfffbd8, 0xffc01f, 0x8a3f08}},
    {"common", "words", "Nunito-Black.ttf", "texts shuffling|regular_exclamation\\d", {.width = 2048, .size = 160}},
};

// Files that go into the game as they are; a name with * stands for all such files.
struct PlainFile {
    const char *from, *to;
};
constexpr PlainFile PLAIN_FILES[] = {
    {"levels/levels.xml", "assets"},
    {"fonts/DejaVuSans.ttf", "assets/fonts"},
    {"fonts/DroidSansFallback.ttf", "assets/fonts"},
    {"fonts/DejaVuSans-LICENSE.txt", "assets/fonts"},
    {"fonts/DroidSansFallback-LICENSE.txt", "assets/fonts"},
    {"fonts/Nunito-OFL.txt", "assets/fonts"},
    {"fonts/ShantellSans-OFL.txt", "assets/fonts"},
    {"sound/effects/*.ogg", "assets/sounds"},
    {"sound/soundfont-LICENSE.txt", "assets/sounds"},
    {"sound/music/*.ogg", "assets_android_only/ogg"},
};

// The game's file has languages under other names than their own.
constexpr std::pair<std::string_view, std::string_view> LANGUAGES[] = {
    {"ger", "ukr"}, {"fra", "ger"}, {"spa", "fra"}, {"por", "esp"}, {"ita", "por"}, {"dut", "ita"}, {"ukr", "dut"}};

constexpr const char* ICON = "icon";
constexpr const char* START_SCENE = "scene"; // one picture for every shape of screen

class ArtBuild {
public:
    explicit ArtBuild(const BuildOptions& options)
        : _options(options),
          _cache(options.output / "art-cache"),
          _list(options.art / "assets.tsv"),
          _defs(Drawing::readSharedDefs(options.art / "defs.svg")) {
        useFontsOf(options.art / "fonts");
        _looks = RENDERING + hashOf(_defs) + hashFolder("fonts");
        _common = hashOf(readWhole("/proc/self/exe")) + _looks + hashFolder("shared") +
                  hashOf(readWhole(options.art / "assets.tsv")) + hashFolder("texts") +
                  (options.isDraft ? "draft" : "");
    }

    bool run() {
        fs::remove_all(_options.output / "assets/2x"); // older runs wrote what the game now makes itself
        for (const AtlasList& atlas : _list.atlases)
            step(atlas.name, hashFolder(atlas.name), [&](auto& faults) { buildAtlas(atlas, faults); });
        step("single", hashFolder("single") + hashFolder("start"), [&](auto& faults) { buildSingle(faults); });
        if (exists(_options.art / "samples"))
            step("samples", hashFolder("samples"), [&](auto& faults) { buildSamples(faults); });
        writeTexts();
        copyPlainFiles();
        return report();
    }

private:
    using Faults = std::vector<std::string>;

    // With the folders whose drawings are shown within those of this one.
    std::string hashFolder(const std::string& name) const {
        std::set<std::string> shown;
        std::string hashes = hashFolder(name, &shown);
        for (const std::string& folder : shown)
            if (folder != name && folder != "shared") hashes += hashFolder(folder, nullptr);
        return hashes;
    }

    std::string hashFolder(const std::string& name, std::set<std::string>* shown) const {
        std::vector<fs::path> files;
        if (exists(_options.art / name))
            for (const auto& entry : fs::recursive_directory_iterator(_options.art / name))
                if (entry.is_regular_file()) files.push_back(entry.path());
        std::sort(files.begin(), files.end());
        std::string hashes;
        for (const fs::path& file : files) {
            const std::string text = readWhole(file);
            hashes += file.string() + hashOf(text);
            const std::string mark = "data-draw=\"";
            for (size_t at = 0; shown && (at = text.find(mark, at)) != std::string::npos;) {
                at += mark.size();
                const std::string drawing = text.substr(at, text.find('"', at) - at);
                if (const size_t slash = drawing.find('/'); slash != std::string::npos)
                    shown->insert(drawing.substr(0, slash));
            }
        }
        return hashOf(hashes);
    }

    // Runs a part of the work unless its stamp says that nothing has changed. Faults stand in the stamp too.
    template <typename Work> void step(const std::string& name, const std::string& inputs, const Work& work) {
        const auto start = std::chrono::steady_clock::now();
        const fs::path stamp = _cache / (name + ".stamp");
        const std::string hash = hashOf(_common + inputs);
        if (exists(stamp)) {
            std::istringstream stream(readWhole(stamp));
            std::string line;
            if (std::getline(stream, line) && line == hash) {
                while (std::getline(stream, line)) _faults.push_back(line);
                return;
            }
        }
        fs::remove(stamp);
        Faults faults;
        try {
            _drawn = 0, _now = name;
            work(faults);
        } catch (const std::exception& error) {
            _faults.insert(_faults.end(), faults.begin(), faults.end());
            _faults.push_back(error.what());
            _hasFailed = true;
            return;
        }
        std::string text = hash + "\n";
        for (const std::string& fault : faults) text += fault + "\n";
        if (_options.isDraft || faults.empty()) writeWhole(stamp, text);
        _faults.insert(_faults.end(), faults.begin(), faults.end());
        const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        char line[160];
        std::snprintf(line, sizeof line, "%sart: %s %s in %.1f s", isatty(2) ? "\r\33[K" : "", name.c_str(),
                      _result.c_str(), seconds);
        std::cerr << line << std::endl;
    }

    void showProgress() {
        const int count = ++_drawn;
        if (isatty(2) && count % 8 == 0)
            std::cerr << ("\rart: " + _now + " " + std::to_string(count) + " pictures") << std::flush;
    }

    void buildAtlas(const AtlasList& atlas, Faults& faults) {
        ArtFolder folder(_options.art, atlas.name, _defs);
        AtlasArt art(folder);
        const fs::path standIns = _cache / "stand-ins" / atlas.name;

        std::map<std::string, PictureName> asked; // name in the atlas -> picture
        std::map<std::string, FontPage> fonts;
        for (const AssetEntry& entry : atlas.pictures) {
            const auto font = std::find_if(std::begin(FONTS), std::end(FONTS), [&](const FontEntry& font) {
                return font.atlas == atlas.name && font.name == entry.name;
            });
            if (font != std::end(FONTS)) {
                fonts[entry.name] =
                    drawFont(_options.art / "fonts" / font->file, font->name, lettersOf(*font), font->style);
                continue;
            }
            try {
                if (folder.findDrawing(entry.name).empty())
                    throw missing(entry, atlas.name + "/" + entry.name + ".svg");
                const Drawing& drawing = folder.drawing(folder.findDrawing(entry.name));
                if (!hasSize(drawing, entry))
                    faults.push_back(ArtError(drawing.file(), "must be " + std::to_string(entry.width) + " x " +
                                                                  std::to_string(entry.height))
                                         .what());
            } catch (const ArtError& error) {
                faults.push_back(error.what());
                standInForPicture(folder, entry, standIns);
            }
            asked[entry.name] = {folder.findDrawing(entry.name)};
            art.addPicture(asked[entry.name].drawing);
        }

        // Movies of the lists, then those that they show.
        std::set<std::string> movies;
        std::map<std::string, std::vector<std::string>> perLibrary;
        std::function<void(const std::string&, std::vector<std::string>&)> add =
            [&](const std::string& movie, std::vector<std::string>& library) {
                if (std::find(library.begin(), library.end(), movie) != library.end()) return;
                library.push_back(movie);
                if (movies.insert(movie).second) art.addMovie(movie, folder.movieFile(movie));
                for (const RecipeLayer& layer : art.recipe(movie).layers)
                    if (layer.kind == RecipeLayer::MOVIE) add(layer.movie, library);
            };
        for (const LibraryList& library : atlas.libraries)
            for (const AssetEntry& entry : library.movies) {
                std::vector<std::string>& contents = perLibrary[library.name];
                try {
                    if (!folder.hasMovie(entry.name)) throw missing(entry, atlas.name + "/" + entry.name + ".movie");
                    add(entry.name, contents);
                    checkMovie(entry, art.recipe(entry.name), faults);
                } catch (const ArtError& error) {
                    faults.push_back(error.what());
                    std::erase(contents, entry.name);
                    movies.erase(entry.name);
                    standInForMovie(folder, entry, standIns);
                    add(entry.name, contents);
                }
            }
        art.avoidNames(movies);

        PictureCache cache(_cache / atlas.name);
        art.draw([&](const std::string& key, const std::function<LimbPicture()>& draw) {
            showProgress();
            return cache.get(_looks + key, draw);
        });
        faults.insert(faults.end(), art.faults().begin(), art.faults().end());
        cache.forgetOthers();
        if (!_options.isDraft && !faults.empty()) return;

        Page page(atlas.name);
        std::set<std::string> onPage;
        for (const auto& [name, font] : fonts) page.add(name, font.picture), onPage.insert(name);
        for (const auto& [name, picture] : asked) page.add(name, art.pixels(picture)), onPage.insert(name);
        for (const auto& [name, symbol] : art.symbols())
            if (onPage.insert(symbol.name).second) page.add(symbol.name, art.pixels(name));
        page.arrange();
        page.write(_options.output);
        for (const auto& [name, font] : fonts)
            writeWhole(_options.output / "assets/fonts" / (name + ".fnt"), font.description);
        for (const LibraryList& library : atlas.libraries)
            writeLibrary(library, atlas.name, perLibrary[library.name], art, page);
        char text[80];
        std::snprintf(text, sizeof text, "%d x %d, %.0f %% full,", page.width(), page.height(), page.filled() * 100);
        _result = text;
    }

    ArtError missing(const AssetEntry& entry, const std::string& file) const {
        return {_options.art / "assets.tsv", entry.line, "\"" + entry.name + "\" isn't drawn: " + file + " is missing"};
    }

    std::u32string lettersOf(const FontEntry& font) const {
        const std::string letters = font.letters;
        if (letters.ends_with(".txt")) return lettersIn(readWhole(_options.art / letters));
        if (!letters.starts_with(TEXTS)) return lettersIn(letters);
        // In all languages, and the dots behind them.
        const fs::path file = _options.art / "texts/localization.xml";
        const std::string texts = readWhole(file), names = letters.substr(TEXTS.size());
        const std::regex item("identifier=\"(?:" + names + ")\">");
        std::string found;
        for (std::sregex_iterator it(texts.begin(), texts.end(), item), end; it != end; ++it) {
            const size_t start = size_t(it->position() + it->length());
            found += texts.substr(start, texts.find("</textItem>", start) - start);
        }
        if (found.empty()) throw ArtError(file, "has no text \"" + names + "\"");
        return lettersIn(std::regex_replace(found, std::regex("<[^>]*>"), "") + ". ");
    }

    void writeLibrary(const LibraryList& library, const std::string& atlas, const std::vector<std::string>& movies,
                      const AtlasArt& art, const Page& page) const {
        std::vector<nlohmann::json> written(movies.size());
        std::vector<std::set<std::string>> used(movies.size());
        forEachIndex(movies.size(), [&](size_t i) {
            const Timeline timeline = art.timeline(movies[i]);
            for (const TimelineLayer& layer : timeline.layers)
                for (const Keyframe& key : layer.keyframes) used[i].insert(key.symbol);
            written[i] = toJson(timeline);
        });
        std::set<std::string> symbols;
        for (const auto& some : used) symbols.insert(some.begin(), some.end());
        nlohmann::json textures = nlohmann::json::array();
        for (const auto& [name, symbol] : art.symbols()) {
            if (!symbols.contains(symbol.name)) continue;
            const PixelRect place = page.place(symbol.name);
            // The registration point stands in the keyframes, which alone are scaled with the screen.
            textures.push_back({{"symbol", symbol.name},
                                {"rect", {place.x, place.y, place.width, place.height}},
                                {"origin", {0, 0}},
                                {"tint_color", 0}});
        }
        nlohmann::json json{
            {"frameRate", 60}, {"textureFormat", "png"}, {"isNamespaced", false}, {"movies", std::move(written)}};
        json["textureGroups"] = {
            {{"scaleFactor", 1}, {"atlases", {{{"file", atlas + ".png"}, {"textures", std::move(textures)}}}}}};
        json["md5"] = hashOf(json.dump());
        writeWhole(_options.output / library.file, json.dump());
    }

    void buildSingle(Faults& faults) {
        ArtFolder folder(_options.art, "single", _defs), start(_options.art, "start", _defs);
        PictureCache cache(_cache / "single");
        auto draw = [&](const Drawing& drawing, double scale) {
            showProgress();
            return cache
                .get(_looks + drawing.source() + std::to_string(scale),
                     [&] { return LimbPicture{drawing.render(scale)}; })
                .picture;
        };
        std::vector<const AssetEntry*> starts;
        for (const AssetEntry& entry : _list.single) {
            if (entry.name.starts_with("Startup_")) {
                starts.push_back(&entry);
                continue;
            }
            if (folder.findDrawing(entry.name).empty()) {
                faults.push_back(missing(entry, "single/" + entry.name + ".svg").what());
                standInForPicture(folder, entry, _cache / "stand-ins/single");
            }
            Picture picture = draw(folder.drawing(folder.findDrawing(entry.name)), 1);
            if (entry.name == ICON) { // other programs look at it, too
                writePng(picture, _options.output / "assets" / (entry.name + ".png"));
                continue;
            }
            writeTexture(picture, _options.output / "assets/4x" / (entry.name + ".tex"));
        }
        if (starts.empty()) return;
        if (start.findDrawing(START_SCENE).empty()) {
            const AssetEntry scene{START_SCENE, 1536, 3328};
            faults.push_back(missing(*starts[0], "start/" + std::string(START_SCENE) + ".svg").what());
            standInForPicture(start, scene, _cache / "stand-ins/single");
        }
        // Drawn once, large enough for the largest; each screen gets its middle.
        const Drawing& scene = start.drawing(start.findDrawing(START_SCENE));
        auto scaleFor = [&](const AssetEntry* entry) {
            return std::max(entry->width / scene.width(), entry->height / scene.height());
        };
        double largest = 0;
        for (const AssetEntry* entry : starts) largest = std::max(largest, scaleFor(entry));
        Picture whole = draw(scene, largest);
        const Surface surface = surfaceOf(whole);
        fs::remove_all(_options.output / "assets/start"); // what older runs wrote in other formats
        forEachIndex(starts.size(), [&](size_t i) {
            Picture picture(starts[i]->width, starts[i]->height);
            const Canvas canvas = canvasOn(picture);
            const double scale = scaleFor(starts[i]) / largest;
            cairo_translate(canvas.get(), (picture.width - whole.width * scale) / 2,
                            (picture.height - whole.height * scale) / 2);
            cairo_scale(canvas.get(), scale, scale);
            cairo_set_source_surface(canvas.get(), surface.get(), 0, 0);
            cairo_pattern_set_filter(cairo_get_source(canvas.get()), CAIRO_FILTER_BEST);
            cairo_pattern_set_extend(cairo_get_source(canvas.get()), CAIRO_EXTEND_PAD);
            cairo_paint(canvas.get());
            writeJpeg(picture, _options.output / "assets/start" / (starts[i]->name + ".jpg"));
        });
        cache.forgetOthers();
        _result = std::to_string(_list.single.size()) + " pictures";
    }

    // What the makers' server holds for timed events: its configuration, and pictures in both sizes.
    void buildSamples(Faults& faults) {
        const fs::path output = _options.output / "samples";
        int count = 0;
        for (const auto& entry : fs::directory_iterator(_options.art / "samples")) {
            const fs::path& file = entry.path();
            if (file.extension() != ".svg") {
                fs::create_directories(output);
                fs::copy_file(file, output / file.filename(), fs::copy_options::overwrite_existing);
                continue;
            }
            const Drawing drawing(file, _defs);
            for (const std::string& fault : drawing.faults()) faults.push_back(ArtError(file, fault).what());
            Picture picture = drawing.render(), half = halved(picture);
            const std::string name = file.stem().string() + ".png";
            writePng(picture, output / "4x" / name);
            writePng(half, output / "2x" / name);
            ++count;
        }
        _result = std::to_string(count) + " pictures";
    }

    void writeTexts() {
        const fs::path source = _options.art / "texts/localization.xml",
                       target = _options.output / "assets/localization.xml";
        if (!exists(source)) {
            _faults.push_back(ArtError(source, "is missing").what());
            return;
        }
        std::string texts = readWhole(source);
        for (size_t at = texts.find('<'); at != std::string::npos; at = texts.find('<', at + 1)) {
            const size_t name = at + (texts.compare(at, 2, "</") == 0 ? 2 : 1);
            for (const auto& [own, written] : LANGUAGES)
                if (texts.compare(name, own.size() + 1, std::string(own) + ">") == 0) {
                    texts.replace(name, own.size(), written);
                    break;
                }
        }
        if (!exists(target) || readWhole(target) != texts) writeWhole(target, texts);
    }

    void copyPlainFiles() {
        int copied = 0;
        for (const auto& [from, to] : PLAIN_FILES) {
            const fs::path source = _options.art / from;
            std::vector<fs::path> files;
            if (source.stem() != "*")
                files.push_back(source);
            else if (exists(source.parent_path()))
                for (const auto& entry : fs::directory_iterator(source.parent_path()))
                    if (entry.path().extension() == source.extension()) files.push_back(entry.path());
            if (files.empty() || !exists(files[0])) {
                _faults.push_back(ArtError(source, "is missing").what());
                continue;
            }
            for (const fs::path& file : files) {
                const fs::path target = _options.output / to / file.filename();
                if (exists(target) && file_size(target) == file_size(file) &&
                    last_write_time(target) == last_write_time(file))
                    continue;
                fs::create_directories(target.parent_path());
                copy_file(file, target, fs::copy_options::overwrite_existing);
                last_write_time(target, last_write_time(file));
                ++copied;
            }
        }
        if (copied > 0) std::cerr << "art: " << copied << " files copied" << std::endl;
    }

    bool report() const {
        if (_faults.empty()) return true;
        constexpr size_t MOST = 40;
        for (size_t i = 0; i < std::min(MOST, _faults.size()); ++i) std::cerr << _faults[i] << "\n";
        if (_faults.size() > MOST) std::cerr << "… and " << _faults.size() - MOST << " more\n";
        std::cerr << "art: " << _faults.size() << " missing or wrong";
        if (_options.isDraft)
            std::cerr << (_hasFailed ? "; what was there before stays" : "; stand-ins are in their place");
        std::cerr << std::endl;
        return _options.isDraft; // a draft never keeps the game from being built
    }

    const BuildOptions& _options;
    fs::path _cache;
    AssetList _list;
    std::string _defs;
    std::string _looks;  // hash of what every drawing shares
    std::string _common; // hash of what every part is made from
    Faults _faults;
    bool _hasFailed = false;
    std::atomic<int> _drawn = 0;
    std::string _now, _result;
};

} // namespace

bool buildArt(const BuildOptions& options) {
    return ArtBuild(options).run();
}
