// The graphics card, through OpenGL ES 3.0. One context serves the whole process: the window's, or one that draws
// without a surface and opens by itself. With the window, or while a phone shows something else, all that is on the
// card can get lost: code that keeps something there must be able to make it anew.
#pragma once
#include "engine/pictures/pixels.h"

#include <GLES3/gl3.h>

#include <memory>
#include <string>

namespace pelagor {

int card();             // counts the contexts: another number means that everything is lost
bool isCard(int card);  // whether that one is still there
void cardOpens();       // the window has a context, or a new one
void cardCloses();      // call it before the window gets a new context, and before it closes
bool cardIsImitated();  // by the processor

// Something on the card, which OpenGL knows by a number.
template <auto make, auto end> class GlHandle {
public:
    GlHandle() { make(1, &handle_); }
    ~GlHandle() { if (isCard(card_)) end(1, &handle_); }
    GlHandle(const GlHandle&) = delete;
    operator GLuint() const { return handle_; }

private:
    int card_ = card();
    GLuint handle_ = 0;
};

// A thing that the card needs once: made when it is first asked for, and anew when the card has lost it.
template <class T> T& onCard() {
    static std::unique_ptr<T> it;
    static int madeFor = 0;
    int now = card();
    if (madeFor != now) {
        it = std::make_unique<T>();
        madeFor = now;
    }
    return *it;
}

class Program {
public:
    Program(const std::string& vertexShader, const std::string& fragmentShader);
    ~Program();
    Program(const Program&) = delete;

    void use() const { glUseProgram(number_); }
    GLint value(const char* name) const { return glGetUniformLocation(number_, name); }

private:
    int card_ = card();
    GLuint number_ = 0;
};

// A picture on the card. Its colours are multiplied by their alpha, so that it has no dark edges when it is stretched.
class Texture {
public:
    enum class Holds { Colors, Cover };  // Cover: one byte a pixel says how much of it a letter covers
    Texture(int width, int height, Holds holds = Holds::Colors);

    void set(const Raster<std::uint32_t>& pixels, int x = 0, int y = 0);
    void set(const Cover& cover, int x, int y);
    size_t bytes() const { return size_t(width) * size_t(height) * (holds == Holds::Colors ? 4 : 1); }

    const int width, height;
    const Holds holds;
    const GlHandle<glGenTextures, glDeleteTextures> handle;
    mutable long lastUse = 0;  // in which picture
    long changes = 0;          // how often all of it was drawn anew
};

// A picture that the card draws itself, with smooth edges if each pixel is looked at in several places.
class RenderTarget {
public:
    RenderTarget(int width, int height, int samples, bool deep);  // deep: what is near covers what is far
    void begin() const;   // from now on everything is drawn here
    void finish() const;  // the texture is ready
    Pixels read() const;
    static int longestSide();  // that the card allows

    const int samples;  // of each pixel
    const std::shared_ptr<Texture> texture;  // its first row is the lowest one

private:
    GlHandle<glGenFramebuffers, glDeleteFramebuffers> smooth_, drawn_;
    GlHandle<glGenRenderbuffers, glDeleteRenderbuffers> colors_, depths_;
};

void drawOnWindow(Vec2 size);  // from now on; a window has no target

// How OpenGL takes a place in the buffer that is bound: in bytes.
inline const void* placeInBuffer(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

}  // namespace pelagor
