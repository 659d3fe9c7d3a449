#include "battle_scene/results/defeat.h"

#include "base/text.h"
#include "battle/manager/battle.h"
#include "battle_scene/results/sounds.h"
#include "config/roles.h"
#include "core/game_message.h"
#include "data/common_goods.h"
#include "data/waiting_hero.h"

namespace pelagor {

static std::string adviceAfter(const IPelagorBattleSystemManager& lost) {
    constexpr int sendSomebody = 1226, giveThemAPlace = 1227, tellStories = 1228, winEasierOnes = 1229;
    constexpr int story = 15010000, fewStories = 4;
    if (!lost.Camp(0).Roster.DispatchedCount()) return PGGameMessage::GetMessage(sendSomebody);
    if (auto hero = waitingHero()) return fill(PGGameMessage::GetMessage(giveThemAPlace), {hero->Name()});
    bool hasStories = Data_CommonGoods::GetPlayerCount(story) >= fewStories;
    return PGGameMessage::GetMessage(hasStories ? tellStories : winEasierOnes);
}

void MonoUIForm_Battle_Lose::Initial() {
    onClick("btn_Return", &MonoUIForm_Battle_Lose::OnReturn);
    onClick("btn_ReChallenge", &MonoUIForm_Battle_Lose::OnRestart);
    playEnd(ResultSound::Lost);
    start(Appear());
}

void MonoUIForm_Battle_Lose::SetData(const IPelagorBattleSystemManager& lost) { txt_Advice->text = adviceAfter(lost); }

// The buttons can be pressed from the beginning.
Routine MonoUIForm_Battle_Lose::Appear() {
    Color dark = *background_->color;
    group_Bottom->alpha = 0;
    co_await pace_.over(1, Easing::Linear, [=, this](float part) { background_->color = dark.with(dark.a * part); });
    co_await pace_.over(1, Easing::Linear, [this](float part) { group_Bottom->alpha = part; });
}

}  // namespace pelagor
