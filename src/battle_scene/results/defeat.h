// The player has lost. The battle darkens, and it can be tried again: a word of advice says what would help.
#pragma once
#include "battle_scene/results/pace.h"
#include "engine/objects/pointer.h"
#include "ui/user_interface.h"

namespace pelagor {

class IPelagorBattleSystemManager;

class MonoUIForm_Battle_Lose : public IUserInterface, public IPointerClick {
public:
    static constexpr auto Asset = "monoUIForm_Battle_Lose";
    Event<> OnReturn, OnRestart;

    void Initial() override;
    void SetData(const IPelagorBattleSystemManager& lost);
    void HideRestart() { btn_ReChallenge->setOn(false); }
    void OnPointerClick(PointerData&) override { pace_.Hurry(); }

private:
    Routine Appear();

    Pace pace_;
    Ref<Image> background_ = object()->get<Image>();
    Ref<CanvasGroup> group_Bottom = child("group_Bottom");
    Ref<Object> btn_ReChallenge = child("btn_ReChallenge");
    Ref<Text> txt_Advice = child("txt_Advice");
};

}  // namespace pelagor
