// How a value gets from one end to the other. Files write a curve as its number or its name.
//
//     scale = ease(Easing::BackOut, 0.0f, 1.0f, t);   // t runs from 0 to 1
#pragma once
#include "engine/objects/geometry.h"

#include <string_view>
#include <vector>

namespace pelagor {

enum class Easing {
    QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut, CubicInOut,
    QuartIn, QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut,
    SineIn, SineOut, SineInOut, ExpoIn, ExpoOut, ExpoInOut,
    CircIn, CircOut, CircInOut, Linear, Spring,
    BounceIn, BounceOut, BounceInOut, BackIn, BackOut, BackInOut, ElasticIn, ElasticOut, ElasticInOut,
};
inline constexpr std::string_view easingNames[] = {
    "QuadIn", "QuadOut", "QuadInOut", "CubicIn", "CubicOut", "CubicInOut",
    "QuartIn", "QuartOut", "QuartInOut", "QuintIn", "QuintOut", "QuintInOut",
    "SineIn", "SineOut", "SineInOut", "ExpoIn", "ExpoOut", "ExpoInOut",
    "CircIn", "CircOut", "CircInOut", "Linear", "Spring",
    "BounceIn", "BounceOut", "BounceInOut", "BackIn", "BackOut", "BackInOut", "ElasticIn", "ElasticOut", "ElasticInOut",
};
template <> inline constexpr std::span<const std::string_view> enumValues<Easing> = easingNames;

float easedPart(Easing curve, float t);  // of the way; exactly 0 and 1 at the ends, maybe beyond them in between

// Eases numbers, places and colours. Exactly `from` up to t = 0, exactly `to` from t = 1 on.
template <class V> V ease(Easing curve, V from, V to, float t) {
    if (from == to || !(t > 0)) return from;
    if (t >= 1) return to;

    float part = easedPart(curve, t);
    if constexpr (std::is_same_v<V, Color>) {
        auto mix = [part](float a, float b) { return a + (b - a) * part; };
        return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
    } else {
        return from + (to - from) * part;
    }
}

// A value at one moment. valueAt() says what lies between several of them; before the first and after the last one the
// value stays.
template <class V> struct Key {
    float time = 0;
    V value{};
};
using Curve = std::vector<Key<float>>;  // in files [[0, 0], [0.5, 2], [1, 0]]
template <> inline constexpr Type typeOf<Key<float>> = plain<Key<float>>(Kind::Floats);

template <class V> V valueAt(const std::vector<Key<V>>& keys, float time) {
    auto next = std::ranges::upper_bound(keys, time, {}, &Key<V>::time) - keys.begin();
    if (keys.empty()) return {};
    if (next == 0) return keys.front().value;
    if (next == std::ssize(keys)) return keys.back().value;

    // The time lies between b and c; a comes before them and d behind, if they are there.
    auto &b = keys[size_t(next - 1)], &c = keys[size_t(next)];
    auto& a = next > 1 ? keys[size_t(next - 2)] : b;
    auto& d = next + 1 < std::ssize(keys) ? keys[size_t(next + 1)] : c;

    // The curve passes b and c as fast as a straight way between their neighbours would.
    float span = c.time - b.time;
    float t = (time - b.time) / span;
    V atB = (c.value - a.value) * (span / (c.time - a.time));
    V atC = (d.value - b.value) * (span / (d.time - b.time));
    V square = (c.value - b.value) * 3 - atB * 2 - atC;
    V cube = (b.value - c.value) * 2 + atB + atC;
    return b.value + atB * t + square * (t * t) + cube * (t * t * t);
}

// There and back: `to` is reached in the middle.
template <class V> V easeBack(Easing curve, V from, V to, float t) {
    return ease(curve, from, to, t <= 0.5f ? 2 * t : 2 - 2 * t);
}

}  // namespace pelagor
