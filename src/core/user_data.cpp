/*
 * Reads and writes the player's files below the persistent data folder. Each name passes through
 * UserFilePath, and PGUserData masks the text before writing and unmasks it after reading. A file
 * whose content raises a DataError is renamed out of the way, so the next read finds none. Short
 * texts can go into StoredSettings instead, as Base64.
 */
#include "core/user_data.h"

#include "base/base64.h"
#include "base/files.h"
#include "base/log.h"
#include "core/cipher.h"
#include "core/fixed_texts.h"
#include "core/global_state.h"
#include "core/settings.h"

#include <cstdio>
#include <filesystem>

namespace pelagor {

const Fields SerializationVector2Int::fields{FIELDS(SerializationVector2Int, x, y)};

std::optional<std::string> UserFilePath(std::string_view file) {
    auto& folder = PGGlobal.ApplicationPersistentDataPath;
    if (folder.empty()) return {};

    std::filesystem::path path(file);
    // An absolute path is first made relative to the folder, so that both kinds pass the same
    // check.
    auto inFolder = path.is_absolute() ? path.lexically_relative(folder).string() : std::string(file);
    return pathUnder(folder, inFolder);
}

void SetAside(const std::string& path, const std::string& why) {
    logError(path + ": set aside, " + why);
    std::rename(path.c_str(), (path + ".bad").c_str());
}

// False means missing or damaged alike. Only a DataError sets the file aside; other exceptions
// reach the caller.
bool ReadUserFile(const std::string& path, const std::function<void(std::string&)>& use) {
    auto content = readFile(path);
    if (!content) return false;

    try {
        use(*content);
        return true;
    } catch (const DataError& error) {
        SetAside(path, error.what());
        return false;
    }
}

bool PGUserData::SaveToFile(std::string_view file, std::string text) {
    auto path = UserFilePath(file);
    if (!path) {
        logError(std::string(file) + ": no place for the player's files");
        return false;
    }

    // The same call with the same mask also unmasks in load, so a change to either must keep files
    // already saved readable.
    ApplyMask(text, UserDataMask);
    return writeFile(*path, text, Access::Owner);
}

std::string PGUserData::LoadFromFile(std::string_view file) {
    std::string text;
    load(file, [&](std::string& content) {
        text = std::move(content);
        return true;
    });
    return text;
}

void PGUserData::SaveToPlayerPrefs(const std::string& key, const std::string& value) {
    // An empty value isn't stored, and an earlier one under this key stays.
    if (!value.empty()) StoredSettings::Instance().SetString(key, toBase64(value));
}
std::string PGUserData::GetFromPlayerPrefs(const std::string& key) {
    return fromBase64(StoredSettings::Instance().GetString(key, "")).value_or("");
}

bool PGUserData::load(std::string_view file, const std::function<bool(std::string&)>& read) {
    auto path = UserFilePath(file);
    if (!path) return false;

    bool isFound = false;
    bool isSound = ReadUserFile(*path, [&](std::string& content) {
        ApplyMask(content, UserDataMask);
        isFound = read(content);
    });
    // A file can be sound and still lack what `read` looks for; it then gives false but stays in
    // place.
    return isSound && isFound;
}

}  // namespace pelagor
