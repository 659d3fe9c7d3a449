/*
 * Assembles the island and passes events between its pieces and its owner. Clicks go out only for
 * open scenes, requests go straight through, and gains fly to their counters. The order of calls
 * matters: Initial collects the buildings, SetBuildingData gives them their limits, and
 * Initial_Farm reads both. InitialAds has to follow before the next lateUpdate, which goes through
 * the stations.
 */
#include "screens/home/floating_island.h"

#include "config/all_tables.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "data/data_center.h"
#include "engine/motion/clip_player.h"
#include "engine/objects/stage.h"
#include "engine/pictures/camera.h"
#include "engine/screens/canvases.h"

namespace pelagor {

Ref<UI3D_FloatingIsland> UI3D_FloatingIsland::Create(GetIsNew getIsNew) {
    return ScreenOver<UI3D_FloatingIsland>(stage().findInScene("UI3D_FloatingIsland"), std::move(getIsNew));
}

void UI3D_FloatingIsland::Initial() {
    using enum ENUM_UIResourcesType;
    alignCamera_ = stage().findInScene("IslandCamera")->get<AroundAlignCamera>();
    // Tagged only while another camera is the main one.
    if (mainCamera()->object().get() != alignCamera_->object().get()) alignCamera_->object()->tag = "MainCamera";

    auto canvas = stage().findInScene("IslandCanvas");
    auto top = findChild(canvas, "obj_CanvansGroup");
    commonTopToolBar_ = CreateScreen<UIMenu_CommonTop_Style1>(top, std::vector{Mall, Food, Wood, Mine});
    home_RightMenu_ = CreateScreen<UIToolbar_Home_RightMenu>(canvas);
    home_RightMenu_->GetIsNew = getIsNew_;
    home_RightMenu_->OnSceneClick = bind(this, &UI3D_FloatingIsland::onMenuClickEvent);

    initialBuilding();
    initialOutputs(canvas);
    // Has to follow initialBuilding, because it refreshes the signs made there.
    RefreshCommonTopToolbarInfo();
    marquee_ = MonoUI_Dialog_Marquee::Create(canvas);
}

void UI3D_FloatingIsland::initialBuilding() {
    for (auto& building : allBelow<MonoUI_FloatingIsland_BuildingOperation>(object())) {
        building->Initial();
        building->OnBuildingClick = bind(this, &UI3D_FloatingIsland::onMenuClickEvent);
        // Of two buildings with one type, the later takes the entry, though both are initialised.
        buildingCollection_[building->BuildingType] = building;
    }
}

// Extends the place of a bar to the edge of the screen that it stands at.
static Box toEdge(const Box& bar, Vec2 screen) {
    // Near is a twentieth of the screen's height on both axes, so 54 on a screen 1080 high. A bar
    // that ends 20 before the far edge grows by a whole screen and reaches past it; one that ends
    // 60 before it keeps its size.
    float near = screen.y / 20;
    Vec2 free = screen - (bar.corner + bar.size);
    Vec2 size = bar.size;
    if (free.x < near) size.x += screen.x;
    if (free.y < near) size.y += screen.y;
    return {bar.corner, size};
}

// Signs give way to the bars.
void UI3D_FloatingIsland::lateUpdate() {
    std::vector<Box> bars;
    for (auto& bar : {commonTopToolBar_->object(), home_RightMenu_->object(), marquee_->object()}) {
        // A hidden bar takes no room from the signs.
        if (!bar->active()) continue;
        auto element = elementOf(*bar);
        if (element) bars.push_back(toEdge(element->bounds(), stage().input.screen));
    }

    for (auto& [scene, building] : buildingCollection_) building->Signage->KeepClear(bars);
    for (auto& station : filmStations_->Stations()) station->Signage->KeepClear(bars);
}

void UI3D_FloatingIsland::SetBuildingData(const UILimitCollection& collection) {
    // Kept as a copy, since later clicks and the farm are checked against it.
    uiLimitCollection_ = collection;
    for (auto& [scene, building] : buildingCollection_) {
        auto limit = collection.find(scene);
        // Stays empty for a scene without a limit, which closes the building.
        std::optional<DataUI_Home_Building> data;
        if (limit != collection.end()) data = limit->second;
        building->SetData(data, getIsNew_);
    }

    home_RightMenu_->Set_UILimitCollection(collection);
    home_RightMenu_->RefreshNew();  // what is locked shows no mark
}

void UI3D_FloatingIsland::onMenuClickEvent(ENUM_UIScene scene) {
    auto limit = uiLimitCollection_.find(scene);
    // The right menu's clicks arrive here as well, so a building's collider alone can't keep
    // closed scenes out. A scene without a limit counts as closed.
    if (limit != uiLimitCollection_.end() && limit->second.IsOpen) OnBuildingClick(scene);
}

void UI3D_FloatingIsland::RefreshCommonTopToolbarInfo() {
    commonTopToolBar_->RefreshData();
    home_RightMenu_->RefreshNew();
    for (auto& [scene, building] : buildingCollection_) building->RefreshIsNew();
}

void UI3D_FloatingIsland::Initial_Farm(const HomeGameInfo& info) {
    auto field = buildingCollection_[ENUM_UIScene::Building_Food];
    if (!field) return;

    farm_ = field->object()->getOrAdd<Farm>();
    // Passed by member, since the home handler assigns OnCollect only after this call.
    farm_->OnCollect = bind(this, &UI3D_FloatingIsland::OnCollect);
    // The mark on the building's sign follows each refresh of the farm.
    farm_->OnRefresh = bind(&*field, &MonoUI_FloatingIsland_BuildingOperation::RefreshIsNew);
    // Crops bring no armature, so the maker stays empty.
    auto harvested = [this](auto& gains, int total, auto& from) { playOutputs(gains, total, from, {}); };
    farm_->OnHarvested = bind(this, harvested);

    // Without an entry the farm counts as locked, and its timed refresh doesn't start.
    // SetBuildingData therefore has to come before.
    auto limit = uiLimitCollection_.find(ENUM_UIScene::Building_Food);
    bool isUsable = limit != uiLimitCollection_.end() && limit->second.Usable();
    farm_->Initial(info, isUsable);
}

void UI3D_FloatingIsland::InitialAds(const HomeGameInfo& info) {
    filmStations_ = stage().findInScene("Films")->getOrAdd<FilmStations>();
    filmStations_->OnExchange = bind(this, &UI3D_FloatingIsland::OnExchange);
    filmStations_->OnGains = bind(this, &UI3D_FloatingIsland::playOutputs);
    filmStations_->Initial(info, stage().findInScene("IslandCanvas"));
}

// ---- What is gained flies to where it is counted ----

void UI3D_FloatingIsland::initialOutputs(Object* canvas) {
    // The canvas must hold at least one, as front() needs a list that isn't empty.
    outputAnimation_ = allBelow<MonoUI_Home_OutputAnimation>(canvas).front();
    outputAnimation_->GetDestination = bind(this, &UI3D_FloatingIsland::getDestination);
    outputAnimation_->OnEnd = bind(this, &UI3D_FloatingIsland::adsAnimationEnd);
}

void UI3D_FloatingIsland::playOutputs(const GainedThings& gains, int total, const std::vector<Vec3>& from,
                                      Ref<Armature> maker) {
    outputAnimation_->Play(gains, total, from, maker);  // which may end an earlier flight, or find nothing that flies
    // Asked after Play, when it is known whether something flies. A flight keeps presses off until
    // adsAnimationEnd; without one they are on at once. If they were turned off before Play, the
    // end of an earlier flight could turn them on again.
    SetAllAdsCollider(!outputAnimation_->IsPlaying());
}

void UI3D_FloatingIsland::adsAnimationEnd() {
    RefreshCommonTopToolbarInfo();
    SetAllAdsCollider(true);
}

void UI3D_FloatingIsland::SetAllAdsCollider(bool reacts) {
    filmStations_->SetAllAdsCollider(reacts);
    farm_->SetCollider(reacts);
}

Ref<Object> UI3D_FloatingIsland::getDestination(int code) const {
    // The top bar was made for Mall, Food, Wood and Mine. What has no counter there goes to the
    // backpack.
    auto counter = commonTopToolBar_->GetCounter(ENUM_UIResourcesType(code));
    return counter ? counter : home_RightMenu_->GetBackpack();
}

// ---- Who goes into battle stands by the ship ----

static Ref<Object> placeRole(Object* where, const std::shared_ptr<Data_Role>& role) {
    // A missing role, model or place gives an empty result, and nothing is created.
    auto model = role ? Data().Tables.BasicModels.GetModel(role->ModelCode()) : nullptr;
    auto body = where && model ? stage().instantiate(model->GetSkinName(), where) : nullptr;
    if (body) outline(*body);
    return body;
}

void UI3D_FloatingIsland::Initial_Ship(const std::shared_ptr<Data_Role>& tower,
                                       const std::vector<std::shared_ptr<Data_Role>>& soliders) {
    auto ship = buildingCollection_[ENUM_UIScene::WorldMap]->object();
    placeRole(findChild(ship, "obj_Tower"), tower);

    constexpr std::size_t slotCount = 5;
    constexpr float delay = 0.7f;  // seconds: nobody moves in step with the next one
    // Two soldiers take slots 1 and 2, three take 0 to 2, and five fill 0 to 4. From the sixth on
    // they get no place.
    std::size_t first = soliders.size() < 3 ? 1 : 0;  // one or two stand nearer the middle
    for (std::size_t i = 0; i < std::min(soliders.size(), slotCount); ++i) {
        auto slot = findChild(object(), "Solider_" + std::to_string(first + i));
        auto solider = placeRole(slot, soliders[i]);
        // The offset grows with the index: the fourth soldier gets 3 × 0.7 = 2.1 seconds.
        if (solider) playClip(*solider, "idle", float(i) * delay);
    }
}

}  // namespace pelagor
