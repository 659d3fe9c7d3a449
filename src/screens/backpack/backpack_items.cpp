/*
 * Builds the lists behind the backpack's pages. goodsOn picks the bag and drops what liesOn
 * refuses; ItemsOn then sorts the rest and wraps each stack in a record. HasNewOn goes through the
 * same selection, so a page's mark agrees with what the page lists.
 */
#include "screens/backpack/backpack_items.h"

#include "core/clock.h"
#include "data/data_center.h"
#include "data/player_goods.h"

#include <algorithm>
#include <tuple>

namespace pelagor {

using enum ENUM_Backpack_Page;

float DataUI_BackpackItem::TemporarilyCountdown() const {
    // Negative once the time is over: expiry at 500 gives 60 at 440, and -10 at 510.
    return Goods->ExpireLocalTime() - PGTime::RealtimeSinceStartup();
}

static bool liesOn(ENUM_Backpack_Page page, const Data_Goods& goods) {
    bool isToUse = goods.UseRestriction() == Enum_UseLimit::AbleUse;
    bool isRecipe = goods.GoodsType() == ENUM_GoodsType::SkillFormula;
    switch (page) {
        case Stuff: return goods.UseRestriction() == Enum_UseLimit::UnableUse;
        case Consumables: return isToUse && !isRecipe;
        case Formula: return isToUse && isRecipe;
        // All and Temporary take everything in their bag, even goods whose restriction fits none
        // of the other pages.
        default: return true;
    }
}

static std::vector<std::shared_ptr<Data_Goods>> goodsOn(ENUM_Backpack_Page page) {
    auto goods = page == Temporary ? Data().PlayerTemporaryBag.GetAll() : Data().GetPlayerBackbagGoodsList();
    // The list is a copy, so erasing here takes nothing out of the player's bag.
    std::erase_if(goods, [page](auto& one) { return !liesOn(page, *one); });
    return goods;
}

std::vector<DataUI_BackpackItem> ItemsOn(ENUM_Backpack_Page page) {
    auto goods = goodsOn(page);
    // False sorts before true, hence the negated IsNew. It decides only between stacks with the
    // same expiry.
    auto order = [](auto& one) { return std::tuple(one->Expiry.Ticks(), !one->IsNew, one->GoodsType(), one->Code()); };
    std::ranges::stable_sort(goods, {}, order);

    std::vector<DataUI_BackpackItem> items;
    for (auto& one : goods) items.push_back({.Goods = one, .IsTemporarily = page == Temporary});
    return items;
}

bool HasNewOn(ENUM_Backpack_Page page) {
    // What is on none of these pages doesn't count.
    if (page == All) return HasNewOn(Stuff) || HasNewOn(Consumables) || HasNewOn(Formula);
    return std::ranges::any_of(goodsOn(page), &Data_Goods::IsNew);
}

}  // namespace pelagor
