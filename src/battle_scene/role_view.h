// A role of the battle as it is seen and heard: its model, its motions, and what floats above it.
// The battle says where it stands and what it does; the model follows. After a victory it runs to where it cheers.
#pragma once
#include "battle_scene/battle_place.h"
#include "battle_scene/body_tint.h"
#include "battle_scene/role_signs.h"
#include "battle_scene/victory_run.h"
#include "engine/motion/clip_player.h"

namespace pelagor {

class RoleView : public RoleViewBase, private IStatusEffectView {
public:
    RoleView(const BattleStage& ground, IRole& role);
    ~RoleView() override;
    static RoleView& Of(const IRole& role);  // in a battle that is seen

    void StandOn(Object& place) { stand_->setParent(&place); }  // its map from now on
    Ref<Object> Mount(const SkillActionNode& node) const;       // the part of its model where the node belongs, or none
    void CheerAt(Vec3 place);                                   // runs there; the fight is over

    void Update(const BattleTransformProxy& place) override;
    float MotionLength(const SkillActionNode& motion) const override;
    void PlayMotion(const SkillActionNode& motion, float speed) override;
    void StopMotion() override;
    void PlaySound(const std::string& name) override;
    void ShowHPChange(int amount, bool burst) override;
    void ShowText(BattleTextKind kind, const std::string& text) override { signs_.ShowText(kind, text); }
    void ShowColoredText(const std::string& text, Color color, float size) override {
        signs_.ShowColoredText(text, color, size);
    }
    void FlashColor(Color color, int milliseconds) override;
    void ChangeBodyColor(Color color) override { tint_.Set(color); }
    void ShowSkillStatusEffects(const ISkill& skill) override;
    void RemoveSkillStatusEffects(const ISkill& skill) override { status_.Remove(skill); }
    void ReleaseAllViews() override;
    void RestoreViews() override { isReleased_ = false; }

protected:
    virtual void Show();                           // once a picture
    virtual void ShowBlow(const char* glow, const char* sound);
    void ShowGlow(const char* asset, Vec3 at);     // from where it stands
    Ref<ClipState> Clip(const std::string& name);  // none without such an asset

    IRole& role_;
    Ref<ClipPlayer> clips_;                        // of its model
    float flash_ = 0.6f;                           // how strongly a blow lights it

private:
    std::unique_ptr<IUI_SkillStatusEffectImage> ShowStatusEffect(const SkillStatusEffect& effect,
                                                                 Vec3 position) override;
    void TintBody(Color color) override { tint_.Set(color); }
    void runOn();
    float cheersAfter() const;
    Quat facing(Vec3 forward) const;
    Vec3 chest() const;

    const BattleStage ground_;
    const Ref<Object> stand_;  // is moved by the battle; the model on it moves in itself
    Ref<BattlePlace> place_;
    const Ref<PoolElement> model_;
    BodyTint tint_{model_};
    RoleSigns signs_;
    SkillStatusEffectTable status_{*this};
    Quat rotation_;
    std::optional<VictoryRun> run_;
    bool cheers_ = false, isReleased_ = false;
};

}  // namespace pelagor
