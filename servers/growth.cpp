/*
 * Raises the levels of a player's things in return for payment. Tricks have an operation of their
 * own, while raiseThing finds out whether a number belongs to a building, an idea or a tower. Each
 * route brings its own highest level and extra conditions to raise, which checks the needs, takes
 * the price and writes the new level. For tricks and buildings setNumbers must follow, as it reads
 * the level that raise has just written. After a building has grown, addIdeas also hands out
 * published ideas that the player lacks.
 */
#include "servers/growth.h"

#include "base/numbers.h"
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "servers/island.h"
#include "servers/things.h"

namespace pelagor {

constexpr int levelAttr = RoleAttr::CurrentLevel;  // the same number for towers, tricks, buildings and ideas

// Computes each number from the table's basic value and the growth up to the present level, not
// from what the thing had before. So it can be repeated without adding anything twice, but the
// level has to be set first. A code that is in neither table leaves the thing as it is.
void setNumbers(Rules& rules, EntityVo& thing) {
    int code = kindCode(thing);
    int level = numberOf(thing, levelAttr);
    auto grow = [&](auto& basic, const UpgradeItems& items, int firstLevel) {
        constexpr int digits = 7;
        if (!items) return;
        for (auto& [attr, growth] : *items) {
            auto number = basic.Attrs.Real(attr) + growth.SumLevelValues(firstLevel, level);
            attribute(thing, attr) = digitsText(number, digits);
        }
    };

    auto skill = rules->BasicSkills.GetSkill(code);
    // Tricks name their own first level for the sum, while buildings count from 1.
    if (skill) grow(*skill, skill->Upgrades, skill->Record_CurrentLevel());
    auto building = rules->BasicBuildings.GetBuilding(code);
    if (building) grow(*building, building->RecordAttrUpgradeCollection, 1);
}

// Gives copies of the added ideas only, so that the caller can report them. Ideas already held are
// skipped, whatever their level, and a second call in a row adds none.
std::vector<EntityVo> addIdeas(Player& player, Rules& rules) {
    std::vector<EntityVo> ideas;
    for (auto& tech : rules->BasicTechs.GetAllTechs()) {
        bool isKnown = std::ranges::count(player.Technologies, tech->Code(), kindCode);
        if (!tech->Published() || isKnown) continue;

        auto& idea = add(player, &Player::Technologies, tech->Code());
        attribute(idea, levelAttr) = "0";
        // The copy is made after the level is set, so it carries the 0 as well.
        ideas.push_back(idea);
    }
    return ideas;
}

namespace {

using enum ErrorMsgCode;

// The highest one counts: buildings of this kind at levels 3 and 5 give 5. Without any it is 0,
// which can be compared with a needed level like any other.
int levelOfBuilding(const Player& player, Rules& rules, ENUM_BuildingCategory kind) {
    int level = 0;
    for (auto& own : player.Buildings) {
        auto building = rules->BasicBuildings.GetBuilding(kindCode(own));
        if (building && building->Kind() == kind) level = std::max(level, numberOf(own, levelAttr));
    }
    return level;
}

struct Raised {
    std::vector<PropertyQtyVo> left;  // of what it cost
    int seconds;                      // that the work takes
};

// Everything that can be refused comes before the new level is written, and the payment is the
// last of it. An ownerPhase of 0 stands for a thing without an owner.
Raised raise(Player& player, Rules& rules, EntityVo& thing, const UpgradeNeedTable& needs, int highest,
             int ownerPhase = 0) {
    int level = numberOf(thing, levelAttr);
    // The needs are filed under the level that is left, so the row for level 4 holds the price of
    // level 5.
    auto need = needs.GetNeedAttr(kindCode(thing), level);
    // A missing row counts as the end too. With a highest level of 10, a thing at 9 may still rise
    // and one at 10 may not.
    if (!need || level >= highest) throw Refusal{Upgrade_reach_max_lv};

    Means means{.PlayerLevel = player.Info.lv,
                .AmountOf = [&](int code) { return amountOf(player, code); },
                .BuildingLevel = [&](ENUM_BuildingCategory kind) { return levelOfBuilding(player, rules, kind); }};
    auto missing = MissingForUpgrade(*need, means, ownerPhase);
    // If several things are lacking, the game hears of the first in this order. What can't be paid
    // is refused by pay.
    if (missing.PlayerLevel) throw Refusal{Upgrade_insufficient_player_lv};
    if (missing.OwnerPhase) throw Refusal{Upgrade_insufficient_soldier_visual_lv};
    if (missing.BuildingLevel) throw Refusal{Upgrade_insufficient_sub_group_lv};

    auto left = pay(player, need->NeedThingsList, Upgrade_insufficient_upgrade_need_property);
    attribute(thing, levelAttr) = std::to_string(level + 1);
    return {left, need->UpgradeTime};
}

// Goes by the number of the player's own trick, not by its kind code, and stops at the first
// soldier who has it. A trick that nobody has gives 0.
int phaseOfOwner(const Player& player, Rules& rules, int skill) {
    for (auto& soldier : player.Soldiers)
        if (std::ranges::count(skillsOf(soldier), skill))
            return known(rules->BasicSoldiers.GetRole(kindCode(soldier)), Upgrade_not_found_player_soldier).Phase();
    return 0;
}

UpgradedSkill raiseSkill(Call& call, int id) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    auto& skill = owned(player.Skills, id, Upgrade_not_found_player_skill);
    int most = known(rules->BasicSkills.GetSkill(kindCode(skill)), Upgrade_not_found_player_skill).BasicMaxLevel();
    int ownerPhase = phaseOfOwner(player, rules, skill.ID);

