// What floats above the fighters: bars, numbers, words and signs. All stand on the battle's canvas in the world and
// face the camera. Those that fade go back to their pool by themselves.
#pragma once
#include "core/clock.h"
#include "core/pool_element.h"
#include "engine/screens/controls.h"

namespace pelagor {

class UI_LifeBar_PoolElm : public Mono_PoolElement {
public:
    Vec3 Place;  // in the world

    void UpdateLifebar(Vec3 position, float value);  // from 0 to 1
    void ChangeScale(float magnification);
    bool GivesWayTo(const UI_LifeBar_PoolElm& other) const;  // which is worse off

private:
    void created() override { ChangeScale(1); }
    Ref<Slider> slider_ = object()->get<Slider>();
};

// A word that pops up, drifts aside, then rises and fades. Names stay clear, and longer: there is more to read.
class UI3D_DamageText_Fadeout_PoolElm : public Mono_PoolElement {
public:
    struct Look {
        float Scale = 1;
        bool Shakes = false;
        bool IsQuick = false;    // makes room for the next
        bool IsName = false;     // of a trick: numbers make room for it
        Color Tint{0, 0, 0, 0};  // none: that of its asset
    };
    void ShowWith(Object* parent, Vec3 position, const std::string& message, const Look& look);

private:
    void update() override;
    void shake();
    void makeRoom();
    Box covered() const;  // of the picture, in units of the world

    struct Older {
        UI3D_DamageText_Fadeout_PoolElm* Text;
        Box Covered;
        Vec3 Place;
    };
    std::vector<Older> findOlder() const;  // the lowest first
    std::vector<Older> planMoves() const;  // those that it would cover, at their new places

    Ref<Text> text_ = object()->get<Text>();
    const Color usualColor_ = text_->color;
    bool isName_ = false;
    Vec3 usualScale_;
    float driftsUntil_ = 0, endsAt_ = 0, nextShake_ = 0;
    int shakes_ = 0;  // steps still to do
};

// A word that stays as long as its owner wants it.
class UI3D_Text_PoolElm : public Mono_PoolElement {
public:
    void UpdateText(Vec3 position, const std::string& text);

private:
    void created() override;
    Ref<Text> text_ = object()->get<Text>();
};

class MonoUI_SkillStatusEffectImage_PoolElm : public Mono_PoolElement {
public:
    Vec3 Place;  // in the world

    void ShowWith(Object* parent, const std::string& sprite, float scale);
    void UpdatePosition(Vec3 position);
    bool GivesWayTo(const MonoUI_SkillStatusEffectImage_PoolElm& other) const;  // which says the same

private:
    Ref<Image> image_ = object()->get<Image>();
};

}  // namespace pelagor
