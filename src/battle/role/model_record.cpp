#include "battle/role/model_record.h"

#include "base/numbers.h"

namespace pelagor {

namespace {

// All that a role can do, with what its model shows for it.
constexpr int actions[] = {
    ModelAction::Spawn, ModelAction::Walk, ModelAction::Run, ModelAction::Idle, ModelAction::Death, ModelAction::HitReaction1,
    ModelAction::HitReaction2, ModelAction::HitReaction3, ModelAction::Hurt, ModelAction::Cooldown, ModelAction::Controlled, ModelAction::Revive,
    ModelAction::Victory, ModelAction::Defeat, ModelAction::Attack01, ModelAction::Attack02, ModelAction::Attack03, ModelAction::Cast1,
    ModelAction::Cast2, ModelAction::Cast3, ModelAction::RepeatedHit1, ModelAction::RepeatedHit2, ModelAction::RepeatedHit3,
    ModelAction::SpecialAttack01, ModelAction::SpecialAttack02, ModelAction::SpecialAttack03, ModelAction::LaunchSkill};
constexpr int attacks[] = {ModelAction::Attack01, ModelAction::Attack02, ModelAction::Attack03};

const SkillActionNode* firstMotion(const SkillActionNodeTables& tables) {
    return tables.empty() ? nullptr : tables.front().GetChain(ActionPart::Motion);
}

// Weights add up. Attacks without one share what is missing to a hundred.
float accumulate(OrderedMap<int, float>& weights) {
    float given = 0, total = 0;
    int without = 0;
    for (auto& [code, weight] : weights) {
        if (weight > 0) given += weight;
        else ++without;
    }
    for (auto& [code, weight] : weights) {
        total += weight > 0 ? weight : (100 - given) / float(without);
        weight = total;
    }
    return total;
}

}  // namespace

void RoleActionTable::Load(const Data_Model& model) {
    *this = {};
    for (int code : actions)
        if (auto* tables = model.GetAction(code)) entries_[code] = {tables, firstMotion(*tables)};
    runThreshold_ = model.GetAttr(ModelAttr::RunThreshold);
    runClipSpeed_ = model.GetAttr(ModelAttr::RunClipSpeed);

    auto weights = model.AttackWeights();
    for (std::size_t i = 0; i < std::size(attacks); ++i) {
        auto* node = Node(attacks[i]);
        if (!node) continue;
        if (float reach = node->Param(NodeParam::Range); reach > 0) rangedAttacks_[reach * reach] = node;
        else attackWeights_.set(attacks[i], float(weights[i]));
    }
    totalWeight_ = int(roundHalfEven(accumulate(attackWeights_)));
}

const SkillActionNodeTables* RoleActionTable::Entries(int code) const {
    auto entry = entries_.find(code);
    return entry == entries_.end() ? nullptr : entry->second.tables;
}

const SkillActionNode* RoleActionTable::Node(int code) const {
    auto entry = entries_.find(code);
    return entry == entries_.end() ? nullptr : entry->second.node;
}

bool RoleActionTable::TryAdvance(int code) {
    auto entry = entries_.find(code);
    if (entry == entries_.end()) return false;
    auto& [tables, node] = entry->second;
    bool hasNext = node && node->Next;
    node = hasNext ? node->Next : firstMotion(*tables);
    return hasNext;
}

void RoleModelRecord::SetModel(std::shared_ptr<const Data_Model> model) {
    Model = std::move(model);
    if (Model) ActionTable.Load(*Model);
}

}  // namespace pelagor
