// Texts that client and servers have agreed on. The local servers read them here too.
#pragma once
#include <string_view>

namespace pelagor {

inline constexpr std::string_view EntryApplication = "PelagorEntry";  // of the entry servers; a game server names its own
inline constexpr std::string_view SetMark = "Y";                      // a text flag that is set, such as is_new or NameUpdated

}  // namespace pelagor
