/*
 * Gathers quads in an array in main memory and sends them to OpenGL ES in batches. The room that
 * quads() hands out is filled by the caller, and makeRoom() binds a page that has no slot or
 * flushes when there is no space. flush() copies the batch into this frame's vertex buffer, lets
 * drawRuns() issue the calls and takes the slots back from the pages. begin() has to come first in
 * a frame, since it chooses the buffer and tells both programs the screen size; end() sends what
 * is left.
 */
#include "platform/display/Painter.hpp"

#include <GLES3/gl3.h>
#include <cstring>
#include <stdexcept>
#include <string>

namespace {

// Screen y grows downwards and clip space upwards, hence the 1.0 minus for y. The page arrives as
// a signed byte scaled to 127 = 1.0, so slot 3 with the grey look, 19, comes in as 19/127 and is
// rounded back to 19.
const char* const VERTEX_SHADER = R"(#version 300 es
uniform vec2 size;
in vec2 position;
in vec2 place;
in vec4 color;
in vec4 extra;
out highp vec2 uv;
out lowp vec4 tint;
out mediump vec3 offset;
flat out highp int page;
void main() {
    gl_Position = vec4(position.x / size.x * 2.0 - 1.0, 1.0 - position.y / size.y * 2.0, 0.0, 1.0);
    uv = place;
    tint = color;
    offset = extra.rgb;
    page = int(extra.a * 127.0 + 0.5);
})";

// For nearly all that is drawn: one page, and nothing but its texture.
const char* const PLAIN_SHADER = R"(#version 300 es
precision mediump float;
uniform sampler2D pages;
in highp vec2 uv;
in lowp vec4 tint;
out vec4 pixel;
void main() {
    pixel = textureLod(pages, uv, 0.0) * tint;
})";

// Grey look: a little brighter, then the brightness alone, in the colour of light stone.
const char* const FULL_SHADER = R"(#version 300 es
precision mediump float;
uniform sampler2D pages[8];
in highp vec2 uv;
in lowp vec4 tint;
in mediump vec3 offset;
flat in highp int page;
out vec4 pixel;
void main() {
    vec4 c;
    switch (page & 15) {
    case 0: c = textureLod(pages[0], uv, 0.0); break;
    case 1: c = textureLod(pages[1], uv, 0.0); break;
    case 2: c = textureLod(pages[2], uv, 0.0); break;
    case 3: c = textureLod(pages[3], uv, 0.0); break;
    case 4: c = textureLod(pages[4], uv, 0.0); break;
    case 5: c = textureLod(pages[5], uv, 0.0); break;
    case 6: c = textureLod(pages[6], uv, 0.0); break;
    default: c = textureLod(pages[7], uv, 0.0); break;
    }
    c = c * tint;
    c.rgb = clamp(c.rgb + offset * c.a, 0.0, max(c.a, max(c.r, max(c.g, c.b))));
    if (page >= 16) {
        float light = min(dot(c.rgb, vec3(0.299, 0.587, 0.114)) + 0.3 * c.a, c.a);
        c.rgb = light * vec3(0.784, 0.8, 0.8);
    }
    pixel = c;
})";

GLuint compile(GLenum type, const char* source) {
    const GLuint shader = glCreateShader(type);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint ok = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &ok);
    if (!ok) {
        char log[1000] = "";
        glGetShaderInfoLog(shader, sizeof log, nullptr, log);
        throw std::runtime_error(std::string("shader: ") + log);
    }
    return shader;
}

// Builds a program from the common vertex shader and the given fragment shader, and throws when
// either step fails.
GLuint link(const char* fragmentShader) {
    const GLuint program = glCreateProgram();
    for (const GLuint shader :
         {compile(GL_VERTEX_SHADER, VERTEX_SHADER), compile(GL_FRAGMENT_SHADER, fragmentShader)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader); // lives as long as the program
    }
    const char* const attributes[] = {"position", "place", "color", "extra"};
    // Locations count only from the next link on, so they are bound before it. Both programs get
    // the same numbers, which lets them share the vertex arrays set up in the constructor.
    for (int i = 0; i < 4; ++i) glBindAttribLocation(program, i, attributes[i]);
    glLinkProgram(program);
    GLint ok = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &ok);
    if (!ok) throw std::runtime_error("the shaders don't fit together");
    return program;
}

} // namespace

