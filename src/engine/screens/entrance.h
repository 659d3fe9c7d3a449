// How a part of a screen comes into sight: a window pops up, a panel slides in from its side, cells come one after
// another. When it goes, its last picture fades: the part itself is gone at once, and takes no more presses.
//
//     "obj_Window": { "enters": "pop" }
//
// It moves only what is seen. Where the part stands, and how large it is, is true from the beginning.
#pragma once
#include "engine/objects/component.h"

namespace pelagor {

class Entrance : public Component {
public:
    enum class Way { None, AtOnce, Pop, Fade, Left, Right, Above, Below };  // the last four slide in from there
    Way way = Way::None;  // each time that it is shown
    static const Fields fields;

    void begin(Way way, float delay = 0);
    // Turns to something else, like a page: what it showed fades first, but what it shows now can be pressed at once.
    void turn();
    void enabled() override { if (way != Way::None) begin(way); }
    void disabled() override { show(1); }
    void shape(Element& element) const override;

private:
    Routine enter(float delay);
    void show(float part);
    Way present_ = Way::None;
    bool isTurned_ = false;
    float alpha_ = 1;
};

inline constexpr std::string_view entranceNames[] = {
    "none", "at once", "pop", "fade", "left", "right", "above", "below",
};
template <> inline constexpr std::span<const std::string_view> enumValues<Entrance::Way> = entranceNames;

// Lets the cells of a list that is filled anew fade in one after another. Those beyond the first dozen, which are
// hardly seen at first, don't wait for their turn.
void comeOneByOne(const std::vector<Ref<Object>>& cells);

}  // namespace pelagor
