// Films that the player watches for a reward: the whole way from the question to the gains.
//
//     PGAdsHandler::Instance()->OfferAds(int(ENUM_AdsTypeCode::MetalRecycling), 0, bind(this, &Island::OnAdsPlayEnd));
//
// An advertising network may never answer, or end a film twice or never. A film counts once, and the game goes on.
#pragma once
#include "engine/objects/component.h"
#include "platform/ads_network.h"
#include "requests/request.h"

#include <optional>

namespace pelagor {

enum class Message : int;

class PGAdsHandler : public Component {
public:
    using Played = Callback<GainedThings>;
    static Ref<PGAdsHandler> Instance();

    bool AdsIsReady(int code) { return !refusalOf(code); }
    // The player is asked first, and knows what went wrong, if anything, when `played` is called. If the screen that
    // offered the film has gone by then, the player is told of his gains here.
    void OfferAds(int code, int stepmineGameID, Played played);

private:
    std::optional<Message> refusalOf(int code);
    int readyNetwork() const;
    bool hasFilm(int network) const;
    void playAds();
    void playAds_ServerCallback(DMServerResultStatus status, const std::string& key);
    void starPlayAdsEvent(std::string key, bool started);
    void adsShowEnd(std::string key, ENUM_Ads_ShowResult result, const std::string& message);
    void askForGains(std::string key);
    void adsShowEnd_CallBack(std::string key, DMServerResultStatus status, const GainedThings& gains);
    void endFilm(DMServerResultStatus status, const GainedThings& gains = {});

    struct {
        int code = 0, stepmineGameID = 0;
        Played played;
        std::optional<std::string> key;  // to the reward, while the film runs
        int network = -1;
    } play_;
    int turns_ = 0;
    std::map<int, double> restUntil_;  // networks that had no film are left alone for a while
};

}  // namespace pelagor
