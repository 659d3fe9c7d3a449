// The list of a build's bundles: one comes with the game, one lies on the server, and one is kept of the last download.
#pragma once
#include "base/fields.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

std::string ContentHash(std::string_view bytes);  // 32 hexadecimal digits

struct BundleInfo {
    std::string BundleName, Hash;
    std::vector<std::string> Dependencies;
    std::int64_t Size = 0;
    static const Fields fields;

    bool IsEncrypted() const;                   // by its name
    bool IsNotRead() const;                     // its assets are only found through the bundle's name
    bool IsThis(std::string_view bytes) const;  // whole and undamaged
    bool operator==(const BundleInfo& other) const { return BundleName == other.BundleName && Hash == other.Hash; }
};

struct AssetbundleBuildManifest {
    std::vector<BundleInfo> BundleInfos;  // in the order in which they are opened
    std::string BuildTarget;
    std::int64_t BuildTime = 0;           // of the one that is kept: when its download was complete
    std::int64_t HeaderTime = 0;          // what the server called its date
    std::string GlobalHash;
    static const Fields fields;

    static std::optional<AssetbundleBuildManifest> TryParse(const std::string& json);
    const BundleInfo* Find(std::string_view name) const;
};

}  // namespace pelagor
