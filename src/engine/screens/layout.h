// Automatic placement: what is given no place finds one, so bare names already make a screen.
//
// What stands "at" an edge or a corner has a strip there, next to others of the same place. All else stands in between,
// in reading order: a caption leads its line, texts stand beside their picture, buttons in rows, panels side by side.
// A panel is as large as what it holds, lists take the room that is left, and what is still too large shrinks.
//
// Code may move and resize an element; that stays when its surroundings change. Other anchors, or a place that is set
// before the first layout, take it out of the flow.
#pragma once
#include "engine/screens/placing.h"

#include <string_view>

namespace pelagor {

enum class Lay { Reading, Row, Column, Grid };

// What a screen's file says about where its object stands, and how its children do.
class Placement : public Component {
public:
    Shown<Vec2> size{this};            // 0: as its content asks
    Shown<Vec2> least{this};
    Shown<Lay> lay{this};
    Shown<int> columns{this};          // of a grid; 0: as many as fit
    Shown<float> gap{this, 20};
    Shown<float> pad{this, -1};        // free space around its children; below 0: as its frame asks
    Shown<Vec2> grow{this};            // its share of the room that is left, across and down
    Ref<Object> body;                  // holds the children that its file lists, if the object itself doesn't
    static const Fields fields;
    struct Edge {                      // -1 is left and bottom; along: from end to end
        float x = 0, y = 0, along = 0;
        static Edge of(std::string_view where);
    };
    Edge edge;
};

// A component that places the children of its object itself.
class Arranger : public Component {
public:
    virtual Vec2 preferred(Vec2 room) = 0;
    virtual Vec2 grows() const { return {}; }  // its share of the room that is left, across and down
    virtual void arrange(Vec2 size) = 0;       // gives each child its place and calls arrangeIn() on it
};

// Keeps its element's width and height in proportion. It covers the parent, as a background picture does.
class AspectFitter : public Component {
public:
    Shown<float> ratio{this, 16.0f / 9};  // width to height
    static const Fields fields;
};

void layOutScreens();                        // all that changed since the last time; called in each frame
void rebuildNow(Object* element);            // also what is inactive

inline constexpr float unbounded = 1e6f;     // the room in a direction that scrolls
Vec2 preferredSize(Object& element, Vec2 room);
Vec2 chosenSize(const Object& element);      // by code or by its file; 0 for none
bool takesPart(const Object& child);         // in its parent's placement: active, and without a place of its own
void arrangeIn(Object& element, Vec2 size);  // places what it holds

// Puts the element into this box, which counts from the middle of the parent, and arranges what it holds.
void stand(Object& element, const Box& box, float fit = 1);

}  // namespace pelagor
