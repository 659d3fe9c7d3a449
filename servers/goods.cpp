// What comes out of goods that are used, and of the temporary bag.
#include "base/numbers.h"
#include "base/random.h"
#include "base/text.h"
#include "config/all_tables.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "core/code_text.h"
#include "net/protocol_texts.h"
#include "servers/day.h"
#include "servers/island.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// The upper bound of below is exclusive, hence the + 1: a thing with MinQty 2 and MaxQty 5 can
// bring 2, 3, 4 or 5.
Data_NeedThings drawn(const Data_LuckyBagGainProp& thing) {
    return {thing.Code, chance().below(thing.MinQty, thing.MaxQty + 1)};
}

// The probabilities are weights that needn't add up to 100. A lot below their sum is drawn, and
// each weight is taken off it until it goes below zero. With weights 20, 30 and 50 and the lot 35,
// the first leaves 15 and the second leaves -15, so the second thing is picked. The result refers
// into the list, which has to outlive it.
const Data_LuckyBagGainProp& pick(const std::vector<Data_LuckyBagGainProp>& things) {
    int all = 0;
    for (auto& thing : things) all += thing.Probability;

    int lot = chance().below(0, all);
    for (auto& thing : things) {
        lot -= thing.Probability;
        if (lot < 0) return thing;
    }
    return things.back();
}

// A random bag brings one drawn entry and a combination brings them all. From any other category
// only entries with the chosen code come out, so a choice that isn't in the bag gives an empty
// list, which use refuses.
Things unpack(const Data_LuckyBag& bag, int chosen) {
    if (bag.Category == ENUM_LuckyBagCategoryType::Random) return {drawn(pick(bag.GainPropList))};

    bool bringsAll = bag.Category == ENUM_LuckyBagCategoryType::Combination;
    Things things;
    for (auto& thing : bag.GainPropList)
        if (bringsAll || thing.Code == chosen) things.push_back(drawn(thing));
    return things;
}

// Every bag is unpacked by itself, so three random bags are three draws and may bring three
// different things. An unknown bag code gives an empty list.
Things unpackAll(Rules& rules, int bagCode, int amount, int chosen) {
    auto bag = rules->BasicLuckyBags.GetLuckyBag(bagCode);
    if (!bag) return {};

    Things things;
    for (int i = 0; i < amount; ++i)
        for (auto& thing : unpack(*bag, chosen)) things.push_back(thing);
    return things;
}

// Recipes and keepsakes bring a trick or hero whom the player hasn't got.
bool isForSomebodyNew(const Data_Goods& goods) {
    return goods.GoodsType() == ENUM_GoodsType::GeneStone || goods.GoodsType() == ENUM_GoodsType::SkillFormula;
}

// A soldier's kind code may be any of those in the chain, so a hero whose look has been upgraded
// since still counts as present.
bool hasHero(const Player& player, Rules& rules, int code) {
    auto phases = rules->BasicRoleVisualUpgradeNeeds.GetVisualChain(code);
    auto isOne = [&](auto& soldier) { return std::ranges::count(phases, kindCode(soldier)) > 0; };
    return std::ranges::any_of(player.Soldiers, isOne);
}

bool hasTrick(const Player& player, int code) { return std::ranges::count(player.Skills, code, kindCode); }

// Only works out what would come, and changes nothing on the player. An empty result means that
// the goods can't be used this way. Here chosen matters for bags alone.
Things contentOf(const Player& player, Rules& rules, const Data_Goods& goods, int amount, int chosen) {
    int code = goods.ProduceThingsCode();
    if (goods.GoodsType() == ENUM_GoodsType::LuckyBag) return unpackAll(rules, code, amount, chosen);

    if (isForSomebodyNew(goods)) {
        // The type of the goods doesn't tell whether the code is a hero's or a trick's, so it is
        // looked for among both.
        if (hasHero(player, rules, code)) throw Refusal{USE_TOOL_DUPLICATE_VISUAL_SERIAL_SOLDIER};
        if (hasTrick(player, code)) throw Refusal{USE_TOOL_DUPLICATE_SKILL};
        return {{code, 1}};
    }

    // Three goods with an ObtainAmount of 50 bring 150.
    if (code > 0) return {{code, amount * goods.ObtainAmount()}};
    return {};
}

