// Teams, and how heroes, tricks and towers become better.
#include "base/numbers.h"
#include "config/all_tables.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum OperationCode;
using enum ErrorMsgCode;

constexpr int levelAttr = RoleAttr::CurrentLevel;  // of skills and towers, too

// ---- Teams ----

PlayerConfigTeam& teamConfig(Player& player) {
    auto& config = player.Teams.PlayerConfig_Team;
    return config ? *config : config.emplace();
}

// Each hero sails in one place, and takes along one trick that isn't somebody else's talent.
void judgePlaces(const std::vector<FightCardSet>& places, const Player& player, Rules& rules) {
    auto isTwice = [&](const FightCardSet& place, int FightCardSet::* what) { return std::ranges::count(places, place.*what, what) > 1; };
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

// The client's word for a team's number doesn't count.
Values setTeam(Asked& asked) {
    auto changed = asked.get<std::vector<FightCardAssemblly>>(1);
    if (changed.empty()) throw Refusal{Team_no_any_update_data};
    auto& player = asked.change();
    auto& rules = asked.world.rules;
    if (changed[0].Order < 1 || changed[0].Order > rules->BasicGlobalParams.GetTeamSetsCount()) throw Refusal{Team_reach_max_team_qty_limit};
    judgePlaces(changed[0].Sets, player, rules);
    auto& teams = player.Teams.Assembllys;
    auto team = std::ranges::find(teams, changed[0].Order, &FightCardAssemblly::Order);
    if (team == teams.end()) {
        int id = 1;
        for (auto& other : teams) id = std::max(id, other.Id + 1);
        team = teams.insert(team, {.Id = id, .Order = changed[0].Order});
    }
    team->Sets = changed[0].Sets;
    return {Array<int>{team->Id}};
}

Values setActiveTeam(Asked& asked) {
    int order = asked.get<int>(1);
    if (!std::ranges::count(asked.player().Teams.Assembllys, order, &FightCardAssemblly::Order)) throw Refusal{Team_not_found_player_team};
    teamConfig(asked.change()).DefaultTeamOrder = order;
    return {};
}

Values setTower(Asked& asked) {
    auto& player = asked.change();
    teamConfig(player).BattleTower = owned(player.BattleTowers, asked.get<int>(1), Upgrade_not_found_player_property).ID;
    return {};
}

// ---- Heroes ----

Values teachHero(Asked& asked) {
    auto& player = asked.change();
    auto& rules = asked.world.rules;
    auto& soldier = owned(player.Soldiers, asked.get<int>(2), UPGRADE_SOLDIER_NO_TARGET_SOLDIER_ID);
    auto need = rules->BasicSoldierUpgradeNeeds.GetNeedAttr(kindCode(soldier), numberOf(soldier, levelAttr));
    if (!need || need->Level >= rules->BasicSoldiers.GetRole(kindCode(soldier))->MaxLevel()) throw Refusal{Upgrade_reach_max_lv};
    if (player.Info.lv <= need->LimitedPlayerLevel) throw Refusal{Upgrade_insufficient_player_lv};

    Things lessons;
    int points = 0;
    for (auto& [id, amount] : asked.get<std::vector<UsePropertyQtyVo>>(1)) {
        int code = kindCode(owned(player.Backpack, id, Player_bag_issufficient_qty));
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

// It goes, and who comes in its place knows all that it knew.
Values raiseStar(Asked& asked) {
    auto& player = asked.change();
    auto& rules = asked.world.rules;
    auto& old = owned(player.Soldiers, asked.get<int>(1), Upgrade_not_found_player_soldier);
    auto need = rules->BasicRoleVisualUpgradeNeeds.GetVisualNeed(kindCode(old));
    if (!need || !rules->BasicSoldiers.GetRole(need->NextVisualCode)) throw Refusal{Upgrade_reach_max_visual_lv};
    auto left = pay(player, need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);

    int oldId = old.ID;
    old.ID = nextId(player.Soldiers);
    old.TypeCode = codeText(need->NextVisualCode);
    learnTalents(player, rules, old);
    for (auto& team : player.Teams.Assembllys)
        for (auto& place : team.Sets)
            if (place.RoleID == oldId) place.RoleID = old.ID;
    auto soldier = withSkills(player, old);
    return {oldId, nullptr, soldier, left, soldier.Skills};
}

// ---- Whatever has levels that are paid for ----

std::vector<PropertyQtyVo> raise(Player& player, EntityVo& thing, const UpgradeNeedTable& needs, int most, int phase) {
    int level = std::max(numberOf(thing, levelAttr), 1);
    auto need = needs.GetNeedAttr(kindCode(thing), level);
    if (!need || level >= most) throw Refusal{Upgrade_reach_max_lv};
    if (player.Info.lv < need->LimitedPlayerLevel) throw Refusal{Upgrade_insufficient_player_lv};
    if (phase < need->LimitedOwnerPhase) throw Refusal{Upgrade_insufficient_soldier_visual_lv};
    auto left = pay(player, need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);
    attribute(thing, levelAttr) = std::to_string(level + 1);
    return left;
}

int phaseOfOwner(const Player& player, Rules& rules, int skill) {
    for (auto& soldier : player.Soldiers)
        if (std::ranges::count(skillsOf(soldier), skill)) return rules->BasicSoldiers.GetRole(kindCode(soldier))->Phase();
    return 0;
}

// In battle a player's skill does what its own numbers say.
void setNumbers(EntityVo& skill, const std::shared_ptr<const Data_Skill>& basic) {
    if (!basic->Upgrades) return;
    SkillLevelRecord grown(basic);
    grown.ApplyLevel(numberOf(skill, levelAttr));
    for (auto& [attr, growth] : *basic->Upgrades) attribute(skill, attr) = digitsText(grown.Value(attr), 7);
}

Values raiseSkill(Asked& asked) {
    auto& player = asked.change();
    auto& rules = asked.world.rules;
    auto& skill = owned(player.Skills, asked.get<int>(1), Upgrade_not_found_player_skill);
    auto basic = rules->BasicSkills.GetSkill(kindCode(skill));
    auto left = raise(player, skill, rules->BasicSkillUpgradeNeeds, basic->BasicMaxLevel(), phaseOfOwner(player, rules, skill.ID));
    setNumbers(skill, basic);
    return {nullptr, skill, left};
}

Values raiseTower(Asked& asked) {
    auto& player = asked.change();
    auto& rules = asked.world.rules;
    auto& tower = owned(player.BattleTowers, asked.get<int>(1), Upgrade_not_found_player_property);
    auto left = raise(player, tower, rules->BasicBattletowerUpgradeNeeds, rules->BasicBattletowers.GetRole(kindCode(tower))->MaxLevel(), 0);
    return {left, tower, nullptr};
}

}  // namespace

const OperationTable teamOperations{
    {Set_Team_Roles, setTeam},
    {Set_Player_Default_Team, setActiveTeam},
    {Set_Player_Default_BattleTower, setTower},
    {upgrade_soldier_lv, teachHero},
    {upgrade_soldier_visual, raiseStar},
    {upgrade_player_skill, raiseSkill},
    {upgrade_player_property, raiseTower},
};

}  // namespace pelagor
