/*
 * Replaces marks in brackets with messages or attribute values. ResolveMarks walks the text for
 * both, and the function passed in supplies the value for each code. What it supplies isn't
 * searched for marks again.
 */
#include "config/reading/marked_text.h"

#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/formula.h"
#include "core/code_text.h"
#include "core/game_message.h"

namespace pelagor {

// A bracket may hold more than its marked code. Then it is a formula, and the code's value a number in it.
static std::string resultOf(std::string_view content, std::string_view marked, std::string value) {
    // For "[#15-02-0013 * 100]" and a value of 0.25, the code gives way to the variable and the
    // result is 25. A value that is no number, or a content that is no formula, leaves the bare
    // value.
    if (content == marked) return value;
    auto number = parseNumber<double>(value);
    if (!number) return value;

    auto formula = replaceAll(content, marked, FormulaVariable);
    auto calculated = Calculate(formula, *number);
    constexpr int digits = 15;  // as many as a double surely has
    return calculated ? digitsText(*calculated, digits) : value;
}

std::string ResolveMarks(std::string_view text, char mark, const std::function<std::string(std::string_view)>& lookUp) {
    // A text without this mark stays whole, even if it has an empty bracket.
    if (text.find(mark) == text.npos) return std::string(text);

    std::string resolved;
    while (true) {
        // Without an opening mark the second search starts at npos and finds nothing either, so
        // one test covers both.
        auto open = text.find(OpenMark), close = text.find(CloseMark, open);
        if (close == text.npos) return resolved.append(text);

        resolved += text.substr(0, open);
        auto bracket = text.substr(open, close + CloseMark.size() - open);
        auto content = bracket.substr(OpenMark.size(), close - open - OpenMark.size());
        if (content.empty()) return resolved;

        auto start = content.find(mark);
        if (start == content.npos) {
            resolved += bracket;
        } else {
            // The code ends at the next space or with the content, so a formula needs a space
            // after it.
            auto marked = content.substr(start, content.find(' ', start) - start);
            resolved += resultOf(content, marked, lookUp(marked.substr(1)));
        }
        text.remove_prefix(close + CloseMark.size());
    }
}

std::string ResolveMessages(std::string_view text) {
    return ResolveMarks(text, MessageMark, [](std::string_view code) { return PGGameMessage::GetMessage(code); });
}

std::string ResolveAttributes(std::string_view text, const std::function<std::string(int)>& attrText) {
    return ResolveMarks(text, AttributeMark, [&](std::string_view code) { return attrText(ParseAttrCode(code)); });
}

}  // namespace pelagor
