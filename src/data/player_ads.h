// The rewarded advertisements: how often the player has watched each, and who shows them.
#pragma once
#include "base/main_thread.h"
#include "config/trade/ads.h"
#include "data/player_data_manager.h"

namespace pelagor {

class PlayerAdsManager : public PlayerDataManagerBase, public IEnhanceReceiver {
public:
    explicit PlayerAdsManager(const AdsTable& table) : table_(table) {}

    std::shared_ptr<Ads> GetAds(int code) const { return ads_.get(code); }
    const std::vector<int>& GetProviderPriorityList() const { return providers_; }
    void SetPlayTimes(const PlayerAdsPlayTimesVo& times) const;
    void StopAsking() { retry_.cancel(); }  // when no player is signed in

    void ClearEnhance() override;
    void ApplyTypeEnhance(const EnhanceSetsByCode& sets) override;  // ads that pay out goods then pay more

private:
    void Request() override;
    void Clear() override;
    bool onPlayTimesReply(const Reply& reply);
    bool onProvidersReply(const Reply& reply);
    bool goOnWithout(const char* what);

    const AdsTable& table_;
    OrderedMap<int, std::shared_ptr<Ads>> ads_;
    std::vector<int> providers_;
    EnhanceSetsByCode enhances_;  // from technologies and illustrations, since the last ClearEnhance()
    Appointment retry_;
};

}  // namespace pelagor
