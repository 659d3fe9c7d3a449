/*
 * Computes checksums and changes bytes by three ciphers. The mask and the word cipher work in
 * place and keep the length, while DES pads its input to whole blocks and turns the result into
 * hexadecimal text. Only the word cipher carries state from call to call, so its pieces must come
 * in order.
 */
#include "core/cipher.h"

#include <lzma.h>
#include <openssl/evp.h>

#include <algorithm>
#include <charconv>
#include <memory>

namespace pelagor {

// Pieces can be chained: the checksum of "ab" is that of "b" with the checksum of "a" as `before`.
std::uint32_t Crc32Checksum(std::string_view bytes, std::uint32_t before) {
    return lzma_crc32(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size(), before);
}

void ApplyMask(std::span<char> bytes, std::uint8_t mask) {
    for (char& byte : bytes) byte = char(byte ^ mask);
}

// The key masks the first word, and each plain word masks the one after it, low byte first. With
// the key 0x04030201, Encrypt turns 10 00 00 00 into 11 02 03 04 (all hexadecimal), and state_
// becomes 0x00000010.
void BundleWordCipher::Transform(std::span<char> bytes) {
    while (!bytes.empty()) {
        auto word = bytes.first(std::min(sizeof state_, bytes.size()));
        bytes = bytes.subspan(word.size());

        std::uint32_t plain = 0;  // whichever side is the plain one feeds the chain
        for (std::size_t i = 0; i < word.size(); ++i) {
            auto before = std::uint8_t(word[i]);
            auto after = std::uint8_t(before ^ state_ >> 8 * i);
            word[i] = char(after);
            plain |= std::uint32_t(mode_ == Decrypt ? after : before) << 8 * i;
        }

        bool isWhole = word.size() == sizeof state_;
        // A rest of one to three bytes leaves state_ alone. Were more bytes to follow, they would
        // meet the wrong mask, so only the last piece may end this way.
        if (isWhole) state_ = plain;
    }
}

// DES is three-key DES with three equal keys; the library doesn't offer it by itself.
static std::optional<std::string> des(std::string_view source, std::string_view key, std::string_view start,
                                      bool encrypts) {
    constexpr std::size_t blockSize = 8;
    // The library gets bare pointers and would read past a shorter key or start.
    if (key.size() != blockSize || start.size() != blockSize) return {};

    auto thrice = std::string(key).append(key).append(key);
    auto bytes = [](auto& text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);

    // Padding adds one to eight bytes: 11 bytes become 16, and 16 become 24. Hence the room for
    // one more block, which is cut to the true size below.
    std::string out(source.size() + blockSize, '\0');
    auto* to = reinterpret_cast<unsigned char*>(out.data());
    int size = 0, rest = 0;
    // When decrypting, the last call fails if the padding is wrong or the input isn't whole
    // blocks.
    bool good = EVP_CipherInit_ex(cipher.get(), EVP_des_ede3_cbc(), nullptr, bytes(thrice), bytes(start), encrypts) &&
                EVP_CipherUpdate(cipher.get(), to, &size, bytes(source), int(source.size())) &&
                EVP_CipherFinal_ex(cipher.get(), to + size, &rest);
    if (!good) return {};

    out.resize(std::size_t(size + rest));
    return out;
}

std::string SimpleDES::Encrypt(std::string_view source, std::string_view key, std::string_view start) {
    constexpr auto digits = "0123456789ABCDEF";
    std::string text;
    // Even an empty source gives one block, thus 16 digits, so an empty result always means
    // failure.
    for (auto byte : des(source, key, start, true).value_or("")) text += {digits[byte >> 4 & 15], digits[byte & 15]};
    return text;
}

std::optional<std::string> SimpleDES::Decrypt(std::string_view encrypted, std::string_view key,
                                              std::string_view start) {
    std::string bytes;
    for (; encrypted.size() >= 2; encrypted.remove_prefix(2)) {
        const char* end = encrypted.data() + 2;
        std::uint8_t byte = 0;
        // Both characters must be digits: "4g" stops at the g, and the whole text is refused.
        if (std::from_chars(encrypted.data(), end, byte, 16).ptr != end) return {};
        bytes += char(byte);
    }
    return des(bytes, key, start, false);
}

}  // namespace pelagor
