// A shape of its own on the screen, in one colour: a chart, a frame around a hole.
#pragma once
#include "engine/pictures/painter.h"
#include "engine/screens/controls.h"

namespace pelagor {

class MeshGraphic : public Graphic, public DrawsItself {
public:
    struct Mesh {
        std::vector<Vec2> vertices, uvs;  // in units of its element, from the pivot
        std::vector<int> triangles;      // three vertices each
    };
    void markDirty() { dirty_ = true; }
    const Mesh& mesh(const Box& rect) const;  // rebuilt when it is dirty, or the rectangle is another one
    void draw(Painter& painter, const Element& element) const override;

protected:
    virtual void Rebuild(Mesh& mesh, const Box& rect) const = 0;  // the mesh comes empty

private:
    mutable Mesh mesh_;
    mutable Box rect_;
    mutable bool dirty_ = true;
};

}  // namespace pelagor
