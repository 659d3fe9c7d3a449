/*
 * Gathers what a role needs from its model: its actions with their motions, its normal attacks and
 * its running speeds. Load fills the table anew, Node gives the present motion of an action, and
 * TryAdvance moves it along the chain. The entries point into the model, so RoleModelRecord owns a
 * share of it beside the table.
 */
#include "battle/role/model_record.h"

#include "base/numbers.h"

namespace pelagor {

namespace {

// All actions that a role takes from its model.
constexpr int actions[] = {
    Action::Spawn, Action::Walk, Action::Run, Action::Idle, Action::Death, Action::HitReaction1,
    Action::HitReaction2, Action::HitReaction3, Action::Hurt, Action::Cooldown, Action::Controlled, Action::Revive,
    Action::Victory, Action::Defeat, Action::Attack1, Action::Attack2, Action::Attack3, Action::Cast1,
    Action::Cast2, Action::Cast3, Action::RepeatedHit, Action::RepeatedHit + 1, Action::RepeatedHit + 2,
    Action::SpecialAttack1, Action::SpecialAttack1 + 1, Action::SpecialAttack1 + 2, Action::LaunchSkill};
constexpr int attacks[] = {Action::Attack1, Action::Attack2, Action::Attack3};

const SkillActionNode* firstMotion(const SkillActionNodeTables& tables) {
    return tables.empty() ? nullptr : tables.front().GetChain(ActionSection::Motion);
}

// Adds to each weight those before it. Attacks without one share what is missing to a hundred.
float accumulate(OrderedMap<int, float>& weights) {
    // Weights of 50, 0 and 0 become 50, 75 and 100: two attacks share the missing 50. A draw can
    // then be compared with the sums in turn.
    float given = 0;
    int without = 0;
    for (auto& [code, weight] : weights) {
        if (weight > 0) given += weight;
        else ++without;
    }

    float total = 0;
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
        if (auto* tables = model.GetAction(code)) entries_.push_back({code, tables, firstMotion(*tables)});

    runThreshold_ = model.GetAttr(ModelAttr::RunThreshold);
    runClipSpeed_ = model.GetAttr(ModelAttr::RunClipSpeed);

    auto weights = model.AttackWeights();
    for (std::size_t i = 0; i < std::size(attacks); ++i) {
        auto* node = Node(attacks[i]);
        if (!node) continue;
        // A reach of 5 is stored under 25, to be compared with squared distances. Such an attack
        // takes no part in the weights.
        float reach = node->Param(NodeParam::Range);
        if (reach > 0) rangedAttacks_[reach * reach] = node;
        else attackWeights_.set(attacks[i], float(weights[i]));
    }
    // Rounded because three shares of a third may not add up to exactly 100 as floats.
    totalWeight_ = int(roundHalfEven(accumulate(attackWeights_)));
}

bool RoleActionTable::TryAdvance(int code) {
    auto entry = std::ranges::find(entries_, code, &Cursor::code);
    if (entry == entries_.end()) return false;

    // In a chain of two the first call moves on and returns true, the second goes back to the
    // start and returns false.
    bool hasNext = entry->node && entry->node->Next;
    entry->node = hasNext ? entry->node->Next : firstMotion(*entry->tables);
    return hasNext;
}

void RoleModelRecord::SetModel(std::shared_ptr<const Data_Model> model) {
    Model = std::move(model);
    if (Model) ActionTable.Load(*Model);
}

}  // namespace pelagor
