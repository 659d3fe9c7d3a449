// Lucky bags: goods that are opened for a random pick, a fixed combination or an exchange of their contents.
#pragma once
#include "config/reading/code_table.h"
#include "config/reading/rows.h"

namespace pelagor {

enum class ENUM_LuckyBagCategoryType { Random = 1, Combination, Exchange };

struct Data_LuckyBagGainProp {
    int Code = -1;
    std::string CodeStr;
    int MinQty = 0, MaxQty = 0;
    int Probability = 0;  // its weight in a random pick
};

struct Data_LuckyBag {
    int Code = -1;
    std::string Name;
    ENUM_LuckyBagCategoryType Category{};
    std::vector<Data_LuckyBagGainProp> GainPropList;

    void SetupData(const Bag_XML& row);
};

class LuckyBagTable : public CodeTable<Bag_XML, Data_LuckyBag> {
public:
    LuckyBagTable() : CodeTable("Bags", {.ReportsRepeated = true, .NeedsList = true}) {}
    auto GetLuckyBag(int code) const { return Get(code); }
};

}  // namespace pelagor
