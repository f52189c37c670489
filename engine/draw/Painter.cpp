/*
 * Draws a DrawList with OpenGL ES 3. Draw copies the list's vertices to the driver and goes
 * through its passes in order: it binds the frame, clears, draws the batches, and then captures
 * and draws whole pictures. Textures and programs are made at first use and kept in State; a
 * texture's copy goes once its owner has gone. Colours in the driver have their alpha multiplied
 * in, and blending, clearing and reading back all count on that. The calls change the state of the
 * OpenGL context, which must be current from construction to destruction.
 */
#include "engine/draw/Painter.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <map>
#include <unordered_map>

#include "engine/draw/TextureRuns.h"
#include "engine/kernel/Log.h"

namespace engine {
namespace {

constexpr int CALL_TEXTURES = 2;  // that a shader chooses from
// Units 0 and 1 hold the textures of a call, 2 to 4 the extra ones of the look, and 5 the clip
// mask. Link writes these numbers into each program once.
constexpr int MASK_UNIT = CALL_TEXTURES + MAX_EXTRA_TEXTURES;
constexpr int STRIP = 64;  // rows of a texture that are copied to the driver at once

// A place of -1 means that the shader doesn't use that uniform. An id of 0 means that it couldn't
// be built.
struct Program {
    GLuint id = 0;
    GLint matrix = -1, second = -1, clips = -1, maskRows = -1, values = -1, time = -1, size = -1;
};

// How a texture lies in the driver. A target of several samples is drawn apart and then brought here.
struct DriverTexture {
    // Tells whether the texture under this address is still the one that was copied, without
    // keeping it alive.
    std::weak_ptr<const Texture> owner;
    GLuint texture = 0, frame = 0, depth = 0;
    GLuint sampledFrame = 0, sampledColor = 0;
    // The Texture version that was copied last. 0 means that no pixels have been copied, so the
    // storage has to be made first.
    uint32_t version = 0;
    int width = 0, height = 0;
    // `filtered` stays false until the filter settings have been sent once, since the defaults
    // here aren't those of the driver.
    bool smooth = false, repeat = false, filtered = false;
    int mipmaps = 0;

    // Parts that were never made are 0, which the delete calls ignore. Afterwards the entry is as
    // good as new and can take another texture.
    void Free() {
        const GLuint frames[] = {frame, sampledFrame}, buffers[] = {depth, sampledColor};
        glDeleteFramebuffers(2, frames);
        glDeleteRenderbuffers(2, buffers);
        glDeleteTextures(1, &texture);
        *this = {};
    }
};

// Adding 127 rounds to the nearest: 200 at alpha 128 is 25727 / 255 = 100. At alpha 255 a colour
// stays exactly as it was.
uint8_t Part(int color, int alpha) { return static_cast<uint8_t>((color * alpha + 127) / 255); }

// Colours are drawn with their alpha multiplied in, so that nothing shines through at the edges of shapes.
void Multiply(const uint8_t* from, uint8_t* to, size_t pixels) {
    for (size_t i = 0; i < pixels; ++i, from += 4, to += 4) {
        const int alpha = from[3];
        to[0] = Part(from[0], alpha), to[1] = Part(from[1], alpha), to[2] = Part(from[2], alpha);
        to[3] = from[3];
    }
}

// Undoes Multiply for pixels that are read back, within rounding: 100 at alpha 128 becomes 199,
// though it may have been 200. Alpha 0 has nothing to divide by, and 255 needs no change. Added
// light can leave a colour above its alpha, such as 200 at 100, which would be 510 and is held at
// 255.
void Divide(std::vector<uint8_t>& pixels) {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const int alpha = pixels[i + 3];
        if (alpha == 0 || alpha == 255) continue;
        for (size_t c = i; c < i + 3; ++c)
            pixels[c] = static_cast<uint8_t>(std::min(255, (pixels[c] * 255 + alpha / 2) / alpha));
    }
}

// Returns 0 on failure, with the driver's message in `problem` and the shader already deleted. On
// success `problem` is left untouched, which Link relies on to chain its steps.
GLuint Compile(GLenum kind, const std::string& text, std::string& problem) {
    const GLuint shader = glCreateShader(kind);
    const char* source = text.c_str();
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (good) return shader;
    char log[1024] = {};
    glGetShaderInfoLog(shader, sizeof log - 1, nullptr, log);
    problem = log;
    glDeleteShader(shader);
    return 0;
}

}  // namespace

