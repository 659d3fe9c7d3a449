// Texts with marks in brackets: "[@99-01-0010]" names a message, "[#15-02-0013 * 100]" an attribute to calculate with.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace pelagor {

// Puts what `lookUp` gives for its code in the place of each bracket with this mark, and leaves other brackets alone.
// An empty bracket ends the text.
std::string ResolveMarks(std::string_view text, char mark,
                         const std::function<std::string(std::string_view code)>& lookUp);

std::string ResolveMessages(std::string_view text);
std::string ResolveAttributes(std::string_view text, const std::function<std::string(int attr)>& attrText);

}  // namespace pelagor
