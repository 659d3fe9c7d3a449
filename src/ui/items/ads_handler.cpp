/*
 * Takes a film from the player's consent to the reward, with play_ holding the one under way. The
 * server gives a key once the player agrees, a network plays the film, and the first report of its
 * end clears the key, so later reports are ignored. A finished film is then reported to the server
 * for its gains, while a failed one goes straight to endFilm, which empties play_ and calls the
 * caller back. A timer ends films whose network stays silent.
 */
#include "ui/items/ads_handler.h"

#include "base/main_thread.h"
#include "core/clock.h"
#include "core/global_state.h"
#include "core/messages.h"
#include "data/data_center.h"
#include "data/player_ads.h"
#include "requests/films.h"
#include "ui/dialogs/connect_hold.h"
#include "ui/dialogs/dialog_system.h"
#include "ui/dialogs/server_bridge.h"
#include "ui/items/rewards.h"
#include "ui/root_canvas.h"

#include <algorithm>

namespace pelagor {

constexpr double restTime = 65;           // seconds
constexpr double longestFilm = 180'000;   // milliseconds
constexpr int takeTurns = -1;             // at the front of the networks' list

Ref<PGAdsHandler> PGAdsHandler::Instance() { return RootCanvas()->getOrAdd<PGAdsHandler>(); }

// ---- may it be watched? ----

// Why the player can't watch this film now; none when he can. A limit of 0 is no limit.
std::optional<Message> PGAdsHandler::refusalOf(int code) {
    auto ads = Data().PlayerAds.GetAds(code);
    if (!ads) return Message::NoFilm;

    // Limits come before the waiting time, so a player who has used up today's films isn't told to
    // wait. The wait is over only once the server's time has passed NextPlayTime.
    auto& record = ads->Record();
    if (record.LimitPlayTimes && ads->PlayedTimes >= record.LimitPlayTimes) return Message::FilmSeenToday;
    if (record.AllLimitPlayTimes && ads->PlayedTimesAll >= record.AllLimitPlayTimes) return Message::FilmsSeenToday;
    if (PGGlobal.CurrentServerTime() <= ads->NextPlayTime()) return Message::FilmIsWoundBack;
    return readyNetwork() >= 0 ? std::nullopt : std::optional(Message::NoFilm);
}

// The first advertising network that has a film: in the servers' order, or each in turn. -1 when none has one.
int PGAdsHandler::readyNetwork() const {
    auto order = Data().PlayerAds.GetProviderPriorityList();
    if (!order.empty() && order.front() == takeTurns) {
        order.erase(order.begin());
        // With networks 3, 5, 7 and turns_ at 4, 4 % 3 = 1 turns the list into 5, 7, 3. The check
        // for an empty list prevents a division by 0.
        if (!order.empty()) std::ranges::rotate(order, order.begin() + turns_ % std::ssize(order));
    }

    for (int network : order)
        if (hasFilm(network)) return network;
    return -1;
}

bool PGAdsHandler::hasFilm(int network) const {
    auto rest = restUntil_.find(network);
    if (rest != restUntil_.end() && PGTime::RealtimeSinceStartup() < rest->second) return false;

    // Looked up with find, so a network that the list names but IAdsProvide::all lacks counts as
    // having no film.
    auto known = IAdsProvide::all.find(network);
    return known != IAdsProvide::all.end() && known->second && known->second->AdsIsReady();
}

// ---- a film, from the question to the gains ----

void PGAdsHandler::OfferAds(int code, int stepmineGameID, Played played) {
    if (play_.key) return played({}, {});  // one film at a time
    if (auto refusal = refusalOf(code)) {
        if (!UI_DMServerHandler::TellOfNewDay()) UIWin_DialogSystem::Dialog_Center(*refusal);
        return played({}, {});
    }

    // Filled before the question opens, because both answers read it.
    play_ = {code, stepmineGameID, std::move(played), {}};
    using enum ENUM_DialogButtonType;
    auto answer = [this](ENUM_DialogButtonType button) {
        if (button == Confirm) playAds();
        else endFilm({});
    };
    DialogText question{Data().PlayerAds.GetAds(code)->Record().Name, PGGameMessage::GetMessage(Message::WatchFilm)};
    auto leave = stepmineGameID ? MustAnswer : MayLeave;  // the attic waits for the answer
    UIWin_DialogSystem::Dialog_Window(question, bind(this, answer), leave, {Cancel, Confirm});
}

void PGAdsHandler::playAds() {
    // Goes through endFilm too, so that the caller hears of a film that never started.
    if (!UI_DMServerHandler::ConnectBefore()) return endFilm({});
    DMServerHandler::InitPlayAds(play_.code, play_.stepmineGameID, bind(this, &PGAdsHandler::playAds_ServerCallback));
}

void PGAdsHandler::playAds_ServerCallback(DMServerResultStatus status, const std::string& key) {
    if (!UI_DMServerHandler::ConnectAfter(status)) return endFilm(status);

    MonoUI_ConnectHold_Center::Instance()->ShowConnect();
    play_.key = key;
    // Asked again, since the network that was ready before the question may have no film by now.
    play_.network = readyNetwork();
    ++turns_;
    // Three minutes at most. The timer carries its own film's key, so it can't end a later film
    // with another key.
    after(longestFilm, bind(this, [this, key] { adsShowEnd(key, ENUM_Ads_ShowResult::Failed, ""); }));
    if (play_.network < 0) return adsShowEnd(key, ENUM_Ads_ShowResult::LoadFaild, "");

    auto start = bind(this, &PGAdsHandler::starPlayAdsEvent, key);
    auto end = bind(this, &PGAdsHandler::adsShowEnd, key);
    IAdsProvide::all[play_.network]->PlayAds(play_.code, start, end);
}

void PGAdsHandler::starPlayAdsEvent(std::string key, bool started) {
    MonoUI_ConnectHold_Center::Instance()->HideConnect();
    // A start reported after the end must not freeze time, because no later end would release it.
    if (started && key == play_.key) PGTime::FreezeTimeScale();
}

void PGAdsHandler::adsShowEnd(std::string key, ENUM_Ads_ShowResult result, const std::string& message) {
    if (key != play_.key) return;  // it has ended before

    // Cleared before anything else, so that a second report for this key returns above. The
    // parameter is a copy and still serves askForGains.
    play_.key.reset();
    MonoUI_ConnectHold_Center::Instance()->HideConnect();
    PGTime::ResetNormalTimeScale();
    // Only a failed load makes the network rest, for 65 seconds; a film that broke off doesn't.
    if (result == ENUM_Ads_ShowResult::LoadFaild)
        restUntil_[play_.network] = PGTime::RealtimeSinceStartup() + restTime;
    if (result == ENUM_Ads_ShowResult::Finished) return askForGains(key);

    DMServerResultStatus failed{false, ClientFailure::Advertisement};
    UI_DMServerHandler::ConnectAfter(failed, HideConnect, ENUM_ConnectAfterError_Dialog::Default,
                                     ENUM_ConnectAfterError_Handle::Default, {}, message);
    endFilm({});
}

// What was watched counts, even if a new day has begun meanwhile.
void PGAdsHandler::askForGains(std::string key) {
    if (!UI_DMServerHandler::ConnectBefore(ErrorNonShow)) return adsShowEnd_CallBack(key, {}, {});
    MonoUI_ConnectHold::Instance()->ShowConnect();
    DMServerHandler::FinishPlayAds(key, play_.stepmineGameID, bind(this, &PGAdsHandler::adsShowEnd_CallBack, key));
}

void PGAdsHandler::adsShowEnd_CallBack(std::string key, DMServerResultStatus status, const GainedThings& gains) {
    if (UI_DMServerHandler::IsUnanswered(status)) {
        MonoUI_ConnectHold::Instance()->HideConnect();
        // The same key is used again, and play_ keeps the callback until an answer comes.
        return UI_DMServerHandler::OfferToAskAgain(Message::NoWordOfFilm, bind(this, &PGAdsHandler::askForGains, key));
    }

    UI_DMServerHandler::ConnectAfter(status);
    endFilm(status, gains);
}

void PGAdsHandler::endFilm(DMServerResultStatus status, const GainedThings& gains) {
    // play_ is emptied before the call, so that the callback can offer the next film without
    // having it wiped afterwards.
    if (auto played = std::exchange(play_, {}).played) played(status, gains);
    else if (status.Success) UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

}  // namespace pelagor
