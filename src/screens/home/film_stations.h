// The islets beside the island where films are watched for scrap, and scrap is swapped.
#pragma once
#include "requests/request.h"
#include "screens/home/ads_info.h"
#include "screens/home/building_operation.h"

namespace pelagor {

class Armature;
struct HomeGameInfo;

class MonoUI_Home_Ads : public MonoUI_FloatingIsland_BuildingOperation {
public:
    int AdsCode = 0;
    static const Fields fields;
    void Initial();  // without a film of its code it stays a heap of scrap

    // The station's row in UILimits. Further stations have none, and open with the island.
    int LimitID() const { return AdsCode <= 5 ? AdsCode + 26 : 0; }
};

class FilmStations : public Component, public IDrag {
public:
    using Exchanged = Callback<GainedThings>;
    Event<const std::string&, int, Exchanged> OnExchange;
    Event<GainedThings, int, std::vector<Vec3>, Ref<Armature>> OnGains;  // as MonoUI_Home_OutputAnimation plays them

    void Initial(const HomeGameInfo& info, Object* canvas);  // the scene's manager keeps the info
    void SetAllAdsCollider(bool reacts);
    const std::vector<Ref<MonoUI_Home_Ads>>& Stations() const { return ui_Adses_; }
    void OnDrag(PointerData&) override {}  // a drag that turns the island is no press on a station

private:
    void adsClickEvent(Ref<MonoUI_Home_Ads> station);
    void initialMenu();
    void playAdsEvent();
    void exchangeEvent(const std::string& code, int quantity);
    void recycle(const GainedThings& gains);

    std::vector<Ref<MonoUI_Home_Ads>> ui_Adses_;
    Ref<MonoUI_Home_Ads> currentAdsBuilding_;
    const HomeGameInfo* info_ = nullptr;
    Ref<Object> canvas_;
    Ref<UIMenu_Home_AdsInfo> menu_AdsInfo_;
};

}  // namespace pelagor
