/*
 * Turns a list of shapes into one triangle mesh. add() goes through the shapes and down into
 * groups, while place_ holds where the current copy stands; a kind from the table then makes
 * points in the shape's own space, which put() bends, scales, turns and moves. Until the end the
 * vertices are loose, three in a row for each triangle, with a normal as long as twice the
 * triangle's area. finish() welds the corners of one place and fills the triangle list, so it has
 * to come last.
 */
#include "base/log.h"
#include "engine/motion/easing.h"
#include "engine/pictures/landscape.h"
#include "engine/pictures/shapes.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>
#include <utility>

namespace pelagor {

constexpr float pi = std::numbers::pi_v<float>;

namespace {

struct Point { float r, y; };  // of a profile that turns about the upright axis

// Serves for one mesh. add() sets material_, rough_, coast_, sides_ and stretch_ anew before each
// shape is built, so nothing carries over from the shape before; place_ is handed down through
// groups instead.
class Builder {
public:
    Builder(Detail detail, const ShapeGroups& groups) : groups_(groups), finer_(sides[size_t(detail)]) {}

    // Call it once, after the last add(): it moves the mesh out of the builder.
    Mesh finish() {
        smooth();
        for (auto& vertex : mesh_.vertices) mesh_.bounds.add(vertex.at);
        return std::move(mesh_);
    }

    void add(const Shapes& shapes, const std::string& tint) {
        auto outer = place_;
        for (auto& shape : shapes) {
            // A shape without places stands once, at the origin of what holds it.
            auto copies = shape.at.empty() ? std::vector<Vec3>{{}} : shape.at;
            for (Vec3 at : copies) {
                // Worked out from `outer` each time, because building a group changes place_. If
                // the outer place is at x = 10 with scale 2 and isn't turned, a copy at x = 1
                // lands at 12.
                place_ = {outer.origin + outer.turn * (at * outer.scale),
                          outer.turn * Quat::euler(shape.turn),
                          outer.scale * shape.scale};
                // A shape's own tint wins; without one it takes that of the group's user.
                add(shape, shape.tint.empty() ? tint : shape.tint);
            }
        }
        place_ = outer;
    }

private:
    struct Kind { std::string_view name; void (*build)(Builder&, const Shape&); };
    static const std::vector<Kind> kinds;

    // The built-in kinds come first, so a group of the same name is not reached. An unknown name
    // is logged and left out, and the other shapes are still built.
    void add(const Shape& shape, const std::string& tint) {
        auto kind = std::ranges::find(kinds, shape.kind, &Kind::name);
        if (kind != kinds.end()) return add(*kind, shape, tint);

        auto group = groups_.find(shape.kind);
        if (!group) return logError("no shape is called \"" + shape.kind + '"');
        // For a group, the first size is a factor for all of it. The group's shapes go through
        // add() again, so a group must not contain itself.
        place_.scale *= size(shape, 0, 1);
        add(*group, tint);
    }

    void add(const Kind& kind, const Shape& shape, const std::string& tint) {
        material_ = materialOf(tint, shape.glows);
        rough_ = shape.rough;
        coast_ = shape.coast;
        sides_ = shape.sides;
        stretch_ = {1, 1, 1};

        // The vertices from here on are this shape's own, so shade() doesn't touch those of
        // earlier shapes.
        auto first = mesh_.vertices.size();
        kind.build(*this, shape);
        shade(std::span(mesh_.vertices).subspan(first));
    }

    // Darkens the foot of a shape to 0.74 and leaves its top at 1. Up is the shape's own
    // direction, so a tilted post is shaded along its length.
    void shade(std::span<Mesh::Vertex> vertices) const {
        Vec3 up = place_.turn * Vec3(0, 1, 0);
        float low = INFINITY, high = -INFINITY;
        for (auto& vertex : vertices) {
            low = std::min(low, dot(vertex.at, up));
            high = std::max(high, dot(vertex.at, up));
        }
        // Flat things keep the shade they have, and nothing is divided by 0. A shape without
        // vertices ends here too, as its height is minus infinity.
        if (high - low < 0.05f) return;

        for (auto& vertex : vertices) {
            float part = (dot(vertex.at, up) - low) / (high - low);
            vertex.shade = ease(Easing::SineOut, 0.74f, 1.0f, part);
        }
    }

