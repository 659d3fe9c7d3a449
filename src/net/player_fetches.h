// One request for each part of the player's state. The managers of these parts read the answers themselves.
#pragma once
#include "net/request_sender.h"

namespace pelagor::DMServerHandler {

// The group goes out as text behind the player's number. The fetches that take only a handler send
// that number alone, up to the mail calls below.
int GetPlayerPropertiesByGroup(int group, ReplyHandler handler);
int GetPlayerAllBattleTower(ReplyHandler handler);
int GetPlayerAllTeam(ReplyHandler handler);
int GetPlayerAllSkillEntity(ReplyHandler handler);
int GetPlayerBackPackProperties(ReplyHandler handler);
int GetPlayerTempBackPackProperties(ReplyHandler handler);
int GetPlayerRewardProperties(ReplyHandler handler);
int GetPlayerBuildingProperties(ReplyHandler handler);
int GetPlayerAllBuyTypeRecord(ReplyHandler handler);
int GetPlayerExchangeProperties(ReplyHandler handler);
int GetPlayerSupplyShip(ReplyHandler handler);
int GetPlayerWorldMap(ReplyHandler handler);
int GetPlayerAtlasSection(ReplyHandler handler);
int GetAllActivityInitData(ReplyHandler handler);
int GetPlayerAdsPlayTimes(ReplyHandler handler);

int GetPlayerNonToolMail(int mark, ReplyHandler handler);
// Both marks are passed on unchecked, markA first; swapping them changes the request.
int GetPlayerToolMail(int markA, int markB, ReplyHandler handler);

// These don't name the player.
int GetMultiMailInfo(const std::vector<int>& mailIds, ReplyHandler handler);
// Takes its list as GetMultiMailInfo does, but asks with another operation. An empty list is sent
// as well, not answered here.
int GetMultiToolMailInfo(const std::vector<int>& mailIds, ReplyHandler handler);
int GetPlayerEmergentMessages(ReplyHandler handler);
// Sends the date as its only argument, under the operation that GetPlayerEmergentMessages uses
// without one.
int GetPlayerEmergentMessagesSince(DateTime since, ReplyHandler handler);
int GetAdsProvider(ReplyHandler handler);

}  // namespace pelagor::DMServerHandler
