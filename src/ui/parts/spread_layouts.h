// Spare: layout groups that spread what they hold over the room there is.
#pragma once
#include "engine/screens/layout_groups.h"

#include <limits>

namespace pelagor {

// Asks only for the room that its cells need, not for that of a whole row.
class GridLayoutGroup_Auto : public GridLayoutGroup {
protected:
    void sizeAcross() override { countExisting(Across); }
    void sizeDown() override { countExisting(Down); }

private:
    void countExisting(Axis axis);
};

// As much room between the cells as beside them.
class GridLayoutGroup_ExpandSpace : public GridLayoutGroup {
protected:
    void placeAcross() override;
    void placeDown() override;
    Axis Constrained() const { return constraint == Constraint::FixedRowCount ? Down : Across; }
    virtual bool Spreads(Axis) const { return true; }

private:
    void spread(Axis axis);
};

// The same within each line, but the lines keep their distance.
class GridLayoutGroup_ExpandSpace1 : public GridLayoutGroup_ExpandSpace {
protected:
    bool Spreads(Axis axis) const override { return axis == Constrained(); }
};

// A row as wide as its room, unless the gaps became too small or too large.
class HorizontalLayoutGroup_Limit : public HorizontalLayoutGroup {
public:
    float MinSpacing = std::numeric_limits<float>::lowest(), MaxSpacing = std::numeric_limits<float>::max();
    static const Fields fields;

protected:
    void placeAcross() override;
};

// A row whose children share its width.
class HorizontalLayoutGroup_AverageWidth : public HorizontalLayoutGroup {
protected:
    void placeAcross() override;
};

}  // namespace pelagor
