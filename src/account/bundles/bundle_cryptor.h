// Some bundles lie enciphered on servers and disks: a mark, then the container.
// This keeps curious eyes out, not thieves.
#pragma once
#include <cstdint>
#include <optional>
#include <string>

namespace pelagor {

struct BundleCryptor {
    static inline std::uint32_t Key = 0;  // a setting that comes with the game
    static std::string EncryptBundle(std::string bundle);
    static std::optional<std::string> DecriptBundle(std::string file);  // none without the mark
};

}  // namespace pelagor
