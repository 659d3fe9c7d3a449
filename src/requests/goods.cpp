#include "requests/goods.h"

#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"

namespace pelagor::DMServerHandler {

// Goods may give things, a trick, a soldier, levels of the player, or time for a building.
static std::vector<GainPropertyVo> used(const Reply& reply) {
    data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
    if (auto left = reply.find<PropertyQtyVo>(3)) data().UpdatePropertyQuantities({*left});
    data().PlayerSkills.Update(reply.find<EntityVo>(4));
    data().PlayerSoldiers.Update(reply.find<EntityVo>(5));
    if (auto level = reply.find<int>(7)) PGGlobal.PlayerLevel = *level;
    data().PlayerBuildings.Update(reply.find<EntityVo>(8));
    data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(9));
    return reply.get<std::vector<GainPropertyVo>>(1);
}

int UseGeneralGoods(int goodsID, int useQty, int buildingID, Callback<std::vector<GainPropertyVo>> done) {
    return request(OperationCode::player_use_tool, {PGGlobal.PlayerID, goodsID, useQty, 0, "", buildingID}, Needs(1), done, used);
}

int UseExchangeLuckBagGoods(int goodsID, int useQty, const std::string& luckyBagTargetCode, Callback<std::vector<GainPropertyVo>> done) {
    return request(OperationCode::player_use_tool, {PGGlobal.PlayerID, goodsID, useQty, 0, luckyBagTargetCode, 0}, Needs(1), done, used);
}

}  // namespace pelagor::DMServerHandler
