/*
 * Keeps settings as key and text pairs in memory and writes them as JSON on Save. Three stores are
 * opened at their first use and saved when closed: two for everybody and one for the signed-in
 * player. The player's file is found through an index from user ID to a numbered file name.
 * References from Instance end with the closing of their store, for the personal one also when
 * Instance is called after the user has changed.
 */
#include "core/settings.h"

#include "base/files.h"
#include "base/log.h"
#include "base/numbers.h"
#include "base/text.h"
#include "core/global_state.h"
#include "core/user_data.h"

#include <filesystem>
#include <memory>

namespace pelagor {
namespace {

// The form on disk: keys[i] belongs to values[i].
struct SerializationDic {
    std::vector<std::string> keys, values;
    static const Fields fields;
};
const Fields SerializationDic::fields{FIELDS(SerializationDic, keys, values)};

template <class N> N numberOr(const std::string* text, N otherwise) {
    return text ? parseNumber<N>(*text).value_or(otherwise) : otherwise;
}

}  // namespace

PGPlayerPrefs_Base::PGPlayerPrefs_Base(std::string filePath) : filePath_(std::move(filePath)) {
    ReadUserFile(filePath_, [this](std::string& text) {
        // claimFile leaves an empty file for a player without older settings. It has to pass as an
        // empty store, since a DataError here would have it set aside as damaged.
        if (text.empty()) return;

        auto read = fromJson<SerializationDic>(text);
        // Lists of unequal length are read as far as both go: three keys and two values give two
        // settings.
        auto whole = std::min(read.keys.size(), read.values.size());
        for (std::size_t i = 0; i < whole; ++i) values_.tryAdd(read.keys[i], std::move(read.values[i]));
    });
}

bool PGPlayerPrefs_Base::Save() {
    if (filePath_.empty()) return false;

    SerializationDic all;
    for (auto& [key, value] : values_) {
        all.keys.push_back(key);
        all.values.push_back(value);
    }

    return writeFile(filePath_, toJson(all, true));
}

float PGPlayerPrefs_Base::GetFloat(const std::string& key, float defaultValue) const {
    return numberOr(values_.find(key), defaultValue);
}
int PGPlayerPrefs_Base::GetInt(const std::string& key, int defaultValue) const {
    return numberOr(values_.find(key), defaultValue);
}

// Only the opposite of the default is looked for, so with a default of true, "false" gives false
// and any other text gives true.
bool PGPlayerPrefs_Base::GetBool(const std::string& key, bool defaultValue) const {
    auto value = values_.find(key);
    if (value && isSameIgnoringCase(*value, defaultValue ? "False" : "True")) return !defaultValue;
    return defaultValue;
}

std::string PGPlayerPrefs_Base::GetString(const std::string& key, std::string defaultValue) const {
    auto value = values_.find(key);
    return value ? *value : defaultValue;
}

void PGPlayerPrefs_Base::SetFloat(const std::string& key, float value) { SetString(key, digitsText(value, 7)); }
void PGPlayerPrefs_Base::SetInt(const std::string& key, int value) { SetString(key, numberText(value)); }

void PGPlayerPrefs_Base::DeleteContainsKey(std::string_view part) {
    // The loop runs over a copy, because erasing from the map it walks through would upset it. An
    // empty part is found in every key and clears the store.
    for (auto& [key, value] : OrderedMap(values_))
        if (key.find(part) != key.npos) values_.erase(key);
}

// ---- for everybody ----

static std::unique_ptr<PGPlayerPrefs_Base> common, engine, personal;

static void close(std::unique_ptr<PGPlayerPrefs_Base>& store) {
    if (store) store->Save();
    store.reset();
}

// Without a usable path the store still works in memory, but its Save returns false.
static PGPlayerPrefs_Base& open(std::unique_ptr<PGPlayerPrefs_Base>& store, std::string_view file) {
    if (!store) store = std::make_unique<PGPlayerPrefs_Base>(UserFilePath(file).value_or(""));
    return *store;
}

PGPlayerPrefs_Base& PGPlayerPrefs::Instance() { return open(common, "PlayerPrefs.json"); }
void PGPlayerPrefs::Release() { close(common); }

PGPlayerPrefs_Base& StoredSettings::Instance() { return open(engine, "StoredSettings.json"); }
void StoredSettings::Release() { close(engine); }

// ---- for whoever is signed in ----

namespace {

// Knows from the index which file is the player's. An index that could not be written is written before the settings.
class PlayerStore : public PGPlayerPrefs_Base {
public:
    PlayerStore(PGPlayerPrefs_Base index, bool indexIsSaved, const std::string& filePath)
        : PGPlayerPrefs_Base(filePath), index_(std::move(index)), indexIsSaved_(indexIsSaved) {}
    bool Save() override {
        // The index goes first: settings in a numbered file that no index names couldn't be found
        // again for this player. If it fails, the settings stay unwritten too, and the next Save
        // tries both again.
        if (!indexIsSaved_) indexIsSaved_ = index_.Save();
        return indexIsSaved_ && PGPlayerPrefs_Base::Save();
    }

private:
    PGPlayerPrefs_Base index_;
    bool indexIsSaved_;
};

std::string fileName(const std::string& id) { return "PlayerPrefs_" + id + ".json"; }
std::string playersPath(const std::string& name) { return UserFilePath("PGPlayerPrefs/" + name).value_or(""); }

// Older versions kept one file a player, beside the folder.
std::string olderSettings(const std::string& user) {
    auto name = fileName(user);
    // The ID becomes part of a path, so a name that isn't plain is not read and counts as no older
    // settings.
    auto text = isPlainName(name) ? readFile(UserFilePath(name).value_or("")) : std::nullopt;
    return text.value_or("");
}

// Gives the player a file with the next number that has none: a damaged index forgets players, but their files must
// stay theirs.
std::string claimFile(std::size_t number, const std::string& user) {
    while (std::filesystem::exists(playersPath(fileName(std::to_string(number))))) ++number;

    // The number is free by now: with an emptied index and files 0 to 2 on disk, the search starts
    // at 0 and ends at 3.
    auto name = fileName(std::to_string(number));
    auto path = playersPath(name);
    // Written even when there is nothing to take over, since the file itself marks the number as
    // taken.
    if (!path.empty()) writeFile(path, olderSettings(user));
    return name;
}

std::unique_ptr<PGPlayerPrefs_Base> openPersonal(const std::string& user) {
    PGPlayerPrefs_Base index(playersPath("PlayerPrefs_UserDic.json"));
    bool saved = index.HasKey(user);
    if (!saved) {
        index.SetString(user, claimFile(index.GetKeyCount(), user));
        saved = index.Save();
    }

    auto name = index.GetString(user, "");
    bool good = isPlainName(trim(name));
    if (!good) logError("PGPlayerPrefs_WithPlayer 名稱寫檔錯誤 : " + user);
    // A bad name in the index leads to an empty path: the player can change settings, but they
    // last only until the store is closed.
    return std::make_unique<PlayerStore>(std::move(index), saved, good ? playersPath(name) : "");
}

}  // namespace

PGPlayerPrefs_Base& PGPlayerPrefs_WithPlayer::Instance() {
    static std::string owner;
    // The old store holds its path since it was opened, so the former player's settings still go
    // to their own file although UserID has already changed.
    if (owner != PGGlobal.UserID) SignOut();
    if (personal) return *personal;

    owner = PGGlobal.UserID;
    personal = openPersonal(owner);
    return *personal;
}

void PGPlayerPrefs_WithPlayer::SignOut() { close(personal); }

}  // namespace pelagor
