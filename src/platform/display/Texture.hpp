#pragma once

// Pictures as the renderer knows them: pages of pixels, and the regions of a page that carry a name.

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Premultiplied RGBA, top row first.
struct Pixels {
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> data;
};

// One texture of the renderer. It knows how to get its pixels again, since a phone may take the renderer's memory away.
class TexturePage {
public:
    TexturePage(int width, int height, std::function<Pixels()> source);
    TexturePage(const TexturePage&) = delete;
    ~TexturePage();

    int width() const { return _width; }
    int height() const { return _height; }
    void upload(const Pixels& pixels);                                  // at once, while the pixels are at hand
    void update(int x, int y, int width, int height, const void* data); // a part of the page
    unsigned id();                                                      // the renderer's name, uploaded when needed

    // A new renderer knows no page: each uploads itself again when it is drawn. Without one, nothing is uploaded.
    static void onRendererChanged(bool isThere);
    static bool hasRenderer();

    int slot = -1; // where the painter has bound it just now

private:
    void create(const void* data);
    int _width;
    int _height;
    unsigned _id = 0;
    unsigned _generation = 0;
    std::function<Pixels()> _source;
};

// A region of a page, in the page's pixels.
struct Texture {
    std::shared_ptr<TexturePage> page;
    float x = 0, y = 0, width = 0, height = 0;

    static std::shared_ptr<const Texture> whole(std::shared_ptr<TexturePage> page);
};
using TextureRef = std::shared_ptr<const Texture>;

class TextureAtlas {
public:
    TextureAtlas(std::string name, std::shared_ptr<TexturePage> page)
        : _name(std::move(name)), _page(std::move(page)) {}

    void addRegion(const std::string& name, float x, float y, float width, float height);
    const std::string& name() const { return _name; }
    TextureRef find(std::string_view name) const;    // null when there is none
    TextureRef texture(std::string_view name) const; // throws, naming atlas and picture
    std::vector<std::string> names() const;

private:
    std::string _name;
    std::shared_ptr<TexturePage> _page;
    std::map<std::string, TextureRef, std::less<>> _textures;
};
using AtlasRef = std::shared_ptr<const TextureAtlas>;
