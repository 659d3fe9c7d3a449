/*
 * Turns codes and gains from the config tables into items that screens can draw. BuildItem lets
 * build choose a table by the group of the code; a function for that kind fills in name, info and
 * icon, and the chances and amounts are then copied from the gain. Lucky bags lead back into the
 * builder, for their contents pass through BuildItem as well. No state is kept here: each call
 * reads the tables anew.
 */
#include "ui/items/goods_amount.h"

#include "base/numbers.h"
#include "base/text.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "config/trade/property_tables.h"
#include "core/codes.h"
#include "core/fixed_texts.h"
#include "data/data_center.h"

#include <algorithm>

namespace pelagor {

using Amount = DataUI_GoodsItemAmount;
using Builder = DataUI_GoodsItemAmount_Generater;

static std::string modelIcon(int code) { return Data().Tables.BasicModels.GetIconName(code); }

// Works for whatever has Code() and Name(). The thing is dereferenced unchecked, so callers sort
// out null first. Amounts stay 0 and colours white until someone sets them.
template <class Thing>
static std::optional<Amount> shown(const std::shared_ptr<Thing>& thing, const std::string& info,
                                   const std::string& icon) {
    return Amount{.Code = thing->Code(), .Name = thing->Name(), .Info = info, .MainIcon = icon};
}

static std::optional<Amount> buildRole(const std::shared_ptr<Data_Role>& role) {
    return role ? shown(role, role->UIDesc(), modelIcon(role->ModelCode())) : std::nullopt;
}

// Some skills are described in four parts, of which the last one fits here.
static std::optional<Amount> buildSkill(const std::shared_ptr<Data_Skill>& skill) {
    if (!skill) return {};

    auto parts = split(skill->UIDesc(), "||");
    // One part is taken whole, and of "a||b||c||d" only "d" is shown. With another count, such as
    // two, it's unclear which part fits, so the info stays empty.
    bool isKnown = parts.size() == 1 || parts.size() == 4;
    return shown(skill, isKnown ? parts.back() : "", modelIcon(skill->ModelCode()));
}

static std::optional<Amount> buildBuilding(const std::shared_ptr<Data_Building>& building) {
    if (!building) return {};
    int model = building->Attrs.Whole(BuildingAttr::ModelCode);
    return shown(building, building->UIDesc(), modelIcon(model));
}

static std::optional<Amount> buildStuff(const std::shared_ptr<Data_Stuff>& stuff) {
    return stuff ? shown(stuff, stuff->UIDesc(), stuff->IconCode().append(IconSuffix)) : std::nullopt;
}

// Quality and NameColor come from different columns and may differ. The item can be used unchecked
// after the null test, because shown() always returns a value.
static std::optional<Amount> buildGoods(const std::shared_ptr<Data_Goods>& goods, bool detailLuckyBagData) {
    if (!goods) return {};

    auto item = shown(goods, goods->UIDesc(), goods->IconCode().append(IconSuffix));
    item->Quality = ENUM_ItemColor(goods->GoodsRarity());
    item->NameColor = ENUM_ItemColor(goods->ShowColor());
    if (goods->GoodsType() != ENUM_GoodsType::LuckyBag) return item;

    int bag = goods->ProduceThingsCode();
    // The bag has a code of its own, other than that of the goods. Passing false ends the
    // recursion: a bag within this bag gets a text instead of a further list. If the tables lack
    // the bag, LuckyBagData stays null and IsLuckyBag() is false.
    if (detailLuckyBagData) item->LuckyBagData = Builder::BuildLuckyBagData(bag, false);
    else item->Info = Builder::BuildLuckyBagItemInfo(item->Info, bag);
    return item;
}

// Kinds without a case give none, just like codes that their table doesn't know.
static std::optional<Amount> build(int code, bool detailLuckyBagData) {
    auto& tables = Data().Tables;
    switch (ENUM_PGGroupType(ToGroupTypeCode(code))) {
        using enum ENUM_PGGroupType;
        case Building: return buildBuilding(tables.BasicBuildings.GetBuilding(code));
        case Battletower: return buildRole(tables.BasicBattletowers.GetRole(code));
        case Soldier: return buildRole(tables.BasicSoldiers.GetRole(code));
        case Skill: return buildSkill(tables.BasicSkills.GetSkill(code));
        case Stuff: return buildStuff(tables.BasicStuff.GetStuff(code));
        case Goods: return buildGoods(tables.BasicGoods.GetGoods(code), detailLuckyBagData);
        default: return {};
    }
}

std::optional<Amount> Builder::BuildItem(const Data_GainProperty& gain, bool detailLuckyBagData) {
    auto item = build(gain.Code, detailLuckyBagData);
    if (!item) return {};

    item->Probability = gain.Probability;
    item->MinAmount = gain.Min_qty;
    item->MaxAmount = gain.Max_qty;
    item->Amount = gain.Qty;
    return item;
}

// Gains that can't be built are left out, so the list may be shorter than gains and their indexes
// needn't match.
std::vector<Amount> Builder::BuildItemList(const std::vector<Data_GainProperty>& gains, bool detailLuckyBagData) {
    std::vector<Amount> items;
    for (auto& gain : gains)
        if (auto item = BuildItem(gain, detailLuckyBagData)) items.push_back(std::move(*item));
    return items;
}

std::vector<DataUI_StageInfo_Item> Builder::BuildStageItemList(const std::vector<Data_GainProperty>& gains,
                                                               bool detailLuckyBagData) {
    std::vector<DataUI_StageInfo_Item> items;
    for (auto& gain : gains) {
        auto item = BuildItem(gain, detailLuckyBagData);
        // The category is read from the gain, because the built item doesn't carry it.
        bool isFirstPass = gain.Category == ENUM_GainCategoryType::FirstPass;
        if (item) items.push_back({std::move(*item), isFirstPass});
    }
    return items;
}

// ---- lucky bags ----

static std::vector<Data_LuckyBagGainProp> rarestFirst(const Data_LuckyBag& bag) {
    // Sorts a copy, since the bag belongs to the tables. The sort is stable: chances of 500, 20,
    // 500 become 20 and then both 500s in table order.
    auto contents = bag.GainPropList;
    std::ranges::stable_sort(contents, {}, &Data_LuckyBagGainProp::Probability);
    return contents;
}

std::shared_ptr<const DataUI_LuckyBag> Builder::BuildLuckyBagData(int luckyBagCode, bool detailLuckyBagData) {
    auto bag = Data().Tables.BasicLuckyBags.GetLuckyBag(luckyBagCode);
    if (!bag) return nullptr;

    auto shown = std::make_shared<DataUI_LuckyBag>(bag->Category);
    for (auto& content : rarestFirst(*bag)) {
        // Wrapped as a gain, a content takes the same way through BuildItem as a reward does.
        Data_GainProperty gain{content.Code, float(content.Probability), 0, content.MinQty, content.MaxQty};
        auto item = BuildItem(gain, detailLuckyBagData);
        if (!item) continue;
        // BuildItem leaves CodeStr empty, so it has to be added here, or the choice out of a bag
        // couldn't be told.
        item->CodeStr = content.CodeStr;
        shown->Items.push_back(std::move(*item));
    }
    return shown;
}

// Gives itemInfo and then one line for each content found, with its largest amount. "A gift" with
// 5 of a stuff X becomes "A gift", a line break, X in white, " × 5" and a final line break. An
// unknown bag gives an empty text, without itemInfo.
std::string Builder::BuildLuckyBagItemInfo(const std::string& itemInfo, int luckyBagCode) {
    auto& tables = Data().Tables;
    auto bag = tables.BasicLuckyBags.GetLuckyBag(luckyBagCode);
    if (!bag) return "";

    std::string text = itemInfo + "\n";
    auto add = [&](ENUM_ItemColor quality, const std::string& name, int amount) {
        std::string color(DataUI_GoodsItem_Extention::GetNameColorCode(quality));
        text += fill("<color={0}>{1}</color> × {2}\n", {color, name, groupedText(amount)});
    };

    for (auto& content : rarestFirst(*bag)) {
        // Only stuff and goods get a line; contents of other kinds are passed over. As BuildItem
        // isn't called, a bag within the bag is merely named, and nothing recurses.
        auto stuff = tables.BasicStuff.GetStuff(content.Code);
        if (stuff) add(ENUM_ItemColor::White, stuff->Name(), content.MaxQty);
        auto goods = tables.BasicGoods.GetGoods(content.Code);
        if (goods) add(ENUM_ItemColor(goods->GoodsRarity()), goods->Name(), content.MaxQty);
    }
    return text;
}

}  // namespace pelagor
