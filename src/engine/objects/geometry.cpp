/*
 * Calculates with turns, kept as quaternions, and reads and writes colours as text. Most
 * operations on turns first bring their input to length 1 through unit(), since products gather
 * rounding errors. Angles are in degrees for axis() and euler(), but in radians for towards().
 */
#include "engine/objects/geometry.h"

#include "base/numbers.h"
#include "engine/pictures/theme.h"

#include <numbers>

namespace pelagor {

constexpr float toRadians = std::numbers::pi_v<float> / 180;

// The product turns by b first and then by a.
Quat operator*(Quat a, Quat b) {
    return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y - a.x * b.z + a.y * b.w + a.z * b.x,
            a.w * b.z + a.x * b.y - a.y * b.x + a.z * b.w, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}

static Quat unit(Quat q) {
    float l = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    // A quaternion of length 0 has no direction to keep and becomes the default one, where a
    // division would spoil all four parts.
    return l > 0 ? Quat{q.x / l, q.y / l, q.z / l, q.w / l} : Quat{};
}

static float dot(Quat a, Quat b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

Vec3 Quat::operator*(Vec3 v) const {
    Quat q = unit(*this);
    // This equals q * v * inverse with two cross products. A quarter turn about z has u.z = w =
    // 0.707; for v = (1, 0, 0), t is (0, 1.414, 0), and the sum is (0, 1, 0).
    Vec3 u{q.x, q.y, q.z}, t = cross(u, v) * 2;
    return v + t * q.w + cross(u, t);
}

Quat Quat::inverse() const {
    Quat q = unit(*this);
    return {-q.x, -q.y, -q.z, q.w};
}

Quat Quat::axis(Vec3 axis, float degrees) {
    Vec3 n = normal(axis) * std::sin(degrees * toRadians / 2);
    return {n.x, n.y, n.z, std::cos(degrees * toRadians / 2)};
}

// Turns about z first, then x, then y. euler() below takes a turn apart in this same order, so the
// two must change together.
Quat Quat::euler(Vec3 d) { return axis({0, 1, 0}, d.y) * axis({1, 0, 0}, d.x) * axis({0, 0, 1}, d.z); }

Vec3 Quat::euler() const {
    auto degrees = [](float radians) {
        float d = radians / toRadians;
        // Answers lie from 0 up to 360: -30 becomes 330, but a tiny negative from rounding becomes
        // 0 and not almost 360.
        return d < -1e-4f ? d + 360 : std::max(d, 0.0f);
    };

    Quat q = unit(*this);
    float sinX = 2 * (q.w * q.x - q.y * q.z);
    // This also catches a sine that rounding took past 1, for which asin has no answer. The whole
    // turn goes to y, and z is 0.
    if (std::abs(sinX) > 0.99999f) {  // straight up or down: y and z turn about the same line
        float x = std::copysign(90 * toRadians, sinX);
        float y = 2 * std::atan2(q.y, q.w);
        return {degrees(x), degrees(y), 0};
    }

    float x = std::asin(sinX);
    float y = std::atan2(2 * (q.w * q.y + q.x * q.z), 1 - 2 * (q.x * q.x + q.y * q.y));
    float z = std::atan2(2 * (q.w * q.z + q.x * q.y), 1 - 2 * (q.x * q.x + q.z * q.z));
    return {degrees(x), degrees(y), degrees(z)};
}

Quat Quat::look(Vec3 forward, Vec3 up) {
    Vec3 f = normal(forward);
    if (f == Vec3()) return {};
    // r, u and f are where the turn takes the x, y and z axes. If up lies along forward, the cross
    // product is zero, and the x axis stands in for r.
    Vec3 r = normal(cross(up, f));
    if (r == Vec3()) r = {1, 0, 0};
    Vec3 u = cross(f, r);

    // Rounding can take a sum slightly below 0, which has no root. The squares of the four parts
    // add up to 1, so the largest is at least 0.5 and can be divided by.
    float w = std::sqrt(std::max(0.0f, 1 + r.x + u.y + f.z)) / 2;
    float x = std::sqrt(std::max(0.0f, 1 + r.x - u.y - f.z)) / 2;
    float y = std::sqrt(std::max(0.0f, 1 - r.x + u.y - f.z)) / 2;
    float z = std::sqrt(std::max(0.0f, 1 - r.x - u.y + f.z)) / 2;

    // The largest part is the exact one; the others take their signs from it.
    if (w >= x && w >= y && w >= z) return {(u.z - f.y) / (4 * w), (f.x - r.z) / (4 * w), (r.y - u.x) / (4 * w), w};
    if (x >= y && x >= z) return {x, (r.y + u.x) / (4 * x), (f.x + r.z) / (4 * x), (u.z - f.y) / (4 * x)};
    if (y >= z) return {(r.y + u.x) / (4 * y), y, (u.z + f.y) / (4 * y), (f.x - r.z) / (4 * y)};
    return {(f.x + r.z) / (4 * z), (u.z + f.y) / (4 * z), z, (r.y - u.x) / (4 * z)};
}

Quat Quat::blend(Quat from, Quat to, float t) {
    Quat a = unit(from), b = unit(to);
    float cosine = dot(a, b);
    if (cosine < 0) {  // the same turn, the shorter way round
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }

    t = std::clamp(t, 0.0f, 1.0f);
    float ofA = 1 - t, ofB = t;
    float angle = std::acos(std::min(cosine, 1.0f));
    float sine = std::sin(angle);
    if (sine > 1e-4f) {  // or else a straight line does
        // These weights make the turn advance evenly with t. Halfway between two that are 60
        // degrees apart here, each gets sin 30 / sin 60 = 0.577.
        ofA = std::sin((1 - t) * angle) / sine;
        ofB = std::sin(t * angle) / sine;
    }
    return unit({a.x * ofA + b.x * ofB, a.y * ofA + b.y * ofB, a.z * ofA + b.z * ofB, a.w * ofA + b.w * ofB});
}

Quat Quat::towards(Quat from, Quat to, float radians) {
    float cosine = std::abs(dot(unit(from), unit(to)));
    // The angle between two quaternions is half the turn between them. For a turn of 90 degrees
    // and a step of 30, blend() gets a third.
    float angle = 2 * std::acos(std::min(cosine, 1.0f));
    return angle <= radians ? to : blend(from, to, radians / angle);
}

bool Color::parse(Color& color, std::string_view text) {
    if (!text.starts_with('#')) {
        auto tint = theme().tint(text);
        if (tint) color = *tint;
        return bool(tint);
    }

    text.remove_prefix(1);
    bool hasAlpha = text.size() == 8;  // rrggbbaa
    if (!hasAlpha && text.size() != 6) return false;

    std::uint32_t value = 0;
    auto* end = text.data() + text.size();
    // Reading stops at the first character that is no hex digit, so anything left over refuses the
    // text. The colour is written only after all checks.
    if (std::from_chars(text.data(), end, value, 16).ptr != end) return false;
    // Without alpha the colour is opaque: 336699 becomes 336699ff.
    if (!hasAlpha) value = value << 8 | 0xFF;

    auto part = [&](int shift) { return float(value >> shift & 0xFF) / 255; };
    color = {part(24), part(16), part(8), part(0)};
    return true;
}

std::string Color::text() const {
    std::string text = "#";
    for (float part : {r, g, b, a}) {
        // Rounding, not cutting off, brings a parsed colour back to the same digits: 33 is read as
        // 0.2, and 0.2 * 255 is 51, again 33.
        auto value = unsigned(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
        text += {"0123456789abcdef"[value >> 4], "0123456789abcdef"[value & 15]};
    }
    return text;
}

}  // namespace pelagor
