// A network that shows films, and says whether they were seen to their end.
#pragma once
#include "base/delegate.h"

#include <map>
#include <string>

namespace pelagor {

enum class ENUM_Ads_ShowResult { Failed, Skipped, Finished, LoadFaild };

class IAdsProvide : public Living {
public:
    using OnStart = Delegate<void(bool)>;  // once it is known whether there is something to see
    using OnShowEnd = Delegate<void(ENUM_Ads_ShowResult, const std::string& message)>;

    virtual bool AdsIsReady() const = 0;
    virtual void PlayAds(int code, OnStart start, OnShowEnd showEnd) = 0;  // the code says what the player gets for it

    static inline std::map<int, Ref<IAdsProvide>> all;  // by the numbers that the servers have for them
};

}  // namespace pelagor