struct Painter::State {
    // The key is a bare address that may be dead or in use again, so ask the owner in the entry
    // before following it.
    std::unordered_map<const Texture*, DriverTexture> textures;
    // DrawBatches compares programs by address. That works because entries of a map stay where
    // they are when others are added.
    std::map<std::string, Program, std::less<>> programs;  // by file and variant
    std::map<std::string, std::string, std::less<>> replaced;
    DisplayStatistics statistics;
    // Lists of targets and of the screen take turns; each keeps its vertices here.
    struct Stream {
        // `list` is compared as an address and not followed; `version` is the vertexVersion that
        // lies in the buffer.
        GLuint array = 0, vertices = 0;
        const DrawList* list = nullptr;
        uint64_t version = 0;
    };
    Stream streams[2];
    int nextStream = 0;
    // One index buffer serves both streams, as every quad has the same pattern of corners.
    GLuint indices = 0;
    GLuint cornerArray = 0, corners = 0;
    int indexedQuads = 0;
    // `limit` is 0 for normal drawing; otherwise Clip lets through that many pixels of one row.
    int limit = 0, frames = 0;
    // Working memory that keeps its size between uses: a strip of pixels on its way to the driver,
    // and the runs of the current batch.
    std::vector<uint8_t> room;
    std::vector<TextureRun> runs;

    void Init();
    void Forget();
    Program& ProgramFor(std::string_view file, int textures, bool clip, bool mask);
    Program Link(std::string_view file, int textures, bool clip, bool mask);
    DriverTexture& Upload(const Texture& texture);
    void MakeTarget(DriverTexture& driver, const Texture& texture);
    void Bind(int unit, const Texture& texture);
    GLuint Upload(const DrawList& list);  // the vertex array to draw it from
    void SetBlend(Blend blend);
    void UseProgram(const Program& program, const DrawList& list, const DrawPass& pass,
                    const DrawBatch& batch, int width, int height);
    void DrawBatches(const DrawList& list, GLuint vertexArray, const DrawPass& pass, int width, int height);
    void DrawPicture(const Texture& source, const Material* material, float time, int width, int height);
    GLuint Resolve(const Texture& target);
    GLuint Resolve(Screen screen, int width, int height);
    void Clip(Rect viewport);
};

Painter::Painter() : m_state(std::make_unique<State>()) { m_state->Init(); }

// The names belong to the OpenGL context, so it must still be current here.
Painter::~Painter() {
    State& s = *m_state;
    for (auto& [texture, driver] : s.textures) driver.Free();
    for (auto& [name, program] : s.programs) glDeleteProgram(program.id);
    for (const State::Stream& stream : s.streams) {
        glDeleteBuffers(1, &stream.vertices);
        glDeleteVertexArrays(1, &stream.array);
    }
    glDeleteBuffers(1, &s.indices);
    glDeleteBuffers(1, &s.corners);
    glDeleteVertexArrays(1, &s.cornerArray);
}

const DisplayStatistics& Painter::Statistics() const { return m_state->statistics; }

int64_t Painter::TextureBytes() const {
    int64_t bytes = 0;
    for (const auto& [texture, driver] : m_state->textures) {
        // Asked before anything else, because the key of an expired entry points at a texture that
        // is gone.
        if (driver.owner.expired()) continue;
        int64_t size = texture->GetFormat() == Texture::Format::ALPHA ? 1 : 4;
        size *= static_cast<int64_t>(texture->Width()) * texture->Height();
        // Each smaller copy has a quarter of the pixels: 256 x 256 in four bytes with two mipmaps
        // is 262144 + 65536 + 16384. Depth and multisample buffers aren't counted.
        for (int copy = 0; copy <= driver.mipmaps; ++copy) bytes += size >> (2 * copy);
    }
    return bytes;
}
void Painter::LimitPixels(int pixels) { m_state->limit = pixels; }

// Throws away all programs, not just those of this file, because another file that failed may have
// been given "plain" in its place. They are linked again when next drawn. An empty text counts as
// a missing file.
void Painter::ReplaceShader(std::string_view file, std::string text) {
    m_state->replaced[std::string(file)] = std::move(text);
    for (auto& [name, program] : m_state->programs) glDeleteProgram(program.id);
    m_state->programs.clear();
}

