/*
 * Moves a map's camera between a far view of the islands and a near view of one, and lets the
 * player drag it while it is far. A change of island or distance goes through focus(), which ends
 * the move under way, gives the islands their state and starts the new move. lateUpdate() carries
 * that move on frame by frame until endMove() puts the camera on its target. Initial() has to come
 * first, because the other methods search the list of islands that it fills.
 */
#include "screens/world_map/map_camera.h"

#include "core/settings.h"
#include "data/data_center.h"
#include "data/player_world_map.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "ui/parts/hold_screen.h"

#include <algorithm>
#include <cmath>

namespace pelagor {

const Fields Mono_MapCamera::fields{FIELDS(Mono_MapCamera, FarSize, MinPosition, MaxPosition, MinOutPosition,
                                           MaxOutPosition, PointerSensitivity, InputSmoothTime, InputReturnSmoothTime,
                                           FocusTime, FocusEase, NearInputChangeDistance)};

static Vec2 within(Vec2 place, Vec2 low, Vec2 high) {
    return {std::clamp(place.x, low.x, high.x), std::clamp(place.y, low.y, high.y)};
}

// What is pressed while the camera moves doesn't count.
void Mono_MapCamera::Initial(ENUM_Difficulty difficulty, Ref<Object> obj_AreaNodeList) {
    difficulty_ = difficulty;
    // Without this the first lateUpdate() would start from an empty view instead of from where the
    // camera stands.
    current_ = target_ = {object()->position.xy(), FarSize};

    auto pressArea = [this](int id) { if (!isMoving_) FocusNearArea(id); };
    auto pressStage = [this](const Mono2D_MapStage::Stage& stage) { if (!isMoving_) OnStageClick(stage); };
    auto pressReward = [this](Ref<Mono2D_MapReward> reward) { if (!isMoving_) OnRewardClick(reward); };
    for (auto& node : allBelow<Mono2D_MapAreaNode>(obj_AreaNodeList)) {
        node->Initial(difficulty);
        node->OnFocus = bind(this, pressArea);
        node->OnStageClick = bind(this, pressStage);
        node->OnRewardClick = bind(this, pressReward);
        nodes_.push_back(node);
    }
}

void Mono_MapCamera::UpdateData(bool onlyReward) {
    for (auto& node : nodes_) node->UpdateData(Data().PlayerWorldMap.GetArea(node->Index()), onlyReward);
}

Ref<Mono2D_MapAreaNode> Mono_MapCamera::Node(int id) const {
    auto node = std::ranges::find(nodes_, id, [](auto& other) { return other->Index(); });
    return node == nodes_.end() ? nullptr : *node;
}

std::string Mono_MapCamera::saveKey() const {
    return difficulty_ == ENUM_Difficulty::Hard ? "LastAreaID_Hard" : "LastAreaID_Normal";
}

// ---- from island to island ----

Mono_MapCamera::View Mono_MapCamera::viewOf(const Mono2D_MapAreaNode& node, bool isNear) const {
    // The camera is placed relative to its parent, so the parent's place is taken off the
    // island's. The far view is held within the resting range, while a near view may centre on an
    // island beyond it.
    Vec2 center = (node.CenterPosition() - worldPosition(*object()->parent())).xy();
    return isNear ? View{center, node.CameraNearSize} : View{within(center, MinPosition, MaxPosition), FarSize};
}

ENUM_AreaFocus Mono_MapCamera::focusOf(const Mono2D_MapAreaNode& node) const {
    if (!isFocus_) return ENUM_AreaFocus::Far;
    return node.Index() == focusID_ ? ENUM_AreaFocus::Near : ENUM_AreaFocus::Other;
}

// The island that is left keeps what stands on it until the camera has gone.
void Mono_MapCamera::focus(int id, bool isNear) {
    // The old move ends before the fields below change, since endMove() still needs the old
    // isFocus_ and focusID_ to settle the island of that move.
    endMove();

    int nearID = isNear ? id : focusID_;  // it is approached, or left
    // Set only when the distance changes. With island 3 near, FocusFarArea(4) makes island 3 the
    // changing one, although the far view centres on 4. From one near island to another it stays
    // empty, and each island gets its state at once.
    changing_ = isNear == isFocus_ ? nullptr : Node(nearID);
    isFocus_ = isNear;
    focusID_ = id;
    for (auto& node : nodes_)
        if (isNear || node != changing_) node->SetFocus(focusOf(*node));

    beginMove(viewOf(*Node(id), isNear));
    if (isNear) PGPlayerPrefs_WithPlayer::Instance().SetInt(saveKey(), id);
    OnFocusID(isNear, id);

    // The start of the move is applied at once, so an approached island begins at nearness 0 and
    // one that is left at 1.
    if (running()) move(0);
    else endMove();
}

void Mono_MapCamera::beginMove(const View& target) {
    from_ = current_;
    target_ = target;
    velocity_ = {};
    time_ = 0;
    isMoving_ = true;
}

void Mono_MapCamera::move(float part) {
    Vec2 position = ease(FocusEase, from_.position, target_.position, part);
    float size = ease(FocusEase, from_.size, target_.size, part);
    apply({position, size});

    // The part runs from 0 to 1 in both directions, so it is turned round on the way out: after a
    // quarter of the time SineInOut gets 0.75, and the island is still about 0.85 near.
    float nearness = ease(FocusEase, 0.0f, 1.0f, isFocus_ ? part : 1 - part);
    if (changing_) changing_->ShowFocus(nearness);
}

// However a move ends, everything is where it belongs then.
void Mono_MapCamera::endMove() {
    if (!isMoving_) return;
    isMoving_ = false;
    apply(target_);

    auto changed = std::exchange(changing_, {});
    if (changed) changed->SetFocus(focusOf(*changed));
}

void Mono_MapCamera::apply(const View& view) {
    current_ = view;
    object()->position = {view.position.x, view.position.y, object()->position.z};
    object()->get<Camera>()->orthographicSize = view.size;
}

void Mono_MapCamera::disabled() {
    endMove();
    // focus() sets the number at each visit to an island, but saving waits until here.
    PGPlayerPrefs_WithPlayer::Instance().Save();
}

void Mono_MapCamera::ShowLastPosition() {
    int id = PGPlayerPrefs_WithPlayer::Instance().GetInt(saveKey(), -1);
    // Searches from the back, so the last unlocked island in the list counts as the newest. If
    // none is unlocked, FocusNearArea() refuses the number and the view stays as it is.
    auto newest = std::ranges::find_if(nodes_.rbegin(), nodes_.rend(), [](auto& node) { return node->IsUnlocked(); });
    if (id <= 0 && newest != nodes_.rend()) id = (*newest)->Index();

    FocusNearArea(id);
    endMove();
}

// Goes to the next island that is open, and from the last one on to the first.
void Mono_MapCamera::step(int direction) {
    int count = int(nodes_.size());
    int here = int(std::ranges::find(nodes_, Node(focusID_)) - nodes_.begin());
    for (int steps = 1; steps < count; ++steps) {
        // Adding count keeps the sum from going below zero. With five islands, a step on from
        // index 4 gives (4 + 1 + 5) % 5 = 0, and a step back from 0 gives 4. The loop ends before
        // it comes round to the present island, so nothing happens if no other is open.
        int there = (here + direction * steps + count) % count;
        auto& node = nodes_[size_t(there)];
        if (node->IsUnlocked()) return FocusNearArea(node->Index());
    }
}

// ---- under the player's finger ----

bool Mono_MapCamera::InputMove(Vec2 differInputPosition) {
    // The way is refused here but not lost: OnDrag() keeps adding to it and offers it again with
    // the next movement.
    if (isMoving_) return false;

    if (isFocus_) {
        if (std::abs(differInputPosition.x) <= NearInputChangeDistance) return false;
        // The map follows the finger, so a swipe to the right leads to the island before. The
        // swipe counts as used even if step() finds no open island, and the next one starts from
        // zero.
        step(differInputPosition.x > 0 ? -1 : 1);
        return true;
    }

    // The camera goes against the finger: at a sensitivity of 0.02, 50 units to the right move the
    // target 1 to the left.
    Vec2 dragged = target_.position - differInputPosition * PointerSensitivity;
    target_.position = within(dragged, MinOutPosition, MaxOutPosition);
    time_ = 0;
    return true;
}

// Once the camera is slow and no longer dragged, it glides back to where it may rest.
void Mono_MapCamera::lateUpdate() {
    constexpr float pause = 0.1f;  // seconds; a slow finger doesn't move in each frame
    float dt = stage().frameTime();
    time_ += dt;
    // A FocusTime of zero ends the move at once, before anything is divided by it.
    if (isMoving_) return time_ < FocusTime ? move(time_ / FocusTime) : endMove();
    if (isFocus_) return;

    bool isSlow = length(velocity_) <= 1 && time_ > pause;
    // A target dragged out to x = 6 comes back to 2.5 here, given the default ranges.
    if (isSlow) target_.position = within(target_.position, MinPosition, MaxPosition);
    float smoothTime = isSlow ? InputReturnSmoothTime : InputSmoothTime;
    Vec2 position = damped(current_.position, target_.position, velocity_, smoothTime, dt);
    apply({position, FarSize});
}

// ---- an island is clean ----

Ref<Mono2D_MapAreaNode> Mono_MapCamera::newlyOpened() const {
    auto focused = std::ranges::find(nodes_, Node(focusID_));
    if (focused == nodes_.end() || focused + 1 == nodes_.end()) return {};

    auto next = focused[1];
    auto area = next->Data();
    bool isChanged = area && area->CheckNewRecordStatus(true);
    bool isOpened = isChanged && area->Record_Status == ENUM_WorldMap_AreaStatus::Processing;
    return isOpened ? next : nullptr;
}

Routine Mono_MapCamera::Play_PurifyArea() {
    HeldScreen held;
    // Has to be found before the cleaning plays, so that the next island is already dark when the
    // camera gets to it.
    auto next = newlyOpened();
    if (next) next->ForceDark();
    if (difficulty_ == ENUM_Difficulty::Normal) co_await Node(focusID_)->Play_PurifyArea();
    if (!next) co_return;

    // Each wait lets lateUpdate() finish the move, so the light appears in a resting far view and
    // the approach starts after it.
    FocusFarArea(next->Index());
    while (isMoving_) co_await nextFrame();
    co_await next->Play_ShowLight();

    FocusNearArea(next->Index());
    while (isMoving_) co_await nextFrame();
}

}  // namespace pelagor
