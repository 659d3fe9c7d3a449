#include "config/reading/marked_text.h"

#include "base/numbers.h"
#include "base/text.h"
#include "config/reading/formula.h"
#include "core/code_text.h"
#include "core/game_message.h"

namespace pelagor {

static std::string result(std::string_view content, std::string_view token, std::string value) {
    auto number = content == token ? std::nullopt : parseNumber<double>(value);
    auto calculated = number ? Calculate(replaceAll(content, token, FormulaVariable), *number) : std::nullopt;
    return calculated ? digitsText(*calculated, 15) : value;
}

std::string ResolveMarks(std::string_view text, char mark, const std::function<std::string(std::string_view)>& lookUp) {
    if (text.find(mark) == text.npos) return std::string(text);
    std::string resolved;
    while (true) {
        auto open = text.find(OpenMark), close = text.find(CloseMark, open);
        if (close == text.npos) return resolved.append(text);
        resolved += text.substr(0, open);
        auto content = text.substr(open + OpenMark.size(), close - open - OpenMark.size());
        if (content.empty()) return resolved;
        if (auto start = content.find(mark); start == content.npos) {
            resolved.append(text, open, close + CloseMark.size() - open);
        } else {
            auto token = content.substr(start, content.find(' ', start) - start);
            resolved += result(content, token, lookUp(token.substr(1)));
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
