/*
 * Draws a triangle mesh that is built for one rectangle and kept until the rectangle changes or
 * the dirty flag is set; colour and alpha are applied anew at each draw.
 */
#include "engine/pictures/mesh_graphic.h"

#include "engine/screens/canvases.h"

namespace pelagor {

const MeshGraphic::Mesh& MeshGraphic::mesh(const Box& rect) const {
    if (std::exchange(dirty_, false) || !(rect == rect_)) {
        rect_ = rect;
        mesh_ = {};
        Rebuild(mesh_, rect);
    }
    return mesh_;
}

void MeshGraphic::draw(Painter& painter, const Element& element) const {
    Tint tint(color->with(color->a * element.alpha));
    std::vector<Corner> corners;
    // mesh() also brings mesh_ up to date, which the triangles below rely on.
    for (Vec2 corner : mesh(element.rect).corners) corners.push_back({element.toPixels(corner), tint, {}});
    painter.triangles(corners, mesh_.triangles);
}

}  // namespace pelagor
