// What this device remembers of the last sign-in, so that the next start needs no more than one press.
#pragma once
#include "base/fields.h"

#include <optional>
#include <string>

namespace pelagor {

// Where these files lie, under the player's data path. The names come with the messages, which may be downloaded:
// whatever isn't a plain file name gives way to the game's own.
struct StaticString_SignIn {
    static const std::string& SaveFolder();
    static const std::string& ClientIDFile();
    static const std::string& UserIDFile();
};

// Lets the player in again without asking for an account.
// Whoever copies the file to another device can't read it there.
class SignIn_ClientDataFile {
public:
    std::string ClientID;
    int GameServerID = -1;  // none

    SignIn_ClientDataFile();

    // False when the file can't be written, such as on a full disk; the new values hold for this run all the same.
    bool UpdateData(const std::string& clientID, int gameServerID);
    void Delete();  // needs no room: whoever signs out stays out, on a full disk too
};

// Keeps a single text in the same file: the client's ID, or its server's. Neither class can read the other's file.
struct SignIn_ClientIDTmp {
    static std::optional<std::string> TryGet();
    static bool Save(const std::string& clientID);
    static bool SaveGameServerID(int serverID) { return Save(std::to_string(serverID)); }
    static void Clear();
};

// Who played here last, in plain text.
struct SaveDataPlayerInfo {
    std::string ServerName, UserID;
    int SignInType = 0;
    static const Fields fields;
};

struct SignIn_UserID {
    static std::optional<SaveDataPlayerInfo> TryGet();
    static bool Save(const SaveDataPlayerInfo& player);
    static void Clear();
};

}  // namespace pelagor
