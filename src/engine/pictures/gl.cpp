/*
 * Keeps one OpenGL ES context for the process and draws pictures through it. What lives on the
 * card remembers the number that card() gave when it was made, and its destructor calls OpenGL
 * only while that number is current. Pixels change to the card's colour order and are multiplied
 * by alpha on the way up, and are turned back when they are read. A render target is used in this
 * order: begin(), drawing, finish(), and then its texture or read().
 */
#include "engine/pictures/gl.h"

#include "base/json.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

namespace pelagor {

// ---- the context ----

namespace {

class Surfaceless {
public:
    // Tries Mesa's display without a surface first, then the default one. open() overwrites
    // display_ and context_, so they belong to the attempt that worked.
    Surfaceless() {
        bool works = open(eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr));
        if (!works) works = open(eglGetDisplay(EGL_DEFAULT_DISPLAY));
        if (!works) throw DataError("Nothing can be drawn here: there is no driver with OpenGL ES 3.0");
    }
    ~Surfaceless() {  // the display stays open: drivers leak when they are unloaded
        // A context that is current is not destroyed until it is let go, so that comes first.
        eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(display_, context_);
    }

private:
    bool open(EGLDisplay display) {
        display_ = display;
        if (!eglInitialize(display, nullptr, nullptr) || !eglBindAPI(EGL_OPENGL_ES_API)) return false;

        // Without the entry for the surface type, EGL looks for configurations that can draw on
        // windows, which a machine without a screen may not have.
        constexpr EGLint wanted[] = {EGL_SURFACE_TYPE, EGL_PBUFFER_BIT, EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT,
                                     EGL_NONE};
        EGLConfig config;
        EGLint count = 0;
        // Finding nothing counts as success in EGL, so the count is checked as well.
        if (!eglChooseConfig(display, wanted, &config, 1, &count) || !count) return false;

        constexpr EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
        context_ = eglCreateContext(display, config, EGL_NO_CONTEXT, version);
        return context_ && eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context_);
    }

    EGLDisplay display_ = nullptr;
    EGLContext context_ = nullptr;
};

Surfaceless* surfaceless = nullptr;  // stays open when the program ends: some drivers crash if it is closed then
// Numbers count up and aren't used again, so a thing from a lost context can't pass for one of the
// new context.
int current = 0, last = 0;  // 0: none

}  // namespace

bool isCard(int card) { return card == current; }

// GlHandle and Program call this before they make anything, so the first of them opens a context
// if the window has none.
int card() {
    if (!current) {
        // If this throws, `current` stays 0 and the next call tries again.
        surfaceless = new Surfaceless;
        cardOpens();
    }
    return current;
}

void cardOpens() { current = ++last; }

// From here on, destructors of things on the card leave OpenGL alone: what they held goes with the
// context. If the context was the window's, there is nothing to delete here.
void cardCloses() {
    current = 0;
    delete std::exchange(surfaceless, nullptr);
}

bool cardIsImitated() {
    card();
    std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    constexpr std::array imitations{"llvmpipe", "softpipe", "SwiftShader"};
    return std::ranges::any_of(imitations, [&](auto* one) { return name.find(one) != name.npos; });
}

// ---- programs ----

static GLuint compile(GLenum kind, const std::string& text) {
    GLuint shader = glCreateShader(kind);
    // The version has to be the first line, so the callers' texts must come without one. Fragment
    // shaders have no default precision for floats, nor for this kind of sampler.
    std::string whole = "#version 300 es\nprecision highp float;\nprecision highp sampler2DShadow;\n" + text;
    const char* start = whole.c_str();
    glShaderSource(shader, 1, &start, nullptr);
    glCompileShader(shader);

    GLint works = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &works);
    if (works) return shader;

    char why[2000] = "";
    glGetShaderInfoLog(shader, sizeof why, nullptr, why);
    throw DataError(std::string("The graphics card refuses a program: ") + why);
}

// card_ is declared before number_, so card() has seen to a context by the time glCreateProgram
// runs.
Program::Program(const std::string& vertexShader, const std::string& fragmentShader) : number_(glCreateProgram()) {
    GLuint vertices = compile(GL_VERTEX_SHADER, vertexShader);
    GLuint fragments = compile(GL_FRAGMENT_SHADER, fragmentShader);
    for (auto shader : {vertices, fragments}) {
        glAttachShader(number_, shader);
        glDeleteShader(shader);  // once the program lets go of it
    }

    glLinkProgram(number_);
    GLint works = 0;
    glGetProgramiv(number_, GL_LINK_STATUS, &works);
    if (!works) throw DataError("The graphics card can't join a program");
}

// In a newer context the same number may belong to another program, which must not be deleted.
Program::~Program() { if (isCard(card_)) glDeleteProgram(number_); }

// ---- pictures ----

Texture::Texture(int width, int height, Holds holds) : width(width), height(height), holds(holds) {
    glBindTexture(GL_TEXTURE_2D, handle);
    // The storage has one level, and its size and format are fixed from now on: set() can change
    // only what is in it.
    glTexStorage2D(GL_TEXTURE_2D, 1, holds == Holds::Colors ? GL_RGBA8 : GL_R8, width, height);
    for (auto way : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, way, GL_LINEAR);

    // The sky turns further than its picture is wide.
    for (auto way : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, way, GL_MIRRORED_REPEAT);
}

