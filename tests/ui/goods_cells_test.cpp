// Items on the screen: prizes of a stage, and what a lucky bag holds.
#include "config/trade/lucky_bags.h"
#include "config/trade/property_tables.h"
#include "data/player_stuff.h"
#include "tests/config/attributes.h"
#include "tests/ui/screens.h"
#include "ui/dialogs/description.h"
#include "ui/items/lucky_bag_description.h"
#include "ui/items/stage_info.h"

using namespace pelagor;

namespace {

struct GoodsCells : Screens {
    GoodsCells() {
        auto& tables = Data().Tables;
        load(tables.BasicStuff, tableOf({{{20000, "14010002"}, {20030, "Rice"}},
                                         {{20000, "14010004"}, {20030, "Timber"}},
                                         {{20000, "14010005"}, {20030, "Gem"}}}));
        load(tables.BasicGoods, tableOf({{{20000, "15020001"}, {20030, "Bag"}, {20032, "Rattles"},
                                          {20002, "7"}, {20010, "1"}, {20015, "19010001"}}}));
        // These probabilities count thousandths of a percent: the last test reads 40000 as 40% and
        // 2500 as 2.5%. The prizes of a stage below use plain percent.
        load(tables.BasicLuckyBags, R"({"Bags":[{"code":"19-01-0001","category":1,"gain_properties":[
            {"gain_type_code":"14-01-0002","max_qty":30,"probability":40000},
            {"gain_type_code":"14-01-0005","max_qty":1,"probability":2500}]}]})");
    }
    std::string texts(std::string_view name) {  // of all cells that can be seen, in their order
        std::string all;
        // A space follows every text found, so " " means one text that is empty, and "" means that
        // no such text can be seen.
        for (auto& text : allBelow<Text>(RootCanvas()))
            if (text->object()->name() == name) all += *text->text + " ";
        return all;
    }
    // Presses the middle of the thing and leaves the finger down for 0.4 seconds. Call letGo
    // before holding again, unless the test ends there.
    void hold(const Object& thing) {
        play(0.5f);
        stage().input.touch(1, Touch::Began, toWorld(thing, ownRect(thing).center()).xy());
        play(0.4f);
    }
    void letGo() {
        stage().input.touch(1, Touch::Ended, {});
        play(0.1f);
    }
};

// The using lines make two methods of the base public, so tests can call them without a real kind
// of stage window.
struct UIMenu_AnyStage : UIMenu_StageInfo_Base {
    static constexpr auto Asset = "uiMenu_WorldMap_StageInfo";
    using UIMenu_StageInfo_Base::SetData;
    using UIMenu_StageInfo_Base::ShowActionCount;
};

std::shared_ptr<Data_WorldMap_Stage> stageWith(std::vector<Data_GainProperty> gains, ENUM_WorldMap_StageStatus status) {
    auto stage = std::make_shared<Data_WorldMap_Stage>();
    stage->Name = "Ten past seven";
    stage->GainPropList = std::move(gains);
    stage->SetStatus(int(status));
    return stage;
}

}  // namespace

TEST_F(GoodsCells, APrizeSaysHowManyThereMayBe) {
    // Below 100 percent the prize may not come at all, so the range starts at 0 instead of the
    // least amount: 50 with 2 to 4 gives "0~4". Equal ends shrink to a single number.
    struct { float probability; int least, most; const char* text; } cases[] = {
        {100, 2, 4, "2~4"}, {50, 2, 4, "0~4"}, {100, 3, 3, "3"}};
    auto cell = CreateScreen<UI_Cell_StageInfo_Item>(RootCanvas());
    for (auto& [probability, least, most, text] : cases) {
        DataUI_GoodsItemAmount prize{
            .Code = 14010002, .Probability = probability, .MinAmount = least, .MaxAmount = most};
        cell->SetData(prize);
        EXPECT_EQ(texts("txt_DropRate"), std::string(text) + " ");
    }

    // A prize without a code still fills its text, so nothing of the case before stays visible.
    cell->SetData({});
    EXPECT_EQ(texts("txt_DropRate"), "0% ");
}

