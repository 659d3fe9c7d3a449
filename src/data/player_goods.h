// What lies in the player's backpack, and in the temporary one: there, rewards that found no room wait for a while.
#pragma once
#include "config/trade/property_tables.h"
#include "data/entity_store.h"

namespace pelagor {

class PlayerGoodsManager : public EntityStore<&GoodsTable::GetGoods> {
public:
    explicit PlayerGoodsManager(const GoodsTable& goods)
        : PlayerGoodsManager(goods, Fetch<ask::GetPlayerBackPackProperties>) {}

    int Capacity() const { return capacity_; }
    void SetCapacity(int capacity) { capacity_ = capacity; }

    // Goods of one code may lie in several stacks.
    Items GetGoodsByCode(int code) const {
        return Where([=](const Data_Goods& goods) { return goods.Code() == code; });
    }
    Items GetGoodsSortedByType() const;

    bool HasNew() const;
    void SetNewFlags(const std::vector<int>& ids, bool isNew);
    void ClearNewFlags();

    void ApplyQuantity(const PropertyQtyVo& quantity);  // 0 takes the goods away

protected:
    PlayerGoodsManager(const GoodsTable& goods, int (*fetch)(ReplyHandler))
        : EntityStore(goods, fetch, {.NeedsConfigured = true}) {}

    template <class Entity> void Note(const std::vector<Entity>& entities);  // which are new, and when they expire
    bool OnReply(const Reply& reply) override;
    void Taken(const std::shared_ptr<Data_Goods>& goods, bool isNew) override {
        if (isNew) goods->IsNew = true;
    }

private:
    int capacity_ = 0;  // in stacks
};

class PlayerTemporaryBagManager : public PlayerGoodsManager {
public:
    explicit PlayerTemporaryBagManager(const GoodsTable& goods)
        : PlayerGoodsManager(goods, Fetch<ask::GetPlayerTempBackPackProperties>) {
        SetCapacity(INT_MAX);
    }
    void UpdateTempGoods(const std::vector<TempBagEntityVo>& entities);

private:
    bool OnReply(const Reply& reply) override;
};

}  // namespace pelagor