    static float size(const Shape& shape, size_t i, float otherwise) {
        return i < shape.size.size() ? shape.size[i] : otherwise;
    }
    // Missing sizes follow the width: {2} is a cube of 2, and {2, 3} is 2 wide, 3 high and 2 deep.
    static Vec3 extent(const Shape& shape) {
        float width = size(shape, 0, 1);
        return {width, size(shape, 1, width), size(shape, 2, width)};
    }

    // Shapes of the same tint share a material, unless only one of them glows. The result is the
    // index that each vertex keeps.
    int materialOf(const std::string& tint, bool glows) {
        auto& all = mesh_.materials;
        auto isWanted = [&](auto& material) { return material->name == tint && material->has("_Glow") == glows; };
        auto known = std::ranges::find_if(all, isWanted);
        if (known != all.end()) return int(known - all.begin());

        auto material = std::make_shared<Material>();
        material->name = tint;
        material->set("_BaseColor", tint.empty() ? Color() : Color::named(tint));
        material->set("_EmissionColor", Color());
        if (glows) material->set("_Glow", 1.0f);
        all.push_back(std::move(material));
        return int(all.size()) - 1;
    }

    // ---- points and faces, seen from outside clockwise ----

    Vec3 put(Vec3 p) const {
        // Coast and roughness work on the stretched shape, before the scale of the place: a shape
        // in a group at scale 2 gets bumps twice as large.
        p = p * stretch_;
        if (coast_ > 0) p = withCoast(p);
        if (rough_ > 0) p = withRoughness(p);
        return place_.origin + place_.turn * (p * place_.scale);
    }

    Vec3 withCoast(Vec3 p) const {  // in or out, by the direction in which it lies
        // The small addend keeps a point on the axis from being divided by 0.
        float far = std::hypot(p.x, p.z) + 1e-6f;
        // Depends on the direction alone, so points above each other move by the same factor and
        // walls stay upright. With a coast of 0.2 the factor lies between 0.8 and 1.2. The origin
        // is added so that copies get different coasts.
        float x = p.x / far * 1.6f + place_.origin.x + 7, z = p.z / far * 1.6f + place_.origin.z;
        float bend = smoothNoise(x, z) * 2 - 1;
        return {p.x * (1 + coast_ * bend), p.y, p.z * (1 + coast_ * bend)};
    }

    Vec3 withRoughness(Vec3 p) const {  // the same place moves the same way, so nothing tears
        // The rougher the shape, the more slowly the noise changes, so large bumps are also wide
        // ones. The numbers added below give each axis a different noise.
        Vec3 n = (p + place_.origin) * (0.7f / rough_);
        auto shift = [&](float a, float b) { return (smoothNoise(a, b) - 0.5f) * 2 * rough_; };
        float up = p.y > 0 ? shift(n.y + 40, n.x - n.z) : 0;  // it stays on the ground
        return p + Vec3(shift(n.x + 9, n.y + n.z), up, shift(n.z + 70, n.x + n.y));
    }

    void triangle(Vec3 a, Vec3 b, Vec3 c) {
        // Not made to length 1: its length is twice the area, so that large triangles count for
        // more in weld().
        Vec3 face = cross(b - a, c - a);
        // Triangles without area come up where a ring shrinks to a point on the axis. They have no
        // direction, and smooth() would divide by 0.
        if (dot(face, face) < 1e-12f) return;

        for (Vec3 p : {a, b, c}) mesh_.vertices.push_back({p, face, material_});
    }

