/*
 * A role is put together in steps: build gives it model, camp, body, controller and path, the
 * calling method adds skills and in some cases a level, and begin sets it going. When build finds
 * no model, its null is handed straight on to the caller. Preview roles and those of MakeModelRole
 * never pass through begin. The Spawn methods need a context that isn't For::Numbers, because they
 * rely on the SkillSet and Controller that build makes only for the other uses.
 */
#include "battle/spawning.h"

#include "battle/behaviour/controller.h"
#include "battle/manager/cards.h"
#include "battle/manager/hub.h"
#include "battle/skill/skill_set.h"
#include "config/all_tables.h"
#include "config/heroes/models.h"

namespace pelagor {

RoleSpawnContext::RoleSpawnContext(BattleContext& context, BattleFactoryHub* hub, const ISkillProvider* playerSkills,
                                   For use)
    : context_(context), hub_(hub), playerSkills_(playerSkills), use_(use) {}

static std::unique_ptr<RoleBody> bodyOf(IRole& role, const Data_Model& model, const SpawnPoint& at) {
    auto view = role.Context.Views.CreateRoleView(role);
    // Without a view the role simply has no body, and build still gives it a controller and
    // skills.
    if (!view) return nullptr;

    auto body = std::make_unique<RoleBody>(role.Context.Clock, std::move(view));
    body->Position = at.Position;
    body->LookAt(at.Facing);
    body->Radius = model.GetAttr(ModelAttr::Radius);
    body->Height = model.GetAttr(ModelAttr::Height);
    return body;
}

IRole* RoleSpawnContext::build(RoleData data, SpawnPoint at) {
    // Null data and an unknown model end alike here, before any role is made.
    auto model = data ? context_.Tables.BasicModels.GetModel(data->ModelCode()) : nullptr;
    if (!model) return nullptr;

    auto* role = context_.Make<IRole>(context_, data);
    role->CampId = at.Camp;
    role->SetModelData(model);
    if (use_ != For::Numbers) {
        role->BodyProxy = bodyOf(*role, *model, at);
        role->Controller = std::make_unique<RoleBehaviourController>(*role, hub_, use_ == For::Showcase);
        role->SkillSet = std::make_unique<RoleSkillSet>(*role);
    }

    role->PathHandler = std::move(at.Path);
    role->RecalculateAttributes();
    if (auto& body = role->BodyProxy) body->View->Update(*body);  // what it does on arrival is seen where it stands
    return role;
}

void RoleSpawnContext::addPlayerSkills(IRole& role) {
    if (!role.SkillSet || !playerSkills_ || !role.IsSoldierSide()) return;

    auto isClosed = [&](int id) {  // those of a tower open with its level
        // A skill that unlocks at tower level 5 is closed while the recorded level is 4 and open
        // from 5 on. An id that the provider doesn't know counts as open and stays in the list.
        auto skill = playerSkills_->GetSkill(id);
        return skill && skill->SkillUnlockWithTowerLevel() > role.DataRole->RecordCurrentLevel();
    };
    // This is a copy, so the role's record keeps the ids that are filtered out here.
    auto open = role.DataRole->BindedSkillIDList;
    std::erase_if(open, isClosed);

    Data_CodeLevelList skills;
    skills.SetupDefaultData(open);
    role.SkillSet->AddFromLevelList(*playerSkills_, skills);
}

static IRole* begin(IRole* role) {
    role->Controller->ChangeToSpawn();
    role->UpdateAI();
    return role;
}

IRole* RoleSpawnContext::SpawnRole(RoleData data, int level, int phase, SpawnPoint at) {
    Data_CodeLevelList skills;
    // The codes are read before data is moved away below; null data skips this and fails in build.
    if (data) skills.SetupDefaultData(data->CodeList);
    return SpawnRoleWithLevels(std::move(data), level, phase, skills, std::move(at));
}

IRole* RoleSpawnContext::SpawnRoleWithLevels(RoleData data, int level, int phase, const Data_CodeLevelList& skills,
                                             SpawnPoint at) {
    IRole* role = build(std::move(data), std::move(at));
    if (!role) return nullptr;

    role->SkillSet->AddFromLevelList(context_.Tables.BasicSkills, skills);
    role->UpgradeToLevel(level, phase);
    return begin(role);
}

IRole* RoleSpawnContext::SpawnCardRole(const IFightCard& card, SpawnPoint at) {
    IRole* role = build(card.AppliedRole(), std::move(at));
    if (!role) return nullptr;

    addPlayerSkills(*role);
    role->SkillSet->AddSlot(BuildBattleSkill(*role, card.AppliedSkill()));
    auto& own = card.Card.Skill;
    if (own) role->SkillSet->AddFromLevelList(context_.Tables.BasicSkills, own->CodeLevelList);

    // A card with this level leaves the role at the level that build gave it.
    constexpr int asRecorded = -1;
    int level = card.AppliedRoleLevel();
    if (level != asRecorded) role->UpgradeToLevel(level, SamePhase);
    return begin(role);
}

IRole* RoleSpawnContext::SpawnRoleWithSkill(RoleData data, std::shared_ptr<const Data_Skill> skill, SpawnPoint at) {
    IRole* role = build(std::move(data), std::move(at));
    if (!role) return nullptr;

    addPlayerSkills(*role);
    role->SkillSet->AddSlot(BuildBattleSkill(*role, std::move(skill)));
    return begin(role);
}

IRole* RoleSpawnContext::SpawnPreviewRole(RoleData data, int level, int phase, const OrderedMap<int, int>& skillLevels,
                                          SpawnPoint at) {
    IRole* role = build(std::move(data), std::move(at));
    if (!role) return nullptr;

    addPlayerSkills(*role);
    role->UpgradeToLevel(level, phase);
    // This comes last, so it works on what the player's skills and the upgrade have left.
    role->SkillSet->ReplaceFromCodeLevels(skillLevels);
    return role;
}

std::unique_ptr<SkillTargetSelector> BuildBattleSkill(IRole& owner, std::shared_ptr<const Data_Skill> skill) {
    if (!skill) return nullptr;
    // The model has to be looked up before the next line moves the skill away.
    auto model = owner.Context.Tables.BasicModels.GetModel(skill->ModelCode());
    return std::make_unique<SkillTargetSelector>(owner, std::move(skill), std::move(model));
}

ISkill* BuildSkill(BattleContext& context, int code, int level) {
    auto skill = context.Tables.BasicSkills.GetSkill(code);
    return skill ? context.Make<ISkill>(context, skill, nullptr, level) : nullptr;
}

}  // namespace pelagor
