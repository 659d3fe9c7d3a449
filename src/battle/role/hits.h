// One attack of one role on another: whether it lands, how hard, and what it does besides.
#pragma once
#include "base/random.h"
#include "config/reading/typed_value.h"

#include <optional>

namespace pelagor {

class IRole;

enum class RoleHitOutcome { None, HangBack, Dizzy, Repulsed, Dodge };

struct RoleHitResult {
    int Damage = 0;
    float BurstMultiplier = 0;  // 0: no burst
    RoleHitOutcome Outcome = RoleHitOutcome::None;
};

class AttributeSwitchRoller {
public:
    AttributeSwitchRoller(IRole& owner, Random random) : owner_(owner), random_(random) {}

    // Without a factor above 0 nothing happens.
    RoleHitResult RollHit(IRole& target, const std::optional<TypedValue>& skillValue,
                          const std::optional<TypedValue>& attackBonus, float factor);
    static bool Counters(int a, int b);  // 1 is strong against 2, 2 against 3, 3 against 4 and 4 against 1

private:
    IRole& owner_;
    Random random_;
};

}  // namespace pelagor
