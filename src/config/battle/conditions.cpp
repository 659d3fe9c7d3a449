/*
 * Turns a condition text into literals and a string of steps, then works the steps off on a small
 * stack. The constructor of BooleanExpressionParser reduces the text to single signs, cuts it into
 * pieces and feeds them to StepOrder, while each literal piece becomes a ConditionLiteral.
 * Evaluate walks the steps and hands the judge the next literal at each 'x', in the order of the
 * text. Text that can't be read leaves no steps, and Evaluate returns false for it.
 */
#include "config/battle/conditions.h"

#include "base/json.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/fixed_texts.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

using enum ENUM_CompairOperateFlag;

// Takes the comparison that the text begins with, such as ">=".
static ENUM_CompairOperateFlag takeComparison(std::string_view& text) {
    auto signs = text.substr(0, text.find_first_not_of("<=>"));
    text.remove_prefix(signs.size());

    auto comparison = None_;
    // Signs build on each other: '>' gives More and a '=' after it MoreEqual, while '=' alone
    // gives Equal. No sign leaves None_.
    for (char sign : signs) {
        if (sign == '>') comparison = More;
        else if (sign == '<') comparison = Less;
        else if (comparison == Less) comparison = LessEqual;
        else if (comparison == More) comparison = MoreEqual;
        else comparison = Equal;
    }
    return comparison;
}

// Takes "@13:2001>=3" apart from left to right: Command 13, SubCode "2001", OPFlag MoreEqual,
// Value 3. The views point into the member Text, since the parameter has been moved from.
ConditionLiteral::ConditionLiteral(std::string text, std::span<const float> parameters) : Text(std::move(text)) {
    std::string_view rest = Text;
    auto take = [&](char sign) {
        bool isThere = rest.starts_with(sign);
        if (isThere) rest.remove_prefix(1);
        return isThere;
    };
    auto takePart = [&] {  // up to the next sign
        auto piece = rest.substr(0, rest.find_first_of("@:><="));
        rest.remove_prefix(piece.size());
        return piece;
    };

    if (!take(ConditionMark)) {
        tellMisfit(Text);
        return;
    }

    auto command = parseNumber<int>(takePart());
    if (!command) tellMisfit(Text);
    // A number that can't be read gives 0, whereas a missing mark has already left Command at -1.
    Command = command.value_or(0);
    if (take(':')) SubCode = takePart();

    OPFlag = takeComparison(rest);
    auto value = takePart();
    if (OPFlag != None_ && !value.empty()) Value = TypedValueParams::Parse(value, parameters);
}

// Percentages count on a scale of 100: 30 of 80 is 37.5, so "< 50%" holds.
bool ConditionLiteral::Compare(float actual, float full) const {
    auto [kind, value] = Value.Value;
    if (kind == TypedValue::Percentage) {
        if (std::isnan(full)) return false;
        actual = actual / full * 100;
    }

    switch (OPFlag) {
        case More: return actual > value;
        case MoreEqual: return actual >= value;
        case Less: return actual < value;
        case LessEqual: return actual <= value;
        case Equal: return actual == value;
        default: return true;
    }
}

namespace {

// "a AND NOT (b)" becomes "A&!(B)".
std::string withSigns(std::string text) {
    auto upperCase = [](char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; };
    // Comes before the words are replaced, so that "and" counts as well. Literals change too: a
    // SubCode reaches the judge in capitals and without spaces.
    std::ranges::transform(text, text.begin(), upperCase);

    constexpr std::pair<std::string_view, std::string_view> signs[] = {
        {AndWord, "&"}, {OrWord, "|"}, {NotWord, "!"}, {" ", ""}};
    for (auto [word, sign] : signs) text = replaceAll(text, word, sign);
    return text;
}

// Takes one sign, or a literal up to the next sign.
std::string_view takePiece(std::string_view& text) {
    // A sign at the front gives length 0, which becomes 1, so each call takes something and the
    // caller's loop ends.
    auto length = std::max<std::size_t>(text.find_first_of("()!&|"), 1);
    auto piece = text.substr(0, length);
    text.remove_prefix(piece.size());
    return piece;
}

// Puts operators behind their operands: "A&!(B)" comes out as "xx!&", where 'x' is the next literal.
class StepOrder {
public:
    void literal() { step('x'); }
    // Operators wait until a bracket closes or the text ends, and the latest leaves first: "A&B|C"
    // comes out as "xxx|&", which is A&(B|C).
    void open(char sign) { waiting_ += sign; }  // an operator or '('

    void closeBracket() {
        while (last() && last() != '(') takeLast();
        if (last()) waiting_.pop_back();
        else isGood_ = false;

        if (last() == '!') takeLast();  // the NOT in front of this group
    }

    std::optional<std::string> finish() {  // none for what can't be read
        while (last()) takeLast();
        return isGood_ && values_ == 1 ? std::optional(steps_) : std::nullopt;
    }

private:
    char last() const { return waiting_.empty() ? '\0' : waiting_.back(); }

    void takeLast() {
        step(last());
        waiting_.pop_back();
    }

    // A literal adds one value, NOT replaces one, AND and OR make one of two. An operator short of
    // operands, or a '(' left open at the end, makes the text unreadable.
    void step(char sign) {
        int operands = sign == '!' ? 1 : 2;
        if (sign == 'x') operands = 0;

        steps_ += sign;
        isGood_ = isGood_ && sign != '(' && values_ >= operands;
        values_ += 1 - operands;
    }

    std::string steps_, waiting_;
    int values_ = 0;  // that the steps so far leave
    bool isGood_ = true;
};

}  // namespace

BooleanExpressionParser::BooleanExpressionParser(std::string text, std::span<const float> parameters)
    : given_(!text.empty()) {
    if (!given_) return;

    std::string signs = withSigns(text);
    std::string_view rest = signs;
    StepOrder order;
    while (!rest.empty()) {
        auto piece = takePiece(rest);
        switch (piece[0]) {
            case ')': order.closeBracket(); break;
            case '(':
            case '!':
            case '&':
            case '|': order.open(piece[0]); break;
            default:
                literals_.emplace_back(std::string(piece), parameters);
                order.literal();
        }
    }

    if (auto steps = order.finish()) {
        steps_ = std::move(*steps);
    } else {
        logError("Condition can't be read: " + text);
        literals_.clear();
    }
}

bool BooleanExpressionParser::Evaluate(const ConditionJudge& judge) const {
    if (steps_.empty()) return false;
    // Without a judge, a condition that could be read holds.
    if (!judge) return true;

    // Holds char because vector<bool> has no real references that "left" could bind to.
    std::vector<char> values;
    auto literal = literals_.begin();
    for (char sign : steps_) {
        if (sign == 'x') {
            values.push_back(judge(*literal++));
        } else if (sign == '!') {
            values.back() = !values.back();
        } else {
            char right = values.back();
            values.pop_back();
            char& left = values.back();
            left = sign == '&' ? left && right : left || right;
        }
    }
    return values.back();
}

}  // namespace pelagor
