// The checksum and the light ciphers of packs, bundles and files. They keep data from curious eyes, not from thieves:
// trust no secret to them.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace pelagor {

// `before` is the checksum of the bytes in front.
std::uint32_t Crc32Checksum(std::string_view bytes, std::uint32_t before = 0);

// Changes each byte by the same mask. Twice gives the bytes back.
void ApplyMask(std::span<char> bytes, std::uint8_t mask);

// The cipher of bundles. Each word changes the next: bundles are written with Encrypt and read with Decrypt. They may
// come in pieces, of which all but the last hold whole words.
class BundleWordCipher {
public:
    enum Mode { Decrypt = 0, Encrypt = 1 };
    BundleWordCipher(std::uint32_t key, Mode mode) : state_(key), mode_(mode) {}
    void Transform(std::span<char> bytes);

private:
    std::uint32_t state_;
    Mode mode_;
};

// Encrypts texts into hexadecimal digits. Key and start have eight characters each. Empty, or none, when it fails.
struct SimpleDES {
    static std::string Encrypt(std::string_view source, std::string_view key, std::string_view start);
    static std::optional<std::string> Decrypt(std::string_view encrypted, std::string_view key,
                                              std::string_view start);
};

}  // namespace pelagor
