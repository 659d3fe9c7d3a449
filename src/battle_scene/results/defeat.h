// The player has lost. The battle darkens, and it can be tried again: a word of advice says what would help.
#pragma once
#include "battle_scene/results/pace.h"
#include "battle_scene/results/sounds.h"
#include "engine/objects/pointer.h"
#include "ui/user_interface.h"

namespace pelagor {

class BattleGameInfo;

class MonoUIForm_Battle_Lose : public IUserInterface, public IPointerClick {
public:
    static constexpr auto Asset = "monoUIForm_Battle_Lose";
    Event<> OnReturn, OnRestart;

    explicit MonoUIForm_Battle_Lose(const ResultMusic& music = DefeatMusic) : music_(music) {}
    void Initial() override;
    virtual void SetData(const BattleGameInfo& lost);
    void HideRestart() { btn_ReChallenge->setOn(false); }
    void OnPointerClick(PointerData&) override { pace_.Hurry(); }

protected:
    Ref<Text> txt_Advice = child("txt_Advice");

private:
    Routine appear();

    ResultMusic music_;
    Pace pace_;
    Ref<Image> background_ = object()->get<Image>();
    Ref<CanvasGroup> group_Bottom = child("group_Bottom");
    Ref<Object> btn_ReChallenge = child("btn_ReChallenge");
};

// Nobody wins against the long storm. Whoever stood in it is cheered, and hears for how long.
class MonoUIForm_Battle_Storm : public MonoUIForm_Battle_Lose {
public:
    static constexpr auto Asset = "monoUIForm_Battle_Storm";
    MonoUIForm_Battle_Storm() : MonoUIForm_Battle_Lose(VictoryMusic) {}
    void SetData(const BattleGameInfo& over) override;

private:
    Ref<Text> txt_Title = child("txt_Title");
};

}  // namespace pelagor
