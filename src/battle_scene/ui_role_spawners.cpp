/*
 * Runs battle roles on screens, outside a battle. GenerateSystemHandler_UI keeps one context for
 * all its roles and moves those with a model on in each update. GenerateSystemHandler_UI_PlaySkill
 * instead builds a new Play for each preview, with its own context, hub and two camps, and drops
 * the one before. In both, an update opens a frame with beginStep, moves the roles, then the hub,
 * and closes the frame with EndFrame.
 */
#include "battle_scene/ui_role_spawners.h"

#include "battle/behaviour/controller.h"
#include "config/all_tables.h"
#include "config/heroes/roles.h"
#include "data/data_center.h"
#include "ui/world/role_model_cell.h"

namespace pelagor {

// Here a frame is one step, and what is seen is its end: see BattlePlace::animate.
static void beginStep(BattleContext& context) {
    context.BeginFrame(stage().frameTime());
    context.Clock.Ahead = BattleClock::Step / 2;
}

// ---- roles that stand there ----

GenerateSystemHandler_UI::GenerateSystemHandler_UI(bool hasEffects)
    : views_(BattleStage::Of(*object())),
      context_(Data().Tables, views_),
      shown_(context_, hasEffects ? &hub_ : nullptr, nullptr, RoleSpawnContext::For::Showcase),
      counted_(context_, nullptr, nullptr, RoleSpawnContext::For::Numbers) {}

// Null passes through, so both makers can wrap their result unchecked. A role that is destroyed,
// for instance by its user, is handed to the context to be retired.
IRole* GenerateSystemHandler_UI::owned(IRole* role) {
    if (role) role->OnDestroy += bind(this, [this](IRole& ended) { context_.Retire(&ended); });
    return role;
}

IRole* GenerateSystemHandler_UI::GenerateRole(const RoleRef& data, Object* place) {
    IRole* role = owned(shown_.MakeModelRole(data));
    if (!role) return nullptr;

    // Only roles in the roster are moved by update().
    roster_.AddRole(*role);
    if (place) RoleView::Of(*role).StandOn(*place);
    role->Controller->ChangeToIdle();
    return role;
}

// The role doesn't enter the roster, so update() leaves it alone; it is still retired when it is
// destroyed.
IRole* GenerateSystemHandler_UI::GenerateRole_NoModel(const RoleRef& data) {
    return owned(counted_.MakeModelRole(data));
}

void GenerateSystemHandler_UI::update() {
    beginStep(context_);
    roster_.Update();
    hub_.Update();
    context_.EndFrame();
}

// ---- skills that are shown ----

struct GenerateSystemHandler_UI_PlaySkill::Play {
    // Declared first, because the hub, the spawner and the camps are built on it. Members are
    // destroyed in reverse order, so it also outlives them.
    BattleContext context;
    BattleFactoryHub hub{context};
    RoleSpawnContext spawner{context, &hub, nullptr};
    PreviewRoleRoster casters{context, 0}, targets{context, 1};
    const RoleList nobody;
    Ref<IRole> caster;

    explicit Play(IBattleViews& views) : context(Data().Tables, views) {
        // Set while both camps are still empty; the roles enter later.
        hub.Shots.SetRoles(casters.AllRoles(), targets.AllRoles());
    }
    // The roles are released while the hub they were spawned with still exists, and the hub while
    // the context does.
    ~Play() {
        targets.Release();
        casters.Release();
        hub.Release();
    }

    // The callers pass the other role's place as `facing`. If no role can be spawned, the camp
    // stays as it was and the result is null.
    IRole* enter(PreviewRoleRoster& camp, const std::shared_ptr<const Data_Role>& data,
                 const OrderedMap<int, int>& skills, Vec3 position, Vec3 facing) {
        auto* role = spawner.SpawnPreviewRole(data, 1, 1, skills, {position, facing});
        if (!role) return nullptr;

        camp.AddRole(*role);
        role->Controller->StandIdle();
        return role;
    }
    IRole* enterTarget(int code, Vec3 position, Vec3 facing) {
        return enter(targets, context.Tables.BasicMonsters.GetRole(code), {}, position, facing);
    }
    IRole* enterCaster(int code, const OrderedMap<int, int>& skills, Vec3 position, Vec3 facing) {
        auto data = context.Tables.BasicSoldiers.GetRole(code);
        // A code that both tables know gives the soldier.
        if (!data) data = context.Tables.BasicSoulStones.GetRole(code);
        caster = enter(casters, data, skills, position, facing);
        return caster;
    }

    // They notice each other only for the skill: else they would fight.
    void update() {
        beginStep(context);
        // Asked before the casters move, so the state left by the last step decides whether they
        // see the targets now. The targets never see anybody and don't strike back.
        casters.UpdateAgainst(isCasting() ? targets.AllRoles() : nobody);
        targets.UpdateAgainst(nobody);
        hub.Update();
        context.EndFrame();
    }
    bool isCasting() const {
        // A caster that never entered counts as not casting, as does one without a current state.
        auto* state = caster ? caster->Controller->CurrentState() : nullptr;
        return state && (state->Kind == StateKind::CastAt || state->Kind == StateKind::Cast);
    }
};

void GenerateSystemHandler_UI_PlaySkill::InitialRole(int srcRoleCode, Vec3 srcPos, int tarRoleCode, Vec3 tarPos) {
    // The old Play has to go first: the assignment alone would build the new one while the old one
    // still had its roles in the same views.
    ReleaseRole();
    play_ = std::make_shared<Play>(views_);
    play_->enterTarget(tarRoleCode, tarPos, srcPos);
    play_->enterCaster(srcRoleCode, {}, srcPos, tarPos);
}

bool GenerateSystemHandler_UI_PlaySkill::PlaySkill(int skillCode, int srcRoleCode, Vec3 srcPos, int tarRoleCode,
                                                   Vec3 tarPos) {
    ReleaseRole();
    play_ = std::make_shared<Play>(views_);
    OrderedMap<int, int> skills;
    skills.set(skillCode, 1);

    auto* target = play_->enterTarget(tarRoleCode, tarPos, srcPos);
    auto* caster = target ? play_->enterCaster(srcRoleCode, skills, srcPos, tarPos) : nullptr;
    if (caster) caster->Controller->CastAt(*target);
    // True when both roles entered and the cast was ordered. After a failure, play_ keeps whatever
    // did enter until the next call or ReleaseRole.
    return caster;
}

void GenerateSystemHandler_UI_PlaySkill::update() {
    // The local pointer shares ownership: if ReleaseRole is called during the step, the Play is
    // destroyed only after its update has returned.
    if (auto play = play_) play->update();  // what it shows may end it
}

void RegisterRoleSpawners() {
    OBJ_RoleModelCell::GenerateRole = [](const OBJ_RoleModelCell::RoleRef& role, Object& place) {
        // A place that already has a handler uses it again, so its roles share one context and
        // roster.
        return place.getOrAdd<GenerateSystemHandler_UI_WithEffect>()->GenerateRole(role, &place);
    };
}

}  // namespace pelagor