// Makes the buffers and describes their layout once; drawing later just binds the vertex arrays.
void Painter::State::Init() {
    glGenBuffers(1, &indices);
    for (Stream& stream : streams) {
        glGenBuffers(1, &stream.vertices);
        glGenVertexArrays(1, &stream.array);
        glBindVertexArray(stream.array);
        glBindBuffer(GL_ARRAY_BUFFER, stream.vertices);
        // The array remembers its index buffer, so this has to come while the array is bound.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        auto field = [](GLuint index, GLint count, GLenum type, size_t offset) {
            glEnableVertexAttribArray(index);
            // Bytes arrive in the shader as 0 to 1, floats as they are. The attribute also
            // remembers the vertex buffer bound now, so later uploads to that buffer need no new
            // description.
            glVertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, sizeof(StreamVertex),
                                  reinterpret_cast<const void*>(offset));
        };
        field(0, 3, GL_FLOAT, offsetof(StreamVertex, position));
        field(1, 2, GL_FLOAT, offsetof(StreamVertex, uv));
        field(2, 4, GL_UNSIGNED_BYTE, offsetof(StreamVertex, color));
        field(3, 4, GL_UNSIGNED_BYTE, offsetof(StreamVertex, texture));
    }

    glGenBuffers(1, &corners);
    glGenVertexArrays(1, &cornerArray);
    // Each corner is x, y, u, v, which makes 16 bytes with the uv at 8, in the order of a triangle
    // strip. Attributes 2 and 3 stay off in this array, and DrawPicture gives them one value for
    // the whole picture.
    constexpr float CORNERS[] = {-1, -1, 0, 0, 1, -1, 1, 0, -1, 1, 0, 1, 1, 1, 1, 1};
    glBindVertexArray(cornerArray);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBufferData(GL_ARRAY_BUFFER, sizeof CORNERS, CORNERS, GL_STATIC_DRAW);
    glEnableVertexAttribArray(0);
    glEnableVertexAttribArray(1);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 16, nullptr);
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, 16, reinterpret_cast<const void*>(8));
    glBindVertexArray(0);
}

// Puts a program together from the common frame and the look's own text, with the variant chosen
// by defines. Any step that fails leaves 0 behind, skips the ones after it and ends in a warning
// with id 0. On success the new program is left in use, so callers must choose theirs after asking
// for it.
Program Painter::State::Link(std::string_view file, int textureCount, bool clip, bool mask) {
    const auto found = replaced.find(file);
    const std::string_view look = found != replaced.end() ? found->second : FindShaderFile(file);
    // GLSL wants the version before anything else, so the shader files can't have a version line
    // of their own.
    std::string head = "#version 300 es\nprecision highp float;\nprecision highp int;\n";
    head += "#define TEXTURES " + std::to_string(textureCount) + "\n";
    head += clip ? "#define CLIP 1\n" : "#define CLIP 0\n";
    head += mask ? "#define CLIP_MASK 1\n" : "#define CLIP_MASK 0\n";
    std::string problem;
    if (look.empty()) problem = "no such file";
    const std::string vertexText = head + std::string(FindShaderFile("frame.vert"));
    // The #line makes the compiler count from the start of the look's file, so that its messages
    // name the lines of that file.
    const std::string fragmentText =
        head + std::string(FindShaderFile("frame.frag")) + "#line 1\n" + std::string(look);
    const GLuint vertex = problem.empty() ? Compile(GL_VERTEX_SHADER, vertexText, problem) : 0;
    const GLuint fragment = vertex ? Compile(GL_FRAGMENT_SHADER, fragmentText, problem) : 0;
    Program program;
    if (fragment) {
        program.id = glCreateProgram();
        glAttachShader(program.id, vertex);
        glAttachShader(program.id, fragment);
        glLinkProgram(program.id);
        GLint good = 0;
        glGetProgramiv(program.id, GL_LINK_STATUS, &good);
        if (!good) {
            problem = "can't be linked";
            glDeleteProgram(program.id);
            program.id = 0;
        }
    }
    // A linked program keeps its shaders until it is deleted itself, and deleting 0 does nothing.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    if (!program.id) {
        LogWarning("shader file \"" + std::string(file) + "\" draws as plain: " + problem);
        return program;
    }
    // Uniforms go to the program in use, so it has to be chosen before the texture units are set.
    glUseProgram(program.id);
    auto place = [&](const char* name) { return glGetUniformLocation(program.id, name); };
    program.matrix = place("u_matrix"), program.clips = place("u_clips"),
    program.maskRows = place("u_maskRows");
    program.values = place("u_values"), program.time = place("u_time"), program.size = place("u_size");
    program.second = place("u_second");
    for (int i = 0; i < CALL_TEXTURES; ++i) glUniform1i(place(("u_texture" + std::to_string(i)).c_str()), i);
    for (int i = 0; i < MAX_EXTRA_TEXTURES; ++i)
        glUniform1i(place(("u_extra" + std::to_string(i)).c_str()), CALL_TEXTURES + i);
    glUniform1i(place("u_clipMask"), MASK_UNIT);
    return program;
}

