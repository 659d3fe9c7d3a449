// Everybody who enters a battle, or the stage of a screen, comes from here: with a body, a mind and skills.
#pragma once
#include "base/ordered_map.h"
#include "battle/body.h"
#include "battle/map.h"
#include "config/heroes/skills.h"
#include "config/reading/code_levels.h"

namespace pelagor {

class BattleFactoryHub;
class IFightCard;
class ISkill;
class SkillTargetSelector;

struct SpawnPoint {
    Vec3 Position;
    Vec3 Facing;                                             // the point to look at; Position itself means along z
    int Camp = PlayerCamp;                                   // skills that are cast on arrival ask for it
    std::unique_ptr<ICharacter_PathHandler> Path = nullptr;  // none: it stays
};

class RoleSpawnContext {
public:
    enum class For { Battle, Showcase, Numbers };  // for numbers, nobody gets a body or a mind
    // Without the player's skills, soldiers have none of their own.
    RoleSpawnContext(BattleContext& context, BattleFactoryHub* hub, const ISkillProvider* playerSkills,
                     For use = For::Battle);

    using RoleData = std::shared_ptr<const Data_Role>;
    // None when the tables lack the role's model.
    IRole* SpawnRole(RoleData data, int level, int phase, SpawnPoint at);
    IRole* SpawnRoleWithLevels(RoleData data, int level, int phase, const Data_CodeLevelList& skills, SpawnPoint at);
    IRole* SpawnCardRole(const IFightCard& card, SpawnPoint at);
    IRole* SpawnRoleWithSkill(RoleData data, std::shared_ptr<const Data_Skill> skill, SpawnPoint at);  // a soul stone
    IRole* SpawnPreviewRole(RoleData data, int level, int phase, const OrderedMap<int, int>& skillLevels,
                            SpawnPoint at);
    IRole* MakeModelRole(RoleData data) { return build(std::move(data), {}); }  // as recorded, without skills

private:
    IRole* build(RoleData data, SpawnPoint at);
    void addPlayerSkills(IRole& role);             // that the player has given it

    BattleContext& context_;
    BattleFactoryHub* hub_;
    const ISkillProvider* playerSkills_;
    For use_;
};

// What a role needs to cast the skill.
std::unique_ptr<SkillTargetSelector> BuildBattleSkill(IRole& owner, std::shared_ptr<const Data_Skill> skill);

// The skill at a level, for screens that show it. None without such a skill.
ISkill* BuildSkill(BattleContext& context, int code, int level);

}  // namespace pelagor
