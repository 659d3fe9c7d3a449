#include "requests/films.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_ads.h"
#include "data/player_goods.h"

namespace pelagor::DMServerHandler {

int InitPlayAds(int code, int stepmineGameID, Callback<std::string> done) {
    return request(OperationCode::Init_Play_Ads, {PGGlobal.PlayerID, std::to_string(code), stepmineGameID}, Needs(2), done,
                   [](const Reply& reply) { return reply.get<std::string>(1); });
}

int FinishPlayAds(const std::string& key, int stepmineGameID, Callback<GainedThings> done) {
    return request(OperationCode::Finish_Play_Ads, {PGGlobal.PlayerID, key, stepmineGameID}, Needs(8), done, [](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(4));
        data().PlayerAds.SetPlayTimes({reply.get<std::string>(1), reply.get<int>(2), reply.get<int>(5), reply.get<DateTime>(6)});
        data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(7));
        return reply.get<GainedThings>(3);
    });
}

}  // namespace pelagor::DMServerHandler