// The key is the file followed by two digits, the number of textures and the clipping: "plain"
// with two textures and clip rows is "plain21", with one texture, rows and a mask "plain13".
Program& Painter::State::ProgramFor(std::string_view file, int textureCount, bool clip, bool mask) {
    std::string name(file);
    name += static_cast<char>('0' + textureCount);
    name += static_cast<char>('0' + clip + 2 * mask);
    auto found = programs.find(name);
    if (found == programs.end()) {
        Program program = Link(file, textureCount, clip, mask);
        // The plain program is kept under the name of the failed one, so the attempt and its
        // warning aren't repeated at each draw.
        if (!program.id && file != "plain") program = Link("plain", textureCount, clip, mask);
        found = programs.emplace(std::move(name), program).first;
    }
    return found->second;
}

// Expects the target's texture to be bound to the active unit. With several samples it makes two
// frames: drawing goes into sampledFrame, and `frame` receives the finished pixels.
void Painter::State::MakeTarget(DriverTexture& driver, const Texture& texture) {
    const int width = texture.Width(), height = texture.Height(), samples = texture.Target().samples;
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    // A target can be met for the first time in the middle of a pass, so the frame bound before is
    // put back at the end.
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &driver.frame);
    glBindFramebuffer(GL_FRAMEBUFFER, driver.frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, driver.texture, 0);
    // The scissor also limits clearing and would leave part of the new storage with undefined
    // content.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    if (samples > 1) {
        glGenFramebuffers(1, &driver.sampledFrame);
        glBindFramebuffer(GL_FRAMEBUFFER, driver.sampledFrame);
        glGenRenderbuffers(1, &driver.sampledColor);
        glBindRenderbuffer(GL_RENDERBUFFER, driver.sampledColor);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, driver.sampledColor);
    }
    // Goes to the frame bound last, which is the sampled one if there is one. Its sample count has
    // to match that of the colour, or the frame is incomplete.
    if (texture.Target().depth) {
        glGenRenderbuffers(1, &driver.depth);
        glBindRenderbuffer(GL_RENDERBUFFER, driver.depth);
        if (samples > 1) {
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH24_STENCIL8, width, height);
        } else {
            glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
        }
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, driver.depth);
    }
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        LogWarning("the driver can't draw into a texture of " + std::to_string(width) + " x " +
                   std::to_string(height));
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