Painter::Painter() : _buffer(QUADS * 4) {
    // Comes before any page is used: ids from an earlier renderer are void from here on, and
    // uploads are allowed.
    TexturePage::onRendererChanged(true);
    _plain = {link(PLAIN_SHADER)}, _full = {link(FULL_SHADER)};
    for (Program* program : {&_plain, &_full}) {
        program->size = glGetUniformLocation(program->id, "size");
        program->pages = glGetUniformLocation(program->id, "pages");
    }
    const GLint slots[PAGES] = {0, 1, 2, 3, 4, 5, 6, 7};
    // glUniform1iv writes to the program in use. Sampler i reads texture unit i for good, while
    // the one sampler of the plain program is set anew for each run.
    glUseProgram(_full.id);
    glUniform1iv(_full.pages, PAGES, slots);

    std::vector<std::uint16_t> indices;
    // Two triangles share the diagonal from upper right to lower left; the second quad gives 4, 5,
    // 6, 6, 5, 7. The last index is 16383 * 4 + 3 = 65535, the highest that 16 bits hold.
    for (int i = 0; i < QUADS * 4; i += 4)
        for (const int corner : {0, 1, 2, 2, 1, 3}) indices.push_back(std::uint16_t(i + corner));
    glGenBuffers(1, &_indices);
    glGenVertexArrays(BUFFERS, _vertexArrays);
    glGenBuffers(BUFFERS, _vertices);
    for (int i = 0; i < BUFFERS; ++i) {
        glBindVertexArray(_vertexArrays[i]);
        // A vertex array remembers its index buffer, so this is bound again for each of them. The
        // vertex buffer is remembered by glVertexAttribPointer instead, and must be bound before
        // the attributes are set.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
        glBindBuffer(GL_ARRAY_BUFFER, _vertices[i]);
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(_buffer.size() * sizeof(Vertex)), _buffer.data(), GL_STREAM_DRAW);
        const auto attribute = [](int index, int count, GLenum type, bool normalized, size_t at) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, count, type, normalized, sizeof(Vertex), reinterpret_cast<const void*>(at));
        };
        attribute(0, 2, GL_FLOAT, false, offsetof(Vertex, x));
        attribute(1, 2, GL_UNSIGNED_SHORT, true, offsetof(Vertex, u));
        attribute(2, 4, GL_UNSIGNED_BYTE, true, offsetof(Vertex, color));
        // Offset and page travel as one attribute of four bytes, so page must stay right behind
        // offset in Vertex.
        attribute(3, 4, GL_BYTE, true, offsetof(Vertex, offset));
    }
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 2), indices.data(), GL_STATIC_DRAW);
}

Painter::~Painter() {
    TexturePage::onRendererChanged(false); // pages that live on touch it no more
    glDeleteBuffers(BUFFERS, _vertices);
    glDeleteBuffers(1, &_indices);
    glDeleteVertexArrays(BUFFERS, _vertexArrays);
    glDeleteProgram(_plain.id);
    glDeleteProgram(_full.id);
}

void Painter::begin(int width, int height, const Rect& place) {
    _place = place;
    // Only setClip() needs the scale, because scissors are given in pixels of the target; vertices
    // are stretched by the viewport.
    _scaleX = place.width / width, _scaleY = place.height / height;
    glViewport(int(place.x), 0, int(place.width), int(place.height));
    _drawCalls = _count = _sent = 0;
    // Moves on to the next buffer, so that flush() can write without waiting for frames that are
    // still being drawn. A buffer comes round again after four frames.
    _turn = (_turn + 1) % BUFFERS;
    _clip.reset();
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    // Colours already contain their alpha, so the source is added as it is. A pixel with colour
    // but alpha 0 therefore only brightens what is below.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (const Program& program : {_plain, _full}) {
        glUseProgram(program.id);
        glUniform2f(program.size, float(width), float(height));
    }
}

void Painter::end() {
    flush();
}

// Expects count to be at most QUADS, as a flush can free no more than that; drawQuads() splits
// longer lists.
void Painter::makeRoom(TexturePage& page, int count) {
    if (_count + count > QUADS) flush();
    // Tested after the flush, which takes the slot from every bound page, this one included.
    if (page.slot >= 0) return;
    if (_pageCount == PAGES) flush();
    // Asked for before the texture unit is chosen, since an upload in id() makes another unit
    // active.
    const unsigned id = page.id();
    glActiveTexture(GL_TEXTURE0 + _pageCount);
    glBindTexture(GL_TEXTURE_2D, id);
    // The page must live until the next flush, which writes to its slot through this pointer.
    _pages[_pageCount] = &page;
    page.slot = _pageCount++;
}

