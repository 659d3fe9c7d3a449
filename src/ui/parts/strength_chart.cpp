/*
 * Builds the chart as a fan of triangles round a middle vertex, from the radii that SetPolygon
 * stores.
 */
#include "ui/parts/strength_chart.h"

#include <cmath>

namespace pelagor {

const Fields CanvansPolygon::fields{{"color", &CanvansPolygon::color}};

void CanvansPolygon::SetPolygon(std::vector<float> radius) {
    radiusList_ = std::move(radius);
    markDirty();
    touch();
}

void CanvansPolygon::Rebuild(Mesh& mesh, const Box&) const {
    int sides = int(radiusList_.size());
    if (sides < 3) return;

    constexpr int middle = 0;
    mesh.vertices = {{0, 0}};
    mesh.uvs = {{0.5f, 0.5f}};

    for (int i = 0; i < sides; ++i) {
        double angle = i * 2 * M_PI / sides;
        Vec2 way{float(std::sin(angle)), float(std::cos(angle))};
        mesh.vertices.push_back(way * radiusList_[std::size_t(i)]);
        mesh.uvs.push_back((way + Vec2{1, 1}) / 2);

        // Vertex 0 is the middle, so corner i is vertex i + 1. With 5 sides the last has own = 5
        // and next = 5 % 5 + 1 = 1, which closes the ring.
        int own = i + 1, next = own % sides + 1;
        for (int corner : {middle, own, next}) mesh.triangles.push_back(corner);
    }
}

}  // namespace pelagor
