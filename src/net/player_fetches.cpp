/*
 * Turns each call into a single request: an operation, its arguments in the order in which they
 * travel, and the caller's handler. The calls in the first part go through fetch, which puts the
 * player's number in front; those in the second part call SendRequest directly and leave it out.
 * Nothing is kept here between calls, and each returns what SendRequest gives back.
 */
#include "net/player_fetches.h"

#include "core/global_state.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

namespace {

// Reads the player's number at the moment of the call, so it must be set by then. Further
// arguments follow it: an extra 3 travels as the number, then 3. The handler comes by reference
// and is moved on from here, so a caller must not use it afterwards.
template <class... Arguments> int fetch(ReplyHandler& handler, OperationCode operation, Arguments... arguments) {
    return SendRequest(operation, {PGGlobal.PlayerID, arguments...}, std::move(handler));
}

}  // namespace

int GetPlayerPropertiesByGroup(int group, ReplyHandler handler) {
    // The group travels as text: 12 goes out as "12". A plain int would arrive as another type.
    return fetch(handler, get_player_properties_by_group, std::to_string(group));
}
int GetPlayerAllBattleTower(ReplyHandler handler) { return fetch(handler, get_player_all_battleTower); }
int GetPlayerAllTeam(ReplyHandler handler) { return fetch(handler, Get_Player_All_Team); }
int GetPlayerAllSkillEntity(ReplyHandler handler) { return fetch(handler, Get_Player_All_Skill_Entity); }
int GetPlayerBackPackProperties(ReplyHandler handler) { return fetch(handler, Get_Player_BackPack_Propertys); }
int GetPlayerTempBackPackProperties(ReplyHandler handler) { return fetch(handler, Get_Player_Temp_BackPack_Propertys); }
int GetPlayerRewardProperties(ReplyHandler handler) { return fetch(handler, get_player_reward_properties); }
int GetPlayerBuildingProperties(ReplyHandler handler) { return fetch(handler, get_player_building_properties); }
int GetPlayerAllBuyTypeRecord(ReplyHandler handler) { return fetch(handler, get_player_all_buy_type_record); }
int GetPlayerExchangeProperties(ReplyHandler handler) { return fetch(handler, get_player_exchange_properties); }
int GetPlayerSupplyShip(ReplyHandler handler) { return fetch(handler, Get_Player_Supply_Ship); }
int GetPlayerWorldMap(ReplyHandler handler) { return fetch(handler, Get_Player_World_Map); }
int GetPlayerAtlasSection(ReplyHandler handler) { return fetch(handler, get_player_atlas_section); }
int GetAllActivityInitData(ReplyHandler handler) { return fetch(handler, Get_All_Activity_Init_Data); }
int GetPlayerAdsPlayTimes(ReplyHandler handler) { return fetch(handler, Get_player_ads_play_times); }

int GetPlayerNonToolMail(int mark, ReplyHandler handler) { return fetch(handler, Get_player_non_tool_mail, mark); }
// The order matters, as the arguments carry no names: player's number, markA, markB.
int GetPlayerToolMail(int markA, int markB, ReplyHandler handler) { return fetch(handler, Get_player_tool_mail, markA, markB); }

// ---- without the player's number ----

int GetMultiMailInfo(const std::vector<int>& mailIds, ReplyHandler handler) {
    // The whole list is one argument: the ids 4 and 7 travel as a single list, not as two
    // arguments.
    return SendRequest(Get_Multi_Mail_Info, {mailIds}, std::move(handler));
}
int GetMultiToolMailInfo(const std::vector<int>& mailIds, ReplyHandler handler) {
    return SendRequest(Get_Multi_Tool_Mail_Info, {mailIds}, std::move(handler));
}
int GetPlayerEmergentMessages(ReplyHandler handler) { return SendRequest(Get_player_emergent_msg, {}, std::move(handler)); }
int GetPlayerEmergentMessagesSince(DateTime since, ReplyHandler handler) {
    // The same operation as without a date; only the presence of this argument makes the
    // difference.
    return SendRequest(Get_player_emergent_msg, {since}, std::move(handler));
}
int GetAdsProvider(ReplyHandler handler) { return SendRequest(Get_Ads_Provider, {}, std::move(handler)); }

}  // namespace pelagor::DMServerHandler
