// Numbered codes that know their names: with PG_CODES(Door, int, Open = 1, Shut), codeName(Door::Shut) is "Shut". A
// number without a name gives "".
#pragma once
#include <cstdint>
#include <string_view>

#define PG_CODES(Enum, Number, ...)             \
    enum class Enum : Number { __VA_ARGS__ };   \
    constexpr std::string_view membersOf(Enum) { return #__VA_ARGS__; }

namespace pelagor {

std::string_view memberNamed(std::string_view members, std::int64_t code);
template <class Enum> std::string_view codeName(Enum code) { return memberNamed(membersOf(code), std::int64_t(code)); }

}  // namespace pelagor
