/*
 * Finds a code's name by reading the enumeration's declaration as text and counting along as the
 * language does.
 */
#include "base/code_names.h"

#include "base/numbers.h"
#include "base/text.h"

#include <algorithm>

namespace pelagor {

// `members` is the list as it was declared: "A = 1, B, C = 7".
std::string_view memberNamed(std::string_view members, std::int64_t code) {
    constexpr std::string_view equalSign = " = ";
    for (std::int64_t next = 0; !members.empty(); ++next) {
        auto end = std::min(members.find(','), members.size());
        auto member = trim(members.substr(0, end));
        members.remove_prefix(std::min(end + 1, members.size()));

        auto equals = member.find(equalSign);
        if (equals != member.npos) {
            auto number = member.substr(equals + equalSign.size());
            // A written number restarts the count. For "A = 1, B, C = 7" and code 2, A sets next
            // to 1, the loop raises it to 2, and B matches.
            next = parseNumber<std::int64_t>(number).value_or(next);
        }
        if (next == code) return member.substr(0, equals);
    }
    return {};
}

}  // namespace pelagor
