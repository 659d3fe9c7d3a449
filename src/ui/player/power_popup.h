// How much stronger the player has become by a request:
// it remembers the power before, and shows the way to the new one.
#pragma once
#include "ui/parts/counting_number.h"
#include "ui/root_canvas.h"

namespace pelagor {

class MonoUI_PlayerPowerAnimation : public Component {
public:
    static constexpr auto Asset = "monoUI_PlayerPowerAnimation";
    static Ref<MonoUI_PlayerPowerAnimation> Instance() { return TheOnly<MonoUI_PlayerPowerAnimation>(); }

    float Main_ShowAlphaTime = 0.2f, Main_ShowWaitTime = 1.6f, Main_HideAlphaTime = 0.3f;
    Easing Main_AlphaEase = Easing::Linear;
    float ChangeValue_WaitTime = 0.4f;
    float ChangeValue_PositionTime = 0.3f;  // in which the difference then fades in; 0: it isn't shown
    Easing ChangeValue_Ease = Easing::Linear;
    Color ChangeValue_BiggerColor, ChangeValue_SmallerColor;
    static const Fields fields;

    void Ready();
    void ShowAnimation();
    void Show(int before, int now);

private:
    void created() override { object()->setOn(false); }
    Routine run();
    Routine showChange();

    Ref<MonoUI_TxtNumber> txt_Power = child("txt_Power");
    Ref<Text> txt_ChangeValue = child("txt_ChangeValue");
    int before_ = 0, now_ = 0;
};

}  // namespace pelagor
