// What can be pressed on an island that the player looks at closely: its stages, and the chest at the end of each line.
// They come from pools, and stand there only while he looks.
#pragma once
#include "config/world/world_map.h"
#include "engine/motion/armature.h"
#include "engine/screens/controls.h"
#include "engine/screens/sprite_renderer.h"
#include "ui/parts/simple_click.h"

namespace pelagor {

enum class ENUM_Difficulty { Normal, Hard };  // the map by day, and by night

class Mono2D_MapStage : public Component {
public:
    static constexpr auto Asset = "mono2D_MapStage";
    using Stage = std::shared_ptr<Data_WorldMap_Stage>;
    Event<Stage> OnClick;

    void UpdateData(Stage data, ENUM_Difficulty difficulty);

private:
    void created() override { on(object()->get<SimpleClick>()->OnClick, [this] { OnClick(data_); }); }
    void showStars();

    Stage data_;
    Ref<SpriteRenderer> spr_SignageBg = child("spr_SignageBg");
    Ref<SpriteRenderer> spr_Star[3] = {child("spr_Star_0"), child("spr_Star_1"), child("spr_Star_2")};
    Ref<Text> txt_StageName = child("txt_StageName");
};

class Mono2D_MapReward : public Component {
public:
    static constexpr auto Asset = "mono2D_MapReward";
    Event<Ref<Mono2D_MapReward>> OnClick;
    int NodeIndex = 0;                         // its area
    std::shared_ptr<Data_WorldMap_Line> Line;  // none: no chest

    void UpdateStatus(int node, std::shared_ptr<Data_WorldMap_Line> line);
    void PlayOpenAn() { armature_->play("Box_3", 1); }
    bool IsOpening() const { return armature_->isPlaying() && armature_->animation() == "Box_3"; }

private:
    void created() override;

    Ref<Armature> armature_ = child("Armature");
};

}  // namespace pelagor
