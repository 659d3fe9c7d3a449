// All that is seen and heard of a battle. The battle itself decides where everything stands, when a strike hits and who
// falls; views follow. Tests play whole battles with views that only know how long motions last.
#pragma once
#include "engine/objects/geometry.h"

#include <memory>
#include <optional>
#include <string>

namespace pelagor {

class BattleTransformProxy;
class IEffect;
class IRole;
class ISkill;
class ShootMotionState;
class SkillActionNode;

// How one role, shot or effect is seen. The view ends with it, and then gives back what it has borrowed.
class IBattleObjectView {
public:
    virtual ~IBattleObjectView() = default;
    virtual void Update(const BattleTransformProxy&) {}                   // once a frame, after the thing has moved
};

enum class BattleTextKind { Burst, Healing, OursHurt, TheirsHurt, Missed, Words };

class RoleViewBase : public IBattleObjectView {
public:
    // ---- motions ----
    virtual float MotionLength(const SkillActionNode& motion) const = 0;  // in seconds; 0 when the model lacks it
    // Begins the motion anew. At a speed of 0 its first moment stays.
    virtual void PlayMotion(const SkillActionNode&, [[maybe_unused]] float speed) {}
    virtual void StopMotion() {}

    // ---- what befalls the role ----
    virtual void PlaySound(const std::string&) {}
    virtual void ShowHPChange([[maybe_unused]] int amount, [[maybe_unused]] bool burst) {}
    virtual void ShowText(BattleTextKind, const std::string&) {}
    virtual void ShowColoredText(const std::string&, Color, [[maybe_unused]] float size) {}
    virtual void FlashColor(Color, [[maybe_unused]] int milliseconds) {}
    virtual void ChangeBodyColor(Color) {}
    virtual void ShowSkillStatusEffects(const ISkill&) {}
    virtual void RemoveSkillStatusEffects(const ISkill&) {}

    virtual void ReleaseAllViews() {}  // bars, texts and signs, when the role falls; its model stays
    virtual void RestoreViews() {}     // when it has risen again
};

class IBattleViews {
public:
    virtual ~IBattleViews() = default;
    // Without a view a role never strikes, and never goes when it has died: only its numbers count.
    // Shots and effects need none.
    virtual std::unique_ptr<RoleViewBase> CreateRoleView(IRole&) { return nullptr; }
    virtual std::unique_ptr<IBattleObjectView> CreateShotView(const ShootMotionState&) { return nullptr; }
    // Without a place the effect stands on its role.
    virtual std::unique_ptr<IBattleObjectView> CreateEffectView(const IEffect&, std::optional<Vec3>) { return nullptr; }
};

}  // namespace pelagor