    // Takes a flat polygon without dents and cuts it into a fan from its first corner: a, b, c, d
    // gives a b c and a c d. The corners may run either way round, because `inside`, a point
    // behind the face, tells which way is out.
    void face(std::span<const Vec3> vertices, Vec3 inside) {
        Vec3 a = put(vertices[0]), b = put(vertices[1]), c = put(vertices[2]);
        // The first three corners decide for the whole polygon, so they must not lie on one line.
        bool outward = dot(cross(b - a, c - a), a - put(inside)) > 0;

        for (size_t i = 2; i < vertices.size(); ++i) {
            b = put(vertices[i - 1]);
            c = put(vertices[i]);
            if (outward) triangle(a, b, c);
            else triangle(a, c, b);
        }
    }

    // More sides for larger things, but fewer than in proportion, as it goes by the root of the
    // radius after stretching and scaling. A radius of 1 gives min(14, 14.5), so 14 sides, then
    // times 2 or 0.6 with the other details.
    int sidesOf(float radius) const {
        float root = std::sqrt(radius * std::max(stretch_.x, stretch_.z) * place_.scale);
        return int(finer_ * std::floor(std::clamp(std::min(9 + 5 * root, 4.5f + 10 * root), 5.0f, 32.0f)));
    }

    std::vector<Vec2> waysAround(float radius) const {  // from the axis to each corner
        int n = sidesOf(radius);
        // A coast needs enough corners to show its bends, whatever the size. A number of sides
        // given by the shape still goes before it.
        if (coast_ > 0) n = 72;
        if (sides_) n = sides_;
        // Moves the corners out until the flat sides lie at the radius. For 4 sides the factor is
        // 1.414, and with the half step in the angle the corners lie at (1, 1), (-1, 1) and so on,
        // with the sides along the axes.
        float far = sides_ ? 1 / std::cos(pi / float(n)) : 1;  // a square is as wide as it says, too

        std::vector<Vec2> ways;
        for (int i = 0; i < n; ++i) {
            float angle = 2 * pi * (float(i) + 0.5f) / float(n);
            ways.push_back(Vec2{std::cos(angle), std::sin(angle)} * far);
        }
        return ways;
    }

    // Turns a profile about the upright axis. The order of its points decides which side is
    // outside, as nothing checks it here: it must run from the bottom, outwards and up, as the
    // cylinder's does.
    void turn(std::span<const Point> profile) {
        float widest = 0;
        for (auto& p : profile) widest = std::max(widest, p.r);
        // One number of corners for all rings, by the widest, so that the points of two rings pair
        // up.
        auto ways = waysAround(widest);

        std::vector<Vec3> low, high;  // two rings of points, with the sides between them
        for (auto& [r, y] : profile) {
            high.clear();
            for (Vec2 way : ways) high.push_back(put({r * way.x, y, r * way.y}));
            // The first point comes again at the end, which closes the ring.
            high.push_back(high.front());

            // Does nothing for the first ring, as `low` is still empty then.
            for (size_t i = 0; i + 1 < low.size(); ++i) {
                triangle(low[i], high[i], low[i + 1]);
                triangle(low[i + 1], high[i], high[i + 1]);
            }
            std::swap(low, high);
        }
    }
    void turn(std::initializer_list<Point> profile) { turn(std::span(profile.begin(), profile.size())); }

    std::vector<Point> bent(const std::vector<Point>& profile) const {  // smooth through the same points
        auto at = [&](size_t i) {
            // Past the end the last point is repeated, so the curve ends in it. The caller does
            // the same at the start.
            auto& point = profile[std::min(i, profile.size() - 1)];
            return Vec2{point.r, point.y};
        };
        int steps = int(4 * finer_);

        std::vector<Point> smooth;
        // Later parts skip k = 0, which is the end of the part before. Three points with 4 steps
        // give 1 + 4 + 4 = 9.
        for (size_t i = 0; i + 1 < profile.size(); ++i)
            for (int k = i ? 1 : 0; k <= steps; ++k) {
                Vec2 p = between(at(i ? i - 1 : 0), at(i), at(i + 1), at(i + 2), float(k) / float(steps));
                // The curve can swing past the axis between two points; a radius below 0 would
                // turn the surface inside out.
                smooth.push_back({std::max(0.0f, p.x), p.y});
            }
        return smooth;
    }

