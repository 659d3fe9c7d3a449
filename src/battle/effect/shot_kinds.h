// The kinds of shots, by the numbers that the models' nodes give them.
#pragma once

namespace pelagor {

class BattleProjectileSystem;
class ShootMotionState;

// Kinds that other files have to know.
struct ShotCode {
    enum : int { Spreads = 4, AtEachTarget = 10, Beam = 103 };
};

struct ShotKind {
    int Code;
    void (*Aim)(ShootMotionState& shot) = nullptr;  // before its first frame
    void (*Fly)(ShootMotionState& shot) = nullptr;
    // Called in each frame. It decides itself whether the shot hits now.
    void (*Hit)(ShootMotionState& shot, BattleProjectileSystem& shots) = nullptr;
    float UsualInterval = 0;                        // seconds, when neither the skill nor the node says one
    float UsualDuration = -1;                       // when its node says -1
    float Radius = 0;                               // 0: that of its skill
    bool SetsRadius = false;                        // Radius also replaces that of the skill
    bool NeedsTarget = false;                       // ends when its target is dead
};

const ShotKind& ShotKindOf(int code);  // unknown ones stay where they are until their time is over

}  // namespace pelagor
