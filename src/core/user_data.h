// Files of the player's own, under the persistent data path. A damaged one is set aside, and its owner begins anew.
#pragma once
#include "base/json.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace pelagor {

// Where such a file lies. None for a path that leads out of the folder: names of files may come from servers.
std::optional<std::string> UserFilePath(std::string_view file);

void SetAside(const std::string& path, const std::string& why);  // as PATH.bad, for somebody to mend

// Hands over the content of the file, if there is one. When `use` throws, the file is of no use and set aside.
bool ReadUserFile(const std::string& path, const std::function<void(std::string& content)>& use);

// Saves and loads lists of records, single records and texts. They are masked against curious eyes; what is secret
// needs a cipher of its own.
struct PGUserData {
    template <class T> static bool SaveToFile(std::string_view file, const std::vector<T>& list) {
        return SaveToFile(file, "{\"target\": " + toJson(list, true) + "}");
    }

    template <class T> static std::optional<std::vector<T>> LoadFromFile(std::string_view file) {
        std::vector<T> list;
        auto keep = [&](const T& row) { list.push_back(row); };
        auto read = [&](std::string& json) { return eachRow<T>(json, "target", keep); };
        if (!load(file, read)) return {};
        return list;
    }

    template <class T> static bool SaveToFile_Json(std::string_view file, const T& record) {
        return SaveToFile(file, toJson(record, true));
    }
    template <class T> static std::optional<T> LoadFromFile_Json(std::string_view file) {
        std::optional<T> record;
        load(file, [&](std::string& json) {
            record = fromJson<T>(json);
            return true;
        });
        return record;
    }

    static bool SaveToFile(std::string_view file, std::string text);
    static std::string LoadFromFile(std::string_view file);  // empty when there is none

    // These save and load a text among the stored settings.
    static void SaveToPlayerPrefs(const std::string& key, const std::string& value);
    static std::string GetFromPlayerPrefs(const std::string& key);

private:
    static bool load(std::string_view file, const std::function<bool(std::string& json)>& read);
};

struct SerializationVector2Int {
    int x = 0, y = 0;
    static const Fields fields;
};

}  // namespace pelagor
