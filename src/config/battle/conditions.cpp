#include "config/battle/conditions.h"

#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/fixed_texts.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

ConditionLiteral::ConditionLiteral(std::string text, std::span<const float> parameters) : Text(std::move(text)) {
    using enum ENUM_CompairOperateFlag;
    std::string_view rest = Text;
    if (!rest.starts_with(ConditionMark)) return;
    auto next = [&] {  // up to the next sign
        auto piece = rest.substr(0, rest.find_first_of("@:><="));
        rest.remove_prefix(piece.size());
        return piece;
    };
    rest.remove_prefix(1);
    Command = parseNumber<int>(next()).value_or(0);
    if (rest.starts_with(':')) {
        rest.remove_prefix(1);
        SubCode = next();
    }
    for (; !rest.empty() && rest[0] >= '<' && rest[0] <= '>'; rest.remove_prefix(1)) {
        if (rest[0] == '>') OPFlag = More;
        else if (rest[0] == '<') OPFlag = Less;
        else if (OPFlag == Less) OPFlag = LessEqual;
        else if (OPFlag == More) OPFlag = MoreEqual;
        else OPFlag = Equal;
    }
    if (OPFlag == None_) return;
    if (auto value = next(); !value.empty()) Value = TypedValueParams::Parse(value, parameters);
}

bool ConditionLiteral::Compare(float actual, float full) const {
    using enum ENUM_CompairOperateFlag;
    auto [kind, value] = Value.Value;
    if (kind == 0) {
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
    std::ranges::transform(text, text.begin(), [](char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; });
    for (auto [word, sign] : {std::pair(AndWord, "&"), {OrWord, "|"}, {NotWord, "!"}, {std::string_view(" "), ""}})
        text = replaceAll(text, word, sign);
    return text;
}

// Puts operators behind their operands: "A&!(B)" comes out as "xx!&", where 'x' is the next literal.
class StepOrder {
public:
    void literal() { step('x'); }
    void open(char sign) { waiting_ += sign; }  // an operator or '('
    void closeBracket() {
        while (last() && last() != '(') takeLast();
        if (last()) waiting_.pop_back();
        else isGood_ = false;
        if (last() == '!') takeLast();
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

BooleanExpressionParser::BooleanExpressionParser(std::string text, std::span<const float> parameters) : given_(!text.empty()) {
    if (!given_) return;
    std::string signs = withSigns(text);
    StepOrder order;
    for (std::size_t at = 0; at < signs.size(); ++at) {
        if (signs[at] == ')') {
            order.closeBracket();
        } else if (std::string_view("(!&|").find(signs[at]) != std::string_view::npos) {
            order.open(signs[at]);
        } else {
            auto end = std::min(signs.find_first_of("()!&|", at), signs.size());
            literals_.emplace_back(signs.substr(at, end - at), parameters);
            order.literal();
            at = end - 1;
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
    if (steps_.empty() || !judge) return !steps_.empty();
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
            values.back() = sign == '&' ? values.back() && right : values.back() || right;
        }
    }
    return values.back();
}

}  // namespace pelagor