// From 0xAARRGGBB to the card's order, and back: red and blue change places. There each part is multiplied by alpha.
static std::uint32_t turned(std::uint32_t pixel, const auto& part) {
    std::uint32_t alpha = pixel >> 24;
    if (alpha == 255) return (pixel & 0xFF00FF00u) | (pixel & 0xFF) << 16 | (pixel >> 16 & 0xFF);
    if (alpha == 0) return 0;

    // Half transparent red, 0x80FF0000, becomes 0x80000080 on the way up: red is (255 * 128 + 127)
    // / 255 = 128 and moves to the lowest byte. On the way back it is (128 * 255 + 64) / 128 = 255
    // again.
    auto one = [&](int shift) { return part(pixel >> shift & 0xFF, alpha); };
    return alpha << 24 | one(0) << 16 | one(8) << 8 | one(16);
}

void Texture::set(const Raster<std::uint32_t>& pixels, int x, int y) {
    auto multiplied = [](std::uint32_t part, std::uint32_t alpha) { return (part * alpha + 127) / 255; };
    std::vector<std::uint32_t> sent(pixels.data.size());
    std::ranges::transform(pixels.data, sent.begin(), [&](std::uint32_t pixel) { return turned(pixel, multiplied); });

    glBindTexture(GL_TEXTURE_2D, handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, sent.data());
}

void Texture::set(const Cover& cover, int x, int y) {
    glBindTexture(GL_TEXTURE_2D, handle);
    // By default each row is taken to start at a multiple of 4 bytes: a cover 5 wide would be read
    // as if its rows were 8 long.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);  // rows follow each other without a gap
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, cover.width, cover.height, GL_RED, GL_UNSIGNED_BYTE, cover.data.data());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
}

static int limit(GLenum what) {
    GLint most = 1;
    glGetIntegerv(what, &most);
    return most;
}

// A target is made of a texture and of renderbuffers, so the smaller limit counts. A context must
// be open already.
int RenderTarget::longestSide() { return std::min(limit(GL_MAX_TEXTURE_SIZE), limit(GL_MAX_RENDERBUFFER_SIZE)); }

// With several samples, drawing goes to smooth_, and finish() carries it over to drawn_, which
// holds the texture. With one sample, drawing goes straight to drawn_.
RenderTarget::RenderTarget(int width, int height, int samples, bool deep)
    : samples(std::min(samples, limit(GL_MAX_SAMPLES))), texture(std::make_shared<Texture>(width, height)) {
    glBindFramebuffer(GL_FRAMEBUFFER, drawn_);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture->handle, 0);

    auto attach = [&](GLenum to, GLuint handle, GLenum format) {
        glBindRenderbuffer(GL_RENDERBUFFER, handle);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, this->samples > 1 ? this->samples : 0, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, to, GL_RENDERBUFFER, handle);
    };

    if (this->samples > 1) {
        glBindFramebuffer(GL_FRAMEBUFFER, smooth_);
        attach(GL_COLOR_ATTACHMENT0, colors_, GL_RGBA8);
    }
    // Goes to the framebuffer that was bound last, which is the one that begin() binds: smooth_
    // with several samples, otherwise drawn_.
    if (deep) attach(GL_DEPTH_ATTACHMENT, depths_, GL_DEPTH_COMPONENT24);
}

void RenderTarget::begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, samples > 1 ? smooth_ : drawn_);
    glViewport(0, 0, texture->width, texture->height);
}

// Depths and samples aren't read any more, so a phone needn't write them to its memory.
void RenderTarget::finish() const {
    auto giveUp = [](GLenum part) { glInvalidateFramebuffer(GL_READ_FRAMEBUFFER, 1, &part); };
    glBindFramebuffer(GL_READ_FRAMEBUFFER, samples > 1 ? smooth_ : drawn_);
    giveUp(GL_DEPTH_ATTACHMENT);
    // With one sample the drawing is in the texture already.
    if (samples <= 1) return;

    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, drawn_);
    int width = texture->width, height = texture->height;
    // This copy melts the samples of each pixel into one. OpenGL ES wants both rectangles to be
    // the same for that.
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    // The samples may go only now that they are copied. smooth_ is still the framebuffer to read
    // from.
    giveUp(GL_COLOR_ATTACHMENT0);
}

// Reads the texture's framebuffer, so with several samples finish() must have been called before.
Pixels RenderTarget::read() const {
    Pixels pixels(texture->width, texture->height);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, drawn_);
    glReadPixels(0, 0, pixels.width, pixels.height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data.data());

    // Rounds to the nearest. A part can be a little larger than its alpha after blending, so it
    // stops at 255. An alpha of 0 doesn't get here: turned() answers that itself.
    auto divided = [](std::uint32_t part, std::uint32_t alpha) {
        return std::min(255u, (part * 255 + alpha / 2) / alpha);
    };
    for (auto& pixel : pixels.data) pixel = turned(pixel, divided);

    // OpenGL gives the lowest row first, and Pixels begin with the top one. With an odd height the
    // middle row stays where it is.
    for (int top = 0, low = pixels.height - 1; top < low; ++top, --low)
        std::swap_ranges(&pixels.at(0, top), &pixels.at(0, top) + pixels.width, &pixels.at(0, low));
    return pixels;
}

void drawOnWindow(Vec2 size) {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, int(size.x), int(size.y));
}

}  // namespace pelagor
