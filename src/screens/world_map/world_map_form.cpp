/*
 * Runs the two maps, one for each difficulty, and lets the camera of the map that is on decide
 * what the controls show. Initial() has to come first because it fills maps_, from which
 * GetCurrentCamera() takes its answer. ShowDefault() then chooses a map, and UpdateData() redraws
 * it after a change of map or of progress. What the player picks in a window leaves through the
 * form's events; the form itself stores only the last difficulty and which stories have been told.
 */
#include "screens/world_map/world_map_form.h"

#include "core/audio_manager.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/data_center.h"
#include "data/player_world_map.h"
#include "engine/objects/space.h"
#include "engine/objects/stage.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/parts/hold_screen.h"
#include "ui/rectangles.h"
#include "ui/story/story.h"

#include <algorithm>

namespace pelagor {

using enum ENUM_Difficulty;

constexpr auto saveKey = "LastDifficulty";

void UIForm_WorldMap::Initial() {
    using enum ENUM_UIResourcesType;
    initialMap(Normal, "UI3D_WorldMap_Normal");
    initialMap(Hard, "UI3D_WorldMap_Hard");

    auto canvas = RootUI()->parent();
    TopBarPlace barPlace{.SiblingIndex = 2, .WaitsAbove = true};  // over the gloom, too
    uiMenu_CommonTop_ = UIMenu_CommonTop_Style2::Create(canvas, {Action, Currency, Mall}, barPlace);

    onClick("btn_Difficulty", [this] { start(changeDifficulty()); });
    onClick("btn_Lock", [] { UIWin_DialogSystem::Dialog_Center(Message::NotByNightYet); });
    onClick("btn_Return_Far", [this] { GetCurrentCamera()->ReturnFar(); });
    onClick("btn_Last", [this] { GetCurrentCamera()->ChangeLastAreaNode(); });
    onClick("btn_Next", [this] { GetCurrentCamera()->ChangeNextAreaNode(); });
    onClick("btn_Star", &UIForm_WorldMap::openStars);
    // When a swirl has run out, the one that belongs to the current difficulty follows.
    on(effect_Difficulty->OnComplete, [this] { effect_Difficulty->play(isHard() ? "swirl_B" : "swirl_A"); });
}

void UIForm_WorldMap::initialMap(ENUM_Difficulty difficulty, const char* name) {
    // The difficulty serves as the index, so Normal and Hard have to be 0 and 1 to fit into maps_.
    auto& map = maps_[size_t(difficulty)];
    map.object = stage().findInScene(name);
    map.camera = findUi<Mono_MapCamera>(map.object, "Camera");
    // Both cameras are set up, though one map is seen: showLastDifficulty() asks the hard one for
    // its first island even when the normal map comes on.
    map.camera->Initial(difficulty, findChild(map.object, "obj_AreaNodeList"));

    on(map.camera->OnStageClick, &UIForm_WorldMap::openStage);
    on(map.camera->OnRewardClick, &UIForm_WorldMap::openReward);
    on(map.camera->OnFocusID, &UIForm_WorldMap::showFocus);
}

// ---- the map by day and by night ----

Routine UIForm_WorldMap::ShowDefault() {
    // Has to come first: it chooses the map whose camera focusedArea() asks, and it brings that
    // camera to its last position.
    showLastDifficulty();

    auto area = focusedArea();
    bool isNew = area && area->CheckNewRecordStatus(true);
    // A new status alone is not enough. An island that has only just been unlocked is new, too,
    // but has nothing to purify.
    bool isNewlyClean = isNew && area->Record_Status == ENUM_WorldMap_AreaStatus::Clearance;
    if (isNewlyClean) co_await GetCurrentCamera()->Play_PurifyArea();

    int here = GetCurrentCamera()->FocusID();
    co_await tellOf(here);  // the island's clouds may have parted just now, or while the player had to leave
}

void UIForm_WorldMap::showLastDifficulty() {
    auto firstHard = Data().PlayerWorldMap.GetArea(maps_[size_t(Hard)].camera->GetFirstAreaID());
    // A first hard island that the player's data does not have counts as locked.
    bool isLocked = !firstHard || firstHard->Record_Status == ENUM_WorldMap_AreaStatus::Locked;
    btn_Lock->setOn(isLocked);
    btn_Difficulty->object()->setOn(!isLocked);

    // With nothing stored yet, the normal map comes on.
    bool wasHard = PGPlayerPrefs_WithPlayer::Instance().GetInt(saveKey, int(Normal)) == int(Hard);
    showDifficulty(wasHard && !isLocked ? Hard : Normal);  // behind a lock there would be no way back
    effect_Difficulty->play(isHard() ? "swirl_B" : "swirl_A");
}

// An island has one story at most, and each player hears it once.
Routine UIForm_WorldMap::tellOf(int area) {
    // The same text names the story and the setting that remembers it: island 7 gives "area 7" for
    // both.
    std::string code = "area " + std::to_string(area);
    auto& settings = PGPlayerPrefs_WithPlayer::Instance();
    bool isKnown = settings.GetBool(code, false);
    if (isKnown) co_return;

    auto story = TellStory(RootUI()->parent(), code);
    // Without a story nothing is remembered, so an island that gets one later can still tell it.
    if (!story) co_return;

    // Noted as soon as the story begins; leaving in the middle of it does not bring it back.
    settings.SetBool(code, true);
    // The loop below keeps this routine waiting until the story is gone, and with it ShowDefault()
    // and whatever waits for that.
    AudioManager::Instance()->StepBackFor(story);
    while (story) co_await nextFrame();
}

void UIForm_WorldMap::showDifficulty(ENUM_Difficulty difficulty) {
    // Set before anything else, as isHard() and GetCurrentCamera() below go by it.
    currentDifficulty_ = difficulty;
    for (auto& map : maps_) map.object->setOn(false);  // both: the light is set by the map that comes on
    maps_[size_t(difficulty)].object->setOn(true);

    txt_Difficulty->text = isHard() ? "Normal" : "Hard";  // where the button leads
    btn_Difficulty->sprite = isHard() ? "day gate" : "night gate";
    UpdateData(false);
}

// Clouds cover the screen while one map takes the other's place.
Routine UIForm_WorldMap::changeDifficulty() {
    // In an optional, so that the hold can end before the story does. A plain local would last
    // until the routine returns.
    std::optional<HeldScreen> held(std::in_place);
    auto clouds = LoadScreen(RootUI()->parent(), "uiEffect_WorldMap_Cutscenes");
    clouds->moveTo(0);

    auto curtain = clouds->get<Armature>();
    curtain->play("close", 1);
    // currentDifficulty_ still holds the old map here, so B_A leads from hard to normal.
    effect_Difficulty->play(isHard() ? "swirl_B_A" : "swirl_A_B", 1);
    while (curtain->isPlaying()) co_await nextFrame();

    // The maps change places only now, when the curtain has closed.
    showDifficulty(isHard() ? Normal : Hard);
    PGPlayerPrefs_WithPlayer::Instance().SetInt(saveKey, int(currentDifficulty_));

    curtain->play("open", 1);
    while (curtain->isPlaying()) co_await nextFrame();
    stage().destroy(clouds);
    held.reset();

    // Tells of the first hard island, whichever one is in focus. From the second visit on,
    // tellOf() returns at once.
    if (isHard()) co_await tellOf(GetCurrentCamera()->GetFirstAreaID());
}

// ---- what is seen of the map ----

void UIForm_WorldMap::UpdateData(bool onlyReward) {
    // The camera goes first because the focus, the arrows and the gloom below are all read from
    // it.
    GetCurrentCamera()->UpdateData(onlyReward);
    GetCurrentCamera()->ShowLastPosition();

    auto area = focusedArea();
    // A star window that is still open is filled again, so that a gift just taken shows there.
    if (area && uiMenu_StarView_) uiMenu_StarView_->SetData(*area);
    showFocus();
    showImgDark();
}

std::shared_ptr<Data_WorldMap_Area> UIForm_WorldMap::focusedArea() const {
    auto camera = GetCurrentCamera();
    // Also null when the player's data lacks the island, so callers have to test the result even
    // while the camera is near.
    return camera->IsFocus() ? Data().PlayerWorldMap.GetArea(camera->FocusID()) : nullptr;
}

void UIForm_WorldMap::showFocus() {
    auto area = focusedArea();
    obj_Near->setOn(area != nullptr);
    if (area) txt_AreaName->text = area->Name;

    auto isUnlocked = [](auto& node) { return node->IsUnlocked(); };
    // One unlocked island leaves the arrows nowhere to go; from two on they appear.
    bool hasOthers = std::ranges::count_if(GetCurrentCamera()->Nodes(), isUnlocked) > 1;
    btn_Last->setOn(hasOthers);
    btn_Next->setOn(hasOthers);
    showStarNew();
}

void UIForm_WorldMap::showStarNew() {
    constexpr auto available = ENUM_WorldMap_RewardStatus::Available;
    auto isAvailable = [](auto& reward) { return reward.second.Record_RewardStatus == available; };

    auto area = focusedArea();
    // area is tested first, and the next line looks at its rewards only if canOpen holds, so
    // without a focus nothing is read through the null pointer.
    bool canOpen = area && UIMenu_WorldMap_StarView::CanShow(*area);
    img_New->setOn(canOpen && std::ranges::any_of(area->StarRewards, isAvailable));
}

// The gloom at the upper edge lifts when the last island is clean.
void UIForm_WorldMap::showImgDark() {
    // An island that is missing from the player's data is not clean, and the gloom stays.
    auto last = Data().PlayerWorldMap.GetArea(GetCurrentCamera()->GetLastAreaID());
    bool isClean = last && last->Record_Status == ENUM_WorldMap_AreaStatus::Clearance;
    findChild(RootUI()->parent(), "img_Black", Among::All)->setOn(!isClean);
}

// ---- windows; those with a shade lie over the bar, too ----

void UIForm_WorldMap::openStage(Mono2D_MapStage::Stage stage) {
    auto menu = CreateNewScreen<UIMenu_WorldMap_StageInfo>(RootUI());
    menu->OnStartChallenge = bind(this, &UIForm_WorldMap::OnStartChallenge);
    menu->SetData(stage);
}

void UIForm_WorldMap::openReward(Ref<Mono2D_MapReward> reward) {
    auto items = DataUI_GoodsItemAmount_Generater::BuildItemList(reward->Line->GainPropList, true);
    // A chest with nothing to list opens no window.
    if (items.empty()) return;

    auto menu = CreateNewScreen<UIMenu_WorldMap_RewardView>(RootUI()->parent());
    menu->OnReciveReward = bind(this, &UIForm_WorldMap::OnReciveReward);
    menu->SetData(reward, items);
}

void UIForm_WorldMap::openStars() {
    auto area = focusedArea();
    if (!area) return;

    // The ID is copied when the window opens. A gift is asked for that island even if the focus
    // has moved on by then.
    auto receive = [this, id = area->ID](int star) { OnReciveStar(id, star); };
    uiMenu_StarView_ = CreateNewScreen<UIMenu_WorldMap_StarView>(RootUI()->parent());
    uiMenu_StarView_->OnReciveStar = bind(this, receive);
    uiMenu_StarView_->SetData(*area);
}

Routine UIForm_WorldMap::PlayRewardOpenAn(Ref<Mono2D_MapReward> reward) {
    HeldScreen held;
    reward->PlayOpenAn();

    auto canvas = RootUI()->parent();
    auto effect = LoadScreen(canvas, "uiEffect_WorldMap_RewardAn");
    // The chest lies in the world and the effect on the canvas, so the chest's position has to be
    // converted before the rays can lie over it.
    Vec2 place = WorldToCanvasPosition(*canvas, worldPosition(*reward->object()));
    moveTo(*effect, place);

    auto rays = effect->get<Armature>();
    // Played once, so that the loop below can end. It waits for both the rays and the chest,
    // whichever takes longer, and the screen is held until then.
    rays->play({}, 1);
    while (rays->isPlaying() || reward->IsOpening()) co_await nextFrame();
    stage().destroy(effect);
}

}  // namespace pelagor
