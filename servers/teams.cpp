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
    return config ? *config : config.emplace();
}

// Each hero sails in one place, and takes along one trick that isn't somebody else's talent.
void judgePlaces(const std::vector<FightCardSet>& places, const Player& player, Rules& rules) {
    auto isTwice = [&](auto& place, int FightCardSet::* what) { return std::ranges::count(places, place.*what, what) > 1; };
    for (auto& place : places) {
        bool isThere = place.Order >= 0 && place.Order < rules->BasicGlobalParams.GetTeamCellCount();
        if (!isThere || isTwice(place, &FightCardSet::Order)) throw Refusal{Team_over_team_soldier_capacity};
        if (place.RoleID > 0) {
            owned(player.Soldiers, place.RoleID, Upgrade_not_found_player_soldier);
            if (isTwice(place, &FightCardSet::RoleID)) throw Refusal{Team_over_team_soldier_capacity};
        }
        if (place.SkillID > 0) {
            auto skill = rules->BasicSkills.GetSkill(kindCode(owned(player.Skills, place.SkillID, Team_not_found_player_share_skill)));
            if (!skill || skill->Kind() != SkillKind::Common) throw Refusal{Team_not_found_player_share_skill};
            if (isTwice(place, &FightCardSet::SkillID)) throw Refusal{Team_reach_max_team_share_skill_qty_limit};
            if (place.RoleID <= 0) throw Refusal{Team_not_found_soldier_in_team};
        }
    }
}

// Teams are numbered here, whatever number the client sends.
Array<int> setTeam(Call& call, const std::vector<FightCardAssemblly>& changed) {
    if (changed.empty()) throw Refusal{Team_no_any_update_data};
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    int order = changed[0].Order;
    if (order < 1 || order > rules->BasicGlobalParams.GetTeamSetsCount()) throw Refusal{Team_reach_max_team_qty_limit};
    judgePlaces(changed[0].Sets, player, rules);
    auto& teams = player.Teams.Assembllys;
    auto team = std::ranges::find(teams, order, &FightCardAssemblly::Order);
    if (team == teams.end()) {
        int id = 1;
        for (auto& other : teams) id = std::max(id, other.Id + 1);
        team = teams.insert(team, {.Id = id, .Order = order});
    }
    team->Sets = changed[0].Sets;
    return {team->Id};
}

Done setActiveTeam(Call& call, int order) {
    if (!std::ranges::count(call.player().Teams.Assembllys, order, &FightCardAssemblly::Order)) throw Refusal{Team_not_found_player_team};
    teamConfig(call.changeAndSave()).DefaultTeamOrder = order;
    return {};
}

Done setTower(Call& call, int id) {
    auto& player = call.changeAndSave();
    teamConfig(player).BattleTower = owned(player.BattleTowers, id, Upgrade_not_found_player_property).ID;
    return {};
}

// ---- Heroes ----

TaughtSoldier teachHero(Call& call, const std::vector<UsePropertyQtyVo>& potions, int id) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    auto& soldier = owned(player.Soldiers, id, UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID);
    int most = known(rules->BasicSoldiers.GetRole(kindCode(soldier)), UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID).MaxLevel();
    auto need = rules->BasicSoldierUpgradeNeeds.GetNeedAttr(kindCode(soldier), numberOf(soldier, RoleAttr::CurrentLevel));
    auto status = LearningStatus(need.get(), need && need->Level >= most, player.Info.lv);
    if (status == ENUM_UpgradeStatus::LimitedPlayerLevel) throw Refusal{Upgrade_insufficient_player_lv};
    if (status != ENUM_UpgradeStatus::Sucess) throw Refusal{Upgrade_reach_max_lv};

    Things lessons;
    int points = 0;
    for (auto& [stack, amount] : potions) {
        int code = kindCode(owned(player.Backpack, stack, Player_bag_issufficient_qty));
        auto goods = rules->BasicGoods.GetGoods(code);
        if (amount < 1) throw Refusal{UPGRADE_SOLDIER_WRONG_IN_TOOL_PARAMETER};
        if (!goods || goods->GoodsType() != ENUM_GoodsType::EXPPotion) throw Refusal{UPGRADE_SOLDIER_IMPROPER_TOOL_TYPE};
        lessons.push_back({code, amount});
        afford(player, lessons, Player_bag_issufficient_qty);  // before anybody counts with what isn't there
        points += amount * goods->ObtainAmount();
    }
    auto left = pay(player, lessons, Player_bag_issufficient_qty);
    teachSoldier(player, rules, soldier, points);
    return {left, soldier};
}

// A risen hero counts as a new one, with a number of its own, and keeps all that it knew.
RisenSoldier raiseStar(Call& call, int id) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    auto& old = owned(player.Soldiers, id, Upgrade_not_found_player_soldier);
    auto need = rules->BasicRoleVisualUpgradeNeeds.GetVisualNeed(kindCode(old));
    if (!need || !rules->BasicSoldiers.GetRole(need->NextVisualCode)) throw Refusal{Upgrade_reach_max_visual_lv};
    auto left = pay(player, need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);

    int oldId = old.ID;
    old.ID = nextId(player);
    old.TypeCode = codeText(need->NextVisualCode);
    learnTalents(player, rules, old);
    for (auto& team : player.Teams.Assembllys)
        for (auto& place : team.Sets)
            if (place.RoleID == oldId) place.RoleID = old.ID;
    auto soldier = withSkills(player, old);
    return {oldId, nullptr, soldier, left, soldier.Skills};
}

}  // namespace

const OperationTable teamOperations{
    {ask::SetTeams, setTeam},
    {ask::SetActiveTeam, setActiveTeam},
    {ask::SetBattleTower, setTower},
    {ask::TeachSoldier, teachHero},
    {ask::RaiseSoldier, raiseStar},
};

}  // namespace pelagor
