// The screen of the world map. What the player wants to fight or take there goes to the scene's manager.
#pragma once
#include "requests/request.h"
#include "screens/world_map/world_map_form.h"
#include "ui/scene/screen_handler.h"

namespace pelagor {

struct WorldMapGameInfo {
    bool CheckFightTeamReady() const;  // somebody, or at least a trick, would sail
};

class MonoUI_WorldMapHandler : public SceneHandler<MonoUI_WorldMapHandler, WorldMapGameInfo> {
public:
    Event<Mono2D_MapStage::Stage, Callback<>> OnLaunchStage;
    Event<int, int, Callback<GainedThings>> OnReceiveLineReward;  // area and line
    Event<int, int, Callback<GainedThings>> OnReceiveAreaStar;    // area, and the stars that the gift is for

    static void RegisterParts();
    MonoUI_WorldMapHandler() { teachesWhenReady_ = false; }  // lessons wait until the map is at rest
    void SetupData(WorldMapGameInfo&);
    void Show() override;
    void Hide() override { object()->setOn(false); }
    void Release() override;
    void SetCameraMoveEnable(bool enabled) { GetCurrentCamera()->setOn(enabled); }

    // For lessons. Stages and chests are there only from near.
    Ref<Object> GetStageTransform(int area, int line, int stage) const {
        return GetCurrentCamera()->Node(area)->GetStageTransform(line, stage);
    }
    Ref<Object> GetRewardTransform(int area, int line) const {
        return GetCurrentCamera()->Node(area)->GetRewardTransform(line);
    }
    Ref<Mono_MapCamera> GetCurrentCamera() const { return form_->GetCurrentCamera(); }
    void SetCameraMove(bool enabled);  // and whether the player can drag it

private:
    Routine showMap();
    void onStartChallengeEvent(Mono2D_MapStage::Stage stage);
    void onReciveRewardEvent(Ref<Mono2D_MapReward> reward);
    void onReciveStarEvent(int area, int star);
    Routine showLineReward(Ref<Mono2D_MapReward> reward, GainedThings gains);
    void showGains(const GainedThings& gains);

    Ref<UIForm_WorldMap> form_;
};

}  // namespace pelagor
