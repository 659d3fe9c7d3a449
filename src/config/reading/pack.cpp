/*
 * Writes and reads packs. MakePack compresses each file as raw LZMA1, masks its first bytes,
 * appends it to the data and adds a record to the index. PackedDataArchive turns that index into a
 * map once, when it is built; Extract then finds a record by the checksum of the name, and unpack
 * checks its ranges, unmasks a copy and decodes it. Writer and reader share the order and width of
 * the numbers, so a change to one needs the same change to the other.
 */
#include "config/reading/pack.h"

#include "base/json.h"
#include "core/cipher.h"
#include "core/fixed_texts.h"

#include <lzma.h>

#include <algorithm>
#include <cstdlib>

namespace pelagor {

namespace {

// An entry is 4 + 8 + 8 + 8 + 4 = 32 bytes, the sum of what the constructor takes for each file.
constexpr std::size_t coderSize = 5, countSize = 4, entrySize = 32;
constexpr std::int64_t maxSize = 256 << 20;  // no table comes near it

// The type of the number decides how many bytes are written, so callers cast: 258 as std::uint32_t
// becomes 02 01 00 00.
template <class N> void put(std::string& bytes, N number) {
    for (std::size_t i = 0; i < sizeof number; ++i) bytes += char(number >> 8 * i);
}

// Moves the caller's pointer on and checks no bounds: the caller must know that enough bytes are
// left.
template <class N> N take(const char*& bytes) {
    N number = 0;
    for (std::size_t i = 0; i < sizeof number; ++i) {
        // Goes through std::uint8_t because char may be signed: 0xFF would become -1 and set all
        // the higher bits.
        auto byte = N(std::uint8_t(*bytes++));
        number |= N(byte << 8 * i);
    }
    return number;
}

auto bytes(const std::string& text) { return reinterpret_cast<const std::uint8_t*>(text.data()); }
auto bytes(std::string& text) { return reinterpret_cast<std::uint8_t*>(text.data()); }

// The options hold nothing useful until setUp or a preset fills them. The second filter only ends
// the chain.
struct Coder {
    lzma_options_lzma options;
    lzma_filter filters[2] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};

    Coder() = default;
    Coder(const Coder&) = delete;  // its filters point to its own options
};

// The first bytes of a pack's data say how all its files were packed.
void setUp(Coder& coder, const std::string& data) {
    lzma_filter read{LZMA_FILTER_LZMA1, nullptr};
    // Reads 5 bytes without looking at the length of the data; unpack has made sure of them by
    // demanding 5 <= offset <= end.
    if (lzma_properties_decode(&read, nullptr, bytes(data), coderSize) != LZMA_OK) throw DataError("damaged pack");

    coder.options = *static_cast<lzma_options_lzma*>(read.options);
    // liblzma allocated these with malloc, as it got no allocator of its own.
    std::free(read.options);
}

std::string compressed(const std::string& name, const std::string& file, const Coder& coder) {
    std::string packed(lzma_stream_buffer_bound(file.size()), '\0');
    std::size_t length = 0;
    auto result = lzma_raw_buffer_encode(coder.filters, nullptr, bytes(file), file.size(),
                                         bytes(packed), &length, packed.size());
    if (result != LZMA_OK) throw DataError(name + ": can't be packed");

    packed.resize(length);
    return packed;
}

std::string decompressed(const std::string& packed, std::size_t size, const Coder& coder) {
    std::string file(size, '\0');
    lzma_stream stream = LZMA_STREAM_INIT;
    stream.next_in = bytes(packed);
    stream.avail_in = packed.size();
    stream.next_out = bytes(file);
    stream.avail_out = file.size();

    // If this fails, the loop is skipped and the unfilled output gives the error below. Input that
    // ends early stops the loop with LZMA_BUF_ERROR. A size of 0 gives an empty file.
    lzma_ret result = lzma_raw_decoder(&stream, coder.filters);
    while (result == LZMA_OK && stream.avail_out) result = lzma_code(&stream, LZMA_RUN);  // an end marker is not needed
    // Must come before the throw, which would leak the decoder's memory.
    lzma_end(&stream);

    if (stream.avail_out) throw DataError("damaged pack");
    return file;
}

}  // namespace

