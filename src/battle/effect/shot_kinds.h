// The kinds of shots, by the numbers that the models' nodes give them.
#pragma once

namespace pelagor {

class BattleProjectileSystem;
class ShootMotionState;

// Kinds that others have to know.
struct ShotCode {
    enum : int { Spreads = 4, AtEachTarget = 10, Beam = 103 };
};

struct ShotKind {
    int code;
    void (*aim)(ShootMotionState& shot) = nullptr;                                // before its first frame
    void (*fly)(ShootMotionState& shot) = nullptr;
    void (*hit)(ShootMotionState& shot, BattleProjectileSystem& shots) = nullptr; // asked in each frame whether it does
    float usualInterval = 0;                                                      // seconds, where nobody says one
    float usualDuration = -1;                                                     // when its node says -1
    float radius = 0;                                                             // 0: that of its skill
    bool setsRadius = false;                                                      // also over that of its skill
    bool needsTarget = false;                                                     // ends when its target is dead
};

const ShotKind& ShotKindOf(int code);  // unknown ones stay where they are until their time is over

}  // namespace pelagor
