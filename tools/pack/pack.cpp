// Packs the tables, waves and messages of the content folder into the archives that the game reads. content/README.md
// tells how they are written.
//
//     pack CONTENT PACKS
#include "base/files.h"
#include "base/json.h"
#include "config/reading/pack.h"
#include "core/fixed_texts.h"
#include "tools/pack/short_form.h"

#include <cstdio>
#include <filesystem>
#include <set>

using namespace pelagor;
namespace fs = std::filesystem;

namespace {

using Files = std::map<std::string, std::string>;

// Tables are written in the short form, and need `form` to be expanded.
Json read(const fs::path& path, ShortForm* form = nullptr) {
    auto source = readFile(path.string());
    if (!source) throw DataError(path.string() + ": can't be read");
    try {
        Json json = Json::parse(*source);
        if (form) form->expand(json);
        return json;
    } catch (const DataError& error) {
        throw DataError(path.string() + ": " + error.what());
    }
}

// The stages' waves are written in one file, which shows how they follow on each other, and packed one by one.
void addTable(Files& files, const fs::path& path, Json table) {
    if (path.stem() != "StageWaves") {
        files[path.filename().string()] = table.print();
    } else for (auto& stage : table.items) {
        auto name = std::string(StageWavePrefix).append(stage.name).append(TableSuffix);
        stage.name.clear();
        files[name] = stage.print();
    }
}

Files tablesOf(const fs::path& folder, ShortForm& form) {
    Files files;
    std::set<fs::path> paths;  // in the same order everywhere
    if (fs::exists(folder))
        for (auto& entry : fs::directory_iterator(folder)) paths.insert(entry.path());
    for (auto& path : paths) {
        if (path.extension() != TableSuffix) continue;
        addTable(files, path, read(path, &form));
    }
    return files;
}

Files messageTable(const Json& messages) {
    Json rows{Json::Kind::List, "Msgs", {}, {}};
    for (auto& message : messages.items) {
        Json code{Json::Kind::Text, "Code", message.name, {}}, content{Json::Kind::Text, "Content", message.text, {}};
        rows.items.push_back({Json::Kind::Tree, {}, {}, {code, content}});
    }
    return {{std::string(MessageTableName) + std::string(TableSuffix), Json{Json::Kind::Tree, {}, {}, {rows}}.print()}};
}

void write(const fs::path& folder, std::string_view prefix, const Files& files) {
    auto pack = MakePack(files);
    auto path = (folder / prefix).string() + std::to_string(ConfigVersion);
    bool good = writeFile(path, pack.Data) && writeFile(path + std::string(PackIndexSuffix), pack.Index);
    if (!good) throw DataError(path + ": can't be written");
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 3) throw DataError("usage: pack CONTENT PACKS");
    fs::path content = arguments[1], packs = arguments[2];
    Json messages = read(content / "messages.json");
    write(packs / BuiltInPackFolder, BuiltInPack, messageTable(messages));
    ShortForm form(messages);
    Files tables = tablesOf(content / "tables", form);
    tables.merge(messageTable(messages));
    write(packs, ConfigPack, tables);
    write(packs, WavePack, tablesOf(content / "waves", form));
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
