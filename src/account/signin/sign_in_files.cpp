/*
 * Keeps the last sign-in on disk in two files within one folder: an enciphered one for the client
 * and its server, and a JSON one for the player. SignIn_ClientDataFile and SignIn_ClientIDTmp
 * share the first path, so whichever saves last decides what the file holds. Both use the same
 * cipher call for writing and reading, and its key is the device's ID, which therefore has to stay
 * the same between runs.
 */
#include "account/signin/sign_in_files.h"

#include "base/files.h"
#include "base/numbers.h"
#include "core/game_message.h"
#include "core/user_data.h"
#include "net/server_session.h"
#include "platform/device.h"

#include <filesystem>

namespace pelagor {

constexpr Message folderName{3}, clientIDName{4}, userIDName{5};

static std::string fileName(Message message, const char* otherwise) {
    auto name = PGGameMessage::GetMessage(message);
    return isPlainName(name) ? name : otherwise;
}

// Read once, when the messages are there: a newer pack must not send a running game looking elsewhere.
const std::string& StaticString_SignIn::SaveFolder() {
    // Filled at the first call and kept until the program ends, the fallback name included, so the
    // messages have to be there by then.
    static auto name = fileName(folderName, "SignIn");
    return name;
}
const std::string& StaticString_SignIn::ClientIDFile() {
    static auto name = fileName(clientIDName, "ClientID.dat");
    return name;
}
const std::string& StaticString_SignIn::UserIDFile() {
    static auto name = fileName(userIDName, "UserID.json");
    return name;
}

namespace {

struct SignInClientData {
    std::string ClientID, GameServerID;  // enciphered
    static const Fields fields;
};
const Fields SignInClientData::fields{FIELDS(SignInClientData, ClientID, GameServerID)};

// Enciphers a text. Done twice, it gives the text back.
std::string cipher(const std::string& text) { return Encrypt_ClientID(text, Device::instance->id()); }

std::string clientIDPath() { return StaticString_SignIn::SaveFolder() + "/" + StaticString_SignIn::ClientIDFile(); }
std::string clientTextPath() { return UserFilePath(clientIDPath()).value_or(""); }
std::string userIDPath() {
    auto path = StaticString_SignIn::SaveFolder() + "/" + StaticString_SignIn::UserIDFile();
    return UserFilePath(path).value_or("");
}

void removeFile(const std::string& path) {
    // With an error code given, a failed removal doesn't throw, so clearing a file that isn't
    // there passes quietly.
    std::error_code missing;
    std::filesystem::remove(path, missing);
}

}  // namespace

const Fields SaveDataPlayerInfo::fields{FIELDS(SaveDataPlayerInfo, ServerName, UserID, SignInType)};

// A missing file or an empty list leaves the defaults: no client ID and server -1.
SignIn_ClientDataFile::SignIn_ClientDataFile() {
    auto list = PGUserData::LoadFromFile<SignInClientData>(clientIDPath());
    if (!list || list->empty()) return;

    auto& stored = list->front();
    ClientID = cipher(stored.ClientID);
    // Text that doesn't read as a number once deciphered also ends as -1, the value for no server.
    GameServerID = parseNumber<int>(cipher(stored.GameServerID)).value_or(-1);
}

bool SignIn_ClientDataFile::UpdateData(const std::string& clientID, int gameServerID) {
    // The values in memory change before the file is written, so they don't depend on how the
    // writing ends.
    ClientID = clientID;
    GameServerID = gameServerID;

    SignInClientData stored{cipher(clientID), cipher(numberText(gameServerID))};
    // Saved as a list of one, since the constructor loads a list and takes its front.
    return PGUserData::SaveToFile(clientIDPath(), std::vector{stored});
}

void SignIn_ClientDataFile::Delete() {
    ClientID.clear();
    GameServerID = -1;
    removeFile(clientTextPath());
}

// The whole file is taken as one enciphered text, with no list or fields around it. A missing or
// empty file gives nothing.
std::optional<std::string> SignIn_ClientIDTmp::TryGet() {
    auto text = readFile(clientTextPath());
    if (!text || text->empty()) return {};
    return cipher(*text);
}

bool SignIn_ClientIDTmp::Save(const std::string& clientID) {
    return writeFile(clientTextPath(), cipher(clientID), Access::Owner);
}

void SignIn_ClientIDTmp::Clear() { removeFile(clientTextPath()); }

std::optional<SaveDataPlayerInfo> SignIn_UserID::TryGet() {
    std::optional<SaveDataPlayerInfo> player;
    // player is filled only inside the callback, so it stays empty when ReadUserFile doesn't get
    // as far as calling it.
    ReadUserFile(userIDPath(), [&](std::string& text) { player = fromJson<SaveDataPlayerInfo>(text); });
    return player;
}

bool SignIn_UserID::Save(const SaveDataPlayerInfo& player) {
    return writeFile(userIDPath(), toJson(player), Access::Owner);
}

void SignIn_UserID::Clear() { removeFile(userIDPath()); }

}  // namespace pelagor
