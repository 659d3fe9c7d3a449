// Rows, columns and grids of screen elements, and how a plain list of children becomes them.
#pragma once
#include "engine/objects/object.h"
#include "engine/screens/layout.h"

#include <algorithm>
#include <vector>

namespace pelagor {

inline Vec2 larger(Vec2 a, Vec2 b) { return {std::max(a.x, b.x), std::max(a.y, b.y)}; }

struct Part {
    enum How { One, Row, Column, Grid } how = One;
    Object* object = nullptr;    // of One; none for a gap
    std::vector<Part> parts;     // of the others
    float gap = 20;
    int columns = 0;             // of a Grid; 0: as many as fit
    bool full = false;           // of such a Grid: each line as full as it can be, not all about equally long
    bool panels = false;         // of a Row: they all are as high as the highest
    bool caption = false;        // of a Row: it begins with one

    // Once measured:
    Vec2 size, grow;
    bool tight = false;          // more room would change it
    float lead = 0;              // of a Row: the width of its caption
    Vec2 cell;                   // of a Grid
    int across = 1;

    void measure(Vec2 room);
    void place(const Box& box, float fit) const;  // boxes count from the middle of the parent, in its units

private:
    bool leads(const Part& part) const;
    void measureOne(Vec2 room);
    void measureRow(Vec2 room);
    void measureColumn(Vec2 room);
    void alignCaptions(Vec2 room);
    void addUp();
    void measureGrid(Vec2 room);
    int fittingAcross(float room) const;
    void placeOne(const Box& box, float fit) const;
    void placeGrid(const Box& box, float fit) const;
    void placeLine(const Box& box, float fit) const;
    std::vector<const Part*> takers() const;
};

Part inReadingOrder(const std::vector<Object*>& children);
Part inColumns(Part lines, Vec2 room);  // side by side, when they are too high for one
Part laid(Lay lay, const std::vector<Object*>& children, int columns, float gap);

}  // namespace pelagor
