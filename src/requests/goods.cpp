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

// Goods may give things, a trick, a soldier, levels of the player, or time for a building.
static int use(const Asking<UsedGoods>& asking, Callback<GainedThings> done) {
    return request(asking, done, [](const UsedGoods& used) {
        if (used.Left) data().UpdatePropertyQuantities({*used.Left});
        data().UpdateEntities(used.Entities);  // after what is left: a bag may hold another one of its kind
        data().PlayerSkills.Update(used.Skill);
        data().PlayerSoldiers.Update(used.Soldier);
        if (used.PlayerLevel) PGGlobal.PlayerLevel = *used.PlayerLevel;
        data().PlayerBuildings.Update(used.Building);
        data().PlayerTemporaryBag.UpdateTempGoods(used.TemporaryBag);
        return used.Things;
    });
}

int UseGeneralGoods(int goodsID, int useQty, int buildingID, Callback<GainedThings> done) {
    return use(ask::useGoods(goodsID, useQty, 0, "", buildingID), done);
}

int UseExchangeLuckBagGoods(int goodsID, int useQty, const std::string& luckyBagTargetCode, Callback<GainedThings> done) {
    return use(ask::useGoods(goodsID, useQty, 0, luckyBagTargetCode, 0), done);
}

int SellGoods(const std::vector<SellPropertyQtyVo>& sell_properties, Callback<int> done) {
    return request(ask::sell(sell_properties), done, [](const Sold& sold) {
        data().UpdatePropertyQuantities(sold.Left);
        data().PlayerStuff.Update(sold.ShellsBefore);
        data().PlayerStuff.AddAmount(int(ENUM_UIResourcesType::Currency), sold.Earned);
        return sold.Earned;
    });
}

int ReceiveTemporaryGoods(const std::vector<int>& idList, Callback<GainedThings> done) {
    std::string ids;
    for (int id : idList) ids += (ids.empty() ? "" : std::string(1, IdSeparator)) + std::to_string(id);
    return request(ask::takeFromTemporaryBag(ids), done, [idList](const Received& received) {
        data().UpdateEntities(received.Entities);
        for (int id : idList) data().PlayerTemporaryBag.Remove(id);
        return received.Things;
    });
}

int BuyBackbagCell(int cellQty, Callback<> done) {
    return request(ask::buyCells(cellQty), done, [](const BoughtCells& bought) {
        if (!bought.Cells || !bought.GemsLeft) return false;
        data().PlayerBackpack.SetCapacity(*bought.Cells);
        data().PlayerStuff.SetAmount(int(ENUM_UIResourcesType::Mall), *bought.GemsLeft);
        return true;
    });
}

}  // namespace pelagor::DMServerHandler