// Binds the driver's copy, brought up to date, to the active unit.
DriverTexture& Painter::State::Upload(const Texture& texture) {
    if (!textures.contains(&texture)) Forget();  // what has gone makes room for what comes
    DriverTexture& driver = textures[&texture];
    if (driver.texture && driver.owner.expired()) driver.Free();  // another one lay at this address
    const int width = texture.Width(), height = texture.Height();
    const bool alpha = texture.GetFormat() == Texture::Format::ALPHA;
    if (!driver.texture) {
        // The texture has to be held by a shared pointer. Otherwise the owner is empty, counts as
        // expired, and the copy would be made anew at each use.
        driver.owner = texture.weak_from_this();
        driver.width = width, driver.height = height;
        glGenTextures(1, &driver.texture);
        glBindTexture(GL_TEXTURE_2D, driver.texture);
        if (texture.IsTarget()) MakeTarget(driver, texture);
        // The single channel is read as all four, so 128 becomes 128 128 128 128: white with its
        // alpha already multiplied in.
        if (alpha)
            for (GLenum channel :
                 {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
                glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
    } else {
        glBindTexture(GL_TEXTURE_2D, driver.texture);
    }
    if (!driver.filtered || driver.smooth != texture.IsSmooth() || driver.repeat != texture.Repeats() ||
        driver.mipmaps != texture.Mipmaps()) {
        driver.smooth = texture.IsSmooth(), driver.repeat = texture.Repeats();
        // More mipmaps than before have to be filled, and 0 forces the full upload that does so.
        // For fewer, the lower limit is enough.
        if (texture.Mipmaps() > driver.mipmaps) driver.version = 0;
        driver.mipmaps = texture.Mipmaps(), driver.filtered = true;
        // Without this limit a texture that lacks the smallest levels would be incomplete and
        // couldn't be sampled with mipmaps.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, driver.mipmaps);
        const GLint filter = driver.smooth ? GL_LINEAR : GL_NEAREST;
        const GLint wrap = driver.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                        driver.mipmaps ? GL_LINEAR_MIPMAP_LINEAR : filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    }
    // A target's pixels are made in the driver, so there is nothing to copy.
    if (texture.IsTarget() || driver.version == texture.Version()) return driver;

    ++statistics.uploads;
    Texture::Change part{0, 0, 0, width, height};
    const std::vector<Texture::Change>& changes = texture.Changes();
    // The noted changes suffice only if they reach back to the driver's copy without a gap. With
    // version 5 in the driver, a list that starts at 6 will do; one that starts at 8 means copying
    // everything.
    const bool known =
        driver.version > 0 && !changes.empty() && changes.front().version <= driver.version + 1;
    if (known) {
        // Starts inside out and grows around the newer changes: 10 x 10 at (0, 0) and 10 x 10 at
        // (50, 20) give one part of 60 x 30. If none is newer, the size is held at 0 and no rows
        // are copied.
        int left = width, bottom = height, right = 0, top = 0;
        for (const Texture::Change& change : changes) {
            if (change.version <= driver.version) continue;
            left = std::min(left, change.x), bottom = std::min(bottom, change.y);
            right = std::max(right, change.x + change.width), top = std::max(top, change.y + change.height);
        }
        part = {0, left, bottom, std::max(right - left, 0), std::max(top - bottom, 0)};
    }
    const std::vector<uint8_t>& pixels = texture.Pixels();
    const size_t size = alpha ? 1 : 4, row = static_cast<size_t>(part.width) * size;
    const GLenum format = alpha ? GL_RED : GL_RGBA;
    // Rows are packed tightly here, while the driver expects multiples of four bytes unless told
    // otherwise.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    // Makes the storage without pixels. `known` is false at version 0, so the strips below fill
    // the whole of it.
    if (driver.version == 0)
        glTexImage2D(GL_TEXTURE_2D, 0, alpha ? GL_R8 : GL_RGBA8, width, height, 0, format, GL_UNSIGNED_BYTE,
                     nullptr);
    // In strips: a large page isn't kept a second time.
    for (int from = 0; from < part.height; from += STRIP) {
        const int rows = std::min(STRIP, part.height - from);
        room.resize(row * static_cast<size_t>(rows));
        for (int y = 0; y < rows; ++y) {
            // Rows of the source are as wide as the whole texture, those in `room` only as wide as
            // the part.
            const uint8_t* source = &pixels[(static_cast<size_t>(part.y + from + y) * width + part.x) * size];
            uint8_t* to = room.data() + row * static_cast<size_t>(y);
            if (alpha) {
                std::copy_n(source, row, to);
            } else {
                Multiply(source, to, static_cast<size_t>(part.width));
            }
        }
        glTexSubImage2D(GL_TEXTURE_2D, 0, part.x, part.y + from, part.width, rows, format, GL_UNSIGNED_BYTE,
                        room.data());
    }
    // Has to follow the last strip, as the smaller copies are computed from the full picture.
    if (driver.mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    driver.version = texture.Version();
    texture.WasCopied();
    return driver;
}

void Painter::Prepare(const Texture& texture) { m_state->Upload(texture); }

// The unit is chosen first because Upload binds to whichever is active.
void Painter::State::Bind(int unit, const Texture& texture) {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    Upload(texture);
}

// Copies of textures that nobody holds any more.
void Painter::State::Forget() {
    for (auto it = textures.begin(); it != textures.end();) {
        if (it->second.owner.expired()) {
            it->second.Free();
            it = textures.erase(it);
        } else {
            ++it;
        }
    }
}

// Finds the buffer that already holds this list, or else takes the two in turn. Leaves its vertex
// array bound.
GLuint Painter::State::Upload(const DrawList& list) {
    Stream* stream =
        std::find_if(std::begin(streams), std::end(streams), [&](Stream& s) { return s.list == &list; });
    if (stream == std::end(streams)) {
        stream = &streams[nextStream];
        nextStream = 1 - nextStream;
        stream->list = &list, stream->version = 0;
    }
    // Needed before the index data is sent, since the index buffer is reached through the bound
    // array.
    glBindVertexArray(stream->array);
    const int quads = static_cast<int>(list.vertexCount / 4);
    if (quads > indexedQuads) {
        // Grows to at least twice the size plus 1024, so that a slowly growing list doesn't
        // rebuild it each time: 100 quads make room for 1024, and 1500 after that for 3072.
        indexedQuads = std::max(quads, indexedQuads * 2 + 1024);
        std::vector<uint32_t> numbers;
        numbers.reserve(static_cast<size_t>(indexedQuads) * 6);
        for (uint32_t i = 0; i < static_cast<uint32_t>(indexedQuads); ++i)
            for (uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) numbers.push_back(i * 4 + corner);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(numbers.size() * sizeof(uint32_t)),
                     numbers.data(), GL_STATIC_DRAW);
    }
    // A vertexVersion of 0 makes no promise about the content, so such a list is copied at every
    // draw.
    if (quads == 0 || (list.vertexVersion && list.vertexVersion == stream->version)) return stream->array;
    stream->version = list.vertexVersion;
    ++statistics.uploads;
    glBindBuffer(GL_ARRAY_BUFFER, stream->vertices);
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.vertexCount * sizeof(StreamVertex)),
                 list.vertices.data(), GL_STREAM_DRAW);
    return stream->array;
}

