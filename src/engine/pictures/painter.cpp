/*
 * Collects flat shapes as clipped quads and draws them in few calls. begin() empties the picture,
 * the drawing methods pass their shapes through Inside::add(), and end() draws only if nothing
 * needed is lacking and the picture differs from the last one drawn. Slow things are made within a
 * time budget; when it is spent, the picture counts as lacking and the last one stays.
 * fadeLostParts() comes after all parts, and lets those that have vanished since the last picture
 * fade out.
 */
#include "engine/pictures/painter.h"

#include "engine/objects/stage.h"
#include "engine/pictures/texture_atlas.h"

#include <array>
#include <chrono>
#include <cmath>
#include <cstring>
#include <optional>
#include <unordered_map>
#include <utility>

namespace pelagor {

namespace {

// The horizontal texture coordinate also chooses the source: below -0.5 none, above 1.5 the
// letters, moved by 2, and otherwise the image. So 2.25 reads the letters at 0.25. Colours leave
// the vertex shader multiplied by their alpha, which the blend function in Inside::draw() expects.
struct Drawing : Program {
    Drawing() : Program(R"(
        uniform vec2 size;
        layout(location = 0) in vec2 at;
        layout(location = 1) in vec4 tint;
        layout(location = 2) in vec2 on;
        out vec4 color;
        out vec2 place;
        void main() {
            gl_Position = vec4(at / size * 2.0 - 1.0, 0, 1);
            color = vec4(tint.rgb * tint.a, tint.a);
            place = on;
        })", R"(
        uniform sampler2D image, letters;
        in vec4 color;
        in vec2 place;
        out vec4 pixel;
        vec4 there() {
            if (place.x < -0.5) return vec4(1);  // without a picture it is white
            if (place.x > 1.5) return vec4(texture(letters, place - vec2(2, 0)).r);
            return texture(image, place);
        }
        void main() { pixel = color * there(); })") {
        use();
        // The image keeps the default unit 0. Both must match the units that Inside::draw() binds.
        glUniform1i(value("letters"), 2);
    }
    GLint size = value("size");
};
constexpr Vec2 noPicture{-1, -1};
using TextureRef = std::shared_ptr<const Texture>;

// Which vertices make the two triangles of each quad: the same for all pictures.
class QuadOrder {
public:
    static constexpr GLuint pattern[] = {0, 1, 2, 0, 2, 3};
    // The caller's vertex array must be bound, as it records this buffer. The indices are rebuilt
    // only when more quads are needed than ever before, and then for twice as many. Quad 1 gets 4,
    // 5, 6, 4, 6, 7.
    void use(size_t quads) {
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer_);
        if (quads <= quads_) return;

        quads_ = 2 * quads;
        std::vector<GLuint> order;
        for (GLuint quad = 0; quad < quads_; ++quad)
            for (GLuint vertex : pattern) order.push_back(4 * quad + vertex);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(order.size() * sizeof(GLuint)), order.data(), GL_STATIC_DRAW);
    }

private:
    GlHandle<glGenBuffers, glDeleteBuffers> buffer_;
    size_t quads_ = 0;
};

// A convex shape while it is clipped to what shows.
struct Polygon {
    std::array<Vertex, 8> vertices;  // four, and one more for each cut
    int count = 0;

    void add(const Vertex& vertex) { if (size_t(count) < vertices.size()) vertices[size_t(count++)] = vertex; }
    // Wraps around, so that the vertex after the last is the first and the outline closes. It must
    // not be asked of an empty polygon.
    const Vertex& operator[](int i) const { return vertices[size_t(i % count)]; }

    // `inside` says how far within its edge a vertex lies.
    void cut(const auto& inside) {
        Polygon whole = std::exchange(*this, {});
        for (int i = 0; i < whole.count; ++i) {
            float here = inside(whole[i].at), next = inside(whole[i + 1].at);
            if (here >= 0) add(whole[i]);
            // An edge that crosses the border gets a new vertex there: 3 within and 1 beyond give
            // 3 / (3 + 1) = 0.75 of the way. As the signs differ, the divisor is not zero.
            if ((here < 0) != (next < 0)) add(between(whole[i], whole[i + 1], here / (here - next)));
        }
    }

private:
    static Vertex between(const Vertex& a, const Vertex& b, float part) {
        Tint tint;
        for (auto color : {&Tint::r, &Tint::g, &Tint::b, &Tint::a})
            tint.*color = std::uint8_t(blend(a.tint.*color, b.tint.*color, part) + 0.5f);
        return {blend(a.at, b.at, part), tint, blend(a.on, b.on, part)};
    }
};

}  // namespace

