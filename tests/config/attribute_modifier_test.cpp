/*
 * Folds lists of typed values, position by position, into modifiers, and applies a modifier to a
 * number within limits. A value's type decides where it goes: 1 is an amount or a code, 0 a ratio
 * in percent. Build starts afresh, while Accumulate adds to what is there.
 */
#include "config/heroes/attribute_modifier.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace pelagor;

static TypedValueList values(std::initializer_list<TypedValue> all) {
    TypedValueList list;
    for (auto value : all) list.push_back({-1, value});
    return list;
}

TEST(TypedValueGroupList, GathersAmountsAndRatiosByPosition) {
    TypedValueGroupList group;
    group.BuildAmounts(values({{1, 4}}));
    group.AccumulateAmounts(values({{1, 4}, {0, 50}, {2, 10}}));
    ASSERT_EQ(group.size(), 3u);
    EXPECT_EQ(group.ModifierAt(0)->Flat, 8);
    EXPECT_FALSE(group.ModifierAt(0)->Ratio);
    EXPECT_EQ(group.ModifierAt(1)->Delta(30), 15);
    EXPECT_EQ(group.ModifierAt(2)->Ratio, 10);
    EXPECT_FALSE(group.ModifierAt(3) || group.ModifierAt(-1));
    group.BuildAmounts(values({{1, 1}}));
    EXPECT_EQ(group.size(), 1u);
}

TEST(TypedValueGroupList, GathersCodesOnce) {
    TypedValueGroupList group;
    group.BuildCodes(values({{1, 7.9f}, {0, 3}}));
    group.AccumulateCodes(values({{1, 7.2f}, {1, 5}}));
    // Codes lose their fractions, so 7.9 and 7.2 are one code. The 3 is a ratio and gives none.
    EXPECT_EQ(group[0].Codes, std::set{7});
    EXPECT_EQ(group[1].Codes, std::set{5});
}

TEST(AttributeModifier, StaysBetweenItsLimits) {
    AttributeModifier half{.Flat = -1, .Ratio = -50, .Codes = {}};
    float none = std::nanf("");
    // 10 - 1 - 50% of 10 = 4. NaN means no limit on that side.
    EXPECT_EQ(AttributeModifier::Apply(&half, 10, 10, none, none), 4);
    EXPECT_EQ(AttributeModifier::Apply(&half, 10, 10, 6, none), 6);
    EXPECT_EQ(AttributeModifier::Apply(nullptr, 10, 10, none, 7), 7);
}
