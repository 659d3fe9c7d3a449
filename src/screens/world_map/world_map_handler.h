// The screen of the world map. What the player wants to fight or take there goes to the scene's manager.
#pragma once
#include "data/data_center.h"
#include "requests/request.h"
#include "screens/world_map/world_map_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct WorldMapGameInfo {
    bool CheckFightTeamReady() const { return data().GetTeamSoliderCount() > 0; }
};

class MonoUI_WorldMapHandler : public SceneHandler<MonoUI_WorldMapHandler, WorldMapGameInfo> {
public:
    using Gains = std::vector<GainPropertyVo>;
    Event<Mono2D_MapStage::Stage, Callback<>> OnLaunchStage;
    Event<int, int, Callback<Gains>> OnReceiveLineReward;  // area and line
    Event<int, int, Callback<Gains>> OnReceiveAreaStar;    // area, and the stars that the gift is for

    void SetupData(WorldMapGameInfo&);
    void Show() override;
    void Hide() override { object()->setOn(false); }
    void Release() override;
    void SetCameraMoveEnable(bool enabled) { Form_->GetCurrentCamera()->setOn(enabled); }

    // For whoever points at them. None from far.
    Ref<Object> GetStageTransform(int area, int line, int stage) const { return Form_->GetCurrentCamera()->Node(area)->GetStageTransform(line, stage); }
    Ref<Object> GetRewardTransform(int area, int line) const { return Form_->GetCurrentCamera()->Node(area)->GetRewardTransform(line); }

private:
    void OnStartChallengeEvent(Mono2D_MapStage::Stage stage);
    void OnReciveRewardEvent(Ref<Mono2D_MapReward> reward);
    void OnReciveStarEvent(int area, int star);
    Routine ShowLineReward(Ref<Mono2D_MapReward> reward, Gains gains);
    void ShowGains(const Gains& gains);

    Ref<UIForm_WorldMap> Form_;
};

void registerWorldMapParts();

}  // namespace pelagor