// Only as many are used up as the work needs.
UsedGoods useOnWork(Call& call, int stack, int amount, int seconds, int id) {
    auto& player = call.changeAndSave();
    // When the work needs 2 portions and 5 are offered, needed is 2, and the other 3 stay in the
    // stack.
    auto [building, needed] = hurry(player, id, seconds, amount, call.now());
    if (!building) throw Refusal{USE_TOOL_NO_APPLY_TARGET_BUILDING};

    auto left = useUp(player, stack, needed, Player_bag_issufficient_qty);
    return {.Left = left, .PlayerLevel = player.Info.lv, .Building = *building};
}

UsedGoods use(Call& call, int stack, int amount, int, const std::string& chosen, int building) {
    auto& player = call.changeAndSave();
    auto& own = owned(player.Backpack, stack, Player_bag_issufficient_qty);
    auto& goods = known(call.rules->BasicGoods.GetGoods(kindCode(own)), USE_TOOL_IMPROPER_TOOL_TYPE);

    // Must be checked by itself, since a negative amount would pass the comparison with the stack
    // below.
    if (amount < 1) throw Refusal{Player_bag_deduction_qty_less_than_one};
    if (numberOf(own, GoodsAttr::Amount) < amount) throw Refusal{Player_bag_issufficient_qty};
    if (goods.UseRestriction() != Enum_UseLimit::AbleUse) throw Refusal{USE_TOOL_IMPROPER_TOOL_TYPE};
    if (goods.SpeedUpTime() > 0) return useOnWork(call, stack, amount, goods.SpeedUpTime(), building);

    int used = isForSomebodyNew(goods) ? 1 : amount;  // the others are kept: they earn stars
    auto things = contentOf(player, call.rules, goods, used, CodeDataToInt(chosen));
    // Comes before useUp, so goods that would bring nothing stay in the backpack.
    if (things.empty()) throw Refusal{USE_TOOL_IMPROPER_TOOL_TYPE};

    auto left = useUp(player, stack, used, Player_bag_issufficient_qty);
    auto gains = gain(player, call.world, together(things));
    return {.Things = gains.Things,
            .Entities = gains.Entities,
            .Left = left,
            .PlayerLevel = player.Info.lv,
            .TemporaryBag = gains.TemporaryBag};
}

Received takeFromTemporaryBag(Call& call, const std::string& ids) {
    auto& player = call.changeAndSave();
    Things things;
    for (auto& text : split(ids, std::string_view(&IdSeparator, 1))) {
        auto id = parseNumber<int>(text);
        if (!id) continue;  // an empty text names nothing

        auto& thing = owned(player.TemporaryBag, *id, RECEIVE_FROM_TEMP_BACKPACK_PROPERTY_NOT_FOUND);
        // A thing that expires at this very moment is already too late. It leaves the bag like the
        // others, but isn't given.
        bool isTooLate = thing.expire_date <= call.now();  // the game also asks for those, and then forgets them
        if (!isTooLate) things.push_back({kindCode(thing), numberOf(thing, GoodsAttr::Amount)});
        // This ends the life of what thing refers to, so its code and amount have been copied out
        // before. A number that is listed twice isn't found the second time.
        std::erase_if(player.TemporaryBag, [id](auto& other) { return other.ID == *id; });
    }

    auto gains = gainIfItFits(player, call.world, things);
    return {gains.Things, gains.Entities};
}

}  // namespace

// Goes through the backpack for recipes and keepsakes whose hero or trick the player lacks, and
// uses up one of each such stack to bring them.
void welcomeWhoWaits(Visit& visit) {
    auto& player = visit.player;
    auto& rules = visit.world.rules;

    // Loops over a copy, because useUp and gain change the player's things while the loop runs.
    for (auto& own : std::vector(player.Backpack)) {
        auto goods = rules->BasicGoods.GetGoods(kindCode(own));
        if (!goods || !isForSomebodyNew(*goods)) continue;
        int code = goods->ProduceThingsCode();
        // Looks at the player as the earlier rounds left them, so once a hero has joined, a second
        // stack for the same one is kept.
        if (hasHero(player, rules, code) || hasTrick(player, code)) continue;

        useUp(player, own.ID, 1, Player_bag_issufficient_qty);
        gain(player, visit.world, {{code, 1}});
    }
}

const OperationTable goodsOperations{{ask::UseGoods, use}, {ask::TakeFromTemporaryBag, takeFromTemporaryBag}};

}  // namespace pelagor
