/*
 * Keeps one Ads object for each ad in the table and fills it from two sources: the server's play
 * times and the enhancements of other systems. These may come in either order, so enhancements are
 * gathered in enhances_ and applied again whenever the ads are built. A failed reply counts as
 * good and only makes an appointment to ask again.
 */
#include "data/player_ads.h"

#include "base/log.h"
#include "core/code_text.h"
#include "net/questions.h"

namespace pelagor {

void PlayerAdsManager::Request() {
    retry_.cancel();
    // Both answers are announced to the round before either request goes out, so it knows of both
    // from the start.
    auto playTimes = Answer(bind(this, &PlayerAdsManager::onPlayTimesReply));
    auto providers = Answer(bind(this, &PlayerAdsManager::onProvidersReply));
    SendRequest(ask::GetPlayerAdsPlayTimes(), std::move(playTimes));
    SendRequest(ask::GetAdsProvider(), std::move(providers));
}

void PlayerAdsManager::Clear() {
    ads_.clear();
    providers_.clear();
    retry_.cancel();
}

// Nobody is kept from playing because there are no ads.
bool PlayerAdsManager::goOnWithout(const char* what) {
    logError(std::string("Ads are not loaded: ") + what);

    constexpr double pause = 60'000;  // milliseconds
    auto askAgain = [this] {
        // If a round is open already, its own requests are under way and nothing more is asked.
        if (BeginMore({})) Request();
    };
    // When both replies fail, the second failure replaces the appointment of the first, so there
    // is one retry and not two.
    retry_.cancel();
    retry_ = after(pause, bind(this, askAgain));
    return true;
}

bool PlayerAdsManager::onPlayTimesReply(const Reply& reply) {
    auto playTimes = ask::GetPlayerAdsPlayTimes.AnswerIn(reply);
    if (!playTimes) return goOnWithout("play times");

    // The ads must be there before SetPlayTimes, which only fills those it finds. Ads the server
    // doesn't mention still get an object.
    ads_.clear();
    for (auto& record : table_.GetAllAds()) {
        auto ad = std::make_shared<Ads>(record);
        auto sets = enhances_.find(record->Code);
        if (sets != enhances_.end()) ad->ApplyEnhanceSets(sets->second);
        ads_.tryAdd(record->Code, std::move(ad));
    }

    for (auto& times : *playTimes) SetPlayTimes(times);
    return true;
}

bool PlayerAdsManager::onProvidersReply(const Reply& reply) {
    auto providers = ask::GetAdsProvider.AnswerIn(reply);
    if (!providers) return goOnWithout("providers");
    providers_ = *providers;
    return true;
}

void PlayerAdsManager::SetPlayTimes(const PlayerAdsPlayTimesVo& times) const {
    if (auto ad = GetAds(CodeDataToInt(times.Code))) ad->SetupData(times);
    // The total is the same for all ads, so each record sets it everywhere, even if its own code
    // is unknown.
    for (auto& [code, ad] : ads_) ad->PlayedTimesAll = times.Played_times_all;
}

void PlayerAdsManager::ClearEnhance() {
    enhances_.clear();
    for (auto& [code, ad] : ads_) ad->ApplyEnhanceSets({});
}

void PlayerAdsManager::ApplyTypeEnhance(const EnhanceSetsByCode& sets) {
    for (auto& [code, list] : sets) {
        auto& all = enhances_[code];
        all.insert(all.end(), list.begin(), list.end());
        // The ad gets everything gathered for its code, not just the new sets: after calls with 2
        // sets and 1 set, it is given 3.
        if (auto ad = GetAds(code)) ad->ApplyEnhanceSets(all);
    }
}

}  // namespace pelagor
