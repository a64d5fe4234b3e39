#pragma once

// Draws textured quads with OpenGL ES in few calls: eight pages are bound at once and each vertex names its own.
// Colours are premultiplied; light is colour without opacity.

#include "base/Geometry.hpp"
#include "platform/display/Texture.hpp"

#include <array>
#include <optional>

struct Vertex {
    float x, y;            // pixels of the screen
    std::uint16_t u, v;    // 0 to 65535 across the page
    std::uint32_t color;   // premultiplied RGBA, R in the lowest byte
    std::int8_t offset[3]; // added colour, -127 to 127
    std::uint8_t page;     // slot of the page; 16 more for the grey look
};

// What an object adds to its pixels beside its texture.
struct Look {
    std::int8_t offset[3] = {0, 0, 0};
    bool grey = false;
    friend bool operator==(const Look&, const Look&) = default;
};

class Painter {
public:
    static constexpr int PAGES = 8;
    static constexpr int QUADS = 16'384; // 16-bit indices end there

    Painter();
    ~Painter();
    Painter(const Painter&) = delete;

    // Between them everything is drawn for a screen of that size, stretched to a place of the bound target: its pixels,
    // where the bottom of the place is that of the target.
    void begin(int width, int height, const Rect& place);
    void end();

    // Room for so many quads of one page: four vertices each, upper left, upper right, lower left, lower right. Write
    // all of them before the next call. The slot goes into every vertex.
    Vertex* quads(TexturePage& page, int count, std::uint8_t& slot) {
        if (page.slot < 0 || _count + count > QUADS) makeRoom(page, count);
        slot = std::uint8_t(page.slot);
        Vertex* v = &_buffer[size_t(_count) * 4];
        _count += count;
        return v;
    }

    // Only what lies inside is drawn, in pixels of the screen; the inner of nested clips is their common part.
    void setClip(const std::optional<Rect>& clip);
    const std::optional<Rect>& clip() const { return _clip; }

    int drawCalls() const { return _drawCalls; } // of the last frame

private:
    struct Program {
        unsigned id = 0;
        int size = -1, pages = -1; // what it asks for
    };
    struct Run {
        int begin; // quad
        int page;
    };
    void makeRoom(TexturePage& page, int count); // and binds the page
    void flush();
    void drawRuns();

    Rect _place;
    double _scaleX = 1, _scaleY = 1; // of the place
    int _count = 0;                  // quads written since the last call
    int _drawCalls = 0;
    // One for each frame in turn: the renderer is never so far behind that it still reads the next one.
    static constexpr int BUFFERS = 4;
    unsigned _vertexArrays[BUFFERS]{}, _vertices[BUFFERS]{};
    int _turn = 0;
    int _sent = 0; // quads of this frame that the buffer holds already
    Program _plain, _full;
    unsigned _indices = 0;
    std::vector<Vertex> _buffer;
    std::vector<Run> _runs;
    std::array<TexturePage*, PAGES> _pages{};
    int _pageCount = 0;
    std::optional<Rect> _clip;
};

inline std::uint32_t premultiplied(std::uint32_t rgb, float alpha) {
    const auto a = std::uint32_t(alpha * 255 + 0.5f);
    if (a == 255) return 0xff000000u | (rgb >> 16 & 0xff) | (rgb & 0xff00) | (rgb & 0xff) << 16;
    const auto mix = [a](std::uint32_t c) { return (c * a + 127) / 255; };
    return a << 24 | mix(rgb & 0xff) << 16 | mix(rgb >> 8 & 0xff) << 8 | mix(rgb >> 16 & 0xff);
}
