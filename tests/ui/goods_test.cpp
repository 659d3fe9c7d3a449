// Items with amounts: what they say of themselves, and how many the player has.
#include "config/heroes/skills.h"
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "config/trade/upgrade_needs.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "tests/config/attributes.h"
#include "tests/ui/screens.h"
#include "ui/items/goods_amount.h"

using namespace pelagor;
using Builder = DataUI_GoodsItemAmount_Generater;

namespace {

struct Goods : Screens {
    Goods() {
        auto& tables = Data().Tables;
        load(tables.BasicStuff, tableOf({{{20000, "14010002"}, {20030, "Rice"}}}));
        load(tables.BasicGoods, tableOf({
            {{20000, "15010001"}, {20030, "Bun"}, {20032, "Warm"}, {20010, "1"}},
            {{20000, "15020001"}, {20030, "Bag"}, {20032, "Rattles"}, {20002, "7"}, {20015, "19010001"}},
            {{20000, "15020002"}, {20030, "Big bag"}, {20032, "Is heavy"}, {20002, "7"}, {20015, "19010002"}}}));
        // The second bag holds the first, which gives the nesting the first test needs. The first
        // bag names rice twice and also a code that the expected contents leave out.
        load(tables.BasicLuckyBags, R"({"Bags":[
            {"code":"19-01-0001","category":1,"gain_properties":[
                {"gain_type_code":"14-01-0002","max_qty":30,"probability":30},
                {"gain_type_code":"15-01-0001","min_qty":1,"max_qty":3,"probability":10},
                {"gain_type_code":"01-01-0001","max_qty":1,"probability":5},
                {"gain_type_code":"14-01-0002","max_qty":5,"probability":10}]},
            {"code":"19-01-0002","category":2,"gain_properties":[{"gain_type_code":"15-02-0001","max_qty":2}]}]})");
    }
};

}  // namespace

TEST_F(Goods, ALuckyBagSaysWhatItHolds) {
    // The lines run from the least to the most probable, 10, 10 and 30, with equal ones in the
    // table's order. The number is the largest amount, so 1 to 3 buns say 3, and the two entries
    // of rice stay apart instead of adding up to 35.
    std::string contents = "Rattles\n"
                           "<color=#46e100ff>Bun</color> × 3\n"
                           "<color=#ffffffff>Rice</color> × 5\n"
                           "<color=#ffffffff>Rice</color> × 30\n";
    EXPECT_EQ(Builder::BuildItem({15020001})->Info, contents);

    // With true the text is the bag's own and the contents go into LuckyBagData; without it they
    // follow the text, as above.
    auto big = Builder::BuildItem({15020002}, true);
    ASSERT_TRUE(big && big->IsLuckyBag());
    EXPECT_EQ(big->Info, "Is heavy");
    // ASSERT and not EXPECT, because the test reads the first item next.
    ASSERT_EQ(big->LuckyBagData->Items.size(), 1u);

    auto& inside = big->LuckyBagData->Items[0];
    EXPECT_EQ(inside.Info, contents);  // and no deeper
    // A bag inside a bag carries its contents as text but has no list of its own, so opening goes
    // one level down and ends there.
    EXPECT_FALSE(inside.IsLuckyBag());
    EXPECT_EQ(inside.CodeStr, "15-02-0001");
    EXPECT_EQ(inside.MaxAmount, 2);
}

// Two of the three fall out: 1010001, a kind that isn't listed, and 15019999, which stands in no
// row loaded here. The rice keeps its quantity as Amount and its category as IsFirstPass.
TEST_F(Goods, OnlyWhatCanBeHeldIsListed) {
    auto items = Builder::BuildStageItemList({
        {.Code = 1010001},
        {.Code = 14010002, .Qty = 5, .Category = ENUM_GainCategoryType::FirstPass},
        {.Code = 15019999}});
    ASSERT_EQ(items.size(), 1u);
    EXPECT_TRUE(items[0].IsFirstPass);
    EXPECT_EQ(items[0].Amount, 5);
}

TEST_F(Goods, SkillsOfFourPartsShowTheLast) {
    // The text is split at "||". One part is shown as it is, four show the fourth, and two show
    // nothing. The first pair spells out the type that the braces after it take.
    for (auto [text, info] : {std::pair{"plain", "plain"}, {"a||b", ""}, {"a||b||c||d", "d"}}) {
        load(Data().Tables.BasicSkills, tableOf({{{20000, "5010001"}, {20032, text}}}));
        EXPECT_EQ(Builder::BuildItem({5010001})->Info, info);
    }
}

TEST_F(Goods, ThePlayersCountIsThatOfTheMoment) {
    // The item is made while the backpack is empty. PlayerCount must look anew when it is called
    // and add up both stacks of the same code: 5 + 2 is 7.
    auto bun = *Builder::BuildItem({15010001});
    EXPECT_EQ(bun.PlayerCount(), 0);
    Data().PlayerBackpack.Update(std::vector{entity(1, {{30000, "5"}}, "15-01-0001"),
                                             entity(2, {{30000, "2"}}, "15-01-0001")});
    EXPECT_EQ(bun.PlayerCount(), 7);
}

TEST_F(Goods, ASoldierIsOwnedInAnyLaterPhase) {
    load(Data().Tables.BasicRoleVisualUpgradeNeeds, R"({"types":[
        {"code":"03-01-0001","first_lv_code":"03-01-0001","next_visual_code":"03-01-0002"},
        {"code":"03-01-0002","first_lv_code":"03-01-0001","next_visual_code":"03-01-0003"},
        {"code":"03-01-0003","first_lv_code":"03-01-0001"}]})");
    // The player has the second of three phases, and a soldier that the upgrade table doesn't
    // know.
    Data().PlayerSoldiers.Update(std::vector{entity(1, {}, "03-01-0002"), entity(2, {}, "03-01-0009")});

    using Own = Data_CommonGoods;
    EXPECT_TRUE(Own::CheckRoleCodeOwn(3010001));
    // Owning any phase with the same first code counts, even when the one asked for comes after
    // the one held.
    EXPECT_TRUE(Own::CheckRoleCodeOwn(3010003));
    // The player does have 03-01-0009, but without a row in the table it belongs to no chain and
    // isn't counted.
    EXPECT_FALSE(Own::CheckRoleCodeOwn(3010009));
    // This check looks at the phase itself: the second is reached, the third is not.
    EXPECT_TRUE(Own::CheckRoleCodeVisualOwn(3010002));
    EXPECT_FALSE(Own::CheckRoleCodeVisualOwn(3010003));
}
