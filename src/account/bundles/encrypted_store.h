// Where enciphered bundles are kept, in the version that was downloaded last. A list beside them says which that is.
#pragma once
#include "account/bundles/manifest.h"

namespace pelagor {

class PGEncBundleDownload {
public:
    static std::string FolderPath();
    PGEncBundleDownload();

    std::optional<std::string> Find(const BundleInfo& bundle) const;  // where it lies, if it is this version
    bool Keep(const BundleInfo& bundle, const std::string& content);

    struct LoadBundleInfo {
        std::string BundleName, Hash;
        static const Fields fields;
    };
    struct LoadBundleData {
        std::vector<LoadBundleInfo> BundleInfos;
        static const Fields fields;
    };

private:
    LoadBundleData loadBundleData_;
};

}  // namespace pelagor
