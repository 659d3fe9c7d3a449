// What the player has gained jumps out of where it was made, gathers on the screen, flies to where it is counted,
// and is told of. How it jumps and how it waits for the others are its own animations: its code with _0 and with _1.
//
//     outputs->Play(gains, 10, {worldPosition(*station)});
#pragma once
#include "engine/objects/object.h"
#include "net/records_property.h"

#include <vector>

namespace pelagor {

class Armature;

// The codes of the pictures that fly for these gains: about `total` of them, shared out by the amounts, and at least
// one for each gain.
std::vector<int> PicturesOf(const GainedThings& gains, int total);

class MonoUI_Home_OutputAnimation : public Component {
public:
    Delegate<Ref<Object>(int)> GetDestination;  // where things of this code are counted, on the screen
    Event<> OnEnd;                              // once for each play, also if the island goes out of sight meanwhile

    // The grid where the pictures gather: its first place, and the way from one place to the next.
    Vec2 StartPos, Space;
    Vec2 RowColumn{4, 3};
    static const Fields fields;

    // The pictures jump out of these places of the scene in turn, once the animation of `maker` is over.
    void Play(GainedThings gains, int total, const std::vector<Vec3>& from, Ref<Armature> maker = {});
    bool IsPlaying() const { return playing_; }

private:
    struct Output {
        Ref<Object> picture;
        int code;
        Vec2 from, to;  // as seen from its place in the grid
    };

    void disabled() override { endFlight(); }
    void place(int code, Vec3 from);
    Routine fly(Ref<Armature> maker);
    static void jump(const Output& output, float part);
    static void leave(const Output& output, float part);
    void endFlight();

    Ref<Object> img_Output = child("img_Output");  // the others are its copies
    std::vector<Output> outputs_;
    GainedThings gains_;
    bool playing_ = false;
};

}  // namespace pelagor
