// Values that client and servers have agreed on. The local servers read them here too.
#pragma once
#include <string_view>

namespace pelagor {

inline constexpr int ClientVersionCode = 6;  // by which the entrance servers tell clients apart
inline constexpr std::string_view EntryApplication = "PelagorEntry";  // a game server names its own
inline constexpr std::string_view SetMark = "Y";  // a text flag that is set, such as is_new or NameUpdated
inline constexpr char IdSeparator = ',';          // between the ids of things taken from the temporary bag

// Shops know "09-05-0031" as "gl09_05_0031". A receipt of the game's own till is that code, a blank, and a number that
// comes only once.
inline constexpr std::string_view ProductPrefix = "gl", ReceiptSeparator = " ";
inline constexpr char ProductCodeSeparator = '_';

}  // namespace pelagor
