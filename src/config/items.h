// Goods, stuff, buildings, technologies, commodities and exchanges: one store each, and the names of its numbers.
#pragma once
#include <atomic>

#include "config/attr_store.h"

namespace pelagor {

// Something that the tables configure and the player may own. Configured ones count their ids down from the first,
// owned ones have the server's.
template <const AttrSchema& Schema, int FirstId = -1>
class Item {
public:
    int ID = -1;
    AttrStore attrs{Schema};

    int Code() const { return attrs.whole(20000); }
    std::string Name() const { return attrs.text(20030); }
    std::string UIDesc() const { return attrs.text(20032); }

    void SetupData(const Family_XML& row) {
        attrs.read(row.Attrs);
        ID = nextId_--;
    }
    void SetupData(const EntityVo& entity) {
        attrs.read(entity.Attrs);
        ID = entity.ID;
    }
    void AssignAttr(const Item& other) {
        attrs.assignBasic(other.attrs);
        attrs.assignRecord(other.attrs);
    }

private:
    static inline std::atomic<int> nextId_ = FirstId;  // tables load side by side
};

extern const AttrSchema GoodsAttrs, StuffAttrs, BuildingAttrs, TechAttrs, CommodityAttrs, ExchangeAttrs;

class Data_Goods : public Item<GoodsAttrs> {
public:
    int Amount() const { return attrs.whole(30000); }
    int SellPrice() const { return attrs.whole(20013); }
    bool IsStackingValid() const { return attrs.isOn(20006); }
    std::string IconCode() const { return attrs.text(20012); }
};

class Data_Stuff : public Item<StuffAttrs, -2> {
public:
    int Amount() const { return attrs.whole(30000); }
    void SetAmount(int amount) { attrs.setNumber(30000, amount); }
};

class Data_Building : public Item<BuildingAttrs> {
public:
    int CurrentLevel() const { return attrs.whole(40000); }
    float ResourcTotalCumulativeTime() const { return float(attrs.whole(20007)) * float(attrs.whole(20006)); }
};

class Data_Tech : public Item<TechAttrs> {
public:
    int ResearchType() const { return attrs.whole(20002); }
    int CurrentLevel() const { return attrs.whole(40000); }
};

class Data_Commodity : public Item<CommodityAttrs> {
public:
    std::string CodeStr() const { return attrs.text(20000); }
    int PurchasedCount() const { return attrs.whole(30000); }
    bool FirstStored() const { return attrs.isOn(30001); }
    std::string BonuDesc() const { return attrs.text(20011); }
};

class Data_Exchange : public Item<ExchangeAttrs> {
public:
    std::vector<CodeValuePair> NeedList() const { return attrs.pairs(20008); }
};

}  // namespace pelagor
