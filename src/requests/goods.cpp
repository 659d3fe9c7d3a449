/*
 * Spends, sells and takes in goods, and changes the player's data only once the server's answer is
 * there. The lambda given to RequestForLatest() carries the answer into the shared Data() first,
 * so the screen already finds the new state when `done` is called. Both ways of using goods meet
 * in use().
 */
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
static int use(const ReadyQuestion<UsedGoods>& question, Callback<GainedThings> done) {
    // Both callers share this lambda, and with it one latest caller: if a lucky bag is opened
    // while other goods still wait for their answer, the bag's caller hears both.
    return RequestForLatest(question, done, [](const UsedGoods& used) {
        if (used.Left) Data().UpdatePropertyQuantities({*used.Left});
        Data().UpdateEntities(used.Entities);  // after what is left: a bag may hold another one of its kind
        Data().PlayerSkills.Update(used.Skill);
        Data().PlayerSoldiers.Update(used.Soldier);
        if (used.PlayerLevel) PGGlobal.PlayerLevel = *used.PlayerLevel;
        Data().PlayerBuildings.Update(used.Building);
        Data().PlayerTemporaryBag.UpdateTempGoods(used.TemporaryBag);
        return used.Things;
    });
}

int UseGeneralGoods(int goodsID, int useQty, int buildingID, Callback<GainedThings> done) {
    return use(ask::UseGoods(goodsID, useQty, 0, "", buildingID), done);
}

int UseExchangeLuckBagGoods(int goodsID, int useQty, const std::string& luckyBagTargetCode,
                            Callback<GainedThings> done) {
    return use(ask::UseGoods(goodsID, useQty, 0, luckyBagTargetCode, 0), done);
}

int SellGoods(const std::vector<SellPropertyQtyVo>& sellProperties, Callback<int> done) {
    return RequestForLatest(ask::Sell(sellProperties), done, [](const Sold& sold) {
        Data().UpdatePropertyQuantities(sold.Left);
        // The answer gives the balance from before the sale, so the earnings go on top, and in
        // this order: 100 before and 30 earned make 130.
        Data().PlayerStuff.Update(sold.ShellsBefore);
        Data().PlayerStuff.AddAmount(int(ENUM_UIResourcesType::Currency), sold.Earned);
        return sold.Earned;
    });
}

int ReceiveTemporaryGoods(const std::vector<int>& idList, Callback<GainedThings> done) {
    std::string ids;
    for (int id : idList) {
        // The separator goes between ids, not before the first. An empty list gives an empty text,
        // which is still sent.
        if (!ids.empty()) ids += IdSeparator;
        ids += std::to_string(id);
    }

    // Holds a copy of the list, as the caller's may be gone when the answer comes. The ids removed
    // are those that were asked for.
    return RequestForLatest(ask::TakeFromTemporaryBag(ids), done, [idList](const Received& received) {
        Data().UpdateEntities(received.Entities);
        for (int id : idList) Data().PlayerTemporaryBag.Remove(id);
        return received.Things;
    });
}

int BuyBackbagCell(int cellQty, Callback<> done) {
    return RequestForLatest(ask::BuyCells(cellQty), done, [](const BoughtCells& bought) {
        // Without both figures nothing is changed, and false makes the purchase a failure for
        // `done`.
        if (!bought.Cells || !bought.GemsLeft) return false;
        Data().PlayerBackpack.SetCapacity(*bought.Cells);
        Data().PlayerStuff.SetAmount(int(ENUM_UIResourcesType::Mall), *bought.GemsLeft);
        return true;
    });
}

}  // namespace pelagor::DMServerHandler