struct Painter::Inside {
    struct Tilt { Vec2 origin, right, up; };
    struct Batch {                     // vertices that one call draws
        TextureRef texture, letters;
        long changes = 0;              // of the textures
        size_t end = 0;                // it begins where the last one ends
        friend bool operator==(const Batch&, const Batch&) = default;
    };
    // Part 0 is what belongs to no part; it is never taken for lost.
    struct Stretch { int part; size_t begin; };  // vertices of a part of the screen, up to the next stretch
    struct Picture {
        Vec2 size;
        const void* place = nullptr;   // the scene that is shown
        std::vector<Vertex> vertices;  // four make a quad
        std::vector<Batch> batches;
        std::vector<Stretch> stretches;

        bool shows(int part) const { return std::ranges::find(stretches, part, &Stretch::part) != stretches.end(); }
        // Leaves out the place and the stretches, since they do not change what is seen. The
        // batches count, because a texture may have changed under the same vertices.
        friend bool operator==(const Picture& a, const Picture& b) {
            return a.size == b.size && a.batches == b.batches && a.vertices.size() == b.vertices.size() &&
                   !std::memcmp(a.vertices.data(), b.vertices.data(), a.vertices.size() * sizeof(Vertex));
        }
    };
    // Has its own copy of the vertices, because the picture they come from is soon emptied and
    // filled again. It shares the textures, which keeps them alive while it fades.
    struct Lost {
        int part;
        std::vector<Vertex> vertices;
        TextureRef texture, letters;
        float seconds = 0;  // since it was lost
    };

    Shows shows;
    Picture now, last;
    Vec2 low, high;  // of the part that shows
    std::optional<Tilt> tilt;
    std::unordered_map<int, float> sizes, lastSizes;
    std::vector<Lost> lost;
    GlHandle<glGenBuffers, glDeleteBuffers> buffer;
    GlHandle<glGenVertexArrays, glDeleteVertexArrays> array;

    using Seconds = std::chrono::duration<float>;
    Seconds making{}, most{};    // how long this picture has made new things, and may do so
    // What this picture lacks:
    bool lacksNeeded = false;    // something that there was no time to make
    bool lacksAwaited = false;   // something that it needs, too, and another thread makes
    bool lacksOptional = false;  // something that may come later
    Seconds late{};              // how long the pictures before have lacked something needed

    // New things may take a part of the frame's time: on a slow machine, a fixed few milliseconds of each long frame
    // would only delay them even more.
    void allowTime() {
        constexpr Seconds least{0.003f}, longest{0.012f};
        Seconds frame{stage().unscaledFrameTime()};
        late = lacksNeeded ? late + frame : Seconds();
        // A frame of 16 ms would give 2 ms and gets the least, 3 ms; one of 40 ms gives 5 ms, and
        // one of 200 ms is held to 12 ms.
        most = std::clamp(frame / 8, least, longest);
        making = {};
    }
    bool hasTime() const {
        constexpr Seconds longest{0.5f};  // or else what changes all the time would never be shown
        return shows == Shows::Still || making < most || late >= longest;
    }

    void add(std::span<const Vertex> shape, const TextureRegion* picture) {
        if (picture && !picture->texture) return;

        Polygon polygon;
        Vec2 least = high, most = low;  // of the shape; each vertex moves them apart
        for (auto vertex : shape) {
            if (tilt) vertex.at = tilt->origin + tilt->right * vertex.at.x + tilt->up * vertex.at.y;
            // The vertex brings its place as a share of the picture, while on() is given pixels.
            vertex.on = picture ? picture->on(vertex.on * picture->size()) : noPicture;
            least = {std::min(least.x, vertex.at.x), std::min(least.y, vertex.at.y)};
            most = {std::max(most.x, vertex.at.x), std::max(most.y, vertex.at.y)};
            polygon.add(vertex);
        }

        // The bounds spare shapes that lie inside the needless cuts. A shape wholly beyond an edge
        // loses all its vertices there, and further cuts of the empty polygon do nothing.
        if (least.x < low.x) polygon.cut([&](Vec2 at) { return at.x - low.x; });
        if (least.y < low.y) polygon.cut([&](Vec2 at) { return at.y - low.y; });
        if (most.x > high.x) polygon.cut([&](Vec2 at) { return high.x - at.x; });
        if (most.y > high.y) polygon.cut([&](Vec2 at) { return high.y - at.y; });
        if (polygon.count < 3) return;

        // Spreads a fan from vertex 0, two triangles at a time. Six vertices give the quads 0 1 2
        // 3 and 0 3 4 5; five give 0 1 2 3 and 0 3 4 4.
        for (int i = 2, last = polygon.count - 1; i <= last; i += 2) {
            auto& end = polygon[std::min(i + 1, last)];  // a triangle is a quad whose last two corners are one
            now.vertices.insert(now.vertices.end(), {polygon[0], polygon[i - 1], polygon[i], end});
        }

        static const TextureRef none;
        auto& texture = picture ? picture->texture : none;
        bool isLetter = texture && texture->holds == Texture::Holds::Cover;
        // Letters have a texture unit of their own, so that text and pictures can share a batch.
        if (isLetter) joinBatch(none, texture);
        else joinBatch(texture, none);
    }

