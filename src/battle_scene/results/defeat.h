// The player has lost. The battle darkens, and it can be tried again.
#pragma once
#include "battle_scene/results/pace.h"
#include "engine/objects/pointer.h"
#include "ui/user_interface.h"

namespace pelagor {

class MonoUIForm_Battle_Lose : public IUserInterface, public IPointerClick {
public:
    static constexpr auto Asset = "monoUIForm_Battle_Lose";
    Event<> OnReturn, OnRestart;

    void Initial() override;
    void HideRestart() { btn_ReChallenge->setOn(false); }
    void OnPointerClick(PointerData&) override { pace_.Hurry(); }

private:
    Routine Appear();

    Pace pace_;
    Ref<Image> background_ = object()->get<Image>();
    Ref<CanvasGroup> group_Bottom = child("group_Bottom");
    Ref<Object> btn_ReChallenge = child("btn_ReChallenge");
};

}  // namespace pelagor
