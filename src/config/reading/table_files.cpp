/*
 * Reads table files out of packs that are loaded whole when a source is built. The factories
 * differ in the pack's name and the loader they pass, and each name ends in ConfigVersion. Read
 * then extracts from the archive in memory, so the loader is not needed again.
 */
#include "config/reading/table_files.h"

#include "base/log.h"
#include "core/fixed_texts.h"

namespace pelagor {

PackedTableSource::PackedTableSource(std::string packName, const LoadTextAsset& load) : packName_(std::move(packName)) {
    guarded(packName_.c_str(), [&] {
        // A pack is two assets, the data and an index under the same name plus a suffix. One
        // without the other leaves archive_ empty.
        auto data = load(packName_), index = load(packName_ + std::string(PackIndexSuffix));
        if (data && index) archive_.emplace(Pack{std::move(*data), std::move(*index)});
        else logError(packName_ + ": no such pack");
    });
}

std::optional<std::string> PackedTableSource::Read(const std::string& fileName) const {
    // The constructor has already logged a missing pack, so the tables that read from it don't
    // each log it again.
    if (!archive_) return {};
    auto entry = fileName + std::string(TableSuffix);
    auto file = archive_->Extract(entry);
    if (!file) logError(packName_ + ": no " + entry);
    return file;
}

static std::unique_ptr<TableSource> createPackSource(std::string_view prefix, const LoadTextAsset& load) {
    return std::make_unique<PackedTableSource>(std::string(prefix) + std::to_string(ConfigVersion), load);
}

std::unique_ptr<TableSource> GameMessageStatics::CreateBuiltInPackSource() {
    auto prefix = std::string(BuiltInPackFolder) + '/' + std::string(BuiltInPack);
    return createPackSource(prefix, LoadBuiltInAsset);
}
std::unique_ptr<TableSource> GameMessageStatics::CreateConfigPackSource() {
    return createPackSource(ConfigPack, LoadResource);
}
std::unique_ptr<TableSource> GameMessageStatics::CreateWavePackSource() {
    return createPackSource(WavePack, LoadResource);
}

}  // namespace pelagor
