/*
 * Handles the harvests and building work of an island, and gathers what ideas and pictures add to
 * a thing. Nothing here ticks: a building keeps the date when its work ends and the date of its
 * last harvest, and the time left or the yield is computed from them when asked. Hurrying moves
 * the first date nearer, harvesting moves the second forward. For a harvest, setup first joins the
 * table's values, the player's and the enhancements, which enhancementsOf collects through
 * AimedAt.
 */
#include "servers/island.h"

#include "config/all_tables.h"
#include "config/trade/property_tables.h"
#include "config/world/illustrations.h"
#include "core/code_text.h"
#include "core/codes.h"
#include "servers/things.h"

namespace pelagor {

// ---- Work on buildings ----

double workLeft(const EntityVo& building, DateTime now) {
    // A date that has passed gives 0, never a negative time.
    return std::max(dateOf(building, BuildingAttr::UpgradeCoolDownTime) - now, 0.0);
}

// Null only if there are no buildings at all. Otherwise the result may be a building without any
// work, so hurry still has to look at the time left.
static EntityVo* withMostWork(std::vector<EntityVo>& buildings, DateTime now) {
    auto left = [now](auto& building) { return workLeft(building, now); };
    auto most = std::ranges::max_element(buildings, {}, left);
    return most == buildings.end() ? nullptr : &*most;
}

// The portions must be of at least one second, which both useOnWork and hurryForGems check
// beforehand.
Hurried hurry(Player& player, int id, int seconds, int portions, DateTime now) {
    auto* building = id > 0 ? withId(player.Buildings, id) : withMostWork(player.Buildings, now);
    double left = building ? workLeft(*building, now) : 0;
    // Covers an unknown number as well as finished work. The caller gets no building and 0
    // portions, and nothing has changed.
    if (left <= 0) return {};

    int needed = std::min(portions, CountToHurry(left, seconds));
    // The last portion may be longer than the rest of the work: of 500 seconds, two portions of
    // 300 leave 0 and not -100, while a single one leaves 200. Multiplying as double keeps large
    // counts from overflowing an int.
    double leftThen = std::max(left - double(needed) * seconds, 0.0);
    setDate(*building, BuildingAttr::UpgradeCoolDownTime, now + leftThen);
    return {building, needed};
}

// ---- Ideas and pictures ----

namespace {

// Collects the sets that concern one thing while enhancements are delivered to it. It only refers
// to the aim, which therefore has to live as long.
struct AimedAt : IEnhanceReceiver {
    const Aim& aim;
    EnhanceSetsList sets;

