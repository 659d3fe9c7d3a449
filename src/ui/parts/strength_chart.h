// A chart of strengths: as many corners as values, the first one at the top and the others clockwise.
#pragma once
#include "engine/screens/mesh_graphic.h"

#include <vector>

namespace pelagor {

class CanvansPolygon : public MeshGraphic {
public:
    static const Fields fields;
    void SetPolygon(std::vector<float> radius);
    void SetPolygon(int sides, float radius) { SetPolygon(std::vector(std::size_t(sides), radius)); }

protected:
    void Rebuild(Mesh& mesh, const Box& rect) const override;

private:
    std::vector<float> radiusList_;
};

}  // namespace pelagor
