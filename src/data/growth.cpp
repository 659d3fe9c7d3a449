/*
 * Tells what each kind of thing with levels needs for its next one, what heroes need to learn or
 * to rise a star, and whether the player can have it now. Each NextNeedOf picks a table and lets
 * needBelow read the row of the current level; isOpen then holds that need against PlayerMeans().
 * The CanUpgrade functions add what only their own kind asks for, such as a cooldown. Heroes go
 * another way: LevelCostOf counts experience items level by level, and nextStar finds the next
 * star's row. Nothing is spent or changed here.
 */
#include "data/growth.h"

#include "config/all_tables.h"
#include "config/heroes/skills.h"
#include "config/trade/buildings.h"
#include "config/trade/goods.h"
#include "config/trade/upgrade_needs.h"
#include "config/world/illustrations.h"
#include "core/clock.h"
#include "core/global_state.h"
#include "data/common_goods.h"
#include "data/data_center.h"
#include "data/player_roles.h"

#include <algorithm>

namespace pelagor {

ENUM_BuildingCodeType BuildingOfKind(ENUM_BuildingCategory kind) {
    // Both enums must list the buildings in the same order without gaps, since one fixed distance
    // leads from kind to code. If ControlCenter were 1 as a kind and 101 as a code, the distance
    // would be 100, and kind 3 would give code 103.
    constexpr int beforeFirst = int(ENUM_BuildingCodeType::ControlCenter) - int(ENUM_BuildingCategory::ControlCenter);
    return ENUM_BuildingCodeType(beforeFirst + int(kind));
}

static int buildingLevel(ENUM_BuildingCategory kind) {
    auto building = Data().GetPlayerBuildingByCodeType(BuildingOfKind(kind));
    // A building the player doesn't have counts as level 0, so any need for level 1 or more fails.
    return building ? building->CurrentLevel() : 0;
}

// The level is read here, but goods and buildings are handed over as functions, to be looked up
// when a need is checked.
Means PlayerMeans() { return {PGGlobal.PlayerLevel, Data_CommonGoods::GetPlayerCount, buildingLevel}; }

// ---- Whatever has levels that are paid for ----

static NextNeed needBelow(int maxLevel, const UpgradeNeedTable& needs, int code, int level) {
    // The row of a level tells what it takes to leave that level: at level 3 of 5, row 3 leads to
    // level 4. At the highest level the table isn't asked at all.
    return level < maxLevel ? needs.GetNeedAttr(code, level) : nullptr;
}
NextNeed NextNeedOf(const Data_Role& tower) {
    auto& needs = Data().Tables.BasicBattletowerUpgradeNeeds;
    return needBelow(tower.MaxLevel(), needs, tower.Code(), tower.RecordCurrentLevel());
}
NextNeed NextNeedOf(const Data_Skill& trick) {
    auto& needs = Data().Tables.BasicSkillUpgradeNeeds;
    return needBelow(trick.BasicMaxLevel(), needs, trick.Code(), trick.Record_CurrentLevel());
}
NextNeed NextNeedOf(const Data_Building& building) {
    auto& needs = Data().Tables.BasicBuildingUpgradeNeeds;
    return needBelow(building.MaxLevel(), needs, building.Code(), building.CurrentLevel());
}
NextNeed NextNeedOf(const Data_Tech& idea) {
    auto& needs = Data().Tables.BasicTechUpgradeNeeds;
    return needBelow(idea.MaxLevel(), needs, idea.Code(), idea.CurrentLevel());
}
NextNeed NextNeedOf(const Data_Illu& picture) {
    auto& needs = Data().Tables.BasicIlluUpgradeNeeds;
    return needBelow(picture.MaxLevel(), needs, picture.Code(), picture.CurrentLevel());
}

// The phase of the hero who has this skill bound. 0 stands for a skill that no hero has.
static int phaseOfOwner(const Data_Skill& talent) {
    for (auto& hero : Data().PlayerSoldiers.GetAll())
        if (std::ranges::count(hero->BindedSkillIDList, talent.ID)) return hero->Phase();
    return 0;
}

template <class Thing> static bool isOpen(const Thing& thing, int ownerPhase = 0) {
    auto need = NextNeedOf(thing);
    // The need is tested before it is dereferenced: it is null at the highest level and where the
    // table has no row.
    return thing.ID > 0 && need && !MissingForUpgrade(*need, PlayerMeans(), ownerPhase);
}
bool CanUpgrade(const Data_Role& tower) { return isOpen(tower); }
bool CanUpgrade(const Data_Skill& trick) { return isOpen(trick, phaseOfOwner(trick)); }
bool CanUpgrade(const Data_Building& building) {
    // The end of the cooldown is compared with the time since startup, so it has to be kept on
    // that clock and not as a date.
    return building.CooldownEndTime() <= PGTime::RealtimeSinceStartup() && isOpen(building);
}
bool CanUpgrade(const Data_Tech& idea) {
    // The building that unlocks the tech must have reached the unlock level, apart from whatever
    // the need itself asks for.
    return buildingLevel(idea.UnlockedBy()) >= idea.UnlockLevel() && isOpen(idea);
}
bool CanUpgrade(const Data_Illu& picture) { return isOpen(picture); }

// ---- Heroes ----

static int experienceOfItem() {
    auto item = Data().GetBasicGoodsByCode(ExpItemCode);
    return item ? item->ObtainAmount() : 0;
}

LevelCost LevelCostOf(const Data_Role& hero, int levels) {
    LevelCost cost;
    int worthOfItem = experienceOfItem();
    // The status is still DataError here. An item worth nothing must stop here, too, because its
    // worth is a divisor below.
    if (hero.ID <= 0 || levels <= 0 || worthOfItem <= 0) return cost;

    int experience = hero.CurrentLevelExperience();
    int first = hero.RecordCurrentLevel();
    for (int level = first; level < first + levels; ++level) {
        auto need = Data().Tables.BasicSoldierUpgradeNeeds.GetNeedAttr(hero.Code(), level);
        // The need may be null here. It is dereferenced below only for LimitedPlayerLevel and
        // Sucess, so LearningStatus must not give either without a row.
        cost.Status = LearningStatus(need.get(), level >= hero.MaxLevel(), PGGlobal.PlayerLevel);
        if (cost.Status == ENUM_UpgradeStatus::LimitedPlayerLevel) cost.LimitedPlayerLevel = need->LimitedPlayerLevel;
        // The first level that can't be had ends the count. ItemCount keeps the items for the
        // levels before it, while Status tells why it went no further.
        if (cost.Status != ENUM_UpgradeStatus::Sucess) return cost;

        int missing = need->NeedExpPoint - experience;
        // Rounds up to whole items. With 30 experience, items worth 100 and a need of 250, 220 are
        // missing: (220 + 99) / 100 = 3 items, and 30 + 300 - 250 = 80 is left over. If there is
        // more experience than needed, missing is negative, and max keeps the count at 0.
        int items = std::max((missing + worthOfItem - 1) / worthOfItem, 0);
        cost.ItemCount += items;
        experience += items * worthOfItem - need->NeedExpPoint;  // what is left over counts for the next level
    }
    return cost;
}

static auto nextStar(const Data_Role& hero) {
    auto need = Data().Tables.BasicRoleVisualUpgradeNeeds.GetVisualNeed(hero.Code());
    return need && need->NextVisualCode > 0 ? need : nullptr;
}

Things StarCost(const Data_Role& hero) {
    auto need = nextStar(hero);
    return need ? need->NeedThingsList : Things();
}

bool CanLevelUpgrade(const Data_Role& hero) {
    auto cost = LevelCostOf(hero, 1);
    // A level that would take no items at all gives false, too.
    if (cost.Status != ENUM_UpgradeStatus::Sucess || cost.ItemCount < 1) return false;
    return MissingOf({{ExpItemCode, cost.ItemCount}}).empty();
}
bool CanStarUpgrade(const Data_Role& hero) {
    // Whether the hero can rise has to be known apart from the cost: StarCost is empty for a hero
    // who can't, and an empty cost would look like one that can be paid.
    bool canRise = hero.ID > 0 && hero.Phase() < LastStar && nextStar(hero);
    return canRise && MissingOf(StarCost(hero)).empty();
}

}  // namespace pelagor
