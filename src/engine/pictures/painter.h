// Puts triangles, pictures and texts into a window or a file. All places are pixels from the lower left corner.
#pragma once
#include "engine/objects/geometry.h"
#include "engine/pictures/font.h"
#include "engine/pictures/pixels.h"

#include <functional>
#include <memory>
#include <span>
#include <string>

namespace pelagor {

struct Tint {  // a colour in one byte a part
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    Tint() = default;
    Tint(Color c) : Tint(pack(c)) {}

private:
    explicit Tint(std::uint32_t argb)
        : r(std::uint8_t(argb >> 16)), g(std::uint8_t(argb >> 8)), b(std::uint8_t(argb)), a(std::uint8_t(argb >> 24)) {}
};

inline Vec2 onPixel(Vec2 place) { return {std::round(place.x), std::round(place.y)}; }  // the nearest one

struct Vertex {  // of a triangle
    Vec2 at;
    Tint tint;
    Vec2 on;     // of the picture: (0, 0) is its upper left corner, (1, 1) its lower right one
};

class TextureRegion;  // a picture that the painter keeps

class Painter {
public:
    enum class Shows { Motion, Still };  // a still picture may take its time
    explicit Painter(Shows shows);
    ~Painter();
    Painter(const Painter&) = delete;

    void begin(Vec2 size);  // a new picture of so many pixels
    // Draws the picture into OpenGL's present target. If it looks like the last one, or lacks something, nothing is
    // drawn, and the answer is false.
    bool end();
    Vec2 size() const;
    Shows shows() const;

    // ---- for scenes ----
    void triangles(std::span<const Vertex> vertices, std::span<const int> order = {},
                   const TextureRegion* picture = nullptr);

    // ---- for everybody ----
    void fill(const Box& box, Color color);
    void clip(const Box& box);  // nothing shows beyond it, until the next call
    void letter(const Letter& letter, float size, Vec2 pen, const Tint& tint, float outline = 0);

    // What is needed for the first time, such as the mesh of a solid thing, has a few milliseconds of each picture, so
    // that no frame takes long. `make` returns false once they are over. A picture that lacks something isn't shown:
    // the last one stays until everything is there.
    bool make(const std::function<void()>& thing);
    void await();          // says that this picture lacks something that another thread makes
    bool lacks() const;
    bool isWhole() const;  // lacks nothing, and nothing comes later either

    // A picture, made when it is first asked for and forgotten after a while without use; empty while there is no time.
    const TextureRegion& kept(const std::string& name, const std::function<Pixels()>& draw);

    // The same for a picture that may come later: while it is missing, the answer is none, and all else is shown
    // without it.
    const TextureRegion* keptSoon(const std::string& name, const std::function<Pixels()>& draw);

    // Draws a part of a kept picture, given in its pixels from its upper left corner, into the box `to`.
    void copy(const TextureRegion& picture, const Box& part, const Box& to, const Tint& tint = {});

    // Whether something has the size that it had in the last picture. While it grows or shrinks, stretching what is
    // kept is good enough, and a lot faster than drawing everything anew at each size.
    bool isCalm(int thing, float size);

    // What is drawn after partBegins() belongs to that part of the screen, until the next one begins. Parts of the last
    // picture that this one lacks are drawn over it by fadeLostParts() while they fade, but not in a still picture, nor
    // when `place` is another one. `seconds` have passed since the last picture.
    void partBegins(int part);
    void fadeLostParts(float seconds, const void* place);

    // Until lift() is called, everything is drawn in a frame of its own: (0, 0) stands at `origin`, and one unit of x
    // and of y leads along these two ways.
    void tilt(Vec2 origin, Vec2 right, Vec2 up);
    void lift();

private:
    struct Inside;
    std::unique_ptr<Inside> in_;
};

struct Element;  // see engine/screens/canvases.h

// A component that draws itself, over its object's image and under its text.
struct DrawsItself { virtual void draw(Painter& painter, const Element& element) const = 0; };

}  // namespace pelagor
