/*
 * Reads lists of bundles from JSON and checks bundles against them. TryParse() either returns a
 * whole manifest with hashes in lower case and names that can serve as file names, or nothing.
 * IsThis() relies on that form when it compares a hash with ContentHash().
 */
#include "account/bundles/manifest.h"

#include "base/files.h"
#include "base/json.h"
#include "base/text.h"

#include <openssl/sha.h>

#include <algorithm>

namespace pelagor {

const Fields BundleInfo::fields{{"BundleName", &BundleInfo::BundleName},
                                {"m_HashString", &BundleInfo::Hash},
                                {"Dependencies", &BundleInfo::Dependencies},
                                {"Size", &BundleInfo::Size}};

using All = AssetbundleBuildManifest;
const Fields All::fields{{"BundleInfos", &All::BundleInfos},
                         {"BuildTarget", &All::BuildTarget},
                         {"BuildTime", &All::BuildTime},
                         {"HeaderTime", &All::HeaderTime},
                         {"m_GlobalHash", &All::GlobalHash}};

std::string ContentHash(std::string_view bytes) {
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);

    constexpr auto digits = "0123456789abcdef";
    std::string text;
    // Only the first 16 of the 32 bytes of the SHA-256 digest are used, two digits for each: 0xA7
    // gives 'a' (10) and '7'.
    for (int i = 0; i < 16; ++i) text += {digits[digest[i] >> 4], digits[digest[i] & 15]};
    return text;
}

static bool endsIn(std::string_view name, std::string_view suffix) {
    // For a name shorter than the suffix the subtraction below would wrap around, and substr()
    // would throw.
    if (name.size() < suffix.size()) return false;
    return isSameIgnoringCase(name.substr(name.size() - suffix.size()), suffix);
}

bool BundleInfo::IsEncrypted() const { return endsIn(BundleName, "_Enc"); }
bool BundleInfo::IsNotRead() const { return endsIn(BundleName, "_NRead"); }
bool BundleInfo::IsThis(std::string_view bytes) const {
    // The cheap comparison comes first, so bytes of the wrong length are never hashed.
    return std::int64_t(bytes.size()) == Size && ContentHash(bytes) == Hash;
}

std::optional<AssetbundleBuildManifest> AssetbundleBuildManifest::TryParse(const std::string& json) {
    try {
        auto document = Json::parse(json);
        auto bundles = document.find("BundleInfos");
        // Text can be valid JSON and still be no manifest.
        if (!bundles || bundles->kind != Json::Kind::List) return {};  // the page of a hotel's network, say

        AssetbundleBuildManifest manifest;
        readJson(document, typeOf<AssetbundleBuildManifest>, &manifest);
        for (auto& bundle : manifest.BundleInfos) {
            // ContentHash() writes small letters, and hashes are compared letter by letter.
            bundle.Hash = lowerCase(bundle.Hash);
            // A single unfit name discards the whole list.
            if (!isPlainName(bundle.BundleName) || !isPlainName(bundle.Hash)) return {};  // both become names of files
        }
        return manifest;
    } catch (const DataError&) {
        return {};
    }
}

// The pointer leads into BundleInfos and is good only as long as that vector isn't changed. An
// unknown name gives null.
const BundleInfo* AssetbundleBuildManifest::Find(std::string_view name) const {
    auto found = std::ranges::find(BundleInfos, name, &BundleInfo::BundleName);
    return found == BundleInfos.end() ? nullptr : &*found;
}

}  // namespace pelagor
