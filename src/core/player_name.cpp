#include "core/player_name.h"

#include "base/text.h"

namespace pelagor {

std::optional<Message> ProblemOfName(const std::string& name) {
    constexpr std::size_t tooLong = 8;  // in UTF-16, where some signs take two
    if (trim(name).empty()) return Message::EnterName;
    if (toUtf16(name).size() >= tooLong) return Message::NameTooLong;
    return {};
}

}  // namespace pelagor
