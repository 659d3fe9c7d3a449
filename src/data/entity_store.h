// Managers that hold one thing for each entity that the server reports, made from the configured thing of its code.
// Each names the look-up of the configured ones, its fetch, and what becomes of entities that don't fit:
//
//     class PlayerExchangeCollection : public EntityStore<&Data_BasicExchangeCollection::GetExchange> {
//     public:
//         explicit PlayerExchangeCollection(const Data_BasicExchangeCollection& exchanges)
//             : EntityStore(exchanges, Fetch<ask::GetPlayerExchangeProperties>, {.ReportsRepeated = false}) {}
//     };
#pragma once
#include "base/log.h"
#include "base/ordered_map.h"
#include "core/code_text.h"
#include "data/player_data_manager.h"
#include "net/questions.h"

#include <algorithm>
#include <climits>

namespace pelagor {

struct EntityRules {
    bool ReportsRepeated = true;  // the first entity with an id stays
    int LeastCode = INT_MIN;
    bool ReportsCodes = true;     // those below the least one
    bool OneOfEachCode = false;   // the first one stays
    bool NeedsConfigured = false;
};

template <const auto& Question> int Fetch(ReplyHandler handler) { return SendRequest(Question(), std::move(handler)); }
template <auto Group> int FetchGroup(ReplyHandler handler) {  // soldiers or technologies
    return SendRequest(ask::GetPlayerPropertiesByGroup(std::to_string(int(Group))), std::move(handler));
}

template <class T, class R> T HolderOf(R (T::*)(int) const);

template <auto Configured> class EntityStore : public PlayerDataManagerBase {
public:
    using Table = decltype(HolderOf(Configured));
    using Item = typename std::invoke_result_t<decltype(Configured), Table, int>::element_type;
    using Items = std::vector<std::shared_ptr<Item>>;

    std::shared_ptr<Item> GetById(int id) const { return items_.get(id); }
    std::shared_ptr<Item> GetByCode(int code) const {  // the one that came first
        for (auto& [id, item] : items_)
            if (item->Code() == code) return item;
        return nullptr;
    }
    template <class F> Items Where(F fits) const {  // in the order in which they came
        Items found;
        for (auto& [id, item] : items_)
            if (fits(*item)) found.push_back(item);
        return found;
    }
    Items GetAll() const { return Where([](const Item&) { return true; }); }

    // Takes what the server says of things that changed or are new.
    void Update(const std::vector<EntityVo>& entities) {
        bool hasNew = false;
        for (auto& entity : entities) {
            auto item = GetById(entity.ID);
            if (item) {
                item->SetupData(entity);
                Taken(item, false);
            } else {
                hasNew |= Add(entity) != nullptr;
            }
        }

        if (hasNew) Gained();
    }
    void Update(const std::optional<EntityVo>& entity) {
        if (entity) Update(std::vector{*entity});
    }
    void Remove(int id) { items_.erase(id); }

protected:
    EntityStore(const Table& table, int (*fetch)(ReplyHandler), EntityRules rules = {})
        : table_(table), fetch_(fetch), rules_(rules) {}

    virtual bool OnReply(const Reply& reply) { return TakeAll<EntityVo>(reply); }
    virtual void Taken(const std::shared_ptr<Item>&, [[maybe_unused]] bool isNew) {}  // the item has the server's data
    virtual void Gained() {}                                                          // an update has brought new items
    void Clear() override { items_.clear(); }

    template <class Entity> bool TakeAll(const Reply& reply) {
        if (!reply.Has(2)) return false;
        SetEntities(reply.Get<std::vector<Entity>>(1));
        return true;
    }
    template <class Entity> void SetEntities(const std::vector<Entity>& entities) {
        items_.clear();
        for (auto& entity : entities) Add(entity);
    }

    std::shared_ptr<Item> Add(const EntityVo& entity) {
        int code = CodeDataToInt(entity.TypeCode);
        auto configured = (table_.*Configured)(code);
        if (GetById(entity.ID)) return refuse(entity, rules_.ReportsRepeated, "is held already");
        if (code < rules_.LeastCode) return refuse(entity, rules_.ReportsCodes, "has no code");
        if (rules_.OneOfEachCode && GetByCode(code)) return refuse(entity, true, "is the second of its code");
        if (rules_.NeedsConfigured && !configured) return refuse(entity, true, "is not in the tables");

        auto item = std::make_shared<Item>();
        if (configured) item->AssignAttr(*configured);
        else item->Attrs.Set(Item::CodeAttr, entity.TypeCode);
        item->SetupData(entity);

        items_.tryAdd(entity.ID, item);
        Taken(item, true);
        return item;
    }

    const Table& table_;
    OrderedMap<int, std::shared_ptr<Item>> items_;  // by the server's id

private:
    void Request() override { fetch_(Answer(bind(this, &EntityStore::OnReply))); }

    static std::nullptr_t refuse(const EntityVo& entity, bool reports, const char* why) {
        if (reports) logError("Entity " + std::to_string(entity.ID) + " " + entity.TypeCode + " " + why);
        return nullptr;
    }

    int (*fetch_)(ReplyHandler);
    EntityRules rules_;
};

}  // namespace pelagor
