// How far the player has come on the world map. It stands in the map itself.
#pragma once
#include "config/world/area_table.h"
#include "data/player_data_manager.h"
#include "net/questions.h"

namespace pelagor {

class PlayerWorldMapManager : public PlayerDataManagerBase, public WorldMapAreas {
public:
    explicit PlayerWorldMapManager(const WorldMapTable& map) : map_(map) {}

    std::shared_ptr<Data_WorldMap_Area> GetArea(int areaNo) const override { return map_.GetArea(areaNo); }

    // Marks the player's progress on the map, once everything has loaded: the tables may have been read anew meanwhile.
    void Build() const {
        ApplyWorldMap(progress_.Areas, progress_.Stages, progress_.LineRewards);
    }

    void RefreshAreaStarRewards(int areaNo) const {
        if (auto area = GetArea(areaNo)) area->RefreshStarRewards();
    }
    void SetLineRewardReceived(std::string_view lineCode) const {
        auto numbers = StageNumbers::SplitStageCode(lineCode);
        auto line = GetLine(numbers.Area, numbers.Line);
        if (line) line->RewardReceivedStatus = ENUM_WorldMap_RewardStatus::Obtained;
    }
    void SetStarRewardObtained(std::string_view areaCode, int starCount) const {
        auto area = GetArea(StageNumbers::SplitStageCode(areaCode).Area);
        if (area) area->SetStarRewardStatus(starCount, ENUM_WorldMap_RewardStatus::Obtained);
    }

private:
    void Request() override {
        SendRequest(ask::GetPlayerWorldMap(), Answer(bind(this, &PlayerWorldMapManager::onWorldMapLoaded)));
    }
    void Clear() override {}  // the data center reads the tables anew for another player

    bool onWorldMapLoaded(const Reply& reply) {
        auto progress = ask::GetPlayerWorldMap.AnswerIn(reply);
        progress_ = progress.value_or(MapProgress());
        return progress.has_value();
    }

    const WorldMapTable& map_;
    MapProgress progress_;
};

}  // namespace pelagor
