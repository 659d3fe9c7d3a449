// Managers whose things technologies and illustrations enhance.
#pragma once
#include "config/heroes/enhance.h"
#include "data/entity_store.h"

namespace pelagor {

// `Values` is where a thing keeps what it gained.
template <auto Configured, auto Values> class EnhancedStore : public EntityStore<Configured>, public IEnhanceReceiver {
public:
    using typename EntityStore<Configured>::Item;
    using EntityStore<Configured>::EntityStore;

    Delegate<void()> OnGained;  // new things, which aren't enhanced yet

    void ClearEnhance() override {
        for (auto& [id, item] : this->items_) ((*item).*Values).Clear();
    }
    // Every thing is meant, since the whole group shares these sets; the key plays no part.
    void ApplyGroupEnhance(const EnhanceSetsByCode& sets) override {
        Enhance(sets, [](const Item&, int) { return true; });
    }
    void ApplyTypeEnhance(const EnhanceSetsByCode& sets) override {
        Enhance(sets, [](const Item& item, int code) { return item.Code() == code; });
    }
    void ApplyEntityEnhance(const EnhanceSetsByCode& sets) override {
        Enhance(sets, [](const Item& item, int id) { return item.ID == id; });
    }

protected:
    // Tries each list of sets on each item, so one item can gain from several. It only adds, so a
    // caller that counts anew has to call ClearEnhance first.
    template <class F> void Enhance(const EnhanceSetsByCode& sets, F isMeant) {
        for (auto& [target, list] : sets)
            for (auto& [id, item] : this->items_)
                if (isMeant(*item, target)) AddEnhance((*item).*Values, list);
    }

private:
    // Update calls this once, after its last entity; a full load through SetEntities doesn't call
    // it.
    void Gained() override { OnGained(); }
};

}  // namespace pelagor
