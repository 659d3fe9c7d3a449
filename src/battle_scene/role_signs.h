// What floats above a role: its life, the numbers and words of what befalls it, and the signs of skills that hold it.
// The player's settings say how much of it he wants to see.
#pragma once
#include "battle/effect/status_effects.h"
#include "battle_scene/battle_stage.h"
#include "battle_scene/hud_elements.h"

namespace pelagor {

class RoleSigns {
public:
    RoleSigns(const BattleStage& ground, const IRole& role, Ref<Object> stand)
        : ground_(ground), role_(role), stand_(stand) {}
    ~RoleSigns() { Release(); }

    void Update();   // once a picture
    void Release();  // hides bars, life text and element until the next Update
    void ShowHPChange(int amount, bool burst);
    void ShowText(BattleTextKind kind, const std::string& text) { showNumber(kind, text, 1, false); }
    void ShowColoredText(const std::string& text, Color color, float size);
    std::unique_ptr<IUI_SkillStatusEffectImage> ShowStatusEffect(const SkillStatusEffect& effect, Vec3 position);

private:
    struct Image;
    struct Glow;

    void updateBar(Ref<UI_LifeBar_PoolElm>& bar, bool shows, const char* asset, float height, float value);
    void updateLifeText();
    void updateElement();
    void showNumber(BattleTextKind kind, const std::string& text, float scale, bool shakes);
    void stack(bool follows);
    Vec3 onFigure(Vec3 onBody) const;  // figures are seen larger than they fight
    Vec3 aboveHead(Vec3 shift) const;  // in the world

    const BattleStage& ground_;
    const IRole& role_;
    const Ref<Object> stand_;
    Ref<UI_LifeBar_PoolElm> life_, shield_;
    Ref<UI3D_Text_PoolElm> lifeText_;
    Ref<MonoUI_SkillStatusEffectImage_PoolElm> element_;
    double stacksUntil_ = 0;  // numbers that follow soon stand beside the last one
    Vec3 stackedAt_;
    int stacked_ = 0;
    float depth_ = 1;
};

}  // namespace pelagor
