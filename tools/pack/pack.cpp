// Packs the tables, waves and messages of the content folder into the archives that the game reads. content/README.md
// tells how they are written.
//
//     pack CONTENT PACKS
#include "base/files.h"
#include "base/json.h"
#include "config/pack.h"
#include "core/fixed_texts.h"

#include <cstdio>
#include <filesystem>

using namespace pelagor;
namespace fs = std::filesystem;

namespace {

using Files = std::map<std::string, std::string>;

Json text(std::string name, std::string value) { return {Json::Kind::Text, std::move(name), std::move(value), {}}; }

// "20013 price": 7 becomes {"code": "00-02-0013", "name": "price", "value": 7}.
Json attribute(Json value) {
    std::string code = value.name.substr(0, value.name.find(' '));
    std::string name = value.name.substr(std::min(code.size() + 1, value.name.size()));
    if (code.size() == 5) code = "00-0" + code.substr(0, 1) + '-' + code.substr(1);
    Json row{Json::Kind::Tree, {}, {}, {text("code", code), text("name", name)}};
    if (value.isTree()) {
        for (auto& member : value.items) row.items.push_back(std::move(member));
    } else if (value.kind == Json::Kind::List) {
        value.name = "vals";
        for (auto& item : value.items) item.name = "value", item = {Json::Kind::Tree, {}, {}, {std::move(item)}};
        row.items.push_back(std::move(value));
    } else {
        value.name = "value";
        row.items.push_back(std::move(value));
    }
    return row;
}

void expand(Json& json) {
    if (json.name == "attrs" && json.isTree()) {
        json.kind = Json::Kind::List;
        for (auto& item : json.items) item = attribute(std::move(item));
    }
    for (auto& item : json.items) expand(item);
}

Json read(const fs::path& path) {
    auto source = readFile(path.string());
    if (!source) throw DataError(path.string() + ": can't be read");
    try {
        return Json::parse(*source);
    } catch (const DataError& error) {
        throw DataError(path.string() + ": " + error.what());
    }
}

Files tablesOf(const fs::path& folder) {
    Files files;
    if (fs::exists(folder))
        for (auto& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == TableSuffix) {
                Json table = read(entry.path());
                expand(table);
                files[entry.path().filename().string()] = table.print();
            }
    return files;
}

Files messagesOf(const fs::path& path) {
    Json rows{Json::Kind::List, "Msgs", {}, {}};
    for (auto& message : read(path).items)
        rows.items.push_back({Json::Kind::Tree, {}, {}, {text("Code", message.name), text("Content", message.text)}});
    return {{std::string(MessageTableName) + std::string(TableSuffix), Json{Json::Kind::Tree, {}, {}, {rows}}.print()}};
}

void write(const fs::path& folder, std::string_view prefix, const Files& files) {
    auto pack = makePack(files);
    auto path = (folder / prefix).string() + std::to_string(ConfigVersion);
    if (!writeFile(path, pack.data) || !writeFile(path + std::string(PackIndexSuffix), pack.index)) throw DataError(path + ": can't be written");
}

}  // namespace

int main(int count, char** arguments) try {
    if (count != 3) throw DataError("usage: pack CONTENT PACKS");
    fs::path content = arguments[1], packs = arguments[2];
    auto messages = messagesOf(content / "messages.json"), tables = tablesOf(content / "tables");
    write(packs / BuiltInPackFolder, BuiltInPack, messages);
    tables.merge(messages);
    write(packs, ConfigPack, tables);
    write(packs, WavePack, tablesOf(content / "waves"));
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