// Colours come with alpha multiplied in, hence GL_ONE for the source. A pixel with alpha 0 but
// some colour is thereby purely added to what is behind it.
void Painter::State::SetBlend(Blend blend) {
    if (blend == Blend::SOLID) return glDisable(GL_BLEND);
    glEnable(GL_BLEND);
    if (blend == Blend::MULTIPLY) {
        // Gives behind x (source + 1 - alpha): 0.8 behind a colour of 0.5 becomes 0.4 at full
        // alpha and 0.6 at half, where the source is 0.25. The alpha of the frame stays unchanged.
        glBlendFuncSeparate(GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
    } else {
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
}

// The scissor is set along with the viewport because glClear heeds only the scissor. Fractions are
// cut off.
void Painter::State::Clip(Rect viewport) {
    const GLint x = static_cast<GLint>(viewport.x), y = static_cast<GLint>(viewport.y);
    const GLsizei width = static_cast<GLsizei>(viewport.width),
                  height = static_cast<GLsizei>(viewport.height);
    glViewport(x, y, width, height);
    glEnable(GL_SCISSOR_TEST);
    glScissor(x, y, limit ? limit : width, limit ? 1 : height);
}

// Sends what holds for a whole batch. Clip rows and the mask are skipped when the batch has none,
// as its program is then the variant without them.
void Painter::State::UseProgram(const Program& program, const DrawList& list, const DrawPass& pass,
                                const DrawBatch& batch, int width, int height) {
    glUseProgram(program.id);
    glUniformMatrix4fv(program.matrix, 1, GL_FALSE, &pass.matrix.m[0][0]);
    if (batch.clipCount > 0)
        glUniform4fv(program.clips, batch.clipCount * CLIP_ROWS,
                     &list.clips[static_cast<size_t>(batch.firstClip)].rows[0].x);
    if (batch.clipMask) glUniform4fv(program.maskRows, 2, &batch.clipMaskRows[0].x);
    // Two vectors of four are the MAX_LOOK_VALUES = 8 numbers of a look.
    if (program.values >= 0) glUniform4fv(program.values, 2, batch.values.data());
    if (program.time >= 0) glUniform1f(program.time, list.time);
    if (program.size >= 0) glUniform2f(program.size, static_cast<float>(width), static_cast<float>(height));
}

void Painter::State::DrawBatches(const DrawList& list, GLuint vertexArray, const DrawPass& pass, int width,
                                 int height) {
    glBindVertexArray(vertexArray);
    for (const DrawBatch& batch : pass.batches) {
        // Such an entry draws nothing: it wipes the named stencil bits within the scissor and
        // leaves the others.
        if (batch.stencilClear) {
            glStencilMask(batch.stencilClear);
            glClear(GL_STENCIL_BUFFER_BIT);
            continue;
        }
        const bool clip = batch.clipCount > 0, mask = batch.clipMask != nullptr;
        for (int i = 0; i < MAX_EXTRA_TEXTURES; ++i)
            if (const Texture* extra = batch.extraTextures[static_cast<size_t>(i)].get())
                Bind(CALL_TEXTURES + i, *extra);
        if (mask) Bind(MASK_UNIT, *batch.clipMask);

        SetBlend(batch.look->blend);
        // The third possibility tests depth without writing it, so such things are hidden by
        // nearer ones but hide nothing themselves.
        if (batch.depth == DrawBatch::Depth::IGNORE) {
            glDisable(GL_DEPTH_TEST);
        } else {
            glEnable(GL_DEPTH_TEST);
            // Equal depth passes, so of two things at the same depth the later one is seen.
            glDepthFunc(GL_LEQUAL);
            glDepthMask(batch.depth == DrawBatch::Depth::WRITE);
        }
        // Sets the batch's bits where its pixels land, without showing any colour. Pixels that the
        // shader discards leave no mark.
        if (batch.stencilWrite) {
            glEnable(GL_STENCIL_TEST);
            glStencilMask(batch.stencilWrite);
            glStencilFunc(GL_ALWAYS, 255, 255);
            glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
            glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        } else if (batch.stencilTest) {
            glEnable(GL_STENCIL_TEST);
            glStencilMask(0);
            // Compares just the bits of stencilTest: for 3, inside means that both bits are set,
            // and outside that neither is.
            glStencilFunc(GL_EQUAL, batch.outside ? 0 : 255, batch.stencilTest);
            glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
        } else {
            glDisable(GL_STENCIL_TEST);
        }
        SplitByTexture(list, batch, pass.matrix, runs);
        // Starts empty for each batch, so the first run sends the uniforms even if the program is
        // the one used before; clips and values differ between batches.
        const Program* program = nullptr;
        for (const TextureRun& run : runs) {
            Bind(0, *batch.textures[static_cast<size_t>(run.texture)]);
            if (run.second >= 0) Bind(1, *batch.textures[static_cast<size_t>(run.second)]);
            const Program& next = ProgramFor(batch.file, run.second >= 0 ? 2 : 1, clip, mask);
            if (&next != program) UseProgram(next, list, pass, batch, width, height);
            program = &next;
            // Sent for every run, because the second texture can change while the program stays
            // the same.
            if (run.second >= 0) glUniform1i(next.second, run.second);
            // The offset counts bytes in the index buffer: quad 10 begins at 10 x 6 x 4 = 240.
            glDrawElements(
                GL_TRIANGLES, run.quadCount * 6, GL_UNSIGNED_INT,
                reinterpret_cast<const void*>(static_cast<size_t>(run.firstQuad) * 6 * sizeof(uint32_t)));
            ++statistics.calls;
        }
        // The colour mask would otherwise stay shut for the batches that follow.
        if (batch.stencilWrite) glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    }
}

// Stretches a picture over the whole viewport in place of what was there.
void Painter::State::DrawPicture(const Texture& source, const Material* material, float time, int width,
                                 int height) {
    Bind(0, source);
    if (material)
        for (int i = 0; i < MAX_EXTRA_TEXTURES; ++i)
            if (const Texture* extra = material->ExtraTextures()[static_cast<size_t>(i)].get())
                Bind(CALL_TEXTURES + i, *extra);
    // One texture and no clipping, whatever the material; a missing material draws as plain in
    // white.
    const Program& program = ProgramFor(material ? material->GetLook().file : "plain", 1, false, false);
    glUseProgram(program.id);
    const Mat4 straight;
    glUniformMatrix4fv(program.matrix, 1, GL_FALSE, &straight.m[0][0]);
    if (material && program.values >= 0) glUniform4fv(program.values, 2, material->Values().data());
    if (program.time >= 0) glUniform1f(program.time, time);
    if (program.size >= 0) glUniform2f(program.size, static_cast<float>(width), static_cast<float>(height));
    const Color color = material ? material->GetColor() : Color();
    glBindVertexArray(cornerArray);
    // These values stand in for the vertex colour and the texture bytes of a list; the last one
    // says whether the tint counts twice.
    glVertexAttrib4f(2, color.r, color.g, color.b, color.a);
    glVertexAttrib4f(3, 0.0f, 0.0f, 0.0f, material && material->GetLook().doubled ? 1.0f : 0.0f);
    // The picture replaces what was there, so blending, depth and stencil of the last batch must
    // not take part.
    glDisable(GL_BLEND);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_STENCIL_TEST);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    ++statistics.calls;
}

// The frame that holds a target's finished pixels.
GLuint Painter::State::Resolve(const Texture& target) {
    const DriverTexture& driver = Upload(target);
    if (!driver.sampledFrame) return driver.frame;
    return Resolve({driver.sampledFrame, driver.frame}, driver.width, driver.height);
}

// Merges the samples by copying into the finished frame. If both are the same frame, there is
// nothing to do. Otherwise the read and draw bindings have changed afterwards, so callers bind
// their own frame again.
GLuint Painter::State::Resolve(Screen screen, int width, int height) {
    if (screen.frame == screen.finished) return screen.frame;
    // A blit is cut by the scissor too, and the last pass may have left a small one.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, screen.frame);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, screen.finished);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    return screen.finished;
}

void Painter::Draw(const DrawList& list, Screen screen, int width, int height) {
    State& s = *m_state;
    // The statistics begin anew with each call and describe this one list.
    s.statistics = {.rebuiltQuads = list.rebuiltQuads};
    // Upload clears up when a new texture arrives; this catches copies that went out of use while
    // none did.
    if (++s.frames % 64 == 0) s.Forget();
    const GLuint vertexArray = s.Upload(list);
    for (const DrawPass& pass : list.passes) {
        GLuint frame = screen.frame;
        int frameWidth = width, frameHeight = height;
        if (pass.target) {
            const DriverTexture& driver = s.Upload(*pass.target);
            // Drawing goes into the frame with several samples where there is one; the other gets
            // its content through Resolve.
            frame = driver.sampledFrame ? driver.sampledFrame : driver.frame;
            frameWidth = driver.width, frameHeight = driver.height;
        }
        // A display that hasn't the phone's size shows all of it nevertheless.
        Rect view = pass.viewport;
        if (!pass.target && (list.width != width || list.height != height)) {
            // For a list of 1000 x 2000 on a display of 500 x 1000, a viewport starting at 100
            // starts at 50. A list without size is taken as 1, to avoid dividing by zero.
            const float x = static_cast<float>(width) / static_cast<float>(std::max(list.width, 1));
            const float y = static_cast<float>(height) / static_cast<float>(std::max(list.height, 1));
            view = {std::round(view.x * x), std::round(view.y * y), std::round(view.width * x),
                    std::round(view.height * y)};
        }
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        s.Clip(view);
        GLbitfield clear = 0;
        const bool stencil = std::any_of(pass.batches.begin(), pass.batches.end(),
                                         [](const DrawBatch& b) { return b.stencilWrite || b.stencilTest; });
        // Clearing obeys these masks, and an earlier batch may have left them closed.
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glDepthMask(GL_TRUE);
        glStencilMask(255);
        if (pass.clearsColor) clear |= GL_COLOR_BUFFER_BIT;
        if (pass.clearsDepth)
            clear |= GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;  // faster than one of them
        // Masks are drawn on a stencil of zeros, so a pass that uses the stencil clears it even if
        // it keeps the depth.
        if (stencil) clear |= GL_STENCIL_BUFFER_BIT;
        const Color back = pass.background;
        // Multiplied like all other colours: red at alpha 0.5 clears to 0.5, 0, 0, 0.5.
        glClearColor(back.r * back.a, back.g * back.a, back.b * back.a, back.a);
        if (clear) glClear(clear);
        s.DrawBatches(list, vertexArray, pass, frameWidth, frameHeight);

        if (pass.captured) {
            // Pixels can't be copied into a texture from a frame with several samples, so they are
            // merged first.
            const GLuint finished = pass.target ? s.Resolve(*pass.target) : s.Resolve(screen, width, height);
            // Comes before the read frame is bound, because a target made here for the first time
            // would change that binding. The picture lands at the texture's corner, which
            // therefore has to be at least as large as the view.
            s.Bind(0, *pass.captured);
            glBindFramebuffer(GL_READ_FRAMEBUFFER, finished);
            glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, static_cast<GLint>(view.x),
                                static_cast<GLint>(view.y), static_cast<GLsizei>(view.width),
                                static_cast<GLsizei>(view.height));
        }
        // The steps run in order, so one can take the result of another as its source.
        for (const ImageStep& step : pass.images) {
            if (!step.destination->IsTarget()) continue;
            const DriverTexture& driver = s.Upload(*step.destination);
            glBindFramebuffer(GL_FRAMEBUFFER, driver.frame);
            s.Clip({0.0f, 0.0f, static_cast<float>(driver.width), static_cast<float>(driver.height)});
            s.DrawPicture(*step.source, step.material.get(), list.time, driver.width, driver.height);
        }
        for (const Texture* picture : {pass.shown.get(), pass.finalCopy.get()}) {
            if (!picture) continue;
            // The capture and the image steps may have bound other frames, so the pass's own is
            // bound again.
            glBindFramebuffer(GL_FRAMEBUFFER, frame);
            s.Clip(view);
            s.DrawPicture(*picture, nullptr, list.time, frameWidth, frameHeight);
        }
        // Passes after this one may show the target as a texture, and for that its samples have to
        // be merged.
        if (pass.target) s.Resolve(*pass.target);
    }
    glBindVertexArray(0);
    glDisable(GL_SCISSOR_TEST);
}