    // The newest vertices need these textures, or none. They join the last batch, unless that one needs others.
    void joinBatch(const TextureRef& texture, const TextureRef& letters) {
        auto& batches = now.batches;
        // Only two different textures for the same unit clash. A batch with an image and no
        // letters can still take letters, but a second image begins a new batch.
        auto clash = [](auto& there, auto& wanted) { return there && wanted && there != wanted; };
        auto fits = [&](const Batch& last) { return !clash(last.texture, texture) && !clash(last.letters, letters); };
        if (batches.empty() || !fits(batches.back())) batches.push_back({});

        auto& batch = batches.back();
        auto hold = [&](auto& there, auto& wanted) {
            if (!wanted || there == wanted) return;
            there = wanted;
            // Counted as the texture joins, so that a picture made after the texture changed
            // differs from the last one even if its vertices are the same.
            batch.changes += wanted->changes;
            wanted->lastUse = onCard<TextureAtlas>().pictures();
        };
        hold(batch.texture, texture);
        hold(batch.letters, letters);
        // The vertices must be in the picture already, or else the batch would end before them.
        batch.end = now.vertices.size();
    }

    void draw() const {
        auto& drawing = onCard<Drawing>();
        drawing.use();
        glUniform2f(drawing.size, now.size.x, now.size.y);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

        auto bytes = GLsizeiptr(now.vertices.size() * sizeof(Vertex));
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, buffer);
        glBufferData(GL_ARRAY_BUFFER, bytes, now.vertices.data(), GL_STREAM_DRAW);
        onCard<QuadOrder>().use(now.vertices.size() / 4);

        auto bind = [](GLenum unit, const TextureRef& texture) {
            glActiveTexture(unit);
            glBindTexture(GL_TEXTURE_2D, texture ? GLuint(texture->handle) : 0);
        };
        size_t begin = 0;
        for (auto& batch : now.batches) {
            bind(GL_TEXTURE2, batch.letters);
            bind(GL_TEXTURE0, batch.texture);
            // Vertices come in fours, so a batch from 8 to 20 starts at quad 2 and has 3 quads,
            // which are 18 indices.
            size_t first = begin / 4, quads = (batch.end - begin) / 4;
            glDrawElements(GL_TRIANGLES, GLsizei(quads * std::size(QuadOrder::pattern)), GL_UNSIGNED_INT,
                           placeInBuffer(first * sizeof QuadOrder::pattern));
            begin = batch.end;
        }
    }

    // Finds the parts of the last picture that this one lacks.
    void findLostParts() {
        // In a picture of another size, the old vertices would lie in the wrong places.
        if (now.size != last.size) return;

        for (size_t i = 0; i < last.stretches.size(); ++i) {
            auto& stretch = last.stretches[i];
            bool isLost = stretch.part && !now.shows(stretch.part);
            if (isLost) lose(stretch, last.stretches[i + 1].begin);  // the last stretch is no part
        }
    }

    // A stretch may run through several batches, and each piece needs the textures of its own. A
    // stretch from 40 to 100 over batches that end at 60 and 120 is lost as 40 to 60 and 60 to
    // 100.
    void lose(const Stretch& stretch, size_t end) {
        size_t begin = stretch.begin;
        for (auto& batch : last.batches) {
            size_t until = std::min(batch.end, end);
            if (until <= begin) continue;

            auto all = last.vertices.begin();
            std::vector<Vertex> vertices(all + std::ptrdiff_t(begin), all + std::ptrdiff_t(until));
            lost.push_back({stretch.part, std::move(vertices), batch.texture, batch.letters});
            begin = until;
        }
    }
};

