#include "screens/home/film_stations.h"

#include "base/numbers.h"
#include "base/random.h"
#include "config/all_tables.h"
#include "config/ui_limits.h"
#include "core/messages.h"
#include "core/settings.h"
#include "data/player_ads.h"
#include "engine/motion/armature.h"
#include "engine/objects/collider.h"
#include "engine/objects/space.h"
#include "screens/home/home_info.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/ads_handler.h"
#include "ui/player/feature_lock.h"
#include "ui/world/scene_widgets.h"

namespace pelagor {

const Fields MonoUI_Home_Ads::fields{FIELDS(MonoUI_Home_Ads, AdsCode, SignageAt)};

constexpr auto WatchedKey = "FilmWatched";  // of the player's settings

// ---- a station ----

void MonoUI_Home_Ads::Initial() {
    MonoUI_FloatingIsland_BuildingOperation::Initial();
    auto ads = data().Tables.BasicAds.GetAds(AdsCode);  // the player's own may come later than the island
    auto limit = data().GetUILimitPlayerLevel(LimitID());
    std::optional<DataUI_Home_Building> place;
    if (ads && limit) place = {.IsOpen = limit->Open, .TitleName = ads->Name, .LimitLevel = limit->PlayerLevel};
    auto isNew = [this] {  // says nothing to somebody who has never watched one
        return PGPlayerPrefs_WithPlayer::Instance().GetBool(WatchedKey, false) && PGAdsHandler::Instance()->AdsIsReady(AdsCode);
    };
    SetData(place, bind(this, isNew));
    schedule(&MonoUI_Home_Ads::RefreshIsNew, 1, 1);
}

// ---- all of them ----

void FilmStations::Initial(const HomeGameInfo& info, Object* canvas) {
    info_ = &info;
    canvas_ = canvas;
    UI_Adses_ = allBelow<MonoUI_Home_Ads>(object());
    for (auto& station : UI_Adses_) {
        station->Initial();
        station->OnClick = bind(this, &FilmStations::AdsClickEvent, station);
    }
}

void FilmStations::SetAllAdsCollider(bool reacts) {
    for (auto& station : UI_Adses_) station->object()->get<Collider>()->setOn(reacts);
}

void FilmStations::AdsClickEvent(Ref<MonoUI_Home_Ads> station) {
    auto film = data().Tables.BasicAds.GetAds(station->AdsCode);
    if (auto why = whyLocked(station->LimitID()); film && !why.empty()) return UIWin_DialogSystem::Dialog_Center({film->Name + ": " + why});
    auto ads = data().PlayerAds.GetAds(station->AdsCode);
    if (!ads) return UIWin_DialogSystem::Dialog_Center(Message::NoFilm);
    currentAdsBuilding_ = station;
    if (!menu_AdsInfo_) {
        menu_AdsInfo_ = createScreen<UIMenu_Home_AdsInfo>(canvas_);
        menu_AdsInfo_->OnExchange = bind(this, &FilmStations::ExchangeEvent);
        menu_AdsInfo_->OnPlayAds = bind(this, &FilmStations::PlayAdsEvent);
    }
    menu_AdsInfo_->SetData(ads, info_->GetADSExchange(station->AdsCode));
    menu_AdsInfo_->Show();
}

void FilmStations::PlayAdsEvent() {
    auto played = [this](DMServerResultStatus status, const GainedThings& gains) {
        if (!status.Success) return;
        PGPlayerPrefs_WithPlayer::Instance().SetBool(WatchedKey, true);
        Recycle(gains);
    };
    PGAdsHandler::Instance()->OfferAds(currentAdsBuilding_->AdsCode, 0, bind(this, played));
}

void FilmStations::ExchangeEvent(const std::string& code, int quantity) {
    UI_DMServerHandler::Ask(this, OnExchange, [this](const GainedThings& gains) { Recycle(gains); }, code, quantity);
}

// Each station has its own way with its heap. Then what was in it jumps out.
void FilmStations::Recycle(const GainedThings& gains) {
    playNamedBy(Message::RecycleSound);
    auto heap = findChild(currentAdsBuilding_->object(), "obj_Heap");
    auto recycling = heap->getOrAdd<Armature>();
    recycling->OnComplete = bind(&*recycling, [heap] { Tool_Transform::Shake(heap, 0.3f, 0.2f); });
    recycling->play(numberText(currentAdsBuilding_->AdsCode), 1);
    OnGains(gains, chance().below(8, 11), {worldPosition(*heap)}, recycling);
}

}  // namespace pelagor
