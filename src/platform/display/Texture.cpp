/*
 * Keeps pages of pixels in step with a renderer that may come and go. Each page notes the
 * generation in which its texture was made; when that is no longer the current one, id() fetches
 * the pixels from the source and uploads them again. Atlases only name regions, which hold their
 * page by shared ownership.
 */
#include "platform/display/Texture.hpp"

#include <GLES3/gl3.h>
#include <cassert>
#include <stdexcept>

namespace {
// Starts above the 0 of a new page, so a page that was never uploaded doesn't count as current.
unsigned generation = 1; // grows with each renderer that comes or goes
bool isRendererThere = false;
} // namespace

void TexturePage::onRendererChanged(bool isThere) {
    ++generation;
    isRendererThere = isThere;
}

bool TexturePage::hasRenderer() {
    return isRendererThere;
}

TexturePage::TexturePage(int width, int height, std::function<Pixels()> source)
    : _width(width), _height(height), _source(std::move(source)) {}

TexturePage::~TexturePage() {
    // An id of an earlier renderer is left alone, as the same number may now belong to another
    // texture.
    if (_id && _generation == generation) glDeleteTextures(1, &_id);
}

void TexturePage::create(const void* data) {
    // A second upload within one generation keeps the id and only replaces the contents.
    if (!_id || _generation != generation) glGenTextures(1, &_id);
    _generation = generation;
    glActiveTexture(GL_TEXTURE0 + 8); // not one that the painter uses
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, _width, _height, 0, GL_RGBA, GL_UNSIGNED_BYTE, data);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void TexturePage::upload(const Pixels& pixels) {
    assert(pixels.width == _width && pixels.height == _height);
    if (isRendererThere) create(pixels.data.data());
}

void TexturePage::update(int x, int y, int width, int height, const void* data) {
    if (!isRendererThere || _generation != generation) return; // the source will bring it
    glActiveTexture(GL_TEXTURE0 + 8);
    glBindTexture(GL_TEXTURE_2D, _id);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, data);
}

// Without a renderer the upload does nothing, and the id stays what it was, 0 for a new page.
unsigned TexturePage::id() {
    if (!_id || _generation != generation) upload(_source());
    return _id;
}

TextureRef Texture::whole(std::shared_ptr<TexturePage> page) {
    // Read first, because the page is moved away in the next statement.
    const auto width = float(page->width()), height = float(page->height());
    return std::make_shared<Texture>(Texture{std::move(page), 0, 0, width, height});
}

void TextureAtlas::addRegion(const std::string& name, float x, float y, float width, float height) {
    // A name given twice gets the newer region; whoever holds the earlier one keeps it.
    _textures[name] = std::make_shared<Texture>(Texture{_page, x, y, width, height});
}

TextureRef TextureAtlas::find(std::string_view name) const {
    const auto it = _textures.find(name);
    return it == _textures.end() ? nullptr : it->second;
}

TextureRef TextureAtlas::texture(std::string_view name) const {
    if (auto texture = find(name)) return texture;
    throw std::runtime_error("atlas " + _name + " has no picture " + std::string(name));
}

// The names come in sorted order, as the map holds them.
std::vector<std::string> TextureAtlas::names() const {
    std::vector<std::string> names;
    for (auto& [name, texture] : _textures) names.push_back(name);
    return names;
}