Painter::Painter(Shows shows) : in_(std::make_unique<Inside>(shows)) {
    glBindVertexArray(in_->array);
    glBindBuffer(GL_ARRAY_BUFFER, in_->buffer);
    for (GLuint part : {0, 1, 2}) glEnableVertexAttribArray(part);
    glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), placeInBuffer(offsetof(Vertex, at)));
    // Normalized, so that the bytes 0 to 255 reach the shader as 0 to 1.
    glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), placeInBuffer(offsetof(Vertex, tint)));
    glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Vertex), placeInBuffer(offsetof(Vertex, on)));
}
Painter::~Painter() = default;

void Painter::begin(Vec2 size) {
    onCard<TextureAtlas>().nextPicture();
    // Must come before the flags are cleared, since it reads from lacksNeeded whether the picture
    // before was late.
    in_->allowTime();
    in_->lacksNeeded = in_->lacksAwaited = in_->lacksOptional = false;
    in_->lastSizes = std::exchange(in_->sizes, {});

    auto& now = in_->now;
    now.size = size;
    now.vertices.clear();
    now.batches.clear();
    now.stretches.clear();
    lift();
    clip({{}, size});
}

bool Painter::end() {
    // Leaves `last` untouched, so that it remains the picture that was drawn, for later
    // comparisons and for finding lost parts.
    if (lacks()) return false;

    auto& now = in_->now;
    auto& last = in_->last;
    if (now == last) {
        std::swap(now.stretches, last.stretches);  // other parts may look the same
        last.place = now.place;
        return false;
    }

    in_->draw();
    // The old vectors become the next picture's, and begin() clears them.
    std::swap(now, last);
    return true;
}

Vec2 Painter::size() const { return in_->now.size; }
Painter::Shows Painter::shows() const { return in_->shows; }

void Painter::triangles(std::span<const Vertex> vertices, std::span<const int> order, const TextureRegion* picture) {
    // Without an order, the vertices themselves are taken in threes. An incomplete rest is left
    // out: seven give two triangles.
    size_t count = order.empty() ? vertices.size() : order.size();
    auto vertex = [&](size_t i) { return vertices[order.empty() ? i : size_t(order[i])]; };

    for (size_t i = 0; i + 2 < count; i += 3)
        in_->add(std::array{vertex(i), vertex(i + 1), vertex(i + 2)}, picture);
}

// `from` and `till` are the upper left and the lower right corner of what it shows of a picture.
static std::array<Vertex, 4> quad(const Box& box, const Tint& tint, Vec2 from = {}, Vec2 till = {}) {
    Vec2 low = box.corner, high = low + box.size;
    return {Vertex{low, tint, {from.x, till.y}},
            Vertex{{high.x, low.y}, tint, till},
            Vertex{high, tint, {till.x, from.y}},
            Vertex{{low.x, high.y}, tint, from}};
}

void Painter::fill(const Box& box, Color color) { in_->add(quad(box, color), nullptr); }

void Painter::copy(const TextureRegion& picture, const Box& part, const Box& to, const Tint& tint) {
    // Without this, the division below would be by zero.
    if (!picture.width || !picture.height) return;

    Vec2 pixel{1 / float(picture.width), 1 / float(picture.height)};
    // Turns pixels of the picture into shares of it: pixel 16 of 64 becomes 0.25.
    in_->add(quad(to, tint, part.corner * pixel, (part.corner + part.size) * pixel), &picture);
}

// Replaces the earlier bounds instead of narrowing them. Shapes that were added before keep the
// cut they got then.
void Painter::clip(const Box& box) {
    in_->low = onPixel(box.corner);
    in_->high = onPixel(box.corner + box.size);
}

// Runs the thing at once or not at all. Time is checked only before the start, so a single long
// one may overrun the budget, and those after it then have to wait for a later picture.
bool Painter::make(const std::function<void()>& thing) {
    if (!in_->hasTime()) {
        in_->lacksNeeded = true;
        return false;
    }

    auto start = std::chrono::steady_clock::now();
    thing();
    in_->making += std::chrono::steady_clock::now() - start;
    return true;
}

void Painter::await() { in_->lacksAwaited = true; }
bool Painter::lacks() const { return in_->lacksNeeded || in_->lacksAwaited; }
bool Painter::isWhole() const { return !lacks() && !in_->lacksOptional; }

