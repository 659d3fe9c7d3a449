#include "engine/pictures/rays.h"

#include <cmath>
#include <numbers>

namespace pelagor {

void paintRays(Painter& painter, const Box& box, int count, float turn, Color color) {
    constexpr float bright = 0.45f;  // of its length
    constexpr struct { float angle, light; } across[] = {  // of its width: its sides are soft
        {-0.5f, 0}, {-0.4f, 1}, {0.4f, 1}, {0.5f, 0}};
    constexpr int order[] = {0, 1, 2, 0, 2, 3, 0, 3, 4, 1, 5, 6, 1, 6, 2, 2, 6, 7, 2, 7, 3, 3, 7, 8, 3, 8, 4};
    constexpr float fullTurn = 2 * std::numbers::pi_v<float>;

    float length = std::min(box.size.x, box.size.y) / 2;
    for (int ray = 0; ray < count; ++ray) {
        Vertex vertices[9]{{box.center(), color, {}}};  // then four where it is bright, and four at its end
        for (int i = 0; i < 4; ++i) {
            float angle = fullTurn * (turn + (float(ray) + across[i].angle / 2) / float(count));
            Vec2 way = Vec2{std::cos(angle), std::sin(angle)} * length;
            vertices[1 + i] = {box.center() + way * bright, color.with(color.a * across[i].light), {}};
            vertices[5 + i] = {box.center() + way, color.with(0), {}};
        }
        painter.triangles(vertices, order);
    }
}

}  // namespace pelagor
