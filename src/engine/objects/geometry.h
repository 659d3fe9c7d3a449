// Points, directions, turns and colours. x points right, y up, z forward; turns are in degrees.
#pragma once
#include "base/fields.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

struct Vec2 {
    float x = 0, y = 0;
    friend bool operator==(Vec2, Vec2) = default;
    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float f) { return {a.x * f, a.y * f}; }
    friend constexpr Vec2 operator/(Vec2 a, float f) { return {a.x / f, a.y / f}; }
    Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    Vec2& operator-=(Vec2 b) { return *this = *this - b; }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    constexpr Vec3() = default;
    constexpr Vec3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
    constexpr explicit Vec3(float all) : x(all), y(all), z(all) {}
    constexpr Vec3(Vec2 v) : x(v.x), y(v.y) {}
    friend bool operator==(Vec3, Vec3) = default;
    friend constexpr Vec3 operator+(Vec3 a, Vec3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec3 operator-(Vec3 a, Vec3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec3 operator*(Vec3 a, Vec3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vec3 operator*(Vec3 a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    friend constexpr Vec3 operator/(Vec3 a, float f) { return {a.x / f, a.y / f, a.z / f}; }
    Vec3& operator+=(Vec3 b) { return *this = *this + b; }
    Vec3& operator-=(Vec3 b) { return *this = *this - b; }
    constexpr Vec2 xy() const { return {x, y}; }
};

constexpr float dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec3 cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline float length(Vec2 v) { return std::hypot(v.x, v.y); }
inline float length(Vec3 v) { return std::hypot(v.x, v.y, v.z); }
inline Vec3 normal(Vec3 v) {
    float l = length(v);
    return l > 1e-5f ? v / l : Vec3();
}

// A turn. Its parts may come un-normalised from an asset; what needs a normalised turn makes one first.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    friend bool operator==(Quat, Quat) = default;
    friend Quat operator*(Quat a, Quat b);  // first b, then a
    Vec3 operator*(Vec3 v) const;
    Quat inverse() const;
    static Quat euler(Vec3 degrees);        // about z, then x, then y
    Vec3 euler() const;                     // each from 0 to 360
    static Quat axis(Vec3 axis, float degrees);
    static Quat look(Vec3 forward, Vec3 up = {0, 1, 0});  // the identity for no direction
    static Quat towards(Quat from, Quat to, float radians);
    static Quat blend(Quat from, Quat to, float t);
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    friend bool operator==(Color, Color) = default;
    constexpr Color with(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Color operator+(Color a, Color b) { return {a.r + b.r, a.g + b.g, a.b + b.b, a.a + b.a}; }
    friend constexpr Color operator-(Color a, Color b) { return {a.r - b.r, a.g - b.g, a.b - b.b, a.a - b.a}; }
    friend constexpr Color operator*(Color a, float f) { return {a.r * f, a.g * f, a.b * f, a.a * f}; }
    friend Color operator*(Color a, Color b) { return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a}; }
    static bool parse(Color& color, std::string_view text);  // "#rrggbb", "#rrggbbaa" or a tint of the theme
    static Color named(std::string_view text) {
        Color color;
        parse(color, text);
        return color;
    }
    std::string text() const;
};

struct Box {  // y up, from its lower left corner
    Vec2 corner, size;
    friend bool operator==(const Box&, const Box&) = default;
    bool has(Vec2 p) const {
        Vec2 end = corner + size;
        return p.x >= corner.x && p.y >= corner.y && p.x < end.x && p.y < end.y;
    }
    bool overlaps(const Box& other) const {  // more than edge to edge
        Vec2 end = corner + size, otherEnd = other.corner + other.size;
        return corner.x < otherEnd.x && corner.y < otherEnd.y && end.x > other.corner.x && end.y > other.corner.y;
    }
    Vec2 center() const { return corner + size * 0.5f; }
};

struct Bounds {  // from the least to the greatest of each direction
    Vec3 low{INFINITY, INFINITY, INFINITY}, high{-INFINITY, -INFINITY, -INFINITY};
    bool empty() const { return low.x > high.x; }
    Vec3 center() const { return empty() ? Vec3() : (low + high) / 2; }
    Vec3 size() const { return empty() ? Vec3() : high - low; }
    void add(const Bounds& other) {
        if (other.empty()) return;
        add(other.low);
        add(other.high);
    }
    void add(Vec3 p) {
        low = {std::min(low.x, p.x), std::min(low.y, p.y), std::min(low.z, p.z)};
        high = {std::max(high.x, p.x), std::max(high.y, p.y), std::max(high.z, p.z)};
    }
};

// ---- between two values; t outside 0 to 1 counts as its nearest end ----

inline float blend(float a, float b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }
inline Vec2 blend(Vec2 a, Vec2 b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }
inline Vec3 blend(Vec3 a, Vec3 b, float t) { return a + (b - a) * std::clamp(t, 0.0f, 1.0f); }
inline Color blend(Color a, Color b, float t) {
    return {blend(a.r, b.r, t), blend(a.g, b.g, t), blend(a.b, b.b, t), blend(a.a, b.a, t)};
}
inline float moveTowards(float from, float to, float step) {
    return std::abs(to - from) <= step ? to : from + std::copysign(step, to - from);
}
inline Vec3 moveTowards(Vec3 from, Vec3 to, float step) {
    float d = length(to - from);
    return d <= step || d == 0 ? to : from + (to - from) * (step / d);
}
inline float pingPong(float t, float length) {
    t = std::fmod(std::abs(t), 2 * length);
    return t > length ? 2 * length - t : t;
}

// A place on a smooth way through points. It leads from b to c; a lies before them and d behind.
template <class V> V between(V a, V b, V c, V d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) / 2;
}

// One step towards the target, slowing down as it comes near. The caller keeps the speed between steps.
template <class V> V damped(V position, V target, V& speed, float smoothing, float dt) {
    float w = 2 / std::max(smoothing, 0.0001f);
    float x = w * dt;
    float left = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);  // close to e to the power of -x

    V way = position - target;
    V drift = (speed + way * w) * dt;
    speed = (speed - drift * w) * left;
    return target + (way + drift) * left;
}

template <> inline constexpr Type typeOf<Vec2> = plain<Vec2>(Kind::Floats);
template <> inline constexpr Type typeOf<Vec3> = plain<Vec3>(Kind::Floats);
template <> inline constexpr Type typeOf<Quat> = plain<Quat>(Kind::Floats);
template <> inline constexpr Type typeOf<Box> = plain<Box>(Kind::Floats);
template <> inline constexpr Type typeOf<Color>{
    .kind = Kind::Written, .size = sizeof(Color), .assign = assignAs<Color>,
    .parse = [](void* color, std::string_view text) { return Color::parse(*static_cast<Color*>(color), text); },
    .print = [](const void* color) { return static_cast<const Color*>(color)->text(); }};

}  // namespace pelagor
