// The strength that is left in the attic. What is lost stays in sight for a moment.
#pragma once
#include "engine/screens/controls.h"

namespace pelagor {

class MonoUI_StepMine_HpBarAn : public Component {
public:
    int MaxHp = 0;  // until it is known, nothing is shown

    void SetHp(int hp);
    void SetHpAn(int hp, float duration);  // moves there from the present strength

private:
    Routine change(int from, int to, float duration);
    void write(int hp) { txt_HP->text = "HP " + std::to_string(hp) + " / " + std::to_string(MaxHp); }
    float part(float hp) const { return hp / float(MaxHp); }

    int currentHp_ = 0;
    Ref<Text> txt_HP = child("txt_HP");
    Ref<Image> img_HpBarMask = child("img_HpBarMask");
    Ref<Image> img_HpBarMask_An = child("img_HpBarMask_An");  // lies behind it
};

}  // namespace pelagor
