// Makes the bundles that content/bundles.json lists, for a server and, where the list says so, to come with the game.
// The list also has the key for enciphered bundles. It is written beside those that come with the game.
//
//     bundle CONTENT PACKS OUT      writes OUT/localbundles and OUT/remote
#include "account/bundles/bundle_cryptor.h"
#include "account/bundles/manifest.h"
#include "base/files.h"
#include "base/json.h"
#include "base/numbers.h"
#include "core/compression.h"
#include "engine/objects/container_file.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>

using namespace pelagor;
namespace fs = std::filesystem;

namespace {

constexpr auto buildTarget = "Desktop";

struct BundleSetting {
    std::string BundleName;
    bool IncludedInPlayer = false, CompressBundle = true;
    std::vector<std::string> Files;  // how their paths in the content begin
    static const Fields fields;
};
struct AssetbundleBuildSettings {
    int BundleKey = 0;
    std::vector<BundleSetting> BundleSettings;
    static const Fields fields;
};
const Fields BundleSetting::fields{FIELDS(BundleSetting, BundleName, IncludedInPlayer, CompressBundle, Files)};
const Fields AssetbundleBuildSettings::fields{FIELDS(AssetbundleBuildSettings, BundleKey, BundleSettings)};

std::string read(const fs::path& path) {
    auto content = readFile(path.string());
    if (!content) throw DataError(path.string() + ": can't be read");
    return *content;
}
void write(const fs::path& path, const std::string& content) {
    if (!writeFile(path.string(), content)) throw DataError(path.string() + ": can't be written");
}

std::map<std::string, fs::path> filesUnder(const fs::path& content, const fs::path& packs) {
    std::map<std::string, fs::path> files;  // sorted: the same files always make the same bundle
    for (auto& [folder, name] : {std::pair(content, ""), std::pair(packs, "packs")})
        for (auto& entry : fs::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) files[name / entry.path().lexically_relative(folder)] = entry;
    return files;
}

using Files = std::vector<std::pair<std::string, std::string>>;  // names and contents

// Whether one of the files uses one of the others: assets call each other by the names of their files.
bool names(const Files& files, const Files& others) {
    return std::ranges::any_of(others, [&](auto& other) {
        auto name = '"' + fs::path(other.first).stem().string() + '"';
        return std::ranges::any_of(files, [&](auto& file) { return file.second.find(name) != std::string::npos; });
    });
}

Files chosenBy(const BundleSetting& setting, const std::map<std::string, fs::path>& files) {
    Files chosen;
    for (auto& [name, path] : files) {
        auto isBeginning = [&](auto& start) { return name.starts_with(start); };
        if (std::ranges::any_of(setting.Files, isBeginning)) chosen.emplace_back(name, read(path));
    }
    if (chosen.empty()) throw DataError("bundles.json: no files for " + setting.BundleName);
    return chosen;
}

std::string packed(const BundleSetting& setting, const Files& files, bool isEncrypted) {
    auto bytes = packFiles(files);
    if (setting.CompressBundle) bytes = Compress(bytes);
    return isEncrypted ? BundleCryptor::EncryptBundle(std::move(bytes)) : bytes;
}

void writeManifest(const fs::path& folder, AssetbundleBuildManifest manifest) {
    std::string hashes;
    for (auto& bundle : manifest.BundleInfos) hashes += bundle.Hash;
    manifest.GlobalHash = ContentHash(hashes);
    write(folder / "Manifest.json", toJson(manifest, true));
}

void make(const fs::path& content, const fs::path& packs, const fs::path& out) {
    fs::path local = out / "localbundles", remote = out / "remote" / buildTarget;
    tellAuthor = [](const std::string& what) { throw DataError("bundles.json: " + what); };
    auto [key, settings] = fromJson<AssetbundleBuildSettings>(read(content / "bundles.json"));
    BundleCryptor::Key = std::uint32_t(key);
    write(local / "BundleKey", numberText(BundleCryptor::Key));

    auto files = filesUnder(content, packs);
    std::vector<Files> contents;
    for (auto& setting : settings) contents.push_back(chosenBy(setting, files));

    AssetbundleBuildManifest all{.BuildTarget = buildTarget, .BuildTime = DateTime::utcNow().ticks()}, shipped = all;
    for (std::size_t i = 0; i < settings.size(); ++i) {
        BundleInfo bundle{.BundleName = settings[i].BundleName};
        // The game counts a use of a bundle for each of its dependencies, so the bundle itself is one of them.
        for (std::size_t other = 0; other < settings.size(); ++other) {
            bool isNeeded = other == i || names(contents[i], contents[other]);
            if (isNeeded) bundle.Dependencies.push_back(settings[other].BundleName);
        }

        auto bytes = packed(settings[i], contents[i], bundle.IsEncrypted());
        bundle.Hash = ContentHash(bytes);
        bundle.Size = std::ssize(bytes);

        write(remote / bundle.BundleName, bytes);
        all.BundleInfos.push_back(bundle);
        if (settings[i].IncludedInPlayer) {
            write(local / bundle.BundleName, bytes);
            shipped.BundleInfos.push_back(bundle);
        }
        std::printf("%s: %zu files, %zu bytes\n", bundle.BundleName.c_str(), contents[i].size(), bytes.size());
    }

    writeManifest(remote, all);
    writeManifest(local, shipped);
}

}  // namespace

int main(int count, char** words) {
    if (count != 4) {
        std::puts("bundle CONTENT PACKS OUT");
        return 2;
    }
    try {
        make(words[1], words[2], words[3]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
