#include "engine/motion/easing.h"

#include <cmath>
#include <numbers>

namespace pelagor {

constexpr float pi = std::numbers::pi_v<float>;

// Four arcs: the first one falls to the end, and the others bounce off it, each a little less.
static float bounceOut(float t) {
    constexpr float n = 7.5625f, d = 2.75f;
    auto arc = [t](float middle, float top) {
        float way = t - middle / d;
        return n * way * way + top;
    };
    if (t < 1 / d) return arc(0, 0);
    if (t < 2 / d) return arc(1.5f, 0.75f);
    if (t < 2.5f / d) return arc(2.25f, 0.9375f);
    return arc(2.625f, 0.984375f);
}

// In the order of Easing, which has an In, an Out and an InOut of each.
enum Family { Quad, Cubic, Quart, Quint, Sine, Expo, Circ, Bounce, Back, Elastic };

// How each family begins; how it ends is the same the other way round. In an InOut, Back and Elastic swing a little
// differently.
static float begin(Family family, float t, bool both) {
    switch (family) {
        case Quad: return t * t;
        case Cubic: return std::pow(t, 3.0f);
        case Quart: return std::pow(t, 4.0f);
        case Quint: return std::pow(t, 5.0f);
        case Sine: return 1 - std::cos(t * pi / 2);
        case Expo: return std::pow(2.0f, 10 * t - 10);
        case Circ: return 1 - std::sqrt(1 - t * t);
        case Bounce: return 1 - bounceOut(1 - t);
        case Back: {
            float swing = both ? 1.70158f * 1.525f : 1.70158f;
            return t * t * ((swing + 1) * t - swing);
        }
        case Elastic: {
            float period = both ? 0.45f : 0.3f;
            return -std::pow(2.0f, 10 * t - 10) * std::sin((t - 1 - period / 4) * 2 * pi / period);
        }
    }
    return t;
}

float easedPart(Easing curve, float t) {
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    if (curve == Easing::Linear) return t;
    if (curve == Easing::Spring) return 1 - std::pow(1 - t, 3.0f) * std::cos(2.5f * pi * t);

    int place = int(curve);
    if (curve > Easing::Spring) place -= 2;  // Linear and Spring stand among the families
    auto family = Family(place / 3);

    enum { In, Out, InOut };
    switch (place % 3) {
        case In: return begin(family, t, false);
        case Out: return 1 - begin(family, 1 - t, false);
        default: return t < 0.5f ? begin(family, 2 * t, true) / 2 : 1 - begin(family, 2 - 2 * t, true) / 2;
    }
}

}  // namespace pelagor
