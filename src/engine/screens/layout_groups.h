// Containers that place their children by stated sizes, for screens whose code works with them.
//
// Four passes: sizes across, places across, sizes down, places down. So wrapped texts know their width before they are
// asked for their height. Each pass can be replaced.
#pragma once
#include "engine/screens/controls.h"
#include "engine/screens/layout.h"

namespace pelagor {

class LayoutGroup : public Arranger {
public:
    enum Axis { Across, Down };
    Shown<Margins> padding{this};
    Vec2 alignment;  // of the children in the room they don't need: from (0, 0) at the upper left to (1, 1)

    Vec2 preferred(Vec2 room) override;
    void arrange(Vec2 size) override;

protected:
    virtual void sizeAcross() { size(Across); }
    virtual void placeAcross() { place(Across); }
    virtual void sizeDown() { size(Down); }
    virtual void placeDown() { place(Down); }
    virtual void size(Axis axis) = 0;
    virtual void place(Axis axis) = 0;

    static float along(Vec2 v, Axis axis) { return axis == Across ? v.x : v.y; }
    float paddingAlong(Axis axis) const {
        return axis == Across ? padding->left + padding->right : padding->top + padding->bottom;
    }
    float start(Axis axis, float needed) const;  // of the first child, by the alignment

    struct Child { Ref<Object> object; float position[2] = {}, size[2] = {}; };  // from the group's upper left corner
    std::vector<Child> children_;                // all but hidden ones and those with a place of their own
    struct Wish { float least = 0, preferred = 0, flexible = -1; } wish_[2];  // of the group itself
    float size_[2] = {};                         // of its rectangle; known when children are placed

private:
    void collect();
};

class GridLayoutGroup : public LayoutGroup {
public:
    enum class Constraint { Flexible, FixedColumnCount, FixedRowCount } constraint = Constraint::Flexible;
    int constraintCount = 1;
    Shown<Vec2> cellSize{this, Vec2{100, 100}}, spacing{this};
    static const Fields fields;

protected:
    void size(Axis axis) override;
    void place(Axis axis) override;

private:
    int countAlong(Axis axis, float room) const;
};

// Children keep the size they like, one after the other.
class LineLayoutGroup : public LayoutGroup {
public:
    Shown<float> spacing{this};
    static const Fields fields;

protected:
    explicit LineLayoutGroup(Axis along) : along_(along) {}
    void size(Axis axis) override;
    void place(Axis axis) override;

private:
    Axis along_;
};
class HorizontalLayoutGroup : public LineLayoutGroup {
public:
    HorizontalLayoutGroup() : LineLayoutGroup(Across) {}
};
class VerticalLayoutGroup : public LineLayoutGroup {
public:
    VerticalLayoutGroup() : LineLayoutGroup(Down) {}
};

}  // namespace pelagor
