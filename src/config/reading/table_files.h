// Where the tables' files come from. Several tables read from one source at the same time.
#pragma once
#include "config/reading/pack.h"

#include <functional>
#include <memory>

namespace pelagor {

class TableSource {
public:
    virtual ~TableSource() = default;
    virtual std::optional<std::string> Read(const std::string& fileName) const = 0;  // none when there is no such file
};

using LoadTextAsset = std::function<std::optional<std::string>(const std::string& name)>;

// A pack. The constructor loads its assets at once, since only the main thread may do that.
class PackedTableSource : public TableSource {
public:
    PackedTableSource(std::string packName, const LoadTextAsset& load);
    std::optional<std::string> Read(const std::string& fileName) const override;

private:
    std::string packName_;
    std::optional<PackedDataArchive> archive_;  // none when an asset is missing or damaged
};

// The game's packs. The built-in one comes with the program and holds only messages; the others may come from bundles.
// Start-up says how assets of either kind are loaded.
struct GameMessageStatics {
    static inline LoadTextAsset LoadBuiltInAsset, LoadResource;

    static std::unique_ptr<TableSource> CreateBuiltInPackSource();
    static std::unique_ptr<TableSource> CreateConfigPackSource();
    static std::unique_ptr<TableSource> CreateWavePackSource();
};

}  // namespace pelagor
