/*
 * Shows one island of the map and changes it between far and near. Created finds the numbered
 * places for stages and chests, SetFocus fills them with marks from a pool or gives the marks
 * back, and UpdateData brings the island's state. Data and focus may arrive in either order, so
 * showDetail runs after both and does nothing until the island is near and has data. ShowFocus
 * only blends sizes and transparency and leaves the focus as it is.
 */
#include "screens/world_map/area_node.h"

#include "base/log.h"
#include "core/code_text.h"
#include "core/messages.h"
#include "engine/objects/space.h"
#include "engine/screens/cell_pool.h"
#include "ui/sounds/ui_sounds.h"

namespace pelagor {

const Fields Mono2D_MapAreaNode::fields{FIELDS(Mono2D_MapAreaNode, CameraNearSize)};

// Part 0 is the word and the numbers follow: for Stage_2_1, part 1 is 2 and part 2 is 1.
static int numberIn(const Object& object, std::size_t part) { return SplitCodeDataToInt(object.name(), '_', part); }

int Mono2D_MapAreaNode::Index() const { return numberIn(*object(), 1); }
Vec3 Mono2D_MapAreaNode::CenterPosition() const { return worldPosition(*obj_Center); }

void Mono2D_MapAreaNode::created() {
    effect_ = object()->get<SpriteMaskAction>();
    creature_ = findUi<Armature>(obj_NodeSurface, "Armature");

    obj_Detail = findChild(object(), "obj_Detail");
    // Without details the two maps stay empty, so the loops over stages and chests have nothing to
    // do on such an island.
    if (!obj_Detail) return;

    for (auto& place : findChild(obj_Detail, "obj_StageList")->children()) {
        int line = numberIn(*place, 1), stage = numberIn(*place, 2);
        // Only the place is noted; the slot's mark stays empty until the island comes near.
        stages_[{line, stage}].place = place.get();
    }
    for (auto& place : findChild(obj_Detail, "obj_RewardsList")->children()) {
        int line = numberIn(*place, 1);
        rewards_[line].place = place.get();
    }
}

void Mono2D_MapAreaNode::Initial(ENUM_Difficulty difficulty) {
    difficulty_ = difficulty;
    // The difficulty is set first, because the marks are given it when they are updated.
    SetFocus(ENUM_AreaFocus::Far);
}

void Mono2D_MapAreaNode::OnPointerClick(PointerData& data) { if (data.button == 0) OnFocus(Index()); }

// ---- how the island is doing ----

void Mono2D_MapAreaNode::UpdateData(Area data, bool onlyReward) {
    data_ = std::move(data);
    // A change of rewards alone leaves the name, the mask and the creature as they are, so an
    // animation on the island is not cut short.
    if (!onlyReward) showLook();
    else if (focus_ == ENUM_AreaFocus::Near) logDebug("只刷新寶箱" + std::to_string(Index()));
    showDetail();
}

void Mono2D_MapAreaNode::showLook() {
    if (data_) txt_AreaNodeName->text = data_->Name;  // others are still to come: the scene has their names
    showTouchable();

    // An island without data counts as locked, so it starts out dark.
    if (!IsUnlocked()) effect_->Initial_Dark();
    else if (isClean()) effect_->Initial_Purification();
    else effect_->Initial_Pollution();
    creature_->play(creatureAnimation());
}

bool Mono2D_MapAreaNode::isClean() const {
    if (difficulty_ == ENUM_Difficulty::Hard) return false;  // by night something is left for ever
    return data_ && data_->Record_Status == ENUM_WorldMap_AreaStatus::Clearance;
}

bool Mono2D_MapAreaNode::hasReward(int line) const {
    // No data, or no such line, counts as no reward.
    auto found = data_ ? data_->GetLine(line) : nullptr;
    return found && found->RewardReceivedStatus != ENUM_WorldMap_RewardStatus::Unavailable;
}

// The creature on the island shrinks with each line that is done, and in the end it is white.
std::string Mono2D_MapAreaNode::creatureAnimation() const {
    if (difficulty_ == ENUM_Difficulty::Hard) return "Creature_7";
    if (hasReward(3)) return "Creature_5";
    if (hasReward(2)) return "Creature_3";
    if (hasReward(1)) return "Creature_2";
    return IsUnlocked() ? "Creature" : "Creature_6";
}

void Mono2D_MapAreaNode::ForceDark() {
    // Set regardless of the data, so that an island already unlocked can still look locked until
    // Play_ShowLight; a full UpdateData would show its real state again.
    effect_->Initial_Dark();
    creature_->play("Creature_6");
}

// The puddles go one after another, while the creature turns white. The routine ends when both are done.
Routine Mono2D_MapAreaNode::Play_PurifyArea() {
    creature_->play("Creature_3");
    // Started without waiting, so the puddles run alongside the steps below; the handle is what
    // the last loop waits on.
    auto puddles = effect_->start(effect_->Play_PollutionToPurification());
    co_await seconds(1);

    PlayRecordingNamed(Message::PurifiedSound);
    creature_->play("Creature_4", 1);
    while (creature_->isPlaying()) co_await nextFrame();

    creature_->play("Creature_5");
    while (puddles) co_await nextFrame();
}

Routine Mono2D_MapAreaNode::Play_ShowLight() {
    co_await effect_->Play_DarkToPollution();
    // The creature is chosen only after the light has come, from the data of that moment, so the
    // unlocked state should be in place by then.
    creature_->play(creatureAnimation());
}

// ---- from far and from near ----

template <class Mark> void Mono2D_MapAreaNode::Slot<Mark>::take(int atFirst) {
    // A slot that has its mark keeps it, so setting the same focus twice takes nothing more from
    // the pool.
    if (mark) return;
    Ref<Object> made = CellPool::take(Mark::Asset, atFirst, place);
    // A pooled object may still have the place and scale of its last use, such as a chest shrunk
    // by ShowFocus.
    made->position = {};
    made->scale = {1, 1, 1};
    mark = made->template get<Mark>();
}

template <class Mark> void Mono2D_MapAreaNode::Slot<Mark>::giveBack() {
    // The mark is emptied as it is given back, so a second call can't return the same object
    // twice.
    if (auto given = std::exchange(mark, {})) CellPool::give(given->object());
}

void Mono2D_MapAreaNode::SetFocus(ENUM_AreaFocus focus) {
    constexpr int stagesAtFirst = 10, rewardsAtFirst = 3;  // in their pools: about what one island needs
    bool isNear = focus == ENUM_AreaFocus::Near;
    // The order matters: showTouchable and showDetail read focus_, showDetail needs the marks in
    // their slots, and ShowFocus comes last so that it also reaches the marks just taken. A camera
    // on its way must call ShowFocus after this, as this jumps straight to 0 or 1.
    focus_ = focus;
    showTouchable();

    auto fill = [isNear](auto& slots, int atFirst) {
        for (auto& [key, slot] : slots) {
            if (isNear) slot.take(atFirst);
            else slot.giveBack();
        }
    };
    fill(stages_, stagesAtFirst);
    fill(rewards_, rewardsAtFirst);

    showDetail();
    ShowFocus(isNear ? 1 : 0);
}

void Mono2D_MapAreaNode::showDetail() {
    // From far the slots are empty, and the loops below use the marks without asking.
    if (!data_ || focus_ != ENUM_AreaFocus::Near) return;

    for (auto& [numbers, slot] : stages_) {
        auto [line, stage] = numbers;
        // The mark may have served another island before, so its handler is set anew each time.
        slot.mark->OnClick = bind(this, &Mono2D_MapAreaNode::OnStageClick);
        slot.mark->UpdateData(data_->GetStage(line, stage), difficulty_);
    }
    for (auto& [line, slot] : rewards_) {
        slot.mark->OnClick = bind(this, &Mono2D_MapAreaNode::OnRewardClick);
        slot.mark->UpdateStatus(Index(), data_->GetLine(line));
    }
}

static void fade(Object* top, float alpha) {
    for (auto& graphic : allBelow<Graphic>(top, Among::All)) graphic->color = graphic->color->with(alpha);
}

// Chests are solid and can't fade in: they grow.
void Mono2D_MapAreaNode::ShowFocus(float part) {
    constexpr float nodeSmallSize = 0.8f;
    // Halfway, at 0.5, the surface is at 0.9 of its size.
    obj_NodeSurface->scale = Vec3(std::lerp(1.0f, nodeSmallSize, part));
    // The name goes off entirely at 1, and on the other islands while one is near.
    txt_AreaNodeName->object()->setOn(part < 1 && focus_ != ENUM_AreaFocus::Other);
    fade(txt_AreaNodeName->object(), 1 - part);

    if (!obj_Detail) return;
    fade(obj_Detail, part);
    // The scale stops at 0.001 and never becomes zero; slots without a mark are passed over.
    for (auto& [line, slot] : rewards_)
        if (slot.mark) slot.mark->object()->scale = Vec3(std::max(part, 0.001f));
}

Ref<Object> Mono2D_MapAreaNode::GetStageTransform(int line, int stage) const {
    auto slot = stages_.find({line, stage});
    return slot == stages_.end() ? nullptr : slot->second.mark->object();
}

Ref<Object> Mono2D_MapAreaNode::GetRewardTransform(int line) const {
    auto slot = rewards_.find(line);
    return slot == rewards_.end() ? nullptr : slot->second.mark->object();
}

}  // namespace pelagor
