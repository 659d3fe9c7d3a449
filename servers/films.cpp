// The films that people watch for a reward.
#include "config/all_tables.h"
#include "config/trade/ads.h"
#include "core/code_text.h"
#include "servers/attic.h"
#include "servers/island.h"
#include "servers/things.h"

namespace pelagor {

namespace {

using enum ErrorMsgCode;

// Finds the player's record for this film by its code written as text, and adds one when there is
// none, so callers never have to deal with a missing record. The reference points into player.Ads.
PlayerAdsPlayTimesVo& timesOf(Player& player, const AdsRecord& ad) {
    auto code = std::to_string(ad.Code);
    auto at = std::ranges::find(player.Ads, code, &PlayerAdsPlayTimesVo::Code);
    return at == player.Ads.end() ? player.Ads.emplace_back(PlayerAdsPlayTimesVo{.Code = code}) : *at;
}

// Adds up today's counts over all films, since renewFilms in day.cpp sets them to 0 on each new
// day.
int timesOfAll(const Player& player) {
    int times = 0;
    for (auto& ad : player.Ads) times += ad.Played_times;
    return times;
}

// A limit of 0 means that there is none.
std::string begin(Call& call, const std::string& code, int atticGo) {
    auto& player = call.changeUntilRestart();
    auto& ad = known(call.rules->BasicAds.GetAds(CodeDataToInt(code)), ADS_INVALID_ADS_TYPE);
    if (ad.Category == ENUM_AdsCategory::StepMineReplay) mustLackStrength(player, atticGo);

    auto& times = timesOf(player, ad);
    // With a limit of 3, a count of 2 still passes and a count of 3 is refused. Only finish raises
    // the count, so a film that was begun and left costs nothing.
    bool isSeen = ad.LimitPlayTimes && times.Played_times >= ad.LimitPlayTimes;
    if (isSeen) throw Refusal{ADS_OVER_PLAY_TIMES_LIMIT};
    bool areAllSeen = ad.AllLimitPlayTimes && timesOfAll(player) >= ad.AllLimitPlayTimes;
    if (areAllSeen) throw Refusal{ADS_OVER_ALL_PLAY_TIMES_LIMIT};
    // The exact moment at which the wait ends is still too early.
    bool isTooEarly = call.now() <= times.Last_play_time + ad.WaitNext;
    if (isTooEarly) throw Refusal{ADS_NOT_SUFFICIENT_WAIT_TIME_BETWEEN_2_PLAY};

    // Replaces the film begun before, whose key finish then no longer accepts. The empty answer
    // marks this one as not yet rewarded.
    player.LastFilm = {secretText(), ad.Code, {}};
    return player.LastFilm.key;
}

Things rewardOf(const Player& player, Rules& rules, const std::shared_ptr<AdsRecord>& record) {
    Ads ad(record);
    Aim aim{.group = ENUM_PGGroupType::Ads, .code = record->Code};
    // Has to come before the list is read, so that the player's enhancements for this film count
    // in the amounts.
    ad.ApplyEnhanceSets(enhancementsOf(player, rules, aim));

    Things things;
    for (auto& item : ad.GetGoodsStuffList()) things.push_back({item.GoodsStuffCode, item.Qty});
    return things;
}

SeenFilm finish(Call& call, const std::string& key, int atticGo) {
    auto& player = call.changeUntilRestart();
    auto& film = player.LastFilm;
    if (film.key.empty() || key != film.key) throw Refusal{ADS_NOT_FOUND_PLAY_RECORD};
    // The same question asked again gets the same answer and no second reward. This has to stand
    // before mustLackStrength, which would refuse the player who was given strength the first
    // time.
    if (film.answer) return *film.answer;

    auto ad = call.rules->BasicAds.GetAds(film.code);
    if (ad->Category == ENUM_AdsCategory::StepMineReplay) {
        // Asked again, because the player may have gained strength since begin.
        mustLackStrength(player, atticGo);
        giveStrength(player, call.rules);
    }

    auto& times = timesOf(call.changeAndSave(), *ad);
    ++times.Played_times;
    // The wait for the next showing runs from the end of this one.
    times.Last_play_time = call.now();
    int all = timesOfAll(player);
    // Each record carries the same total: after counts of 2 and 1, both say 3.
    for (auto& each : player.Ads) each.Played_times_all = all;

    auto gains = gain(player, call.world, rewardOf(player, call.rules, ad));
    film.answer = SeenFilm{.Code = times.Code,
                           .TimesToday = times.Played_times,
                           .Things = gains.Things,
                           .Entities = gains.Entities,
                           .AllTimesToday = all,
                           .LastTime = times.Last_play_time,
                           .TemporaryBag = gains.TemporaryBag};
    return *film.answer;
}

}  // namespace

const OperationTable filmOperations{{ask::BeginFilm, begin}, {ask::FinishFilm, finish}};

}  // namespace pelagor
