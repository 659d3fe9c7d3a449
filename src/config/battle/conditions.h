// Conditions in the texts of tables, such as "@13:2001 >= 3 AND NOT (@7 < 50%)".
// Each literal asks for a measurement by its command; the battle answers it through a ConditionJudge.
//
// AND and OR bind alike and group from the right: A & B | C is A & (B | C).
// NOT takes the group that follows it, or else the whole rest: !(A) & B is (!A) & B, but !A & B is !(A & B).
#pragma once
#include "config/reading/typed_value.h"

#include <functional>
#include <limits>

namespace pelagor {

enum class ENUM_CompairOperateFlag { None_, More, MoreEqual, Less, LessEqual, Equal };

struct ConditionLiteral {
    std::string Text;
    int Command = -1;     // which measurement
    std::string SubCode;  // of what: most often a role or skill code
    ENUM_CompairOperateFlag OPFlag = ENUM_CompairOperateFlag::None_;
    TypedValueParams Value{-1, {1, 0}};

    ConditionLiteral() = default;
    ConditionLiteral(std::string text, std::span<const float> parameters);

    // Percentages compare with what the measurement can be at most, and never hold where it has no such limit.
    bool Compare(float actual, float full = std::numeric_limits<float>::quiet_NaN()) const;
};

using ConditionJudge = std::function<bool(const ConditionLiteral& literal)>;

class BooleanExpressionParser {
public:
    BooleanExpressionParser() = default;
    // "^2" in the text stands for the second parameter.
    explicit BooleanExpressionParser(std::string text, std::span<const float> parameters = {});

    explicit operator bool() const { return given_; }  // whether there is a condition at all
    bool IsBroken() const { return given_ && steps_.empty(); }  // it can't be read
    // Asks for every literal, whatever the others say. A condition that is empty or can't be read never holds.
    bool Evaluate(const ConditionJudge& judge) const;
    const ConditionLiteral* RootConditionLiteral() const { return literals_.empty() ? nullptr : &literals_.front(); }

private:
    bool given_ = false;
    std::vector<ConditionLiteral> literals_;
    std::string steps_;  // operators behind their operands; 'x' is the next literal
};

}  // namespace pelagor
