// What a role's model does in each action, and how far it has come in those that take several motions.
#pragma once
#include "base/ordered_map.h"
#include "config/heroes/models.h"

#include <algorithm>
#include <map>
#include <memory>

namespace pelagor {

class RoleActionTable {
public:
    void Load(const Data_Model& model);

    bool Has(int code) const { return find(code); }
    const SkillActionNodeTables* Entries(int code) const {         // all of the action
        auto* entry = find(code);
        return entry ? entry->tables : nullptr;
    }
    const SkillActionNode* Node(int code) const {                  // the present motion
        auto* entry = find(code);
        return entry ? entry->node : nullptr;
    }
    bool TryAdvance(int code);                                     // to the next motion. False: back to the first one
    float RunThreshold() const { return runThreshold_; }
    float RunClipSpeed() const { return runClipSpeed_; }

    // Normal attacks that are chosen by the target's distance. Their keys are the squares of their reach.
    const std::map<float, const SkillActionNode*>& RangedAttacks() const { return rangedAttacks_; }
    // The weights of the other normal attacks by code, each with those before it added.
    const OrderedMap<int, float>& AttackWeights() const { return attackWeights_; }
    int TotalWeight() const { return totalWeight_; }

private:
    struct Cursor {
        int code;
        const SkillActionNodeTables* tables;
        const SkillActionNode* node;
    };
    const Cursor* find(int code) const {
        auto entry = std::ranges::find(entries_, code, &Cursor::code);
        return entry == entries_.end() ? nullptr : &*entry;
    }

    std::vector<Cursor> entries_;                                  // ten or so: quicker to walk than to look up
    std::map<float, const SkillActionNode*> rangedAttacks_;
    OrderedMap<int, float> attackWeights_;
    int totalWeight_ = 0;
    float runThreshold_ = 0;
    float runClipSpeed_ = 1;
};

class RoleModelRecord {
public:
    std::shared_ptr<const Data_Model> Model;                       // none until it is set
    RoleActionTable ActionTable;

    void SetModel(std::shared_ptr<const Data_Model> model);
};

}  // namespace pelagor
