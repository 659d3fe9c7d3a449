// The island itself: its buildings, who stands on it, what floats above it, and the bars around the view.
#pragma once
#include "screens/home/around_align_camera.h"
#include "screens/home/building_operation.h"
#include "screens/home/farm.h"
#include "screens/home/film_stations.h"
#include "screens/home/output_animation.h"
#include "screens/home/right_menu.h"
#include "ui/dialogs/toasts.h"
#include "ui/player/common_top.h"

#include <memory>

namespace pelagor {

class Data_Role;

// The island as its owner handles it: data goes in through the calls, and clicks and requests come
// out through three events. Different calls fill the references below. Initial sets the camera,
// bars, marquee, buildings and output animation, Initial_Farm the farm, and InitialAds the
// stations. A method that uses one of them expects that call to have run.
class UI3D_FloatingIsland : public IUserInterface, public IDrag {
public:
    using GetIsNew = Delegate<bool(ENUM_UIScene)>;
    Event<ENUM_UIScene> OnBuildingClick;
    // The callback has to be called after a failure too, because the farm can't be pressed until
    // then.
    Event<ENUM_BuildingCodeType, int, Farm::Collected> OnCollect;
    Event<const std::string&, int, FilmStations::Exchanged> OnExchange;

    static Ref<UI3D_FloatingIsland> Create(GetIsNew getIsNew);
    explicit UI3D_FloatingIsland(GetIsNew getIsNew = {}) : getIsNew_(std::move(getIsNew)) {}

    void Initial() override;
    void SetBuildingData(const UILimitCollection& collection);
    void Initial_Farm(const HomeGameInfo& info);
    void InitialAds(const HomeGameInfo& info);
    void SetAllAdsCollider(bool reacts);  // of the stations and of the harvest
    // An empty pointer leaves its place free.
    void Initial_Ship(const std::shared_ptr<Data_Role>& tower, const std::vector<std::shared_ptr<Data_Role>>& soliders);
    void RefreshCommonTopToolbarInfo();
    void ShowMarquee(std::vector<std::string> messages) { marquee_->ShowDialog(std::move(messages)); }
    // Switches the whole component, its input and its smoothing alike.
    void SetCameraMoveEnable(bool enabled) { alignCamera_->setOn(enabled); }
    const auto& Buildings() const { return buildingCollection_; }
    // Needs InitialAds first.
    const auto& Stations() const { return filmStations_->Stations(); }

    void OnDrag(PointerData&) override {}  // a drag that turns the island is no press on a building

private:
    void lateUpdate() override;
    void onMenuClickEvent(ENUM_UIScene scene);
    void initialBuilding();
    void initialOutputs(Object* canvas);
    void playOutputs(const GainedThings& gains, int total, const std::vector<Vec3>& from, Ref<Armature> maker);
    void adsAnimationEnd();
    Ref<Object> getDestination(int code) const;

    // The buildings' signs and the right menu share this question.
    GetIsNew getIsNew_;
    std::map<ENUM_UIScene, Ref<MonoUI_FloatingIsland_BuildingOperation>> buildingCollection_;
    // A scene that is missing here counts as closed.
    UILimitCollection uiLimitCollection_;
    Ref<AroundAlignCamera> alignCamera_;
    Ref<UIMenu_CommonTop_Style1> commonTopToolBar_;
    Ref<UIToolbar_Home_RightMenu> home_RightMenu_;
    Ref<MonoUI_Dialog_Marquee> marquee_;
    Ref<MonoUI_Home_OutputAnimation> outputAnimation_;
    Ref<Farm> farm_;
    Ref<FilmStations> filmStations_;
};

}  // namespace pelagor
