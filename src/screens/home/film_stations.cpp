/*
 * Runs the film stations. Each gets its sign from the tables, and a click leads to a message or to
 * one info menu that the stations share. currentAdsBuilding_ remembers whose menu is open; it has
 * to be set before the menu shows, because films and exchanges started there rely on it. When they
 * succeed, both end in recycle, which animates that station's heap and reports the gains.
 */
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

constexpr auto watchedKey = "FilmWatched";  // of the player's settings

// ---- a station ----

void MonoUI_Home_Ads::Initial() {
    // Creates the sign that SetData needs below.
    MonoUI_FloatingIsland_BuildingOperation::Initial();

    auto ads = Data().Tables.BasicAds.GetAds(AdsCode);  // the player's own may come later than the island
    // Code 3 asks for row 29, code 6 and those above it for row 0.
    auto limit = Data().GetUILimitPlayerLevel(LimitID());
    std::optional<DataUI_Home_Building> place;
    if (ads && limit) place = {.IsOpen = limit->Open, .TitleName = ads->Name, .LimitLevel = limit->PlayerLevel};

    auto isNew = [this] {
        // False until playAdsEvent has stored the first film watched to its end.
        bool knowsFilms = PGPlayerPrefs_WithPlayer::Instance().GetBool(watchedKey, false);
        return knowsFilms && PGAdsHandler::Instance()->AdsIsReady(AdsCode);  // to others a mark would say nothing
    };
    SetData(place, bind(this, isNew));
    // Repeats, because nothing here reports when a film becomes ready.
    schedule(&MonoUI_Home_Ads::RefreshIsNew, 1, 1);
}

// ---- all stations ----

void FilmStations::Initial(const HomeGameInfo& info, Object* canvas) {
    info_ = &info;
    canvas_ = canvas;
    ui_Adses_ = allBelow<MonoUI_Home_Ads>(object());
    for (auto& station : ui_Adses_) {
        station->Initial();
        // Initial assigns OnClick too, so the station's own handler has to be assigned after it.
        station->OnClick = bind(this, &FilmStations::adsClickEvent, station);
    }
}

void FilmStations::SetAllAdsCollider(bool reacts) {
    for (auto& station : ui_Adses_) station->object()->get<Collider>()->setOn(reacts);
}

void FilmStations::adsClickEvent(Ref<MonoUI_Home_Ads> station) {
    auto film = Data().Tables.BasicAds.GetAds(station->AdsCode);
    auto why = WhyLocked(station->LimitID());
    // An empty reason means that nothing locks the station.
    if (film && !why.empty()) return UIWin_DialogSystem::Dialog_Center({film->Name + ": " + why});

    auto ads = Data().PlayerAds.GetAds(station->AdsCode);
    if (!ads) return UIWin_DialogSystem::Dialog_Center(Message::NoFilm);

    currentAdsBuilding_ = station;
    // Made at the first click, then filled anew for whichever station is pressed.
    if (!menu_AdsInfo_) initialMenu();
    menu_AdsInfo_->SetData(ads, info_->GetADSExchange(station->AdsCode));
    menu_AdsInfo_->Show();
}

void FilmStations::initialMenu() {
    menu_AdsInfo_ = CreateScreen<UIMenu_Home_AdsInfo>(canvas_);
    menu_AdsInfo_->OnExchange = bind(this, &FilmStations::exchangeEvent);
    menu_AdsInfo_->OnPlayAds = bind(this, &FilmStations::playAdsEvent);
}

void FilmStations::playAdsEvent() {
    auto played = [this](DMServerResultStatus status, const GainedThings& gains) {
        // A failed film neither counts as watched nor moves the heap.
        if (!status.Success) return;

        PGPlayerPrefs_WithPlayer::Instance().SetBool(watchedKey, true);
        recycle(gains);
    };
    PGAdsHandler::Instance()->OfferAds(currentAdsBuilding_->AdsCode, 0, bind(this, played));
}

void FilmStations::exchangeEvent(const std::string& code, int quantity) {
    auto swapped = [this](const GainedThings& gains) { recycle(gains); };
    UI_DMServerHandler::Ask(this, OnExchange, swapped, code, quantity);
}

// Plays the station's own animation with its heap. Then what was in the heap jumps out.
void FilmStations::recycle(const GainedThings& gains) {
    PlayRecordingNamed(Message::RecycleSound);

    auto heap = findChild(currentAdsBuilding_->object(), "obj_Heap");
    // Added at the first recycling and found again at later ones.
    auto recycling = heap->getOrAdd<Armature>();
    recycling->OnComplete = bind(&*recycling, [heap] { Tool_Transform::Shake(heap, 0.3f, 0.2f); });
    // The station's code names the animation.
    recycling->play(numberText(currentAdsBuilding_->AdsCode), 1);

    int pictures = chance().below(8, 11);
    // The heap is the single starting point, and its armature goes along as the maker.
    OnGains(gains, pictures, {worldPosition(*heap)}, recycling);
}

}  // namespace pelagor
