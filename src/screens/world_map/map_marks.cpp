#include "screens/world_map/map_marks.h"

#include "engine/objects/collider.h"
#include "ui/items/stars.h"

namespace pelagor {

using enum ENUM_WorldMap_StageStatus;

// ---- a stage ----

struct StageLook {
    ENUM_WorldMap_StageStatus status;
    const char* sprite;  // on the hard map with "Elite_" before it
    float scale, plate;  // of the whole, and of its name
};
constexpr StageLook stageLooks[] = {
    {Locked, "PointClose", 1, 1}, {Opened, "Point", 1, 1}, {Pass, "PointPass", 0.8f, 1.25f}};

void Mono2D_MapStage::UpdateData(Stage data, ENUM_Difficulty difficulty) {
    data_ = std::move(data);
    object()->setOn(data_ != nullptr);
    if (!data_) return;

    bool isHard = difficulty == ENUM_Difficulty::Hard;
    auto& look = *std::ranges::find(stageLooks, data_->Status(), &StageLook::status);
    object()->scale = Vec3(look.scale);
    object()->get<SpriteRenderer>()->sprite = (isHard ? "Elite_" : "") + std::string(look.sprite);
    object()->get<Collider>()->setOn(look.status != Locked);

    spr_SignageBg->sprite = isHard ? "02_img_EliteLevelSignageBg" : "02_img_LevelSignageBg";
    txt_StageName->text = data_->Name;
    for (auto& sign : {spr_SignageBg->object(), txt_StageName->object()}) sign->scale = Vec3(look.plate);
    showStars();
}

// Without stars the name moves up to its stage: a row further down may be near.
void Mono2D_MapStage::showStars() {
    bool hasStars = data_->Status() == Pass;
    float signHeight = hasStars ? -0.73f : -0.52f;
    for (auto& sign : {spr_SignageBg->object(), txt_StageName->object()}) sign->position.y = signHeight;

    for (int i = 0; i < 3; ++i) {
        bool isWon = hasStars && i < data_->StarCount;
        spr_Star[i]->object()->setOn(hasStars);
        spr_Star[i]->sprite = StarSprite(isWon);
        spr_Star[i]->object()->scale = Vec3(isWon ? 1.25f : 1.0f);
    }
}

// ---- a chest ----

void Mono2D_MapReward::created() {
    on(object()->get<SimpleClick>()->OnClick, [this] { OnClick(this); });
    on(armature_->OnComplete, [this] { armature_->play("Box_4"); });  // once it has opened, it stays open
}

void Mono2D_MapReward::UpdateStatus(int node, std::shared_ptr<Data_WorldMap_Line> line) {
    constexpr const char* looks[] = {"Box_1", "Box_2", "Box_4"};  // not yet, now, taken
    NodeIndex = node;
    Line = std::move(line);
    object()->setOn(Line != nullptr);
    if (!Line) return;

    int status = int(Line->RewardReceivedStatus) - int(ENUM_WorldMap_RewardStatus::Unavailable);
    armature_->play(looks[status]);
}

}  // namespace pelagor
