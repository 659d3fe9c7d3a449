/*
 * Reads conditions such as `@1&(@2|@3)` and judges them through a callback that says whether a
 * single literal holds. Literals split into a command, a sub-code, an operator and a value, and
 * can compare numbers themselves. The AI of a troop builds on this to decide whether a card is
 * dispatched or passed over.
 */
#include "base/log.h"
#include "config/battle/battle_ai.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

namespace pelagor {
namespace {

// Without brackets, an operator takes all that follows as its right side: `@1&@2|@3` is 1 and (2
// or 3), so 3 alone isn't enough. A negation reaches just as far: `!@1&@2` is not (1 and 2), and
// fails only when both are true.
TEST(Conditions, GroupFromTheRight) {
    struct Case { const char* text; const char* holdsFor; };  // the sets of true literals for which it holds
    const Case cases[] = {
        {"@1&@2|@3", "12 13 123"},
        {"(@1&@2)|@3", "3 12 13 23 123"},
        {"(@1|@2)&@3", "13 23 123"},
        {"!(@1)&@2", "2 23"},
        {"!@1&@2", "- 1 2 3 13 23"},
        {"not @1 and @2", "- 1 2 3 13 23"},
        {"@1 Or @2", "1 2 12 13 23 123"},
        {"@3&!(@1|@2)", "3"},
    };
    for (auto& [text, holdsFor] : cases) {
        BooleanExpressionParser condition(text);
        std::string holds;
        for (std::string truths : {"-", "1", "2", "3", "12", "13", "23", "123"}) {
            // Commands here are single digits, so a literal is true if its digit occurs in
            // `truths`. `-` contains none and stands for nothing being true.
            auto isTrue = [&](auto& literal) { return truths.find(char('0' + literal.Command)) != truths.npos; };
            if (condition.Evaluate(isTrue)) holds += (holds.empty() ? "" : " ") + truths;
        }
        EXPECT_EQ(holds, holdsFor) << text;
    }
}

// The first refusal already settles `&`, but the other literals are asked all the same, so a
// callback may count on seeing each of them.
TEST(Conditions, JudgeEveryLiteral) {
    int judged = 0;
    auto refuses = [&](auto&) {
        ++judged;
        return false;
    };
    EXPECT_FALSE(BooleanExpressionParser("@1&@2&@3").Evaluate(refuses));
    EXPECT_EQ(judged, 3);
    EXPECT_TRUE(BooleanExpressionParser("@1&@2").Evaluate(nullptr));
}

// A text that can't be read is still a condition: it is there, never holds and logs one line. An
// empty text is no condition at all, though a blank is. Callers can thus tell a broken condition
// from none.
TEST(Conditions, ThatCantBeReadNeverHold) {
    auto yes = [](auto&) { return true; };
    for (auto text : {"(@1", "@1)", "@1&", "&", "!", "()", "@1(@2)", " "}) {
        LogCapture log;
        BooleanExpressionParser condition(text);
        EXPECT_TRUE(condition) << text;
        EXPECT_FALSE(condition.Evaluate(yes)) << text;
        EXPECT_EQ(log.lines.size(), 1u) << text;
    }
    BooleanExpressionParser none("");
    EXPECT_FALSE(none);
    EXPECT_FALSE(none.Evaluate(yes));
}

TEST(Conditions, LiteralsKeepWhatTheyCanRead) {
    using enum ENUM_CompairOperateFlag;
    struct Case {
        const char* text;
        int command;
        const char* subCode;
        ENUM_CompairOperateFlag flag;
        TypedValue value;
        int index = -1;
    };
    // Without `@` nothing is read, and a command that isn't a number becomes 0. `=` after `<` or
    // `>` joins it, while in `=<` the later sign replaces it. `%` makes the value a ratio, of type
    // 0. `^2` takes the second parameter, 8, and keeps its index 1; `^3` lies beyond the two and
    // gives 0.
    const Case cases[] = {
        {"@13:2001>=3", 13, "2001", MoreEqual, {1, 3}},
        {"@7", 7, "", None_, {1, 0}},
        {"7>3", -1, "", None_, {1, 0}},
        {"@abc>1", 0, "", More, {1, 1}},
        {"@1-3>1", 0, "", More, {1, 1}},
        {"@1>>=2", 1, "", MoreEqual, {1, 2}},
        {"@1=<2", 1, "", Less, {1, 2}},
        {"@1==2", 1, "", Equal, {1, 2}},
        {"@1<=2.5%", 1, "", LessEqual, {0, 2.5}},
        {"@2<=^2", 2, "", LessEqual, {1, 8}, 1},
        {"@2<=^3", 2, "", LessEqual, {1, 0}},
        {"@2>x", 2, "", More, {1, 0}},
    };
    const float parameters[] = {5, 8};
    for (auto& [text, command, subCode, flag, value, index] : cases) {
        ConditionLiteral literal(text, parameters);
        EXPECT_EQ(literal.Command, command) << text;
        EXPECT_EQ(literal.SubCode, subCode) << text;
        EXPECT_EQ(literal.OPFlag, flag) << text;
        EXPECT_EQ(literal.Value.Value, value) << text;
        EXPECT_EQ(literal.Value.ScriptIndex, index) << text;
    }
    EXPECT_EQ(BooleanExpressionParser("(@5>1)|@6").RootConditionLiteral()->Command, 5);
}

TEST(Conditions, PercentagesNeedAWhole) {
    auto compare = [](const char* text, auto... numbers) { return ConditionLiteral(text, {}).Compare(numbers...); };
    EXPECT_TRUE(compare("@5<50%", 40, 100));
    EXPECT_FALSE(compare("@5<50%", 60, 100));
    // A ratio compares the number with its whole, 40 of 100 being 40%. Without a whole it never
    // holds.
    EXPECT_FALSE(compare("@5<50%", 40));
    EXPECT_TRUE(compare("@5<50", 40));
    EXPECT_FALSE(compare("@5<=50", NAN));
    // With no operator there is nothing to compare, so even NaN passes.
    EXPECT_TRUE(compare("@5", NAN));
    // Equality is exact: a difference of 1e-7 is enough to fail.
    EXPECT_FALSE(compare("@1=0.1", 0.1f + 1e-7f));
    EXPECT_TRUE(compare("@1=0.1", 0.1f));
}

TEST(BattleAI, CardsAreDispatchedBeforeTheyArePassedOver) {
    AITroop troop;
    troop.SetupData({.Index = 3,
                     .CommonDispatchCondition = "@2",
                     .AICards = {{{1, "@1", "@2"}, {1, "@2", ""}, {2, "", ""}}}});
    // Card 1 is listed twice and only its first entry stays, so index 1 below is card 2. It has no
    // conditions and remains undecided whatever is true.
    ASSERT_EQ(troop.CardConditions.size(), 2u);

    auto status = [&](std::size_t card, std::initializer_list<int> truths) {
        auto isTrue = [&](auto& literal) { return std::ranges::find(truths, literal.Command) != truths.end(); };
        return troop.CardConditions[card].Status(isTrue);
    };

    // Both conditions of the card hold here, and dispatching wins over aborting.
    EXPECT_EQ(status(0, {1, 2}), AICardCondition::Dispatch);
    EXPECT_EQ(status(0, {2}), AICardCondition::Abort);
    EXPECT_EQ(status(0, {}), AICardCondition::Undecided);
    EXPECT_EQ(status(1, {1, 2}), AICardCondition::Undecided);
    EXPECT_TRUE(troop.CommonDispatchCondition);
    EXPECT_FALSE(troop.TowerCannonCondition);

    // Index 4 is refused: the code becomes -1, and the condition that came with it isn't taken
    // over.
    troop.SetupData({.Index = 4, .TowerCannonCondition = "@1"});
    EXPECT_EQ(troop.Code, -1);
    EXPECT_FALSE(troop.TowerCannonCondition);
}

}  // namespace
}  // namespace pelagor