// Returns four bytes a pixel, with the alpha divided out again and the bottom row first, as OpenGL
// reads them. Waits until the driver has finished drawing.
std::vector<uint8_t> Painter::ReadTarget(const Texture& target) {
    glActiveTexture(GL_TEXTURE0);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_state->Resolve(target));
    std::vector<uint8_t> pixels(static_cast<size_t>(target.Width()) * target.Height() * 4);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, target.Width(), target.Height(), GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    Divide(pixels);
    return pixels;
}

// Copies the finished picture to frame 0, the window's own. Resolve runs first because it may bind
// other frames, and it can return without turning the scissor off.
void Painter::ShowScreen(Screen screen, int width, int height) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_state->Resolve(screen, width, height));
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glDisable(GL_SCISSOR_TEST);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Image Painter::ReadScreen(Screen screen, int width, int height) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, m_state->Resolve(screen, width, height));
    Image image(width, height);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    // OpenGL counts rows from the bottom and the image from the top: with a height of 100, row 0
    // is read from 99.
    for (int y = 0; y < height; ++y)
        glReadPixels(0, height - 1 - y, width, 1, GL_RGBA, GL_UNSIGNED_BYTE, image.at(0, y));
    // The screen has nothing behind it, so the image is made opaque whatever alpha the drawing
    // left.
    for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
    return image;
}

}  // namespace engine
