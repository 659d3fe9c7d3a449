#include "engine/pictures/portrait.h"

#include "engine/pictures/raster.h"

namespace pelagor {

// The normal as the eye sees it: to the right, up, and away from it.
static Color lit(Color color, Vec3 n, float glow) {
    static const Vec3 sun = normal({-0.5f, 0.62f, -0.6f}), back = normal({0.8f, 0.35f, 0.5f});
    float front = std::max(0.0f, dot(n, sun)), up = n.y * 0.5f + 0.5f, rim = std::max(0.0f, dot(n, back)) * (1 - std::clamp(-n.z, 0.0f, 1.0f));
    Color light = Color{0.42f, 0.39f, 0.48f} + Color{0.24f, 0.25f, 0.28f} * up + Color{0.72f, 0.68f, 0.56f} * front;
    return (color * blend(light + Color{0.5f, 0.55f, 0.7f} * (rim * rim), Color(), glow)).with(1);
}

Pixels drawPortrait(std::span<const Solid> things, const View& view, Vec2 size) {
    struct Seen { Vec3 at, normal; Color color; float glow; };
    std::vector<Seen> seen;
    float farthest = 1;
    for (auto& thing : things)
        for (int i : thing.mesh->triangles) {
            auto& corner = thing.mesh->corners[size_t(i)];
            auto& material = *(*thing.materials)[size_t(corner.material)];
            Vec3 own = view.own(thing.frame.at(corner.at)), facing = thing.frame.rotation * corner.normal;
            farthest = std::max(farthest, own.z);
            seen.push_back({{view.middle.x + own.x * view.zoom, size.y - view.middle.y - own.y * view.zoom, own.z},
                            {dot(facing, view.right), dot(facing, view.up), dot(facing, view.forward)},
                            material.get<Color>("_BaseColor") * corner.shade, material.get<float>("_Glow")});
        }
    Pixels picture(int(size.x), int(size.y));
    static Raster raster;  // keeps its memory
    raster.begin(picture, {{}, size});
    for (size_t i = 0; i + 2 < seen.size(); i += 3) {
        auto &a = seen[i], &b = seen[i + 1], &c = seen[i + 2];
        float turn = (b.at.x - a.at.x) * (c.at.y - a.at.y) - (b.at.y - a.at.y) * (c.at.x - a.at.x);
        float side = turn > 0 ? 1 : -1;  // one looks into bags and cups
        auto corner = [&](const Seen& s) { return Raster::Corner{s.at.xy(), 1.01f - s.at.z / farthest, lit(s.color, s.normal * side, s.glow)}; };
        raster.triangle(corner(a), corner(b), corner(c));
    }
    raster.finish();
    return picture;
}

}  // namespace pelagor
