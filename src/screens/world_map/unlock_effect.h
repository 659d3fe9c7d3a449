// How far an island has come: clouds lie on it, or puddles of something violet, or neither.
// And how it gets on from there.
//
//     co_await effect->Play_DarkToPollution();
//
// A transition that ends too early leaves nothing behind: the next look puts everything in its place.
#pragma once
#include "engine/motion/easing.h"
#include "engine/objects/object.h"

#include <vector>

namespace pelagor {

class SpriteMaskAction : public Component {
public:
    float CloudTime = 1.2f;                     // until one has gone, in seconds
    float PuddleTime = 0.4f, TreeTime = 0.3f;   // for each puddle, and for the tree that takes its place
    static const Fields fields;

    void Initial_Dark() { show(true, true); }
    void Initial_Pollution() { show(false, true); }
    void Initial_Purification() { show(false, false); }
    Routine Play_DarkToPollution();
    Routine Play_PollutionToPurification();

private:
    struct Cloud {
        Ref<Object> object;
        Vec3 place;
    };

    void created() override;
    void show(bool clouds, bool puddles);
    static void part(const Cloud& cloud, float way);
    Routine resize(const Ref<Object>& object, Easing curve, float from, float to, float time);

    Ref<Object> obj_Lock = child("obj_Lock"), spr_Lock = child("spr_Lock");
    std::vector<Cloud> clouds_;
    int look_ = 0;                              // a later one ends the transition that still runs
    std::vector<Ref<Object>> puddles_, trees_;  // islands that are still to come have none
};

}  // namespace pelagor