    void arc(float from, float to, float radius, Point middle) {  // of a circle, from angle to angle
        float sidesOfCircle = std::min(float(sidesOf(radius)), 14 * finer_);
        // The share of the full circle, but at least 3 steps. For a ball of size 1 at a factor of
        // 1, sidesOf() gives 11, and half of that rounds up to 6 steps from pole to pole.
        int steps = std::max(3, int(std::ceil((to - from) / (2 * pi) * sidesOfCircle)));

        std::vector<Point> profile;
        for (int i = 0; i <= steps; ++i) {
            float angle = from + (to - from) * float(i) / float(steps);
            float r = middle.r + radius * std::cos(angle), y = middle.y + radius * std::sin(angle);
            // At the poles the cosine can come out slightly below 0.
            profile.push_back({std::max(0.0f, r), y});
        }
        turn(profile);
    }

    // The sides of a box. If it is round, also a strip along each edge, and a triangle at each corner.
    void box(Vec3 size, float round) {
        const float half[] = {size.x / 2, size.y / 2, size.z / 2};
        // At most half the shortest side, or the faces would pass each other.
        round = std::min({round, half[0], half[1], half[2]});
        Vec3 middle{0, half[1], 0};

        // Where three sides meet, a round box has a point on each. This one is on the side to which `out` leads.
        using Signs = std::initializer_list<std::pair<int, int>>;  // for each axis, in which direction they meet
        // With all sizes 2 and a rounding of 0.25, the corner towards + + + has its point for axis
        // 0 at (1, 1.75, 0.75): full width on that axis, drawn in on the others, and raised so
        // that the box stands on the ground. `signs` must name all three axes, since p starts
        // without values.
        auto at = [&](int out, Signs signs) {
            float p[3];
            for (auto [axis, sign] : signs) p[axis] = float(sign) * (half[axis] - (axis == out ? 0 : round));
            return Vec3{p[0], p[1] + half[1], p[2]};
        };

        // One side for each axis and direction. The strips in the same loop run along axis a;
        // there s and t are the directions on b and c, so each of the 12 edges comes up once.
        for (int a = 0; a < 3; ++a) {
            int b = (a + 1) % 3, c = (a + 2) % 3;
            for (int s : {-1, 1}) {
                auto on = [&](int t, int u) { return at(a, {{a, s}, {b, t}, {c, u}}); };
                face(std::array{on(-1, -1), on(1, -1), on(1, 1), on(-1, 1)}, middle);
                if (round <= 0) continue;

                for (int t : {-1, 1}) {
                    auto edge = [&](int out, int end) { return at(out, {{a, end}, {b, s}, {c, t}}); };
                    face(std::array{edge(b, 1), edge(b, -1), edge(c, -1), edge(c, 1)}, middle);
                }
            }
        }
        if (round <= 0) return;

        for (int z : {-1, 1})
            for (int y : {-1, 1})
                for (int x : {-1, 1}) {
                    Signs signs = {{0, x}, {1, y}, {2, z}};
                    face(std::array{at(0, signs), at(1, signs), at(2, signs)}, middle);
                }
    }

    void roof(Vec3 s) {  // its ridge runs along its depth
        float x = s.x / 2, z = s.z / 2;
        Vec3 a{-x, 0, -z}, b{x, 0, -z}, c{x, 0, z}, d{-x, 0, z};
        // A point in the hollow of the roof, from which face() finds the outward side of each
        // face.
        Vec3 front{0, s.y, -z}, back{0, s.y, z}, inside{0, s.y / 3, 0};

        face(std::array{a, b, front}, inside);
        face(std::array{c, d, back}, inside);
        face(std::array{b, c, back, front}, inside);
        face(std::array{d, a, front, back}, inside);
        face(std::array{a, b, c, d}, inside);
    }

