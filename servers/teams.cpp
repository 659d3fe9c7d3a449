// Teams, and how heroes become better.
#include "config/all_tables.h"
#include "config/global_params.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// ---- Teams ----

PlayerConfigTeam& teamConfig(Player& player) {
    auto& config = player.Teams.PlayerConfig_Team;
    // The settings come into being on first use, so callers can write to them at once.
    return config ? *config : config.emplace();
}

// Each hero sails in one place, and takes along one trick that isn't somebody else's talent.
void judgePlaces(const std::vector<FightCardSet>& places, const Player& player, Rules& rules) {
    auto isTwice = [&](auto& place, int FightCardSet::*what) {
        // A place counts itself, so 1 is normal and 2 means that another place has the same value.
        return std::ranges::count(places, place.*what, what) > 1;
    };
    auto judgeHero = [&](const FightCardSet& place) {
        // Called for its refusal alone; the hero it gives isn't needed.
        owned(player.Soldiers, place.RoleID, Upgrade_not_found_player_soldier);
        if (isTwice(place, &FightCardSet::RoleID)) throw Refusal{Team_over_team_soldier_capacity};
    };
    auto judgeTrick = [&](const FightCardSet& place) {
        auto& trick = owned(player.Skills, place.SkillID, Team_not_found_player_share_skill);
        auto skill = rules->BasicSkills.GetSkill(kindCode(trick));
        if (!skill || skill->Kind() != SkillKind::Common) throw Refusal{Team_not_found_player_share_skill};
        if (isTwice(place, &FightCardSet::SkillID)) throw Refusal{Team_reach_max_team_share_skill_qty_limit};
        if (place.RoleID <= 0) throw Refusal{Team_not_found_soldier_in_team};
    };

    for (auto& place : places) {
        // Cells count from 0: with 5 cells, orders 0 to 4 are allowed. An ID of 0 or less leaves
        // the hero or the trick of a place out, and then it isn't judged.
        bool isThere = place.Order >= 0 && place.Order < rules->BasicGlobalParams.GetTeamCellCount();
        if (!isThere || isTwice(place, &FightCardSet::Order)) throw Refusal{Team_over_team_soldier_capacity};
        if (place.RoleID > 0) judgeHero(place);
        if (place.SkillID > 0) judgeTrick(place);
    }
}

// Teams are numbered here, whatever number the client sends.
FightCardAssemblly& teamWithOrder(Player& player, int order) {
    auto& teams = player.Teams.Assembllys;
    auto team = std::ranges::find(teams, order, &FightCardAssemblly::Order);
    if (team != teams.end()) return *team;

    // One above the highest number in use: teams 1 and 4 lead to 5, and the first team gets 1.
    int id = 1;
    for (auto& other : teams) id = std::max(id, other.Id + 1);
    return teams.emplace_back(FightCardAssemblly{.Id = id, .Order = order});
}

Array<int> setTeam(Call& call, const std::vector<FightCardAssemblly>& changed) {
    if (changed.empty()) throw Refusal{Team_no_any_update_data};
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    // Only the first team of the request is looked at.
    auto& wanted = changed[0];
    // Team orders count from 1, unlike the cells within a team.
    bool isAllowed = wanted.Order >= 1 && wanted.Order <= rules->BasicGlobalParams.GetTeamSetsCount();
    if (!isAllowed) throw Refusal{Team_reach_max_team_qty_limit};
    // Judged before teamWithOrder(), which may create a team, so that refused places leave no
    // empty one behind.
    judgePlaces(wanted.Sets, player, rules);

    auto& team = teamWithOrder(player, wanted.Order);
    team.Sets = wanted.Sets;
    return {team.Id};
}

Done setActiveTeam(Call& call, int order) {
    bool isThere = std::ranges::count(call.player().Teams.Assembllys, order, &FightCardAssemblly::Order);
    if (!isThere) throw Refusal{Team_not_found_player_team};

    teamConfig(call.changeAndSave()).DefaultTeamOrder = order;
    return {};
}

Done setTower(Call& call, int id) {
    auto& player = call.changeAndSave();
    teamConfig(player).BattleTower = owned(player.BattleTowers, id, Upgrade_not_found_player_property).ID;
    return {};
}

// ---- Heroes ----

