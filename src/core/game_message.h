// The texts that the player reads, by code. Ask from any thread, also while a newer pack comes in.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

namespace pelagor {

struct PGGameMessage {
    // Screens use short ids, which are ints: 8 is message 9900000008. A whole code is a 64-bit number. Unknown ones are empty.
    static constexpr std::int64_t MessageBase = 9900000000;
    static std::string GetMessage(std::int64_t code);
    static std::string GetMessage(std::int32_t shortId) { return GetMessage(MessageBase + shortId); }
    static std::string GetMessage(std::string_view code);  // "99-01-001003"

    using Texts = std::unordered_map<std::int64_t, std::string>;
    static void Add(Texts texts);  // they take the place of older ones with the same codes
};

}  // namespace pelagor
