#include "core/compression.h"

#include "base/json.h"

#include <lzma.h>

namespace pelagor {

static auto at(const std::string& text) { return reinterpret_cast<const std::uint8_t*>(text.data()); }
static auto at(std::string& text) { return reinterpret_cast<std::uint8_t*>(text.data()); }

std::string Compress(const std::string& bytes) {
    std::string packed(lzma_stream_buffer_bound(bytes.size()), '\0');
    std::size_t length = 0;
    lzma_ret result = lzma_easy_buffer_encode(LZMA_PRESET_DEFAULT, LZMA_CHECK_CRC32, nullptr, at(bytes), bytes.size(),
                                              at(packed), &length, packed.size());
    if (result != LZMA_OK) throw DataError("can't be compressed");

    packed.resize(length);
    return packed;
}

std::string Decompress(std::string bytes) {
    constexpr std::size_t piece = 1 << 20, most = 512 << 20;
    constexpr std::uint64_t memory = 256 << 20;
    bool isCompressed = bytes.starts_with("\xFD" "7zXZ");
    if (!isCompressed) return bytes;

    lzma_stream stream = LZMA_STREAM_INIT;
    lzma_ret result = lzma_stream_decoder(&stream, memory, 0);
    stream.next_in = at(bytes);
    stream.avail_in = bytes.size();

    std::string plain;
    while (result == LZMA_OK && plain.size() < most) {
        auto before = plain.size();
        plain.resize(before + piece);
        stream.next_out = at(plain) + before;
        stream.avail_out = piece;
        result = lzma_code(&stream, LZMA_FINISH);
        plain.resize(plain.size() - stream.avail_out);
    }
    lzma_end(&stream);

    if (result != LZMA_STREAM_END) throw DataError("damaged");
    return plain;
}

}  // namespace pelagor
