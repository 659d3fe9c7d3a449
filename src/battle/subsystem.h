// A part of a battle that has its turn in every frame.
#pragma once
#include "battle/context.h"

namespace pelagor {

class BattleSubsystemBase {
public:
    explicit BattleSubsystemBase(BattleContext& context) : context_(context) {}
    BattleSubsystemBase(const BattleSubsystemBase&) = delete;
    virtual ~BattleSubsystemBase() = default;

    virtual void Update() {}
    virtual void Release() {}  // when the battle ends

protected:
    BattleContext& context_;
};

}  // namespace pelagor
