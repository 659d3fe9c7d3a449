#include "core/cipher.h"

#include <lzma.h>

namespace pelagor {

std::uint32_t Crc32Checksum(std::string_view bytes, std::uint32_t before) {
    return lzma_crc32(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size(), before);
}

void applyMask(std::span<char> bytes, std::uint8_t mask) {
    for (char& byte : bytes) byte = char(byte ^ mask);
}

void BundleWordCipher::Transform(std::span<char> bytes) {
    for (; !bytes.empty(); bytes = bytes.subspan(std::min<std::size_t>(4, bytes.size()))) {
        std::uint32_t plain = 0;  // whichever side is the plain one feeds the chain
        for (std::size_t i = 0; i < 4 && i < bytes.size(); ++i) {
            auto before = std::uint8_t(bytes[i]), after = std::uint8_t(before ^ state_ >> 8 * i);
            bytes[i] = char(after);
            plain |= std::uint32_t(mode_ == Decrypt ? after : before) << 8 * i;
        }
        if (bytes.size() >= 4) state_ = plain;
    }
}

}  // namespace pelagor
