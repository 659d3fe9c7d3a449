// The texts that the player reads, by code. Ask from any thread, also while a newer pack comes in.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace pelagor {

enum class Message : int;  // core/messages.h has their names

struct PGGameMessage {
    // Code asks by name, tables by their whole code. Unknown ones are empty.
    static constexpr std::int64_t MessageBase = 9900000000;
    // Values take the places {0}, {1}…
    static std::string GetMessage(Message message, const std::vector<std::string>& values = {});
    static std::string GetMessage(std::int64_t code);
    static std::string GetMessage(int) = delete;  // it would be taken for a whole code
    static std::string GetMessage(std::string_view code);  // "99-01-001003"

    using Texts = std::unordered_map<std::int64_t, std::string>;
    static void Add(Texts texts);  // they take the place of older ones with the same codes
};

}  // namespace pelagor
