// Draws triangles into a picture so that the nearest surface shows, with smooth edges.
//
// The picture is made in small squares that fit the processor's cache; each pixel is looked at in four places.
#pragma once
#include "engine/pixels.h"

#include <vector>

namespace pelagor {

class Raster {
public:
    struct Corner {
        Vec2 at;           // in pixels, y down
        float near = 0;    // 1 / distance, or anything else that runs evenly over the picture and grows towards the eye
        Color color;
    };

    void begin(Pixels& picture);  // what is there shows behind it all
    void triangle(const Corner& a, const Corner& b, const Corner& c);       // from either side
    void veil(const Corner& a, const Corner& b, const Corner& c);           // lets through what its alpha says; after all solid ones
    void finish();

private:
    using Four = float __attribute__((vector_size(16)));
    struct Triangle {
        double edge[3][3];          // how far a pixel lies inside: x, y, and at (0, 0)
        double near[3];
        Four color[3], least, most; // the same of its colour, which stays between those of its corners
        int left, top, right, bottom;
        bool veils;
    };
    void add(const Corner& a, const Corner& b, const Corner& c, bool veils);
    void drawSquare(int column, int row);

    Pixels* picture_ = nullptr;
    std::vector<Triangle> triangles_;
    std::vector<std::vector<int>> squares_;
    int columns_ = 0;
};

}  // namespace pelagor
