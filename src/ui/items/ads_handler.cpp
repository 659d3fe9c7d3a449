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

Ref<PGAdsHandler> PGAdsHandler::Instance() { return rootCanvas()->getOrAdd<PGAdsHandler>(); }

// ---- may it be watched? ----

// A limit of 0 is none.
std::optional<Message> PGAdsHandler::Refusal(int code) {
    auto ads = data().PlayerAds.GetAds(code);
    if (!ads) return Message::NoFilm;
    auto& record = ads->Record();
    if (record.LimitPlayTimes && ads->PlayedTimes >= record.LimitPlayTimes) return Message::FilmSeenToday;
    if (record.AllLimitPlayTimes && ads->PlayedTimesAll >= record.AllLimitPlayTimes) return Message::FilmsSeenToday;
    if (PGGlobal.CurrentServerTime() <= ads->NextPlayTime()) return Message::FilmIsWoundBack;
    return ReadyNetwork() >= 0 ? std::nullopt : std::optional(Message::NoFilm);
}

// The first one that has a film, in the servers' order; or each in turn. -1: none has.
int PGAdsHandler::ReadyNetwork() const {
    auto order = data().PlayerAds.GetProviderPriorityList();
    if (!order.empty() && order.front() == takeTurns) {
        order.erase(order.begin());
        if (!order.empty()) std::ranges::rotate(order, order.begin() + turns_ % std::ssize(order));
    }
    for (int network : order) {
        auto provide = IAdsProvide::All.find(network);
        auto rest = restUntil_.find(network);
        bool rests = rest != restUntil_.end() && PGTime::realtimeSinceStartup() < rest->second;
        if (!rests && provide != IAdsProvide::All.end() && provide->second && provide->second->AdsIsReady()) return network;
    }
    return -1;
}

// ---- a film, from the question to the gains ----

void PGAdsHandler::OfferAds(int code, int stepmineGameID, Played played) {
    if (play_.key) return played({}, {});  // one film at a time
    if (auto refusal = Refusal(code)) {
        UIWin_DialogSystem::Dialog_Center(*refusal);
        return played({}, {});
    }
    play_ = {code, stepmineGameID, std::move(played), {}};
    auto answer = [this](ENUM_DialogButtonType button) { button == ENUM_DialogButtonType::Confirm ? PlayAds() : End({}); };
    DialogText question{data().PlayerAds.GetAds(code)->Record().Name, PGGameMessage::GetMessage(Message::WatchFilm)};
    bool mayLeave = !stepmineGameID;  // the attic waits for the answer
    UIWin_DialogSystem::Dialog_Window(question, bind(this, answer), mayLeave,
                                      {ENUM_DialogButtonType::Cancel, ENUM_DialogButtonType::Confirm});
}

void PGAdsHandler::PlayAds() {
    if (!UI_DMServerHandler::ConnectBefore()) return End({});
    DMServerHandler::InitPlayAds(play_.code, play_.stepmineGameID, bind(this, &PGAdsHandler::PlayAds_ServerCallback));
}

void PGAdsHandler::PlayAds_ServerCallback(DMServerResultStatus status, const std::string& key) {
    if (!UI_DMServerHandler::ConnectAfter(status)) return End(status);
    MonoUI_ConnectHold_Center::Instance()->ShowConnect();
    play_.key = key;
    play_.network = ReadyNetwork();
    ++turns_;
    after(longestFilm, bind(this, [this, key] { AdsShowEnd(key, ENUM_Ads_ShowResult::Failed, ""); }));
    if (play_.network < 0) return AdsShowEnd(key, ENUM_Ads_ShowResult::LoadFaild, "");
    auto start = bind(this, &PGAdsHandler::StarPlayAdsEvent, key);
    IAdsProvide::All[play_.network]->PlayAds(play_.code, start, bind(this, &PGAdsHandler::AdsShowEnd, key));
}

void PGAdsHandler::StarPlayAdsEvent(std::string key, bool started) {
    MonoUI_ConnectHold_Center::Instance()->HideConnect();
    if (started && key == play_.key) PGTime::FreezeTimeScale();
}

void PGAdsHandler::AdsShowEnd(std::string key, ENUM_Ads_ShowResult result, const std::string& message) {
    if (key != play_.key) return;  // it has ended before
    play_.key.reset();
    MonoUI_ConnectHold_Center::Instance()->HideConnect();
    PGTime::ResetNormalTimeScale();
    if (result == ENUM_Ads_ShowResult::LoadFaild) restUntil_[play_.network] = PGTime::realtimeSinceStartup() + restTime;
    if (result != ENUM_Ads_ShowResult::Finished) {
        UI_DMServerHandler::ConnectAfter({false, ClientFailure::Advertisement}, HideConnect, ENUM_ConnectAfterError_Dialog::Default,
                                         ENUM_ConnectAfterError_Handle::Default, {}, message);
        return End({});
    }
    AskForGains(key);
}

// What was watched counts, even if a new day has begun meanwhile.
void PGAdsHandler::AskForGains(std::string key) {
    if (!UI_DMServerHandler::ConnectBefore(ErrorNonShow)) return AdsShowEnd_CallBack(key, {}, {});
    MonoUI_ConnectHold::Instance()->ShowConnect();
    DMServerHandler::FinishPlayAds(key, play_.stepmineGameID, bind(this, &PGAdsHandler::AdsShowEnd_CallBack, key));
}

void PGAdsHandler::AdsShowEnd_CallBack(std::string key, DMServerResultStatus status, const GainedThings& gains) {
    if (UI_DMServerHandler::IsUnanswered(status)) {
        MonoUI_ConnectHold::Instance()->HideConnect();
        return UI_DMServerHandler::OfferToAskAgain(Message::NoWordOfFilm, bind(this, &PGAdsHandler::AskForGains, key));
    }
    UI_DMServerHandler::ConnectAfter(status);
    End(status, gains);
}

void PGAdsHandler::End(DMServerResultStatus status, const GainedThings& gains) {
    if (auto played = std::exchange(play_, {}).played) played(status, gains);
    else if (status.Success) UIWin_ReceiveReward::Instance()->ShowReceiveReward(gains);
}

}  // namespace pelagor
