/*
 * Checks how marks in square brackets are replaced in texts and how the formulas inside them are
 * calculated. ResolveAttributes gets a function that gives the text of an attribute and puts it,
 * or the result of a formula around it, in place of the mark. ResolveMessages handles the marks
 * for messages and leaves those for attributes to a later step. Calculate takes a formula and the
 * value of x, and gives no result for what it cannot read.
 */
#include "config/reading/formula.h"
#include "config/reading/marked_text.h"
#include "core/game_message.h"

#include <gtest/gtest.h>

namespace pelagor {
namespace {

TEST(MarkedText, ShowsAttributes) {
    // Where calculating fails, the attribute's own text is shown. An empty pair of brackets cuts
    // the text off there, but only if the text has an attribute mark as well.
    struct { const char* text; const char* shown; } cases[] = {
        {"no mark [here]", "no mark [here]"},
        {"[#15-03-0000]", "0.25"},
        {"a [#15-03-0000 * 100]% chance", "a 25% chance"},
        {"[100 * #15-03-0000] [round(#15-03-0000 )]", "25 0"},
        {"[#15-04-0000 * 100]", "much"},      // not a number
        {"[#15-03-0000 *]", "0.25"},          // not a formula
        {"[#15-03-000]", "none"},
        {"[note] [#15-03-0000]", "[note] 0.25"},
        {"[#15-03-0000", "[#15-03-0000"},
        {"a[]b [#15-03-0000]", "a"},
        {"a[]b", "a[]b"}};
    auto attrText = [](int attr) -> std::string { return attr == 30000 ? "0.25" : attr == 40000 ? "much" : "none"; };
    for (auto& [text, shown] : cases) EXPECT_EQ(ResolveAttributes(text, attrText), shown) << text;
}

TEST(MarkedText, MessagesLeaveAttributesAlone) {
    PGGameMessage::Add({{99010002, "power"}});
    EXPECT_EQ(ResolveMessages("[@99-01-0002]: [#03-03-0000]"), "power: [#03-03-0000]");
    // An unknown message leaves nothing behind, not even its mark.
    EXPECT_EQ(ResolveMessages("[@99-01-0003]!"), "!");
}

TEST(Formula, Calculates) {
    struct { const char* formula; double result; } cases[] = {
        {"1 + 2 * 3 - 4 / 2", 5},
        {"(1 + x) * -x", -6},
        {"max(x, 3) + min(1, floor(2.7))", 4},
        {"sqrt(16) - ceil(0.1)", 3},
        {"2*pi/pi", 2}};
    // x is 2 here, so (1 + x) * -x is 3 * -2 = -6.
    for (auto& [formula, result] : cases) EXPECT_EQ(Calculate(formula, 2), result) << formula;

    for (auto formula : {"", "1 +", "(1", "1)", "sin(1)", "max(1)", "1 2", "abs 1"})
        EXPECT_FALSE(Calculate(formula, 2)) << formula;
    // Very deep nesting must end in a missing result too, not in an exhausted stack.
    EXPECT_FALSE(Calculate(std::string(100000, '('), 2));
    EXPECT_FALSE(Calculate(std::string(100000, '-'), 2));
}

}  // namespace
}  // namespace pelagor
