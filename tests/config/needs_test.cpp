// What is missing, and whether it fits: the rules that screens and servers share.
#include "config/trade/needs.h"

#include "config/trade/property_tables.h"
#include "tests/config/table_files.h"

namespace pelagor {
namespace {

constexpr int rice = 14010002, gems = 14010005, buns = 15010001, keys = 15010002;

struct Needs : testing::Test {
    // Chosen so that the need below is met exactly: level 5, phase 1, a farm of level 3 and 10
    // rice. Raising any one limit makes it missing.
    std::map<int, int> owned{{rice, 10}, {gems, 1}};
    // Looks into owned at each call, and a code that is not there counts as 0.
    Means means{5, [this](int code) { return owned[code]; },
                [](ENUM_BuildingCategory kind) { return kind == ENUM_BuildingCategory::Farm ? 3 : 0; }};
    Data_UpgradeNeedAttr need{.LimitedPlayerLevel = 5,
                              .LimitedOwnerPhase = 1,
                              .LimitedBySubGrp = 2,
                              .LimitedSubGrpLevel = 3,
                              .NeedThingsList = {{rice, 10}}};

    std::string missing() const {  // level, phase, building and its level, things
        auto missing = MissingForUpgrade(need, means, 1);
        std::string text;
        // For levels and the phase the required value is reported, for things only the difference.
        for (int one : {missing.PlayerLevel, missing.OwnerPhase, int(missing.Building), missing.BuildingLevel})
            text += std::to_string(one) + ' ';
        for (auto& [code, more] : missing.Things) text += std::to_string(code) + ":" + std::to_string(more) + ' ';
        EXPECT_EQ(bool(missing), text != "0 0 0 0 ");
        return text;
    }
};

TEST_F(Needs, TellAllThatIsMissing) {
    EXPECT_EQ(missing(), "0 0 0 0 ");
    need.LimitedPlayerLevel = 6;
    EXPECT_EQ(missing(), "6 0 0 0 ");
    need.LimitedOwnerPhase = 2;
    need.LimitedSubGrpLevel = 4;
    // Rice is added up before it is compared: 9 + 9 - 10 = 8, although each entry alone could be
    // paid.
    need.NeedThingsList = {{rice, 9}, {gems, 3}, {rice, 9}};  // together too much
    EXPECT_EQ(missing(), "6 2 2 4 14010002:8 14010005:2 ");
    // Without a building its level 9 is not asked for either.
    need = {.LimitedBySubGrp = -1, .LimitedSubGrpLevel = 9};  // no building
    EXPECT_EQ(missing(), "0 0 0 0 ");
}

TEST_F(Needs, HeroesStayBelowThePlayer) {
    using enum ENUM_UpgradeStatus;
    EXPECT_EQ(LearningStatus(&need, false, 6), Sucess);
    // The player's level must be above the required 5, not equal to it.
    EXPECT_EQ(LearningStatus(&need, false, 5), LimitedPlayerLevel);
    // The highest level is reported even though the player's level would do.
    EXPECT_EQ(LearningStatus(&need, true, 6), MaxLevel);
    EXPECT_EQ(LearningStatus(nullptr, false, 6), DataError);
}

TEST(Hurrying, PaysForEachPartThatHasBegun) {
    struct {
        double left;
        int seconds, needed;
    } cases[] = {{600, 300, 2}, {600.5, 300, 3}, {1, 300, 1}, {0, 300, 0}, {-5, 300, 0}, {600, 0, 0}};
    // Parts are rounded up: 600.5 / 300 needs 3. No time left, or a part of 0 seconds, needs none.
    for (auto& [left, seconds, needed] : cases) EXPECT_EQ(CountToHurry(left, seconds), needed) << left;
}

TEST(Room, IsFoundInStacksFirst) {
    GoodsTable goods;
    TableFiles files;
    // Buns stack up to 5 in a cell; keys do not stack, so each takes a cell of its own.
    ASSERT_TRUE(files.load(goods, R"({"types":[
        {"attrs":[{"code":"00-02-0000","value":"15010001"},{"code":"00-02-0006","value":"1"},
                  {"code":"00-02-0007","value":"5"}]},
        {"attrs":[{"code":"00-02-0000","value":"15010002"}]}]})"));

    // These fill three cells and leave room for 0 + 2 + 1 = 3 more buns.
    const Things stacks{{buns, 5}, {buns, 3}, {buns, 4}};
    struct {
        int cells;
        Things gains;
        bool fits;
        // Payment is taken off first, from the front: 5 buns empty the first stack and free its
        // cell, 4 leave one bun in it, and 3 and 5 together empty two.
        Things paid = {};
    } cases[] = {{3, {{buns, 3}}, true},  {3, {{buns, 4}}, false},            {4, {{buns, 8}}, true},
                 {3, {{keys, 1}}, false}, {5, {{keys, 1}, {keys, 2}}, false}, {6, {{keys, 3}, {buns, 3}}, true},
                 {2, {}, true},           {2, {{rice, 99}}, true},             {2, {{buns, 1}}, false},
                 {3, {{keys, 1}}, true, {{buns, 5}}},  {3, {{keys, 1}}, false, {{buns, 4}}},
                 {3, {{keys, 2}}, true, {{buns, 3}, {buns, 5}}}};
    // Rice is not in the goods table and takes no room, so even 99 fit where the cells are already
    // exceeded.
    for (auto& [cells, gains, fits, paid] : cases)
        EXPECT_EQ(HasRoomFor(goods, stacks, cells, gains, paid), fits)
            << cells << ' ' << gains.size() << ' ' << paid.size();
}

}  // namespace
}  // namespace pelagor
