// A role's life and its wounds: what hits, heals and skills do to it, how it falls, and how it rises again.
#pragma once
#include "config/reading/typed_value.h"

#include <optional>

namespace pelagor {

class IRole;
struct RoleHitResult;
enum class Message : int;

enum class SpecialState { None, Casting, Revived };  // in the last two no hit hurts the role, and no new skill holds it

class RoleLife {
public:
    explicit RoleLife(IRole& role) : role_(role) {}

    int CurrentHP = 0;
    int FullExpHP = 0, CurrentExpHP = 0;                 // a shield: it goes first
    int BlockCount = 0;                                  // so many more hits do nothing
    bool IsDead = false;
    SpecialState Special = SpecialState::None;
    IRole* LastAttacker = nullptr;
    std::optional<TypedValue> NextHitTakenBonus;         // for one hit

    float HPRatio() const;
    void ResetHP();
    int ChangeHP(int amount);                            // below 0: damage. Returns the amount, or 0 for the dead
    int ChangeHPByValue(TypedValue value);
    void AddExpHP(TypedValue value, bool accumulates);
    void AddBlockCount(int count, bool accumulates);
    void ReceiveHit(IRole& attacker, const RoleHitResult& hit);

    void Kill();
    void Revive();
    bool InSpecialState() const { return Special != SpecialState::None; }
    void BeginSpecialState() { Special = SpecialState::Casting; }
    void EndSpecialState();

private:
    int takeDamage(int amount, bool burst);
    int heal(int amount);
    void tellHPChanged();
    void say(Message words) const;
    float damageOf(const IRole& attacker, const RoleHitResult& hit);
    float hitTakenBonus(const IRole& attacker, float base);
    void fall();

    IRole& role_;
};

}  // namespace pelagor
