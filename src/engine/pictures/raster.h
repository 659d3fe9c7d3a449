// Draws triangles into a picture so that the nearest surface shows, with smooth edges.
//
// The picture is made in small squares that fit the processor's cache; each pixel is looked at in four places.
#pragma once
#include "engine/pictures/pixels.h"
#include "engine/pictures/shadows.h"

#include <vector>

namespace pelagor {

// Where a pixel lies in the shadows: ((0, 0) + x + y) * distance + eye, and + far * distance where all looks as large.
struct Sunlight {
    const Shadows* shadows = nullptr;
    Vec3 corner, x, y, eye;
    bool deep = true;
    float farthest = 0;
};

class Raster {
public:
    struct Corner {
        Vec2 at;           // in pixels, y down
        float near = 0;    // 1 / distance, or anything else that runs evenly over the picture and grows towards the eye
        Color color;       // its alpha says how much of it is sunlight; of a veil, how much it covers
    };

    // What is there shows behind it all; where that is transparent, the picture stays so around what is drawn.
    void begin(Pixels& picture, const Box& part);  // y down
    void triangle(const Corner& a, const Corner& b, const Corner& c);       // from either side
    void veil(const Corner& a, const Corner& b, const Corner& c);           // lets through what its alpha says; after all solid ones
    void finish(const Sunlight& light = {});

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
    void drawSquare(int column, int row, const Sunlight& light);

    Pixels* picture_ = nullptr;
    std::vector<Triangle> triangles_;
    std::vector<std::vector<int>> squares_;
    int columns_ = 0, left_ = 0, top_ = 0, right_ = 0, bottom_ = 0;
};

}  // namespace pelagor
