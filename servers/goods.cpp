// What comes out of goods that are used.
#include "base/random.h"
#include "config/all_tables.h"
#include "core/code_text.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

Data_NeedThings drawn(const Data_LuckyBagGainProp& thing) { return {thing.Code, chance().below(thing.MinQty, thing.MaxQty + 1)}; }

const Data_LuckyBagGainProp& pick(const std::vector<Data_LuckyBagGainProp>& things) {
    int all = 0;
    for (auto& thing : things) all += thing.Probability;
    int lot = chance().below(0, all);
    for (auto& thing : things)
        if ((lot -= thing.Probability) < 0) return thing;
    return things.back();
}

Things unpack(const Data_LuckyBag& bag, int chosen) {
    Things things;
    if (bag.Category == ENUM_LuckyBagCategoryType::Random) things.push_back(drawn(pick(bag.GainPropList)));
    else
        for (auto& thing : bag.GainPropList)
            if (bag.Category == ENUM_LuckyBagCategoryType::Combination || thing.Code == chosen) things.push_back(drawn(thing));
    return things;
}

void mustBeNew(const Player& player, Rules& rules, int code) {
    auto phases = rules->BasicRoleVisualUpgradeNeeds.GetVisualChain(code);
    for (auto& soldier : player.Soldiers)
        if (std::ranges::count(phases, kindCode(soldier))) throw Refusal{USE_TOOL_DUPLICATE_VISUAL_SERIAL_SOLDIER};
    for (auto& skill : player.Skills)
        if (kindCode(skill) == code) throw Refusal{USE_TOOL_DUPLICATE_SKILL};
}

Things contentOf(const Player& player, Rules& rules, const Data_Goods& goods, int amount, int chosen) {
    using enum ENUM_GoodsType;
    int code = goods.ProduceThingsCode();
    Things things;
    if (goods.GoodsType() == LuckyBag) {
        auto bag = rules->BasicLuckyBags.GetLuckyBag(code);
        for (int i = 0; bag && i < amount; ++i)
            for (auto& thing : unpack(*bag, chosen)) things.push_back(thing);
    } else if (goods.GoodsType() == GeneStone || goods.GoodsType() == SkillFormula) {
        mustBeNew(player, rules, code);
        things.push_back({code, 1});
    } else if (code > 0) {
        things.push_back({code, amount * goods.ObtainAmount()});
    }
    if (things.empty()) throw Refusal{USE_TOOL_IMPROPER_TOOL_TYPE};
    return things;
}

Values use(Asked& asked) {
    auto& player = asked.change();
    auto& rules = asked.world.rules;
    int stack = asked.get<int>(1), amount = asked.get<int>(2), code = kindCode(owned(player.Backpack, stack, Player_bag_issufficient_qty));
    auto goods = rules->BasicGoods.GetGoods(code);
    if (amount < 1) throw Refusal{Player_bag_deduction_qty_less_than_one};
    if (!goods || goods->UseRestriction() != Enum_UseLimit::AbleUse) throw Refusal{USE_TOOL_IMPROPER_TOOL_TYPE};
    afford(player, {{code, amount}}, Player_bag_issufficient_qty);
    auto things = contentOf(player, rules, *goods, amount, CodeDataToInt(asked.get<std::string>(4)));
    auto left = useUp(player, stack, amount, Player_bag_issufficient_qty);
    auto gains = gain(player, rules, things);
    return {gains.Things, gains.Entities, left, nullptr, nullptr, nullptr, player.Info.lv, nullptr, gains.TemporaryBag};
}

}  // namespace

const OperationTable goodsOperations{{OperationCode::player_use_tool, use}};

}  // namespace pelagor
