#include "config/reading/pack.h"

#include "base/json.h"
#include "core/cipher.h"
#include "core/fixed_texts.h"

#include <lzma.h>

#include <algorithm>
#include <cstdlib>

namespace pelagor {

namespace {

constexpr std::size_t coderSize = 5, entrySize = 32;
constexpr std::int64_t maxSize = 256 << 20;  // no table comes near it

template <class N> void put(std::string& bytes, N number) {
    for (std::size_t i = 0; i < sizeof number; ++i) bytes += char(number >> 8 * i);
}
template <class N> N take(const char*& bytes) {
    N number = 0;
    for (std::size_t i = 0; i < sizeof number; ++i) number |= N(N(std::uint8_t(*bytes++)) << 8 * i);
    return number;
}

auto bytes(const std::string& text) { return reinterpret_cast<const std::uint8_t*>(text.data()); }
auto bytes(std::string& text) { return reinterpret_cast<std::uint8_t*>(text.data()); }

struct Coder {
    lzma_options_lzma options;
    lzma_filter filters[2] = {{LZMA_FILTER_LZMA1, &options}, {LZMA_VLI_UNKNOWN, nullptr}};
};

}  // namespace

PackedDataArchive::PackedDataArchive(Pack pack) : data_(std::move(pack.Data)) {
    if (pack.Index.empty()) return;
    if (pack.Index.size() < 4) throw DataError("damaged index");
    const char* at = pack.Index.data();
    auto count = std::max(take<std::int32_t>(at), 0);
    if ((pack.Index.size() - 4) / entrySize < std::size_t(count)) throw DataError("damaged index");
    for (int i = 0; i < count; ++i) {
        auto key = take<std::uint32_t>(at);
        auto offset = take<std::int64_t>(at), size = take<std::int64_t>(at), packedLength = take<std::int64_t>(at);
        index_[key] = {offset, size, packedLength & 0xFFFFFFFF, take<std::int32_t>(at)};
    }
}

std::optional<std::string> PackedDataArchive::Extract(const std::string& name) const {
    auto entry = index_.find(Crc32Checksum(name));
    if (entry == index_.end()) return {};
    return unpack(entry->second);
}

std::string PackedDataArchive::unpack(const PackedEntry& entry) const {
    auto& [offset, size, packedLength, maskLength] = entry;
    auto end = std::int64_t(data_.size());
    bool fits = offset >= std::int64_t(coderSize) && offset <= end && packedLength <= end - offset && maskLength >= 0 &&
                maskLength <= packedLength && size >= 0 && size <= maxSize;
    Coder coder;
    lzma_filter read{LZMA_FILTER_LZMA1, nullptr};
    if (!fits || lzma_properties_decode(&read, nullptr, bytes(data_), coderSize) != LZMA_OK) throw DataError("damaged pack");
    coder.options = *static_cast<lzma_options_lzma*>(read.options);
    std::free(read.options);
    coder.options.dict_size = std::min(coder.options.dict_size, std::uint32_t(size));  // nothing refers further back

    std::string packed = data_.substr(std::size_t(offset), std::size_t(packedLength)), file(std::size_t(size), '\0');
    ApplyMask({packed.data(), std::size_t(maskLength)}, PackMask);
    lzma_stream stream = LZMA_STREAM_INIT;
    stream.next_in = bytes(packed);
    stream.avail_in = packed.size();
    stream.next_out = bytes(file);
    stream.avail_out = file.size();
    lzma_ret result = lzma_raw_decoder(&stream, coder.filters);
    while (result == LZMA_OK && stream.avail_out) result = lzma_code(&stream, LZMA_RUN);  // an end marker is not needed
    lzma_end(&stream);
    if (stream.avail_out) throw DataError("damaged pack");
    return file;
}

Pack MakePack(const std::map<std::string, std::string>& files) {
    Coder coder;
    lzma_lzma_preset(&coder.options, 6);
    coder.options.dict_size = 1 << 20;
    Pack pack{std::string(coderSize, '\0'), {}};
    if (lzma_properties_encode(coder.filters, bytes(pack.Data)) != LZMA_OK) throw DataError("no such coder");
    put(pack.Index, std::uint32_t(files.size()));
    for (auto& [name, file] : files) {
        std::string packed(lzma_stream_buffer_bound(file.size()), '\0');
        std::size_t length = 0;
        auto result = lzma_raw_buffer_encode(coder.filters, nullptr, bytes(file), file.size(), bytes(packed), &length, packed.size());
        if (result != LZMA_OK) throw DataError(name + ": can't be packed");
        auto masked = std::min<std::size_t>(length, 64);
        ApplyMask({packed.data(), masked}, PackMask);
        put(pack.Index, Crc32Checksum(name));
        put(pack.Index, std::uint64_t(pack.Data.size()));
        put(pack.Index, std::uint64_t(file.size()));
        put(pack.Index, std::uint64_t(length));
        put(pack.Index, std::uint32_t(masked));
        pack.Data.append(packed, 0, length);
    }
    return pack;
}

}  // namespace pelagor
