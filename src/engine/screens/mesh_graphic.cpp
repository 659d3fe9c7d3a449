/*
 * Keeps a mesh until it is dirty or its rectangle changes, and draws it in one tint that fades
 * with the element.
 */
#include "engine/screens/mesh_graphic.h"

#include "engine/screens/canvases.h"

namespace pelagor {

const MeshGraphic::Mesh& MeshGraphic::mesh(const Box& rect) const {
    bool isCurrent = !dirty_ && rect == rect_;
    if (isCurrent) return mesh_;

    dirty_ = false;
    rect_ = rect;
    mesh_ = {};
    Rebuild(mesh_, rect);
    return mesh_;
}

void MeshGraphic::draw(Painter& painter, const Element& element) const {
    Tint tint(color->with(color->a * element.alpha));
    std::vector<Vertex> vertices;
    // mesh() brings mesh_ up to date, so it must run before the triangles are read below.
    for (Vec2 vertex : mesh(element.rect).vertices) vertices.push_back({element.toPixels(vertex), tint, {}});
    painter.triangles(vertices, mesh_.triangles);
}

}  // namespace pelagor