    auto raised = raise(player, rules, skill, rules->BasicSkillUpgradeNeeds, most, ownerPhase);
    setNumbers(rules, skill);
    return {.Skill = skill, .Left = raised.left};
}

Upgraded raiseTower(Call& call, EntityVo& tower) {
    auto& rules = call.rules;
    auto& role = known(rules->BasicBattletowers.GetRole(kindCode(tower)), Upgrade_not_found_player_property);
    auto& needs = rules->BasicBattletowerUpgradeNeeds;
    auto raised = raise(call.changeAndSave(), rules, tower, needs, role.MaxLevel());
    return {raised.left, tower};
}

// The new level counts at once. The work on it only delays the next one.
Upgraded raiseBuilding(Call& call, EntityVo& building) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    constexpr double tooEarly = 1;  // the game rounds to whole seconds, and may ask up to one before the end
    // With 0.4 seconds left the building may grow, with exactly 1 it may not.
    if (workLeft(building, call.now()) >= tooEarly) throw Refusal{Upgrade_not_reach_upgrade_time};

    auto& basic = known(rules->BasicBuildings.GetBuilding(kindCode(building)), Upgrade_not_found_player_property);
    auto [left, seconds] = raise(player, rules, building, rules->BasicBuildingUpgradeNeeds, basic.MaxLevel());
    // Counts from now, with the time that belongs to the level just paid for. After an UpgradeTime
    // of 600 seconds paid for at 12:00:00, the next level is refused up to and including 12:09:59.
    setDate(building, BuildingAttr::UpgradeCoolDownTime, call.now() + seconds);
    setNumbers(rules, building);
    // The building is still a reference into the player's list here. That holds because addIdeas
    // appends to the ideas and not to the buildings.
    return {.Left = left, .Thing = building, .Techs = addIdeas(player, rules)};
}

Upgraded raiseIdea(Call& call, EntityVo& idea) {
    auto& player = call.changeAndSave();
    auto& rules = call.rules;
    auto& tech = known(rules->BasicTechs.GetTech(kindCode(idea)), Upgrade_not_found_player_property);
    // One building of the right kind at UnlockLevel or above is enough. An UnlockLevel of 0 is met
    // without any building.
    bool isUnlocked = levelOfBuilding(player, rules, tech.UnlockedBy()) >= tech.UnlockLevel();
    if (!isUnlocked) throw Refusal{Upgrade_insufficient_sub_group_lv};

    auto raised = raise(player, rules, idea, rules->BasicTechUpgradeNeeds, tech.MaxLevel());
    return {raised.left, idea};
}

// Tries the lists in turn, and only the last one refuses a number that is nowhere. The thing is
// handed on by reference, so the raise changes the player's own record.
Upgraded raiseThing(Call& call, int id) {
    auto& player = call.changeAndSave();
    if (auto* building = withId(player.Buildings, id)) return raiseBuilding(call, *building);
    if (auto* idea = withId(player.Technologies, id)) return raiseIdea(call, *idea);
    return raiseTower(call, owned(player.BattleTowers, id, Upgrade_not_found_player_property));
}

}  // namespace

const OperationTable growthOperations{
    {ask::UpgradeSkill, raiseSkill},
    {ask::Upgrade, raiseThing},  // and UpgradeBuilding, which is the same operation
};

}  // namespace pelagor