TEST_F(GoodsCells, ASwapSaysWhatItTakes) {
    Data().PlayerStuff.Update(std::vector{entity(2, {{30000, "2500"}}, "14-01-0002")});
    auto need = CreateNewScreen<UI_Exchange_NeedItem>(RootCanvas());
    // The player has 2500 and a swap takes 1000. Two swaps need 2000 and stay plain, three need
    // 3000 and turn red. Three million swaps would need 3,000,000,000, more than an int holds, so
    // the amount stops at the largest int and doesn't wrap to a negative one.
    struct {
        int swaps;
        const char* text;
    } cases[] = {{1, "1,000 "},
                 {2, "2,000 "},
                 {3, "<color=#ff0000ff>3,000 "},
                 {3000000, "<color=#ff0000ff>2,147,483,647 "}};
    for (auto& [swaps, text] : cases) {
        need->SetData(DataUI_GoodsItemAmount{.Code = 14010002, .Amount = 1000}, swaps);
        EXPECT_EQ(texts("txt_DropRate"), text);
    }
    need->SetData({}, 1);
    EXPECT_EQ(texts("txt_DropRate"), " ");
}

TEST_F(GoodsCells, AStageShowsItsPrizesOnce) {
    using enum ENUM_WorldMap_StageStatus;
    // No probability is given, so the ranges start at 0.
    std::vector<Data_GainProperty> gains{
        {.Code = 14010002, .Max_qty = 2},
        {.Code = 14010004, .Max_qty = 4},
        {.Code = 14010005, .Max_qty = 7, .Category = ENUM_GainCategoryType::FirstPass}};
    auto window = CreateScreen<UIMenu_AnyStage>(RootCanvas());
    window->SetData(stageWith(gains, Opened));
    EXPECT_EQ(texts("txt_DropRate"), "0~7 0~2 0~4 ");  // what comes only once is first
    // A passed stage no longer offers its first-pass prize. The same window is filled twice, so
    // the old cells must be replaced and not added to.
    window->SetData(stageWith(gains, Pass));
    EXPECT_EQ(texts("txt_DropRate"), "0~2 0~4 ");

    // The second number is red both times; the first gets a colour of its own once it falls below
    // the second.
    window->ShowActionCount(5, 5);
    EXPECT_EQ(texts("txt_ActionCount"), "5/<color=#ff0000>5 ");
    window->ShowActionCount(4, 5);
    EXPECT_EQ(texts("txt_ActionCount"), "<color=#ff6b00>4/<color=#ff0000>5 ");
}

TEST_F(GoodsCells, AStageBeginsWhenItsWindowHasGone) {
    auto window = CreateScreen<UIMenu_AnyStage>(RootCanvas());
    window->SetData(stageWith({}, ENUM_WorldMap_StageStatus::Opened));
    press("btn_Confirm");
    EXPECT_TRUE(window);  // it stays while nothing would begin the stage
    window->OnClose += tell<>("closed ");
    // The closing is told first and the start after it, when the reference to the window must
    // already be empty. Otherwise " too early" would show up in the text.
    window->OnStartChallenge += always([&](UIMenu_StageInfo_Base::Stage stage) {
        told += stage->Name + (window ? " too early" : "");
    });
    press("btn_Confirm");
    EXPECT_EQ(heard(), "closed Ten past seven");
}

TEST_F(GoodsCells, HeldItemsSayWhatTheyAre) {
    auto cell = CreateScreen<UI_Cell_StageInfo_Item>(RootCanvas());
    cell->SetData(*DataUI_GoodsItemAmount_Generater::BuildItem({.Code = 14010002}));
    hold(*cell->RootUI());
    // The count is shown although the player has none.
    EXPECT_EQ(texts("txt_Name") + texts("txt_PlayerCount"), "Rice 0 ");
    letGo();
    EXPECT_EQ(texts("txt_Name"), "");
    hold(*cell->RootUI());
    // The finger is still down here. The description and its blocker must go with the cell at
    // once, as no time is played before the checks.
    cell->DestroyMe();  // the list was filled anew
    EXPECT_EQ(texts("txt_Name"), "");
    EXPECT_FALSE(stage().findAnywhere("obj_Blocker"));
}

TEST_F(GoodsCells, ALuckyBagOpensItsList) {
    auto cell = CreateScreen<UI_Cell_StageInfo_Item>(RootCanvas());
    // Passing true keeps the contents as a list of items, which the window needs. Without it they
    // are just written into the item's text.
    cell->SetData(DataUI_GoodsItemAmount_Generater::BuildItem({.Code = 15020001}, true));
    hold(*cell->RootUI());
    letGo();
    // Unlike a plain description, the list stays after the finger is lifted. The gem comes before
    // the rice though the table names it second: the less likely prize is first.
    EXPECT_EQ(texts("txt_ItemName") + texts("txt_Description") + texts("txt_Amount") + texts("txt_Probability"),
              "Bag Rattles 1 30 2.5% 40% ");
    press("btn_Close");
    EXPECT_EQ(texts("txt_ItemName"), "");
}
