// Packs hold many table files in two assets: one with their compressed bytes, one that says where each of them lies.
//
//     data:   5 bytes that set up the LZMA decoder, then the files. The first bytes of a file may be masked.
//     index:  the count (4 bytes), then for each file
//             its key (4), offset (8), size (8), packed size (8), masked bytes (4)
//
// All numbers are little-endian. A file's key is the checksum of its name.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>

namespace pelagor {

struct Pack {
    std::string Data, Index;
};

Pack MakePack(const std::map<std::string, std::string>& files);

// Can be read from any thread. Packs are downloaded, so they may be damaged: then this throws a DataError.
class PackedDataArchive {
public:
    explicit PackedDataArchive(Pack pack);
    std::optional<std::string> Extract(const std::string& name) const;

private:
    struct PackedEntry {
        std::int64_t offset, size, packedLength;
        std::int32_t maskLength;
    };
    std::string unpack(const PackedEntry& entry) const;

    std::string data_;
    std::unordered_map<std::uint32_t, PackedEntry> index_;
};

}  // namespace pelagor
