#include "requests/goods.h"

#include "core/codes.h"
#include "core/global_state.h"
#include "data/data_center.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_stuff.h"
#include "net/protocol_texts.h"

namespace pelagor::DMServerHandler {

using enum OperationCode;

// Goods may give things, a trick, a soldier, levels of the player, or time for a building.
static int use(const Values& args, Callback<GainedThings> done) {
    return request(player_use_tool, args, Needs(1), done, [](const Reply& reply) {
        if (auto left = reply.find<PropertyQtyVo>(3)) data().UpdatePropertyQuantities({*left});
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));  // after what is left: a bag may hold another one of its kind
        data().PlayerSkills.Update(reply.find<EntityVo>(4));
        data().PlayerSoldiers.Update(reply.find<EntityVo>(5));
        if (auto level = reply.find<int>(7)) PGGlobal.PlayerLevel = *level;
        data().PlayerBuildings.Update(reply.find<EntityVo>(8));
        data().PlayerTemporaryBag.UpdateTempGoods(reply.get<std::vector<TempBagEntityVo>>(9));
        return reply.get<GainedThings>(1);
    });
}

int UseGeneralGoods(int goodsID, int useQty, int buildingID, Callback<GainedThings> done) {
    return use({PGGlobal.PlayerID, goodsID, useQty, 0, "", buildingID}, done);
}

int UseExchangeLuckBagGoods(int goodsID, int useQty, const std::string& luckyBagTargetCode, Callback<GainedThings> done) {
    return use({PGGlobal.PlayerID, goodsID, useQty, 0, luckyBagTargetCode, 0}, done);
}

int SellGoods(const std::vector<SellPropertyQtyVo>& sell_properties, Callback<int> done) {
    return request(Sell_Property_From_BackPack, {PGGlobal.PlayerID, sell_properties}, Needs(3), done, [](const Reply& reply) {
        int earned = reply.get<int>(1);
        data().UpdatePropertyQuantities(reply.get<std::vector<PropertyQtyVo>>(2));
        data().PlayerStuff.Update(reply.find<EntityVo>(3));  // as it was before
        data().PlayerStuff.AddAmount(int(ENUM_UIResourcesType::Currency), earned);
        return earned;
    });
}

int ReceiveTemporaryGoods(const std::vector<int>& idList, Callback<GainedThings> done) {
    std::string ids;
    for (int id : idList) ids += (ids.empty() ? "" : std::string(1, IdSeparator)) + std::to_string(id);
    return request(receive_from_temp_backpack, {PGGlobal.PlayerID, ids}, Needs(3), done, [idList](const Reply& reply) {
        data().UpdateEntities(reply.get<std::vector<EntityVo>>(2));
        for (int id : idList) data().PlayerTemporaryBag.Remove(id);
        return reply.get<GainedThings>(1);
    });
}

int BuyBackbagCell(int cellQty, Callback<> done) {
    return request(Buy_backpack_cell, {PGGlobal.PlayerID, cellQty}, Needs(4), done, [](const Reply& reply) {
        auto cells = reply.find<int>(1), gems = reply.find<int>(3);
        if (!cells || !gems) return false;
        data().PlayerBackpack.SetCapacity(*cells);
        data().PlayerStuff.SetAmount(int(ENUM_UIResourcesType::Mall), *gems);
        return true;
    });
}

}  // namespace pelagor::DMServerHandler
