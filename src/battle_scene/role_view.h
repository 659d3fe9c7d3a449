// A role of the battle as it is seen and heard: its model, its motions, its bars, numbers and signs. The battle says where it
// stands and what it does; the model follows.
#pragma once
#include "battle/effect/status_effects.h"
#include "battle_scene/battle_place.h"
#include "battle_scene/hud_elements.h"
#include "battle_scene/pools.h"

#include <set>

namespace pelagor {

class AudioSource;
class ClipPlayer;

// Where the battle is seen: all of it belongs to the scene.
struct BattleStage {
    Ref<Object> map;                  // models stand on it, in the battle's own units
    Ref<Object> canvas;               // in the world: what floats above them
    Ref<BattlePoolManager> pools;
    float modelScale = 1.7f;
    float towardsPlayer = 28;         // degrees that everybody turns to him: nobody shows only the side of a face

    static BattleStage Open(std::string_view map);  // in the scene "Battle"; without such a map there is none
    static BattleStage Of(Object& place);           // on a screen: models as they are made, and no further than they look
};

class RoleView : public RoleViewBase, private IStatusEffectView {
public:
    RoleView(const BattleStage& stage, IRole& role);
    ~RoleView() override;

    void Update(const BattleTransformProxy& place) override;
    float MotionLength(const SkillActionNode& motion) const override;
    void PlayMotion(const SkillActionNode& motion, float speed) override;
    void StopMotion() override;
    void PlaySound(const std::string& name) override;
    void SetSoundVolume(float volume, bool mute) override;
    void ShowHPChange(int amount, bool burst) override;
    void ShowText(BattleTextKind kind, const std::string& text) override;
    void ShowColoredText(const std::string& text, Color color, float size) override;
    void FlashColor(Color color, int milliseconds) override;
    void ChangeBodyColor(Color color) override;
    void ShowSkillStatusEffects(const ISkill& skill) override;
    void RemoveSkillStatusEffects(const ISkill& skill) override { status_.Remove(skill); }
    void ReleaseAllViews() override;
    void RestoreViews() override { isReleased_ = false; }
    void StandOn(Object& place) { stand_->setParent(&place); }  // its map from now on

private:
    std::unique_ptr<IUI_SkillStatusEffectImage> ShowStatusEffect(const SkillStatusEffect& effect, Vec3 position) override;
    void TintBody(Color color) override { ChangeBodyColor(color); }
    void showNumber(BattleTextKind kind, const std::string& text, float scale, bool shakes);
    void updateBars();
    void updateBar(Ref<UI_LifeBar_PoolElm>& bar, bool shows, const char* asset, float aboveHead, float value);
    static void release(Ref<UI_LifeBar_PoolElm>& bar);
    void flash();
    void tint(Color color);
    Quat facing(Vec3 forward) const;
    Vec3 toWorld(Vec3 onMap) const;
    Vec3 head() const;

    const BattleStage& stage_;
    IRole& role_;
    Ref<Object> stand_;               // is moved by the battle; the model on it moves in itself
    Ref<BattlePlace> place_;
    Ref<PoolElement> model_;
    Ref<ClipPlayer> clips_;
    Ref<AudioSource> sound_;
    Ref<UI_LifeBar_PoolElm> life_, shield_;
    SkillStatusEffectTable status_{*this};
    Color bodyColor_;
    struct { Color color; float length = 0, left = 0; } flash_;
    double stacksUntil_ = 0;          // numbers that follow soon stand beside the last one
    int stacked_ = 0;
    bool isReleased_ = false;
};

}  // namespace pelagor
