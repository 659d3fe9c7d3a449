#include "battle/context.h"

#include "battle/behaviour/controller.h"
#include "battle/skill/events.h"

namespace pelagor {

void RoleInstanceRegistry::Register(IRole& role) { roles_[role.InstanceID] = &role; }
void RoleInstanceRegistry::Unregister(const IRole& role) { roles_.erase(role.InstanceID); }

void RoleInstanceRegistry::NotifyAll(IRole& tower) const {
    auto roles = roles_;  // skills that answer may bring new ones, or end some
    for (auto& [id, role] : roles)
        if (!role->Destroyed && role->Controller) role->Controller->TrySkillTrigger(SkillEvent::TowerHPChanged, &tower);
}

BattleContext::BattleContext(const ConfigTables& tables, IBattleViews& views, std::uint64_t seed) : Tables(tables), Views(views), Chance(seed) {}

BattleContext::~BattleContext() {
    while (first_) delete std::exchange(first_, first_->behind_);
}

void BattleContext::own(BattleObject* object) {
    object->behind_ = first_;
    if (first_) first_->before_ = object;
    first_ = object;
}

void BattleContext::Retire(BattleObject* object) {
    if (!std::exchange(object->retired_, true)) retired_.push_back(object);
}

void BattleContext::EndFrame() {
    for (std::size_t i = 0; i < retired_.size(); ++i) {  // what ends may retire more
        auto* object = retired_[i];
        if (object->before_) object->before_->behind_ = object->behind_;
        else first_ = object->behind_;
        if (object->behind_) object->behind_->before_ = object->before_;
        delete object;
    }
    retired_.clear();
}

}  // namespace pelagor
