/*
 * Answers conditions from the tables by the number of their command. Each of the three public
 * functions returns a judge, a closure that keeps what it was given and is then asked about one
 * literal at a time. Waves and the battle AI look their commands up in arrays of numbers and
 * lambdas, while skills compare the command with the event that has just happened. Unknown
 * commands hold for waves, but not for the AI or for skills.
 */
#include "battle/logic/conditions.h"

#include "base/log.h"
#include "battle/behaviour/controller.h"
#include "battle/manager/battle.h"
#include "battle/skill/events.h"
#include "core/code_text.h"

#include <algorithm>
#include <set>

namespace pelagor {

namespace {

using Battle = const IPelagorBattleSystemManager&;

// Searches by number, so the entries of a table may stand in any order and leave gaps. The result
// points into the table, or is null for a number that isn't there.
template <class Command, std::size_t Count> const Command* findCommand(const Command (&commands)[Count], int number) {
    auto found = std::ranges::find(commands, number, &Command::number);
    return found == std::end(commands) ? nullptr : found;
}

// ---- waves: "@5:04-01-0003 < 2" ----

struct BattleCommand {
    int number;
    int leastCode;  // the lowest code that it takes, or noCode when it needs none
    float (*measure)(Battle battle, int code);
};

// Lies below every real lower bound in the table, so that it can stand for "needs none" in
// leastCode and also be passed on as the code.
constexpr int noCode = -1;
constexpr int holdsAlways = 0;

const BattleRoleRoster& soldiers(Battle battle) { return battle.Camp(PlayerCamp).Roster; }
const BattleRoleRoster& enemies(Battle battle) { return battle.Camp(EnemyCamp).Roster; }
int casts(Battle battle, CastBy who, int code) { return battle.Hub.Skills.CastCount(who, code); }
int allCasts(Battle battle, CastBy who) { return battle.Hub.Skills.CastTotal(who); }

// Every measure returns a float, counts included, so that one Compare() serves them all. A new
// command needs a number of its own, because the search stops at the first match.
constexpr BattleCommand battleCommands[] = {
    {1, noCode, [](Battle battle, int) { return battle.GetBattletowerHPPercent(EnemyCamp); }},
    {2, noCode, [](Battle battle, int) { return float(enemies(battle).LiveRoles().size()); }},
    {3, noCode, [](Battle battle, int) { return float(enemies(battle).DispatchedCount()); }},
    {4, noCode, [](Battle battle, int) { return float(battle.StageWaveCycleCount()); }},
    {5, 1, [](Battle battle, int code) { return float(enemies(battle).GetLiveCountByCode(code)); }},
    {6, noCode, [](Battle battle, int) { return float(battle.GetBattletowerCurrentHP(PlayerCamp)); }},
    {7, noCode, [](Battle battle, int) { return float(soldiers(battle).LiveRoles().size()); }},
    {8, noCode, [](Battle battle, int) { return float(soldiers(battle).DispatchedCount()); }},
    {9, 1, [](Battle battle, int code) { return float(soldiers(battle).GetDispatchedCountByCode(code)); }},
    {10, 1, [](Battle battle, int code) { return float(soldiers(battle).GetLiveCountByCode(code)); }},
    {11, noCode, [](Battle battle, int) { return float(allCasts(battle, CastBy::Teammates)); }},
    {12, 0, [](Battle battle, int code) { return float(casts(battle, CastBy::Teammates, code)); }},
    {13, 1, [](Battle battle, int code) { return float(enemies(battle).GetDeathsCountByCode(code)); }},
    {14, 1, [](Battle battle, int code) { return float(soldiers(battle).GetDeathsCountByCode(code)); }},
    {50, noCode, [](Battle battle, int) { return float(allCasts(battle, CastBy::Enemies)); }},
    {51, 0, [](Battle battle, int code) { return float(casts(battle, CastBy::Enemies, code)); }},
    {100, noCode, [](Battle battle, int) { return float(allCasts(battle, CastBy::SoulStones)); }},
    {101, 0, [](Battle battle, int code) { return float(casts(battle, CastBy::SoulStones, code)); }},
};

// ---- the battle AI: "@70 > 80" ----

struct AICommand {
    int number;
    bool (*holds)(const ConditionLiteral& literal, Battle battle, int camp, const IFightCard* card);
};

// Commands 1 and 50 ask about a card and are false without one. The others look only at the battle
// and the camp, so they work with a null card too.
constexpr AICommand aiCommands[] = {
    {1, [](auto& literal, Battle, int, auto* card) {
        return card && literal.Compare(float(card->CurrentLiveCount()));
    }},
    {50, [](auto&, Battle, int, auto* card) { return card && card->CanAfford(); }},
    {70, [](auto& literal, Battle battle, int camp, auto*) {
        auto& ship = battle.Camp(camp).SupplyShip;
        // The cast comes before the division, which keeps the fraction: 40 of 50 gives 80, and ">
        // 80" doesn't hold yet.
        return literal.Compare(float(ship.CurrentResources()) / ship.MaxResources() * 100);
    }},
    {100, [](auto& literal, Battle battle, int camp, auto*) {
        return literal.Compare(battle.GetBattletowerHPPercent(camp));
    }},
    {101, [](auto& literal, Battle battle, int camp, auto*) {
        return literal.Compare(float(battle.GetBattletowerCurrentHP(camp)));
    }},
    {150, [](auto& literal, Battle battle, int camp, auto*) {
        auto& ship = battle.Camp(camp).SupplyShip;
        // Both parts must hold: the level has to match the literal, and the ship must be able to
        // pay for its next upgrade.
        return literal.Compare(float(ship.CurrentLevel())) && ship.CanAfford(ship.UpgradeCost());
    }},
};

}  // namespace

// ---- who judges ----

ConditionJudge BattleJudge(Battle battle) {
    // The judge refers to the battle, which therefore has to outlive it. It carries its own set of
    // complaints and changes it when asked, hence the mutable lambda.
    return [&battle, told = std::set<std::string>()](const ConditionLiteral& literal) mutable {
        auto complain = [&](const char* what) {  // once, because waves ask in every frame
            if (told.insert(literal.Text).second) logError("Waves wait for " + literal.Text + what);
        };
        // This comes before the search because 0 isn't in the table and would be reported as
        // unknown.
        if (literal.Command == holdsAlways) return true;

        auto command = findCommand(battleCommands, literal.Command);
        if (!command) {
            complain(", which nobody knows: it always holds");
            return true;
        }

        int code = command->leastCode == noCode ? noCode : CodeDataToInt(literal.SubCode);
        // A command that needs no code has -1 on both sides and passes. Command 5 needs at least
        // 1, so a code of 0 is refused, while command 12 accepts 0.
        if (code < command->leastCode) {
            complain(", which doesn't say of whom: it never holds");
            return false;
        }
        return literal.Compare(command->measure(battle, code));
    };
}

ConditionJudge AiJudge(Battle battle, int camp, const IFightCard* card) {
    return [&battle, camp, card](const ConditionLiteral& literal) {
        auto command = findCommand(aiCommands, literal.Command);
        // A number that isn't in the table makes the condition false, so the AI doesn't act on it.
        return command && command->holds(literal, battle, camp, card);
    };
}

ConditionJudge SkillJudge(int event, const IRole* about, std::optional<int> number) {
    // Copies the arguments, but of the role only the pointer: the role must still exist when the
    // judge is asked.
    return [=](const ConditionLiteral& literal) {
        constexpr int anyEvent = 1000;
        // Has to come before the comparison with the event, which would turn this command away.
        if (literal.Command == anyEvent) return true;
        if (literal.Command != event) return false;

        switch (event) {
            case SkillEvent::HPChanged:
            case SkillEvent::AttackDone:
            case SkillEvent::TowerHPChanged:
                // Passes the full HP along with the current HP, and is false when there is no role
                // to ask.
                return about && literal.Compare(float(about->Life.CurrentHP), float(about->CalcAttrs_FullHP()));
            case SkillEvent::AfterDamage:
                return about && about->Controller && literal.Compare(float(about->Controller->AttackerCount()));
            case SkillEvent::NewSkillGroup: return number && literal.Compare(float(*number));
            // For the other events it is enough that the command matched; the rest of the literal
            // isn't looked at.
            default: return true;
        }
    };
}

}  // namespace pelagor