PackedDataArchive::PackedDataArchive(Pack pack) : data_(std::move(pack.Data)) {
    if (pack.Index.empty()) return;
    if (pack.Index.size() < countSize) throw DataError("damaged index");

    const char* at = pack.Index.data();
    auto count = std::max(take<std::int32_t>(at), 0);
    // Bytes after the last whole entry are ignored: 70 bytes behind the count make 2 entries.
    auto entries = (pack.Index.size() - countSize) / entrySize;
    if (entries < std::size_t(count)) throw DataError("damaged index");

    for (int i = 0; i < count; ++i) {
        auto key = take<std::uint32_t>(at);
        auto offset = take<std::int64_t>(at);
        auto size = take<std::int64_t>(at);
        // The mask also keeps the length from being negative, which unpack relies on, as it checks
        // only the upper bound.
        auto packedLength = take<std::int64_t>(at) & 0xFFFFFFFF;  // the upper half doesn't count
        auto maskLength = take<std::int32_t>(at);
        index_[key] = {offset, size, packedLength, maskLength};
    }
}

// An unknown name gives an empty optional; a known one with damaged data throws.
std::optional<std::string> PackedDataArchive::Extract(const std::string& name) const {
    auto entry = index_.find(Crc32Checksum(name));
    if (entry == index_.end()) return {};
    return unpack(entry->second);
}

std::string PackedDataArchive::unpack(const PackedEntry& entry) const {
    auto& [offset, size, packedLength, maskLength] = entry;
    auto end = std::int64_t(data_.size());
    // Comparing with end - offset avoids a sum that could overflow. With end 100 and offset 90, a
    // length of 10 passes and 11 doesn't.
    bool isInside = offset >= std::int64_t(coderSize) && offset <= end && packedLength <= end - offset;
    bool isMaskInside = maskLength >= 0 && maskLength <= packedLength;
    bool canHaveSize = size >= 0 && size <= maxSize;
    if (!isInside || !isMaskInside || !canHaveSize) throw DataError("damaged pack");

    Coder coder;
    setUp(coder, data_);
    coder.options.dict_size = std::min(coder.options.dict_size, std::uint32_t(size));  // nothing refers further back

    // A copy, since unmasking writes in place and data_ is shared by all readers.
    std::string packed = data_.substr(std::size_t(offset), std::size_t(packedLength));
    ApplyMask({packed.data(), std::size_t(maskLength)}, PackMask);
    return decompressed(packed, std::size_t(size), coder);
}

Pack MakePack(const std::map<std::string, std::string>& files) {
    constexpr std::uint32_t preset = 6, dictionary = 1 << 20;
    constexpr std::size_t mostMasked = 64;
    Coder coder;
    lzma_lzma_preset(&coder.options, preset);
    coder.options.dict_size = dictionary;

    Pack pack{std::string(coderSize, '\0'), {}};
    if (lzma_properties_encode(coder.filters, bytes(pack.Data)) != LZMA_OK) throw DataError("no such coder");

    put(pack.Index, std::uint32_t(files.size()));
    for (auto& [name, file] : files) {
        auto packed = compressed(name, file, coder);
        auto masked = std::min(packed.size(), mostMasked);
        ApplyMask({packed.data(), masked}, PackMask);

        put(pack.Index, Crc32Checksum(name));
        // The offset counts from the start of the data, so the first file has 5. It must be taken
        // before the file is appended.
        put(pack.Index, std::uint64_t(pack.Data.size()));
        put(pack.Index, std::uint64_t(file.size()));
        put(pack.Index, std::uint64_t(packed.size()));
        put(pack.Index, std::uint32_t(masked));
        pack.Data += packed;
    }
    return pack;
}

}  // namespace pelagor
