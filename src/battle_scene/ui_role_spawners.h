// Roles outside a battle: to stand on a screen, to be counted, or to show what a skill does.
// What makes them is a part of the screen's scene: it keeps their time, and they end with it.
//
//     auto roles = object()->add<GenerateSystemHandler_UI_WithEffect>();
//     IRole* hero = roles->GenerateRole(soldier, turntable.get());
//     hero->Controller->ChangeToAttackCode(Action::Attack1);
//     hero->DestroyMe();
//
//     auto preview = object()->add<GenerateSystemHandler_UI_PlaySkill>();
//     preview->PlaySkill(skillCode, heroCode, {-3, 0, 0}, monsterCode, {3, 0, 0});
#pragma once
#include "battle/manager/camps.h"
#include "battle/manager/hub.h"
#include "battle/spawning.h"
#include "battle_scene/battle_views.h"

namespace pelagor {

// Roles that stand still, and attack and cheer when they are told to. They hit nobody.
class GenerateSystemHandler_UI : public Component {
public:
    explicit GenerateSystemHandler_UI(bool hasEffects = false);

    using RoleRef = std::shared_ptr<const Data_Role>;
    IRole* GenerateRole(const RoleRef& role, Object* place);  // stands there and looks where the place does; none: here
    IRole* GenerateRole_NoModel(const RoleRef& role);         // only its numbers

    void update() override;

private:
    IRole* owned(IRole* role);

    BattleSceneViews views_;
    BattleContext context_;
    BattleFactoryHub hub_{context_};
    RoleSpawnContext shown_, counted_;
    BattleRoleRoster roster_{context_, nullptr, 0};
};

// The same with glows and sounds.
class GenerateSystemHandler_UI_WithEffect : public GenerateSystemHandler_UI {
public:
    GenerateSystemHandler_UI_WithEffect() : GenerateSystemHandler_UI(true) {}
};

// A hero, or a soul stone, casts a skill on a monster.
// Each time begins anew, with whatever still flies of the last one gone.
class GenerateSystemHandler_UI_PlaySkill : public Component {
public:
    void InitialRole(int srcRoleCode, Vec3 srcPos, int tarRoleCode, Vec3 tarPos);  // they only stand there
    bool PlaySkill(int skillCode, int srcRoleCode, Vec3 srcPos, int tarRoleCode, Vec3 tarPos);
    void ReleaseRole() { play_ = nullptr; }

    void update() override;

private:
    struct Play;
    BattleSceneViews views_{BattleStage::Of(*object(), 45)};
    std::shared_ptr<Play> play_;
};

void RegisterRoleSpawners();  // for the cells of screens

}  // namespace pelagor
