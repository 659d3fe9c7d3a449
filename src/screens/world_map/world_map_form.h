// The map's screen: the two maps, one of which is there, the controls over them, and the windows that open.
#pragma once
#include "screens/world_map/map_camera.h"
#include "screens/world_map/menus.h"
#include "ui/player/common_top.h"

#include <array>

namespace pelagor {

class UIForm_WorldMap : public IUserInterface {
public:
    static constexpr auto Asset = "UIForm_WorldMap";
    Event<Mono2D_MapStage::Stage> OnStartChallenge;
    Event<Ref<Mono2D_MapReward>> OnReciveReward;
    Event<int, int> OnReciveStar;  // area, and the stars that the gift is for

    void Initial() override;
    Routine ShowDefault();  // where the player was last; an island that has been cleaned meanwhile shows it
    void UpdateData(bool onlyReward);
    void RefreshCommonTopToolbarInfo() { uiMenu_CommonTop_->RefreshResourcesCount(); }
    Routine PlayRewardOpenAn(Ref<Mono2D_MapReward> reward);
    Ref<Mono_MapCamera> GetCurrentCamera() const { return maps_[size_t(currentDifficulty_)].camera; }

private:
    struct Map {
        Ref<Object> object;
        Ref<Mono_MapCamera> camera;
    };

    void initialMap(ENUM_Difficulty difficulty, const char* name);
    bool isHard() const { return currentDifficulty_ == ENUM_Difficulty::Hard; }
    void showLastDifficulty();
    void showDifficulty(ENUM_Difficulty difficulty);
    Routine changeDifficulty();
    Routine tellOf(int area);
    std::shared_ptr<Data_WorldMap_Area> focusedArea() const;  // none while the whole map is seen
    void showFocus();
    void showStarNew();
    void showImgDark();

    void openStage(Mono2D_MapStage::Stage stage);
    void openReward(Ref<Mono2D_MapReward> reward);
    void openStars();

    ENUM_Difficulty currentDifficulty_{};
    std::array<Map, 2> maps_;
    Ref<UIMenu_CommonTop_Style2> uiMenu_CommonTop_;
    Ref<UIMenu_WorldMap_StarView> uiMenu_StarView_;
    Ref<Object> obj_Near = child("obj_Near");
    Ref<Object> btn_Last = child("btn_Last"), btn_Next = child("btn_Next");
    Ref<Text> txt_AreaName = child("txt_AreaName");
    Ref<Object> img_New = child("img_New");  // at the star button
    Ref<Object> btn_Lock = child("btn_Lock");
    Ref<Image> btn_Difficulty = child("btn_Difficulty");
    Ref<Text> txt_Difficulty = child("txt_Difficulty");
    Ref<Armature> effect_Difficulty = child("effect_Difficulty");
};

}  // namespace pelagor
