// An island of the map. From far it shows its name and how it is doing; from near its stages and chests, too.
//
// Its object is called by its number, such as "Area_3", and so are the places in "obj_Detail":
// "Stage_2_1" is for the first stage of the second line, "Reward_2" for that line's chest.
#pragma once
#include "engine/objects/collider.h"
#include "screens/world_map/map_marks.h"
#include "screens/world_map/unlock_effect.h"

#include <map>

namespace pelagor {

enum class ENUM_AreaFocus { Far, Near, Other };  // all islands are in view; only this one; another one

class Mono2D_MapAreaNode : public Component, public IPointerClick {
public:
    using Area = std::shared_ptr<Data_WorldMap_Area>;
    Event<Mono2D_MapStage::Stage> OnStageClick;
    Event<Ref<Mono2D_MapReward>> OnRewardClick;
    Event<int> OnFocus;  // the island was pressed from far

    float CameraNearSize = 3.36f;
    static const Fields fields;

    int Index() const;
    const Area& Data() const { return data_; }
    bool IsUnlocked() const { return data_ && data_->Record_Status != ENUM_WorldMap_AreaStatus::Locked; }
    Vec3 CenterPosition() const;

    void Initial(ENUM_Difficulty difficulty);
    void UpdateData(Area data, bool onlyReward);
    void SetFocus(ENUM_AreaFocus focus);
    void ShowFocus(float part);  // 0 as from far, 1 as from near: for a camera on its way

    // The island has just been cleaned, or has just opened.
    Routine Play_PurifyArea();
    Routine Play_ShowLight();
    void ForceDark();

    Ref<Object> GetStageTransform(int line, int stage) const;  // none from far
    Ref<Object> GetRewardTransform(int line) const;

private:
    template <class Mark> struct Slot {
        Ref<Object> place;
        Ref<Mark> mark;
        void take(int atFirst);
        void giveBack();
    };

    void created() override;
    void OnPointerClick(PointerData& data) override;
    void showTouchable() const { object()->get<Collider>()->setOn(focus_ == ENUM_AreaFocus::Far && IsUnlocked()); }
    void showLook();
    void showDetail();
    bool isClean() const;
    std::string creatureAnimation() const;
    bool hasReward(int line) const;

    Area data_;
    ENUM_Difficulty difficulty_{};
    ENUM_AreaFocus focus_{};
    std::map<std::pair<int, int>, Slot<Mono2D_MapStage>> stages_;  // by line and stage
    std::map<int, Slot<Mono2D_MapReward>> rewards_;                // by line
    Ref<SpriteMaskAction> effect_;
    Ref<Armature> creature_;
    Ref<Object> obj_Center = child("obj_Center"), obj_NodeSurface = child("obj_NodeSurface");
    Ref<Object> obj_Detail;  // islands that are still to come have none
    Ref<Text> txt_AreaNodeName = child("txt_AreaNodeName");
};

}  // namespace pelagor