    explicit AimedAt(const Aim& aim) : aim(aim) {}
    void take(const EnhanceSetsByCode& all, int target) {
        auto own = all.find(target);
        if (own != all.end()) sets.insert(sets.end(), own->second.begin(), own->second.end());
    }
    // What is meant for the whole group concerns the thing under whatever target it is filed, so
    // every list is taken. The three below look up just the thing's own kind, code or number.
    void ApplyGroupEnhance(const EnhanceSetsByCode& all) override {
        for (auto& [target, list] : all) take(all, target);
    }
    void ApplySubGroupEnhance(const EnhanceSetsByCode& all) override { take(all, aim.kind); }
    void ApplyTypeEnhance(const EnhanceSetsByCode& all) override { take(all, aim.code); }
    void ApplyEntityEnhance(const EnhanceSetsByCode& all) override { take(all, aim.id); }
};

}  // namespace

static EnhanceSetsList setsOfIdeas(const Player& player, Rules& rules) {
    EnhanceSetsList ideas;
    for (auto& idea : player.Technologies) {
        int level = numberOf(idea, TechAttr::CurrentLevel);
        // An idea that has no sets at its present level adds nothing and is left out.
        if (auto sets = rules->BasicTechEnhanceSets.GetEnhanceSets(kindCode(idea), level)) ideas.push_back(sets);
    }
    return ideas;
}

EnhanceSetsList enhancementsOf(const Player& player, Rules& rules, const Aim& aim) {
    constexpr bool subGroupsAreModels = true;
    AimedAt found(aim);
    // Ideas and pictures deliver into the same receiver, so the result holds the sets of both.
    DeliverEnhanceSets(setsOfIdeas(player, rules), aim.group, found, subGroupsAreModels);

    for (auto& own : player.Illustrations) {
        auto basic = rules->BasicIlluChapters.GetChapter(CodeDataToInt(own.Code));
        Data_IlluChapter chapter;
        chapter.SetupData(own, basic.get());
        chapter.AttachEnhanceSets(rules->BasicIlluEnhanceSets, rules->BasicIlluAsmEnhanceSets);
        chapter.DeliverEnhance(found, aim.group);
    }
    return found.sets;
}

// ---- What it is asked ----

namespace {

using enum ErrorMsgCode;

// Sets the building up as the player has it, with all that ideas and pictures add.
void setup(Data_Building& building, const Player& player, Rules& rules, const EntityVo& own) {
    building.AssignAttr(known(rules->BasicBuildings.GetBuilding(kindCode(own)), HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD));
    building.SetupData(own);
    // The aim reads the kind, code and number from the building, so the table's values and the
    // player's must be in place by now.
    Aim aim{ENUM_PGGroupType::Building, int(building.Kind()), building.Code(), building.ID};
    AddEnhance(building.Enhancements, enhancementsOf(player, rules, aim));
}

Crop harvest(Call& call, int id, int wanted) {
    auto& player = call.changeAndSave();
    auto& own = owned(player.Buildings, id, HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD);
    // A working copy: the enhancements count for this harvest and aren't written into the player's
    // record.
    Data_Building building;
    setup(building, player, call.rules, own);

    int product = building.Attrs.Whole(BuildingAttr::ProductType);
    int secondsForUnit = building.UnitProduceInterval();
    // Also keeps the division below from dividing by zero.
    if (product < 1 || secondsForUnit < 1) throw Refusal{HARVEST_PLAYER_HAVE_NO_RESOURCE_FIELD};

    auto now = call.now() + 1;  // the game rounds to whole seconds, and may ask one too early
    auto lastHarvest = dateOf(own, BuildingAttr::LastProduceDateTime);
    auto secondsToFill = building.ResourcTotalCumulativeTime();  // its store; then the building rests
    // Time beyond a full store is lost. If it fills in 3600 seconds and the last harvest was ten
    // hours ago, only the last 3600 count, which at 60 seconds a unit makes 60 units.
    auto since = std::max(lastHarvest, now + -secondsToFill);
    // Only whole units are given: 150 seconds at 60 a unit make 2, and the date then moves on by
    // 120, so the other 30 seconds count next time. The same goes for units beyond those wanted.
    int units = std::min(wanted, int((now - since) / secondsForUnit));
    if (units < 1) throw Refusal{HARVEST_ACCU_TIME_INSUFFICIENT};

    int amount = units * (building.UnitProduceAmount_Basic() + building.UnitProduceAmount_Enhance());
    auto gains = gain(player, call.world, {{product, amount}});

    // What is left in the store goes on growing.
    setDate(own, BuildingAttr::LastProduceDateTime, since + double(units) * secondsForUnit);
    return {attribute(own, BuildingAttr::LastProduceDateTime), amount, gains.Entities[0]};
}

// Each gem takes off some minutes. Work that has ended meanwhile costs nothing.
HurriedWork hurryForGems(Call& call, int id) {
    constexpr int gems = int(ENUM_UIResourcesType::Mall);
    auto& player = call.changeAndSave();
    auto& building = owned(player.Buildings, id, USE_TOOL_PLAYER_HAVE_NO_BUILDING);
    auto& gem = known(call.rules->BasicStuff.GetStuff(gems), USE_TOOL_NO_DEFINE_SPEEDUP_TIME_ATTR_VAL);
    int seconds = gem.SpeedUpTime();
    if (seconds < 1) throw Refusal{USE_TOOL_NO_DEFINE_SPEEDUP_TIME_ATTR_VAL};

    // Leaves the count to the work alone, as hurry takes the smaller of this and what is needed.
    constexpr int asManyAsItTakes = INT_MAX;
    auto hurried = hurry(player, building.ID, seconds, asManyAsItTakes, call.now());
    pay(player, {{gems, hurried.portions}}, USE_TOOL_PLAYER_HAVE_NO_RUBY);
    return {stuffOf(player, gems), building};
}

}  // namespace

const OperationTable islandOperations{{ask::Harvest, harvest}, {ask::HurryWork, hurryForGems}};

}  // namespace pelagor
