// What lies over the fight: cards, towers, clock, paths, supply ship and cannon, and the menu of a pause.
// Each panel reads the battle by itself in every frame; the form leads what stops the battle.
#pragma once
#include "battle_scene/battle_info.h"
#include "battle_scene/controls/menus.h"
#include "battle_scene/controls/role_cards.h"
#include "battle_scene/controls/speed.h"

namespace pelagor {

class UIToolbar_SoulStonePreview;

class UIForm_Battle : public IUserInterface {
public:
    static constexpr auto Asset = "uiForm_Battle";

    Event<> OnReturn, OnRestart, OnAbstain;
    Event<int> OnShowFocusPath;               // the path that the player has chosen
    Delegate<bool()> OnCheckRestartTutorial;  // whether a lesson leads the battle

    void SetData(BattleGameInfo& info, UISystem_Battle_Speed& speed);
    void SetCountdown(int seconds);
    void EndCountdown();
    void OnPauseEvent() { pauseFor(&UIForm_Battle::showOption); }
    void OnBattleEnd();
    Ref<Object> GetFirstSolider() const { return cards_->GetFirstSolider(); }

private:
    void initial_Top();
    void initial_Hand();
    void initial_Auto();
    void initial_Option();
    void playBGM();
    void onShowFocusPathEvent(int path);
    void onContinueEvent();
    void pauseFor(void (UIForm_Battle::*show)());  // does nothing while nobody fights
    void showOption();
    void showStageDetailInfo();
    void Release() override;

    BattleGameInfo* info_ = nullptr;
    Ref<UISystem_Battle_Speed> speed_;
    Ref<UIToolbar_RoleCardList_Battle> cards_;
    std::vector<Ref<Object>> hand_;           // besides the cards: what only a fight needs
    Ref<UIToolbar_SoulStonePreview> stones_;
    Ref<UIToolbar_Battle_Countdown> countdown_;
    Ref<UIMenu_Battle_Option> option_;
};

}  // namespace pelagor
