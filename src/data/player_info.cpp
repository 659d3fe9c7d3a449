/*
 * Answers what screens ask about the player's resources by looking it up in the data center and
 * its global parameters. Nothing is stored here, so each call shows the present state.
 */
#include "data/player_info.h"

#include "config/all_tables.h"
#include "config/global_params.h"
#include "data/player_stuff.h"

namespace pelagor {

int DataUI_PlayerInfo::GetNowCount(ENUM_UIResourcesType type) {
    bool isRealMoney = type == ENUM_UIResourcesType::Cash;  // nobody owns any here
    // Cash is answered here and never reaches the player's stuff.
    return isRealMoney ? 0 : Data().PlayerStuff.GetPointValue(type);
}

int DataUI_PlayerInfo::GetMaxCount(ENUM_UIResourcesType type) {
    return type == ENUM_UIResourcesType::Action ? Data().Tables.BasicGlobalParams.GetActionLimitedOfDay() : 0;
}

DataUI_PlayerInfo::Info DataUI_PlayerInfo::GetInfo(ENUM_UIResourcesType type) {
    // The number of the resource type is also the code of its stuff, so the two must agree. An
    // unknown code gives empty texts.
    auto stuff = Data().GetBasicStuffByCode(int(type));
    return stuff ? Info{stuff->Name(), stuff->UIDesc()} : Info();
}

bool DataUI_PlayerInfo::Activity3CantBattle() { return Data().Tables.BasicGlobalParams.IsInWeeklyWindow(); }
DateTime DataUI_PlayerInfo::ReSignInTimeSpan() { return Data().Tables.BasicGlobalParams.GetTimeOfActionUpdate(); }

}  // namespace pelagor
