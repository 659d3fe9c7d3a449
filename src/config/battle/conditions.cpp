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
    if (auto value = next(); !value.empty()) Value = TypedValueParams::parse(value, parameters);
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

// How many values a step takes. It leaves one.
static int operandsOf(char sign) {
    if (sign == 'x') return 0;
    return sign == '!' ? 1 : 2;
}

BooleanExpressionParser::BooleanExpressionParser(std::string text, std::span<const float> parameters) : given_(!text.empty()) {
    if (!given_) return;
    std::string signs = text;
    std::ranges::transform(signs, signs.begin(), [](char c) { return c >= 'a' && c <= 'z' ? char(c - 'a' + 'A') : c; });
    for (auto [word, sign] : {std::pair(AndWord, "&"), {OrWord, "|"}, {NotWord, "!"}, {std::string_view(" "), ""}})
        signs = replaceAll(signs, word, sign);

    std::string waiting;
    int values = 0;  // that the steps so far leave
    bool sound = true;
    auto step = [&](char sign) {
        steps_ += sign;
        sound = sound && sign != '(' && values >= operandsOf(sign);
        values += 1 - operandsOf(sign);
    };
    auto last = [&] { return waiting.empty() ? '\0' : waiting.back(); };
    auto take = [&] {
        step(last());
        waiting.pop_back();
    };
    for (std::size_t at = 0; at < signs.size(); ++at) {
        if (signs[at] == ')') {
            while (last() && last() != '(') take();
            if (!last()) sound = false;
            else waiting.pop_back();
            if (last() == '!') take();
        } else if (std::string_view("(!&|").find(signs[at]) != std::string_view::npos) {
            waiting += signs[at];
        } else {
            auto end = std::min(signs.find_first_of("()!&|", at), signs.size());
            literals_.emplace_back(signs.substr(at, end - at), parameters);
            step('x');
            at = end - 1;
        }
    }
    while (last()) take();
    if (sound && values == 1) return;
    logError("Condition can't be read: " + text);
    steps_.clear();
    literals_.clear();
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
