// What a value gains from level to level.
#pragma once
#include <vector>

namespace pelagor {

struct LevelValueRecord {
    int Minlv, Maxlv, Lvint;  // every Lvint levels, from Minlv on
    float Val;
};

class LevelUpgradeItems {
public:
    void Add(int minlv, int maxlv, int lvint, float val);  // a step below one level is refused
    bool empty() const { return records_.empty(); }
    float SumLevelValues(int fromLevel, int toLevel) const;  // both levels count

private:
    std::vector<LevelValueRecord> records_;
};

}  // namespace pelagor
