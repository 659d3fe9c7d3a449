// How strong a role is. The battle installs its formula here, for code that may not include the battle.
#pragma once
#include <functional>

namespace pelagor {

class IRole;

struct PGPowerCalculation {
    static inline std::function<int(const IRole&)> RolePowerCalculation;  // 0 without it
    static int Calculate(const IRole& role) { return RolePowerCalculation ? RolePowerCalculation(role) : 0; }
};

}  // namespace pelagor