struct Lessons {
    // Potions by kind, as pay() wants them, and the sum of what they teach.
    Things potions;
    int points = 0;
};

Lessons lessonsOf(const std::vector<UsePropertyQtyVo>& chosen, const Player& player, Rules& rules) {
    Lessons lessons;
    for (auto& [stack, amount] : chosen) {
        // The client names stacks, but payment goes by kind, so pay() may take from another stack
        // of the same potion.
        int code = kindCode(owned(player.Backpack, stack, Player_bag_issufficient_qty));
        auto goods = rules->BasicGoods.GetGoods(code);
        // Zero and negative amounts would add nothing or take points away.
        if (amount < 1) throw Refusal{UPGRADE_SOLDIER_WRONG_IN_TOOL_PARAMETER};
        bool isPotion = goods && goods->GoodsType() == ENUM_GoodsType::EXPPotion;
        if (!isPotion) throw Refusal{UPGRADE_SOLDIER_IMPROPER_TOOL_TYPE};

        lessons.potions.push_back({code, amount});
        afford(player, lessons.potions, Player_bag_issufficient_qty);  // or a huge amount could overflow the sum below
        // Three potions of 100 and two of 500 come to 1300.
        lessons.points += amount * goods->ObtainAmount();
    }
    return lessons;
}

TaughtSoldier teachHero(Call& call, const std::vector<UsePropertyQtyVo>& potions, int id) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    auto& soldier = owned(player.Soldiers, id, UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID);
    int code = kindCode(soldier);
    int most = known(rules->BasicSoldiers.GetRole(code), UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID).MaxLevel();

    auto need = rules->BasicSoldierUpgradeNeeds.GetNeedAttr(code, numberOf(soldier, RoleAttr::CurrentLevel));
    bool isLastLevel = need && need->Level >= most;
    // Asked before any potion is spent, so a hero that can't learn costs nothing.
    auto status = LearningStatus(need.get(), isLastLevel, player.Info.lv);
    if (status == ENUM_UpgradeStatus::LimitedPlayerLevel) throw Refusal{Upgrade_insufficient_player_lv};
    if (status != ENUM_UpgradeStatus::Sucess) throw Refusal{Upgrade_reach_max_lv};

    auto lessons = lessonsOf(potions, player, rules);
    // Paid in full, even where grow() cuts off the points beyond a held level.
    auto left = pay(player, lessons.potions, Player_bag_issufficient_qty);
    teachSoldier(player, rules, soldier, lessons.points);
    return {left, soldier};
}

// A risen hero counts as a new one, with a number of its own, and keeps all that it knew.
RisenSoldier raiseStar(Call& call, int id) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    auto& hero = owned(player.Soldiers, id, Upgrade_not_found_player_soldier);
    auto need = rules->BasicRoleVisualUpgradeNeeds.GetVisualNeed(kindCode(hero));
    // Without a need, or without a role for the next kind, the hero is at the top. Both are
    // checked before paying.
    if (!need || !rules->BasicSoldiers.GetRole(need->NextVisualCode)) throw Refusal{Upgrade_reach_max_visual_lv};
    auto left = pay(player, need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);

    // The teams below still refer to the hero by this number, and the answer carries it too.
    int oldId = hero.ID;
    hero.ID = nextId(player);
    hero.TypeCode = codeText(need->NextVisualCode);
    // Has to follow the new TypeCode, because the talents are looked up by it.
    learnTalents(player, rules, hero);

    // Places refer to heroes by number; without this, teams would point to one that no longer
    // exists.
    for (auto& team : player.Teams.Assembllys)
        for (auto& place : team.Sets)
            if (place.RoleID == oldId) place.RoleID = hero.ID;

    // A copy with the skills written out for the answer; the stored hero holds just their numbers.
    auto risen = withSkills(player, hero);
    return {.OldID = oldId, .Soldier = risen, .Left = left, .Skills = risen.Skills};
}

}  // namespace

// A new request needs an entry here; its handler can stay in the unnamed namespace.
const OperationTable teamOperations{
    {ask::SetTeams, setTeam},
    {ask::SetActiveTeam, setActiveTeam},
    {ask::SetBattleTower, setTower},
    {ask::TeachSoldier, teachHero},
    {ask::RaiseSoldier, raiseStar},
};

}  // namespace pelagor
