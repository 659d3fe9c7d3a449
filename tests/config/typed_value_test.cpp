/*
 * Pins down how typed numbers are resolved, read from text, bound to script values and summed.
 * Type 0 is a percentage of the base handed in; types 1 and 2 stand for the number itself.
 */
#include "config/reading/typed_value.h"

#include <gtest/gtest.h>

#include <cmath>

namespace pelagor {
namespace {

TEST(TypedValue, IsAnAmountOrAPercentage) {
    EXPECT_EQ((TypedValue{0, 20}.Resolve(50)), 10);
    EXPECT_EQ((TypedValue{2, 20}.Resolve(50)), 20);
    // 7 is raised to the least, 10, and then lowered to the most, 5. NAN in the next line sets no
    // limit: 1 + 7 = 8.
    EXPECT_EQ((TypedValue{1, 7}.ResolveClamped(0, 0, 10, 5)), 5);  // the least counts before the most
    EXPECT_EQ((TypedValue{1, 7}.ResolveClamped(1, 0, NAN, NAN)), 8);
    EXPECT_EQ((TypedValue{0, 12.5}.Text()), "12.5%");
}

TEST(TypedValue, IsWrittenOrTakenFromTheScriptValues) {
    // `^2` counts from one, so it has index 1 and takes 8. A reference out of range or without a
    // usable number gives index -1 and the amount 0.
    struct { const char* text; int index; TypedValue value; } cases[] = {
        {"-120", -1, {1, -120}}, {" 0.3 ", -1, {1, 0.3f}}, {"50%", -1, {0, 50}}, {"", -1, {1, 0}},
        {"%", -1, {0, 0}},       {"x", -1, {1, 0}},        {"^2", 1, {1, 8}},    {"^2%", 1, {0, 8}},
        {"^3", -1, {1, 0}},      {"^0", -1, {1, 0}},       {"^x", -1, {1, 0}},   {"^nan", -1, {1, 0}},
        {"^1e30", -1, {1, 0}}};
    for (auto& [text, index, value] : cases) {
        auto read = TypedValueParams::Parse(text, std::vector{5.f, 8.f});
        EXPECT_EQ(read.ScriptIndex, index) << text;
        EXPECT_EQ(read.Value, value) << text;
    }
}

TEST(TypedValue, ListsFollowTheScriptValues) {
    TypedValueList list;
    // -1 keeps its own 9, 0 takes the first script value but stays a percentage, and 3 lies past
    // the script values and becomes 0.
    for (int index : {-1, 0, 3}) list.push_back({index, {0, 9}});
    list.BindParameters(std::vector{1.f, 2.f});
    EXPECT_EQ(list.ValueAt(0, 0), 9);
    EXPECT_EQ(list.TypedValueAt(1), (TypedValue{0, 1}));
    EXPECT_EQ(list.ValueAt(2, 5), 0);
    EXPECT_EQ(list.ValueAt(5, 2.5), 2.5);
    EXPECT_FALSE(list.TypedValueAt(3));
}

TEST(TypedValue, TablesAddUp) {
    TypedValueTable table;
    EXPECT_EQ(table.ValueOf(EnhanceAttr::UnitProduceAmount, 50), 0);
    table.Add(EnhanceAttr::UnitProduceAmount, {1, 5});
    table.Add(EnhanceAttr::UnitProduceAmount, {0, 12});
    table.Add(EnhanceAttr::UnitProduceAmount, {0, 8});
    // 5 + (12 + 8)% of 200 = 45: the percentages are added up, not applied one after the other.
    EXPECT_EQ(table.ValueOf(EnhanceAttr::UnitProduceAmount, 200), 45);
    EXPECT_EQ(table.TotalOf(EnhanceAttr::UnitProduceAmount, 200), 245);
    table.Clear();
    EXPECT_EQ(table.TotalOf(EnhanceAttr::UnitProduceAmount, 200), 200);
}

}  // namespace
}  // namespace pelagor
