// Growth in steps: one more child is shown with each, or a clip plays on by one part.
#pragma once
#include "engine/motion/clip_player.h"

#include <string>
#include <vector>

namespace pelagor {

// Shows the first children of its object.
class statusPlay : public Component {
public:
    static inline int IsStatus = 0;     // the last stage that was shown, by any of them

    void Initialization() { show(0); }
    void PlayStatus(int status);        // an unknown one shows the last stage again

private:
    void show(int count);
};

// Spare: plays its object's clip in equal parts.
class AnimatorPlay : public Component {
public:
    std::string animationClip;          // none: the player's first
    std::vector<float> IntervalsTime;   // seconds before each part begins, counted from the beginning of the one before
    float AllRiceAniSpeed = 1;
    static const Fields fields;
    static const Operations operations;

    void StartPlay();
    void Teststatus(int status);        // all parts up to this one, without a pause

private:
    Routine play();
    Routine part(float speed, int parts);

    Ref<ClipPlayer> model_ = object()->get<ClipPlayer>();
    Ref<Running> part_;
};

}  // namespace pelagor