const TextureRegion& Painter::kept(const std::string& name, const std::function<Pixels()>& draw) {
    auto* known = onCard<TextureAtlas>().find(name);
    auto drawNow = [&] { known = &onCard<TextureAtlas>().keep(name, draw()); };
    if (!known) make(drawNow);

    static const TextureRegion none;
    // The empty region lets callers go on, while lacksNeeded keeps end() from drawing this
    // picture.
    return known ? *known : none;
}

// Unlike kept(), it gives null while the picture has to wait. That only makes isWhole() false and
// does not keep end() from drawing. When it does not wait there is time, so kept() makes what is
// missing and does not set lacksNeeded.
const TextureRegion* Painter::keptSoon(const std::string& name, const std::function<Pixels()>& draw) {
    bool waits = in_->late.count() > 0 || !in_->hasTime();  // until all that is needed stands
    auto* picture = waits ? onCard<TextureAtlas>().find(name) : &kept(name, draw);
    in_->lacksOptional |= !picture;
    return picture;
}

void Painter::letter(const Letter& letter, float size, Vec2 pen, const Tint& tint, float outline) {
    int quarter = 0;
    if (!in_->tilt) {  // sharp on its line, and a quarter of a pixel exact along it
        // A pen at 10.3 goes to 10.25, which is pixel 10 and quarter 1; one at 10.9 goes to 11,
        // quarter 0. The quarter goes to sign(), and the quad itself stays on whole pixels.
        float x = std::floor(pen.x * 4 + 0.5f) / 4;
        quarter = int((x - std::floor(x)) * 4);
        pen = {std::floor(x), std::round(pen.y)};
    }

    auto& [picture, left, top] = onCard<TextureAtlas>().sign(letter, size, quarter, outline);
    Vec2 extent = picture.size();
    // The box starts at its lower left corner, so the height is taken off the upper edge.
    copy(picture, {{}, extent}, {{pen.x + float(left), pen.y + float(top) - extent.y}, extent}, tint);
}

// Tells whether the thing had exactly this size in the picture begun before. A thing that was not
// asked about then is not calm yet; a still picture has no picture to wait for, so there
// everything is.
bool Painter::isCalm(int thing, float size) {
    if (in_->shows == Shows::Still) return true;

    in_->sizes[thing] = size;
    auto last = in_->lastSizes.find(thing);
    return last != in_->lastSizes.end() && last->second == size;
}

void Painter::partBegins(int part) {
    auto& now = in_->now;
    // Calls for the same part in a row make one stretch; a part that comes back after another gets
    // a second one.
    bool isNew = now.stretches.empty() || now.stretches.back().part != part;
    if (isNew) now.stretches.push_back({part, now.vertices.size()});
}

void Painter::fadeLostParts(float seconds, const void* place) {
    // This also ends the stretch before it, whose end findLostParts() reads from the next one.
    partBegins(0);  // what fades was lost already
    if (in_->shows == Shows::Still || lacks()) return;

    auto& now = in_->now;
    auto& lost = in_->lost;
    now.place = place;
    // Another scene is shown, so its differences from the last picture are no lost parts.
    if (now.place != in_->last.place) return lost.clear();

    constexpr float lasts = 0.1f;
    // Those already fading age before new ones are found, so that new ones start with full
    // strength.
    for (auto& one : lost) one.seconds += seconds;
    in_->findLostParts();
    // A part that shows again stops fading at once, or it would be seen twice.
    std::erase_if(lost, [&](auto& one) { return one.seconds >= lasts || now.shows(one.part); });

    for (auto& one : lost) {
        for (auto vertex : one.vertices) {
            // Reckoned from the kept vertex, whose alpha stays as it was, so the fading is even:
            // after 0.05 of the 0.1 seconds, 200 becomes 100.
            vertex.tint.a = std::uint8_t(float(vertex.tint.a) * (1 - one.seconds / lasts));
            // Goes past add(), because these vertices were tilted and clipped when they were first
            // drawn.
            now.vertices.push_back(vertex);
        }
        in_->joinBatch(one.texture, one.letters);
    }
}

// Holds for all shapes until lift() or the next begin(). A point (2, 3) then lands at the origin
// plus twice `right` plus three times `up`.
void Painter::tilt(Vec2 origin, Vec2 right, Vec2 up) { in_->tilt = {origin, right, up}; }
void Painter::lift() { in_->tilt.reset(); }

}  // namespace pelagor
