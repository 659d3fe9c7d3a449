// What screens show of the player most often.
#pragma once
#include "core/codes.h"
#include "core/global_state.h"
#include "data/data_center.h"

namespace pelagor {

struct DataUI_PlayerInfo {
    struct Info {
        std::string Name, UIDesc;
    };
    static int GetNowCount(ENUM_UIResourcesType type);
    static int GetMaxCount(ENUM_UIResourcesType type);  // 0 for what has no limit
    static Info GetInfo(ENUM_UIResourcesType type);

    static int PlayerLevel() { return PGGlobal.PlayerLevel; }
    static const std::string& PlayerNickname() { return PGGlobal.PlayerNickname; }
    static int PlayerExperience() { return Data().PlayerExperience(); }
    static int PlayerLevelMaxExp() { return Data().PlayerLevelMaxExp(); }
    static DateTime ServerDateTime() { return PGGlobal.CurrentServerTime(); }

    static auto GetUILimitPlayerLevel(int screen) { return Data().GetUILimitPlayerLevel(screen); }
    static ENUM_WorldMap_StageStatus GetMapStatus(int area, int line, int stage) {
        return Data().GetWorldMapStageStatus(area, line, stage);
    }
    static int GetTeamSoliderCount() { return Data().GetTeamSoliderCount(); }

    static bool Activity3CantBattle();   // in the weekly pause
    static DateTime ReSignInTimeSpan();  // the time of day when the servers renew the player
};

}  // namespace pelagor
