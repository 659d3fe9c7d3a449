// The world map as a player has it.
#include "app/map_manager.h"
#include "app/scene_states.h"
#include "data/player_world_map.h"
#include "engine/objects/space.h"
#include "engine/pictures/camera.h"
#include "engine/screens/canvases.h"
#include "tests/app/shown_scene.h"
#include "ui/scene/navigation.h"

namespace pelagor {

using enum ENUM_WorldMap_RewardStatus;

namespace {

struct ShownMap : ShownScene {
    ShownMap() { fillSceneSlots(); }

    // Passed stages of each line, with so many stars; the next one is open.
    void fought(int area, const std::vector<std::vector<int>>& lines) {
        for (int line = 1; auto& stars : lines) {
            int stage = 1;
            for (int count : stars) {
                auto passed = data().GetWorldMapStage(area, line, stage++);
                passed->SetStatus(int(ENUM_WorldMap_StageStatus::Pass));
                passed->RaiseStarCount(count);
            }
            if (auto next = data().GetWorldMapStage(area, line, stage)) next->SetStatus(int(ENUM_WorldMap_StageStatus::Opened));
            else data().PlayerWorldMap.GetLine(area, line)->RewardReceivedStatus = Available;
            ++line;
        }
        data().PlayerWorldMap.RefreshAreaStarRewards(area);
    }
    void enterMap() { enter(UISystem_Scene::MakeState(ENUM_UIScene::WorldMap, {})); }
    bool shows(std::string_view name) { return bool(stage().findAnywhere(name)) && stage().findAnywhere(name)->active(); }
    void press(std::string_view name) {  // a control, or a thing where the camera shows it
        auto target = stage().findAnywhere(name);
        bool isControl = bool(target->get<Control>());
        Vec2 pixel = isControl ? elementOf(*target)->bounds().center() : mainCamera()->toScreen(worldPosition(*target)).xy();
        for (auto phase : {Touch::Began, Touch::Ended}) {
            stage().input.touch(1, phase, pixel);
            play(0.01f);
        }
        play(0.7f);
    }
};

}  // namespace

TEST_F(ShownMap, ShowsHowFarThePlayerHasCome) {
    fought(1, {{3, 3, 2, 3}, {3, 1}});
    enterMap();
    play(1);
    lookAt("map_near", "img_MenuBg");
    press("Stage_2_3");
    lookAt("stage", "img_MenuBg");
    press("btn_Monster");
    lookAt("monsters", "img_MenuBg");
    press("toggle_Property");
    lookAt("monsters_elements", "img_MenuBg");
    press("toggle_MoveType");
    lookAt("monsters_moves", "img_MenuBg");
    press("btn_Close");
    press("btn_FrameClose");
    press("btn_Return_Far");
    lookAt("map_far", "img_MenuBg");
}

}  // namespace pelagor
