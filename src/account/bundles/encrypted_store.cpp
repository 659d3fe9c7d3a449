/*
 * Keeps downloaded bundles as files in one folder, with a JSON list of the hash each was stored
 * with. The constructor reads the list, Find() trusts a file only if its listed hash is the wanted
 * one, and Keep() updates both.
 */
#include "account/bundles/encrypted_store.h"

#include "base/files.h"
#include "base/json.h"
#include "core/user_data.h"

#include <algorithm>

namespace pelagor {

const Fields PGEncBundleDownload::LoadBundleInfo::fields{
    {"BundleName", &LoadBundleInfo::BundleName}, {"m_HashString", &LoadBundleInfo::Hash}};
const Fields PGEncBundleDownload::LoadBundleData::fields{FIELDS(LoadBundleData, BundleInfos)};

std::string PGEncBundleDownload::FolderPath() { return UserFilePath("AssetBundle").value_or(""); }
static std::string listPath() { return PGEncBundleDownload::FolderPath() + "/BundleData.json"; }

PGEncBundleDownload::PGEncBundleDownload() {
    ReadUserFile(listPath(), [this](std::string& text) { loadBundleData_ = fromJson<LoadBundleData>(text); });
}

std::optional<std::string> PGEncBundleDownload::Find(const BundleInfo& bundle) const {
    auto stored = std::ranges::find(loadBundleData_.BundleInfos, bundle.BundleName, &LoadBundleInfo::BundleName);
    // A bundle listed with another hash is an older or newer version and counts as not there.
    if (stored == loadBundleData_.BundleInfos.end() || stored->Hash != bundle.Hash) return {};
    return FolderPath() + '/' + bundle.BundleName;
}

bool PGEncBundleDownload::Keep(const BundleInfo& bundle, const std::string& content) {
    // The content is written before the list, so a new hash is listed only once its file is there.
    if (!writeFile(FolderPath() + '/' + bundle.BundleName, content)) return false;

    auto& all = loadBundleData_.BundleInfos;
    // There is one file for a name, so a known bundle gets its entry changed instead of a second
    // one.
    auto stored = std::ranges::find(all, bundle.BundleName, &LoadBundleInfo::BundleName);
    if (stored == all.end()) all.push_back({bundle.BundleName, bundle.Hash});
    else stored->Hash = bundle.Hash;
    return writeFile(listPath(), toJson(loadBundleData_, true));
}

}  // namespace pelagor
