// Texts with marks in brackets: "[@99-01-0010]" names a message, "[#15-02-0013]" an attribute.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace pelagor {

// Puts what `lookUp` gives for its code in the place of each bracket with this mark, and leaves the others alone.
inline std::string resolveMarks(std::string_view text, char mark, const std::function<std::string(std::string_view)>& lookUp) {
    std::string result;
    while (true) {
        auto open = text.find(std::string{'[', mark}), close = text.find(']', open);
        result += text.substr(0, open);
        if (close == text.npos) return open == text.npos ? result : result.append(text.substr(open));
        result += lookUp(text.substr(open + 2, close - open - 2));
        text.remove_prefix(close + 1);
    }
}

inline std::function<std::string(std::string_view code)> messageText = [](std::string_view code) { return std::string(code); };

}  // namespace pelagor