    // Twice the triangle's area; below 0 if it turns to the right.
    static float wedge(Vec2 a, Vec2 b, Vec2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

    // A vertex between its neighbours.
    static std::array<Vec2, 3> cornerOf(const std::vector<Vec2>& outline, size_t i) {
        // Adding n first keeps the unsigned index from going below 0 at i = 0.
        size_t n = outline.size();
        return {outline[(i + n - 1) % n], outline[i], outline[(i + 1) % n]};
    }

    // Whether nothing else of the outline lies in the corner's triangle, so that it can be cut off.
    static bool isEar(const std::vector<Vec2>& outline, size_t i) {
        auto [a, b, c] = cornerOf(outline, i);
        // The outline runs to the left, so a corner that turns right or goes straight on can't be
        // cut off.
        if (wedge(a, b, c) <= 0) return false;

        auto isInside = [&](Vec2 p) {
            // Compared by value, so another point at the same place as a corner doesn't block the
            // cut.
            bool isOther = p != a && p != b && p != c;
            return isOther && wedge(a, b, p) >= 0 && wedge(b, c, p) >= 0 && wedge(c, a, p) >= 0;
        };
        return std::ranges::none_of(outline, isInside);
    }

    // A board with this outline: its edge, and both of its sides, cut into triangles from their corners inwards.
    void cut(std::vector<Vec2> outline, float thick) {
        float area = 0;
        for (size_t i = 2; i < outline.size(); ++i) area += wedge(outline[0], outline[i - 1], outline[i]);
        // isEar() and `inwards` below need an outline that turns to the left. It may be given
        // either way round.
        if (area < 0) std::ranges::reverse(outline);

        auto on = [&](Vec2 p, float side) { return Vec3(p.x, p.y, side * thick / 2); };
        for (size_t i = 0; i < outline.size(); ++i) {
            Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
            // To the left of the edge, which is the inner side: from (0, 0) to (1, 0) it gives (0,
            // 1).
            Vec2 inwards{a.y - b.y, b.x - a.x};
            face(std::array{on(a, -1), on(b, -1), on(b, 1), on(a, 1)}, on((a + b) / 2 + inwards, 0));
        }

        while (outline.size() > 2) {
            size_t i = 0;
            while (i < outline.size() && !isEar(outline, i)) ++i;
            // If no corner qualifies, as when the outline crosses itself, the first one is cut off
            // all the same. So each pass removes a corner and the loop ends.
            i %= outline.size();

            auto [before, ear, after] = cornerOf(outline, i);
            for (float side : {-1.0f, 1.0f})
                face(std::array{on(before, side), on(ear, side), on(after, side)}, on(ear, 0));
            outline.erase(outline.begin() + long(i));
        }
    }

    void path(const Shape& shape) {  // smooth through its points, a little above the ground
        std::vector<Vec3> points;
        // The first size is the width; x and z of each point follow in pairs. A single number left
        // at the end is ignored.
        for (size_t i = 2; i < shape.size.size(); i += 2) points.push_back({shape.size[i - 1], 0.02f, shape.size[i]});
        if (points.size() < 2) return;

        auto point = [&](int i) { return points[size_t(std::clamp(i, 0, int(points.size()) - 1))]; };
        auto on = [&](float t) {
            // The last point belongs to the part before it, with a rest of 1, since no part begins
            // there.
            int i = std::min(int(t), int(points.size()) - 2);
            return between(point(i - 1), point(i), point(i + 1), point(i + 2), t - float(i));
        };

        constexpr int steps = 6;  // from one point to the next
        float half = size(shape, 0, 1) / 2;
        Vec3 left, right;
        for (int i = 0; i <= steps * int(points.size() - 1); ++i) {
            float t = float(i) / steps;
            // The direction comes from two places just before and behind. At the ends these lie
            // slightly outside the curve, which between() continues.
            Vec3 at = on(t), along = normal(on(t + 0.01f) - on(t - 0.01f));
            Vec3 aside = Vec3(along.z, 0, -along.x) * half;
            // The first step has no strip yet, just its two sides. The point below the ground
            // makes the strip look upwards.
            if (i) face(std::array{left, at - aside, at + aside, right}, {at.x, -1, at.z});
            left = at - aside;
            right = at + aside;
        }
    }

    // ---- normals ----

    struct Corner {  // of a triangle
        std::uint64_t place;
        int vertex;
        friend auto operator<=>(const Corner&, const Corner&) = default;
    };

    // Places that are almost the same have the same number.
    static std::uint64_t numberOf(Vec3 place) {
        // Steps of 0.002, with 21 bits for each axis. 0x100000 is the middle of that range, so
        // negative places fit: 0 becomes 1048576 and 1.0 becomes 1049076. This holds up to about
        // 2097 units from the origin; beyond that the numbers start over.
        auto part = [](float v) { return std::uint64_t(std::int64_t(double(v) * 500 + 0x100000 + 0.5) & 0x1FFFFF); };
        return part(place.x) | part(place.y) << 21 | part(place.z) << 42;
    }

    // Corners of one place share a normal where the surface bends gently, and keep their own at an edge.
    void smooth() {
        auto& all = mesh_.vertices;
        std::vector<Vec3> faces;  // the way that each vertex's triangle looks
        std::vector<Corner> corners;
        faces.reserve(all.size());
        corners.reserve(all.size());
        for (auto& vertex : all) {
            // Length 1 is needed to compare directions. vertex.normal itself keeps its length,
            // which weld() uses as a weight.
            faces.push_back(vertex.normal / std::sqrt(dot(vertex.normal, vertex.normal)));
            corners.push_back({numberOf(vertex.at), int(corners.size())});
        }
        std::ranges::sort(corners);  // those of one place are neighbours now

        std::vector<Mesh::Vertex> welded;
        // Vertex i is still corner i of the triangle list here, so weld() can write the new index
        // straight to place i.
        mesh_.triangles.resize(all.size());
        for (auto from = corners.begin(); from != corners.end();) {
            auto to = std::find_if(from, corners.end(), [&](auto& next) { return next.place != from->place; });
            weld({from, to}, faces, welded);
            from = to;
        }
        // Only now, as weld() reads the old vertices until the last group is done.
        all = std::move(welded);
    }

    void weld(std::span<const Corner> corners, const std::vector<Vec3>& faces, std::vector<Mesh::Vertex>& welded) {
        auto& all = mesh_.vertices;
        auto first = long(welded.size());
        for (auto& corner : corners) {
            auto i = size_t(corner.vertex);
            Vec3 sum;
            for (auto& other : corners) {
                auto k = size_t(other.vertex);
                // About 63 degrees: triangles that bend less than that against each other share
                // their normals. The sides of a box, at 90 degrees, stay sharp; a bend of 45
                // degrees becomes smooth. A corner also meets itself here, so the sum isn't 0.
                if (dot(faces[i], faces[k]) > 0.454f) sum += all[k].normal;
            }

            auto vertex = all[i];
            vertex.normal = normal(sum);
            auto isSame = [&](const Mesh::Vertex& other) {
                return other.material == vertex.material && dot(other.normal, vertex.normal) > 0.999f;
            };
            // Searches only the vertices that this place has added so far. The material has to
            // match as well, as it is stored with the vertex.
            auto same = std::find_if(welded.begin() + first, welded.end(), isSame);
            // If none was found, this is the index that the next line gives to the new vertex. It
            // is taken first because push_back can make the iterator invalid.
            mesh_.triangles[i] = int(same - welded.begin());
            if (same == welded.end()) welded.push_back(vertex);
        }
    }

    struct Place { Vec3 origin; Quat turn; float scale = 1; };
    Mesh mesh_;
    Place place_;
    Vec3 stretch_;
    float rough_ = 0, coast_ = 0;
    // For sides_, 0 means that the size decides.
    int material_ = 0, sides_ = 0;
    // In the order of Detail, which is the index.
    static constexpr float sides[] = {1, 2, 0.6f};  // of round things, by the detail
    const ShapeGroups& groups_;
    const float finer_;
};

// What a shape's sizes mean depends on its kind, and each entry reads them in its own order. Kinds
// that set stretch_ or rough_ must do so before they make points, because put() and sidesOf() use
// them.
const std::vector<Builder::Kind> Builder::kinds = {
    {"box", [](Builder& b, const Shape& s) { b.box(extent(s), s.round); }},
    {"roof", [](Builder& b, const Shape& s) { b.roof(extent(s)); }},
    {"cylinder", [](Builder& b, const Shape& s) {
        // The diameter at the foot, the height, and the diameter at the top: {2, 3, 1} narrows
        // from a radius of 1 to 0.5. Without the third it is straight.
        float r = size(s, 0, 1) / 2, h = size(s, 1, 1);
        b.turn({{0, 0}, {r, 0}, {size(s, 2, 2 * r) / 2, h}, {0, h}});
    }},
    {"cone", [](Builder& b, const Shape& s) { b.turn({{0, 0}, {size(s, 0, 1) / 2, 0}, {0, size(s, 1, 1)}}); }},
    {"ball", [](Builder& b, const Shape& s) {
        // A ball of diameter 1 that stands on the ground, which put() stretches to its size.
        b.stretch_ = extent(s);
        b.arc(-pi / 2, pi / 2, 0.5f, {0, 0.5f});
    }},
    {"rock", [](Builder& b, const Shape& s) {
        b.stretch_ = extent(s);
        // Without a roughness of its own, a rock gets 0.15 of its height.
        b.rough_ = s.rough > 0 ? s.rough : 0.15f * b.stretch_.y;
        b.arc(-pi / 2, pi / 2, 0.5f, {0, 0.5f});
    }},
    {"dome", [](Builder& b, const Shape& s) {
        float w = size(s, 0, 1);
        // The half ball is 0.5 high, so the height counts twice: a width of 4 alone gives a height
        // of 2. The arc starts at the rim, so there is no floor.
        b.stretch_ = {w, size(s, 1, w / 2) * 2, w};
        b.arc(0, pi / 2, 0.5f, {0, 0});
    }},
    {"ring", [](Builder& b, const Shape& s) {
        float thick = size(s, 1, 0.2f);
        // The first size is the outer diameter: with 2 and 0.2 the tube's middle runs at a radius
        // of 0.9 and a height of 0.1, so the ring lies on the ground.
        b.arc(-pi, pi, thick / 2, {size(s, 0, 1) / 2 - thick / 2, thick / 2});
    }},
    {"turned", [](Builder& b, const Shape& s) {
        // Pairs of radius and height, not diameters as in the other round kinds.
        std::vector<Point> profile;
        for (size_t i = 1; i < s.size.size(); i += 2) profile.push_back({s.size[i - 1], s.size[i]});
        b.turn(s.soft ? b.bent(profile) : profile);
    }},
    {"cut", [](Builder& b, const Shape& s) {
        // The first size is the thickness, and pairs of x and y follow. The board stands upright.
        std::vector<Vec2> outline;
        for (size_t i = 2; i < s.size.size(); i += 2) outline.push_back({s.size[i - 1], s.size[i]});
        b.cut(outline, size(s, 0, 0.1f));
    }},
    {"plate", [](Builder& b, const Shape& s) {
        float x = size(s, 0, 1) / 2, z = size(s, 1, 2 * x) / 2;
        // One face that looks up; from below there is nothing to see.
        b.face(std::array{Vec3{-x, 0, -z}, Vec3{x, 0, -z}, Vec3{x, 0, z}, Vec3{-x, 0, z}}, {0, -1, 0});
    }},
    {"path", [](Builder& b, const Shape& s) { b.path(s); }},
};

}  // namespace

// Builds a new mesh on each call, so a caller that needs it again should keep it. The outermost
// shapes start without a tint.
std::shared_ptr<const Mesh> Shapes::make(Detail detail, const ShapeGroups& groups) const {
    Builder builder(detail, groups);
    builder.add(*this, "");
    return std::make_shared<const Mesh>(builder.finish());
}

}  // namespace pelagor
