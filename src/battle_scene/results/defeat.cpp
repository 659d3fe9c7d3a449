/*
 * Fills and plays the screen after a lost battle. SetData() tries a list of rules on the finished
 * battle and shows the message of the first that fits; the storm's screen replaces this with the
 * time that the player stood. Initial() binds the buttons and starts the music and the fading in,
 * which a click can hurry.
 */
#include "battle_scene/results/defeat.h"

#include "battle/manager/battle.h"
#include "battle/skill/skill.h"
#include "battle_scene/battle_info.h"
#include "config/heroes/roles.h"
#include "core/game_message.h"
#include "core/messages.h"
#include "core/number_format.h"
#include "data/data_center.h"
#include "data/growth.h"
#include "data/waiting_hero.h"
#include "ui/escape_handler.h"

namespace pelagor {

// ---- a word of advice ----

using Lost = const IPelagorBattleSystemManager&;

// Whether `isTrue` holds for most of the enemies that are left.
template <class Test> static bool most(Lost lost, Test isTrue) {
    // More than half is needed: 3 of 6 is not enough, 4 of 6 is. Towers and other roles that are
    // no units don't count, and with no units left the answer is false, as 0 > 0 fails.
    int units = 0, such = 0;
    for (auto* role : lost.Camp(EnemyCamp).Roster.LiveRoles().items()) {
        if (!role->IsUnitKind) continue;

        ++units;
        if (isTrue(*role)) ++such;
    }
    return 2 * such > units;
}

template <int Moves> static bool mostMove(Lost lost) {
    // The flags must equal Moves as a whole. A role with both 2 and 4 has 6, and counts for
    // neither.
    return most(lost, [](auto& role) { return role.Properties.RoleFlags() == Moves; });
}

static bool haveComeByAnotherPath(Lost lost) {
    int chosen = lost.FocusPathIndex();
    // -1 means that no path was chosen, and then there is nothing to compare. Otherwise each
    // enemy's spawner index is held against the chosen one.
    return chosen != -1 && most(lost, [&](auto& role) { return role.PathHandler->SpawnerIndexOf(0) != chosen; });
}

static bool hasForgottenStones(Lost lost) {
    // Fits only if none was cast and the player has some active, so nobody is told to use what he
    // lacks.
    return lost.Hub.Skills.CastTotal(CastBy::SoulStones) == 0 && !Data().GetActiveBattletowerSoulSkills().empty();
}

static bool canTowerGrow(Lost) {
    auto tower = Data().GetActiveTeamAssemblyBattletower();
    return tower && CanUpgrade(*tower);
}

static bool canHeroLearn(Lost lost) {
    auto canLearn = [](auto& card) {
        auto hero = card->AppliedRole();  // none in a free place of the team
        return hero && CanLevelUpgrade(*hero);
    };
    return std::ranges::any_of(lost.Camp(PlayerCamp).Deck.FightCards(), canLearn);
}

// A rule is a plain function pointer, so its lambda can't capture anything. What it needs comes
// from the battle or from Data().
struct Advice {
    Message message;
    bool (*fits)(Lost lost);
};

constexpr int digs = 2, flies = 4, haunts = 32;  // ways of moving, as the tables number them
constexpr int oldBoiler = 4010009;
// Order is priority: with no hero sent out, the first entry wins even if the tower could grow as
// well. The last entry fits always and must stay last, because adviceAfter() uses the found entry
// without asking whether there is one.
constexpr Advice advices[] = {  // the first one that fits
    {Message::SendHeroes, [](Lost lost) { return lost.Camp(PlayerCamp).Roster.DispatchedCount() == 0; }},
    {Message::GoRoundBoiler, [](Lost lost) { return lost.Camp(EnemyCamp).Roster.GetLiveCountByCode(oldBoiler) > 0; }},
    {Message::TakeAlong, [](Lost) { return bool(WaitingHero()); }},
    {Message::MindOtherPaths, haveComeByAnotherPath},
    {Message::MindWhatFlies, mostMove<flies>},
    {Message::MindWhatDigs, mostMove<digs>},
    {Message::MindWhatHaunts, mostMove<haunts>},
    {Message::UseSoulStones, hasForgottenStones},
    {Message::GrowTower, canTowerGrow},
    {Message::GrowShip, [](Lost lost) { return lost.Camp(PlayerCamp).SupplyShip.CurrentLevel() == 1; }},
    {Message::TellStories, canHeroLearn},
    {Message::WinEasierStage, [](Lost) { return true; }}};

static std::string adviceAfter(Lost lost) {
    auto advice = std::ranges::find_if(advices, [&](auto& advice) { return advice.fits(lost); });
    auto hero = WaitingHero();
    // The name is handed over with each message, and is empty when no hero waits.
    return PGGameMessage::GetMessage(advice->message, {hero ? hero->Name() : ""});
}

// ---- the screen ----

void MonoUIForm_Battle_Lose::Initial() {
    onClick("btn_Return", &MonoUIForm_Battle_Lose::OnReturn);
    onClick("btn_ReChallenge", &MonoUIForm_Battle_Lose::OnRestart);
    // Both routines run side by side, so the music doesn't wait for the picture.
    start(PlayResultMusic(music_));
    start(appear());
}

void MonoUIForm_Battle_Lose::SetData(const BattleGameInfo& lost) { txt_Advice->text = adviceAfter(*lost.Battle); }

void MonoUIForm_Battle_Storm::SetData(const BattleGameInfo& over) {
    // Whole seconds, cut off: 125.9 becomes 125. The comparison below uses this value too.
    int stood = int(over.Battle->GameTime());
    txt_Title->text = PGGameMessage::GetMessage(Message::StormStood, {SurvivalTimeText(stood)});
    if (!over.BestTime) return;  // the server hasn't told it

    // A time equal to the best one counts as a record: with a best of 300, standing 280 gives
    // StormLongest, and 300 gives StormNeverLonger.
    auto praise = stood < over.BestTime ? Message::StormLongest : Message::StormNeverLonger;
    txt_Advice->text = PGGameMessage::GetMessage(praise, {SurvivalTimeText(over.BestTime)});
}

Routine MonoUIForm_Battle_Lose::appear() {
    // The asset's own colour is kept as the goal, since the steps below overwrite it. Only its
    // alpha is scaled, so a background of alpha 0.8 is at 0.4 halfway.
    Color dark = *background_->color;
    group_Bottom->alpha = 0;
    co_await pace_.Over(1, Easing::Linear, [=, this](float part) { background_->color = dark.with(dark.a * part); });
    co_await pace_.Over(1, Easing::Linear, [this](float part) { group_Bottom->alpha = part; });
    // Added last, so the escape key can't leave the screen before the buttons are seen.
    MonoUI_System_EscapeHandler::Instance->AddAction(bind(this, &MonoUIForm_Battle_Lose::OnReturn));
}

}  // namespace pelagor
