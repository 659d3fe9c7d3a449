// How far players have come on the map, and what a victory opens there.
#pragma once
#include "config/trade/upgrade_needs.h"
#include "config/world/world_map.h"
#include "servers/asked.h"

namespace pelagor {

using Stage = std::shared_ptr<Data_WorldMap_Stage>;

Stage stageWithId(Rules& rules, int id);                                                  // none: there is no such one
const PlayerStageVo* progressIn(const Player& player, const Data_WorldMap_Stage& stage);  // none while it is locked
bool isPassed(const Player& player, const Data_WorldMap_Stage& stage);

std::vector<Data_NeedThings> thingsOf(const std::vector<Data_GainProperty>& gains);

struct Opened {
    std::vector<PlayerMapArea> Areas;
    std::vector<PlayerStageVo> Stages;
    std::optional<PlayerLineRewardReceiveVO> LineReward;
    std::vector<PlayerAtlasSectionVo> Chapters;
};
Opened pass(Player& player, Rules& rules, const Data_WorldMap_Stage& stage, int stars);

// Of the picture book: all whose stage was won, with all their pictures and groups. Those that had fewer come back.
std::vector<PlayerAtlasSectionVo> openChapters(Player& player, Rules& rules);

}  // namespace pelagor
