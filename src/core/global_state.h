// What the whole client knows of this run: its version, the addresses that the servers gave and who is signed in. Only
// the main thread may use it: a loader on another thread posts its changes.
#pragma once
#include "base/date_time.h"

#include <cstdint>
#include <string>
#include <vector>

namespace pelagor {

enum class Message : int;

struct GlobalState {
    std::string ApplicationDataPath, ApplicationPersistentDataPath;
    std::string ClientVer;
    int PlatformCode = -1;
    std::string AssetsBundleRootURL, ClientAppURL;

    bool IsValidated = false;  // the entry server let this version in
    bool IsActive = false;     // the tables are loaded; stages wait for it
    bool IsLogin = false;

    int PlayerID = 0, GameServerID = -1, MemberID = -1;
    std::string UserID;
    int PlayerLevel = 0;
    std::string PlayerNickname;
    bool PlayerNicknameModified = true;  // the first change is free
    int PlayerAccountType = 0;               // the GameAccountType that the player signed in with
    std::vector<int> PlayerAccountBindList;  // all that are bound to the player

    bool UnderBattleDebugMode_ShowBloodText = false, UnderBattleDebugMode_ShowBlood = true;
    bool UnderBattleDebugMode_ShowSkillText = true, UnderBattleDebugMode_ShowDamageText = true;

    static constexpr float FightMapScale = 1;
    static constexpr int MaxRoleLevel = 99, MaxRoleVisualLevel = 4;

    static std::string EntranceServer1_URL();
    void SetMemberID(int id);  // and the UserID with it, from the game server that is set

    void SetServerTime(std::int64_t serverTicks);
    DateTime CurrentServerTime() const;

    // Translates a moment of the server's clock, and so many seconds after it, into PGTime::RealtimeSinceStartup().
    float GetClientShiftTimeOnServer(std::int64_t serverTicks, float interval) const;

private:
    float syncedAt_ = 0;
    std::int64_t syncedTicks_ = 0, aheadOfServer_ = 0;
};

inline GlobalState PGGlobal;

// Messages that are settings. A newer pack may replace them: never log what they say.
struct PGGlobalParams {
    static constexpr Message EntranceServer{8}, PublicKey{20}, InitCheckKey{21};
};

}  // namespace pelagor
