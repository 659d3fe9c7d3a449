#include "battle/behaviour/controller.h"
#include "battle/skill/events.h"

namespace pelagor {

void RoleInstanceRegistry::Register(IRole& role) { roles_[role.InstanceID] = &role; }
void RoleInstanceRegistry::Unregister(const IRole& role) { roles_.erase(role.InstanceID); }

void RoleInstanceRegistry::NotifyAll(IRole& tower) const {
    auto roles = roles_;  // skills that answer may bring new ones, or end some
    for (auto& [id, role] : roles) {
        bool isThere = !role->Destroyed && role->Controller;
        if (isThere) role->Controller->TrySkillTrigger(SkillEvent::TowerHPChanged, &tower);
    }
}

}  // namespace pelagor
