// Bytes as texts of letters and digits.
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace pelagor {

std::string toBase64(std::string_view bytes);
std::optional<std::string> fromBase64(std::string_view text);  // none when it isn't Base64

}  // namespace pelagor
