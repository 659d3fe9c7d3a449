/*
 * Fills the backpack and the temporary bag from the server's replies and keeps the marks for new
 * goods. The store makes the goods from the entities first; Note then finds them by id and adds
 * what the store doesn't take over, so it has to run second.
 */
#include "data/player_goods.h"

#include "net/protocol_texts.h"
#include "net/questions.h"

namespace pelagor {

PlayerGoodsManager::Items PlayerGoodsManager::GetGoodsSortedByType() const {
    auto goods = GetAll();
    // Stable, so goods of one type keep the order they have in the store.
    std::ranges::stable_sort(goods, {}, [](auto& goods) { return goods->GoodsType(); });
    return goods;
}

bool PlayerGoodsManager::HasNew() const {
    return std::ranges::any_of(items_, [](auto& entry) { return entry.second->IsNew; });
}

void PlayerGoodsManager::SetNewFlags(const std::vector<int>& ids, bool isNew) {
    for (int id : ids)
        if (auto goods = GetById(id)) goods->IsNew = isNew;
}

void PlayerGoodsManager::ClearNewFlags() {
    for (auto& [id, goods] : items_) goods->IsNew = false;
}

void PlayerGoodsManager::ApplyQuantity(const PropertyQtyVo& quantity) {
    // A quantity for goods that aren't in the store is ignored: without an entity there is nothing
    // to make them from.
    if (!quantity.qty) Remove(quantity.ID);
    else if (auto goods = GetById(quantity.ID)) goods->SetAmount(quantity.qty);
}

template <class Entity> void PlayerGoodsManager::Note(const std::vector<Entity>& entities) {
    for (auto& entity : entities) {
        auto goods = GetById(entity.ID);
        // Entities that the store didn't take in are passed over.
        if (!goods) continue;
        goods->IsNew = entity.is_new == SetMark;
        // Compiled only for entities that have an expiry date, so one template serves both bags.
        if constexpr (requires { entity.expire_date; }) goods->Expiry.Set(entity.expire_date);
    }
}

bool PlayerGoodsManager::OnReply(const Reply& reply) {
    auto content = ask::GetPlayerBackPackProperties.AnswerIn(reply);
    if (!content) return false;
    SetEntities(content->Goods);
    Note(content->Goods);
    // Set only after a good reply; a failed one leaves goods and capacity as they were.
    capacity_ = content->Cells;
    return true;
}

bool PlayerTemporaryBagManager::OnReply(const Reply& reply) {
    auto entities = ask::GetPlayerTempBackPackProperties.AnswerIn(reply);
    if (!entities) return false;
    SetEntities(*entities);
    Note(*entities);
    return true;
}

void PlayerTemporaryBagManager::UpdateTempGoods(const std::vector<TempBagEntityVo>& entities) {
    // The store takes plain entities, so each is cut down to its EntityVo part. Note needs the
    // full ones.
    Update(std::vector<EntityVo>(entities.begin(), entities.end()));
    Note(entities);
}

}  // namespace pelagor