void Painter::flush() {
    if (_count) {
        glBindVertexArray(_vertexArrays[_turn]);
        glBindBuffer(GL_ARRAY_BUFFER, _vertices[_turn]);
        // A batch must lie in one piece. With 16000 quads sent and 500 to come, 16500 exceeds
        // 16384, so it starts at 0 again in fresh memory while earlier calls keep the old
        // contents. Otherwise it goes behind what was sent, where no call of this frame reads, and
        // need not wait.
        const bool isFull = _sent + _count > QUADS;
        if (isFull) _sent = 0;
        constexpr size_t QUAD = 4 * sizeof(Vertex);
        const GLbitfield how =
            isFull ? GL_MAP_INVALIDATE_BUFFER_BIT : GL_MAP_UNSYNCHRONIZED_BIT; // fresh memory, or as is
        if (void* room = glMapBufferRange(GL_ARRAY_BUFFER, GLintptr(_sent * QUAD), GLsizeiptr(_count * QUAD),
                                          GL_MAP_WRITE_BIT | how)) {
            std::memcpy(room, _buffer.data(), _count * QUAD);
            glUnmapBuffer(GL_ARRAY_BUFFER);
        }
        drawRuns();
        // Raised only after drawRuns(), which finds the start of this batch by it.
        _sent += _count;
    }
    _count = 0;
    while (_pageCount) _pages[--_pageCount]->slot = -1;
}

// Quads in a row that lie on one page and have no look are a call of their own, whose pixels take a fraction of the time.
// Where that would be too many calls, all is one.
void Painter::drawRuns() {
    constexpr size_t MOST_RUNS = 100;
    constexpr int MIXED = -1;
    // Looks at the first vertex alone, so all four of a quad must have the same page and offset.
    // Grey quads count as mixed because their page is 16 or more.
    const auto pageOf = [this](int quad) {
        const Vertex& v = _buffer[size_t(quad) * 4];
        return v.page >= PAGES || v.offset[0] || v.offset[1] || v.offset[2] ? MIXED : int(v.page);
    };
    _runs.clear();
    // Pages 2, 2, 5 give a run from quad 0 and another from quad 2. Counting stops at the 101st
    // run, as then a single mixed call replaces them all.
    for (int quad = 0; quad < _count && _runs.size() <= MOST_RUNS; ++quad)
        if (const int page = pageOf(quad); _runs.empty() || page != _runs.back().page) _runs.push_back({quad, page});
    if (_runs.size() > MOST_RUNS) _runs = {{0, MIXED}};

    for (size_t i = 0; i < _runs.size(); ++i) {
        const auto [begin, page] = _runs[i];
        const int end = i + 1 < _runs.size() ? _runs[i + 1].begin : _count;
        glUseProgram(page == MIXED ? _full.id : _plain.id);
        if (page != MIXED) glUniform1i(_plain.pages, page);
        constexpr size_t INDICES = 6 * sizeof(std::uint16_t);
        // The indices count from the start of the vertex buffer, so skipping quads means skipping
        // 12 bytes of indices each: with 100 sent and a run that begins at 20, the call starts at
        // byte 1440.
        glDrawElements(GL_TRIANGLES, (end - begin) * 6, GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(size_t(_sent + begin) * INDICES));
        ++_drawCalls;
    }
}

void Painter::setClip(const std::optional<Rect>& clip) {
    if (clip == _clip) return;
    // Scissors hold for whole calls, so quads written under the old clip must be drawn before it
    // changes.
    flush();
    _clip = clip;
    if (!clip) {
        glDisable(GL_SCISSOR_TEST);
        return;
    }
    const auto x = [&](double onScreen) { return int(std::lround(_place.x + onScreen * _scaleX)); };
    const auto y = [&](double onScreen) { return int(std::lround(_place.height - onScreen * _scaleY)); }; // from below
    glEnable(GL_SCISSOR_TEST);
    // Edges are rounded, not sizes, so clips that touch on the screen neither overlap nor leave a
    // gap. In a place 1000 high at scale 2, a clip from y 100 to 150 gets its lower edge at 700
    // and a height of 100. A negative size would be an error in OpenGL, hence the max.
    glScissor(x(clip->x), y(clip->bottom()), std::max(0, x(clip->right()) - x(clip->x)),
              std::max(0, y(clip->y) - y(clip->bottom())));
}
