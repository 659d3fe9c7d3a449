// Settings that stay on the device: PGPlayerPrefs for everybody, PGPlayerPrefs_WithPlayer for whoever is signed in.
//
//     PGPlayerPrefs::Instance().SetInt("Quality", 3);
//     PGPlayerPrefs::Instance().Save();
#pragma once
#include "base/ordered_map.h"

#include <string>
#include <string_view>

namespace pelagor {

// Values are texts by key. All are in memory; only Save() writes them, and a failed one leaves the file as it was.
class PGPlayerPrefs_Base {
public:
    explicit PGPlayerPrefs_Base(std::string filePath);  // an empty path: nothing is kept
    virtual ~PGPlayerPrefs_Base() = default;
    virtual bool Save();

    // The default also stands in for what can't be read.
    float GetFloat(const std::string& key, float defaultValue) const;
    int GetInt(const std::string& key, int defaultValue) const;
    bool GetBool(const std::string& key, bool defaultValue) const;
    std::string GetString(const std::string& key, std::string defaultValue) const;
    void SetFloat(const std::string& key, float value);  // seven digits are kept
    void SetInt(const std::string& key, int value);
    void SetBool(const std::string& key, bool value) { SetString(key, value ? "True" : "False"); }
    void SetString(const std::string& key, std::string value) { values_.set(key, std::move(value)); }

    bool HasKey(const std::string& key) const { return values_.find(key); }
    void DeleteKey(const std::string& key) { values_.erase(key); }
    void DeleteAll() { values_.clear(); }
    void DeleteContainsKey(std::string_view part);
    std::size_t GetKeyCount() const { return values_.size(); }

private:
    std::string filePath_;
    OrderedMap<std::string, std::string> values_;
};

struct PGPlayerPrefs {
    static PGPlayerPrefs_Base& Instance();  // opened at its first use
    static void Release();                  // saved and closed
};

// What the engine's side keeps for everybody, such as volumes.
struct StoredSettings {
    static PGPlayerPrefs_Base& Instance();
    static void Release();
};

struct PGPlayerPrefs_WithPlayer {
    static PGPlayerPrefs_Base& Instance();
    static void SignOut();  // saved and closed
};

}  // namespace pelagor
