// A fight in little: two sides of roles that have all motions, each half a second long, and skills that a test makes.
//
//     auto &archer = fighter(ours, {}), &wolf = fighter(theirs, {2, 0, 0});
//     give(archer, {{SkillAttr::TriggerCondition, "@1"}, {SkillAttr::ApplyList, "@48"}});  // kills whom it strikes
//     frames(2);                                                                         // seconds
#pragma once
#include "battle/manager/camps.h"
#include "battle/manager/hub.h"
#include "tests/battle/role/role_fixture.h"

namespace pelagor {

// Nobody has to walk anywhere. A fence may stand along z = 0.
struct Meadow : ICharacter_PathHandler {
    bool hasFence = false;

    int SpawnerIndex() const override { return 0; }
    int SpawnerIndexOf(int) const override { return 0; }
    Vec3 SpawnerPos() const override { return {}; }
    Vec3 SpawnerForwardPos() const override { return {}; }
    float CurrentRateOnPath() const override { return 0; }
    bool CheckBarrier(Vec3 from, Vec3 to) const override { return hasFence && (from.z < 0) != (to.z < 0); }
    Vec3 GetCurrentBatterWaypointPosition(Vec3 position, float, bool& isOutEndWaypoint) override {
        isOutEndWaypoint = true;
        return position;
    }
    Vec3 GetClosestShiftPositionWaypoint(Vec3 position, int steps) const override {
        return position + Vec3(float(steps), 0, 0);
    }
    void LocateClosestWaypoint(Vec3) override {}
    void LocateNextClosestWaypoint(Vec3) override {}
    void UpdatePushRateToSpawnerNode() override {}
};

class FightTest : public RoleTest {
protected:
    BattleFactoryHub hub{context};
    BattleRoleRoster ours{context, nullptr, 0}, theirs{context, nullptr, 1};
    static inline const Attributes peaceful{{RoleAttr::TargetMask, "0"}, {RoleAttr::BehaviorMode, "8"}};

    FightTest() {
        setCoefficients({});  // nobody attacks only because of a kind
        hub.Shots.SetRoles(ours.LiveRoles(), theirs.LiveRoles());
    }

    static Attributes joined(Attributes usual, const Attributes& more) {
        usual.insert(usual.end(), more.begin(), more.end());  // later ones count
        return usual;
    }

    std::shared_ptr<const Data_Model> model(const Attributes& attrs) {
        auto made = std::make_shared<Data_Model>();
        made->SetupData(family(attrs));
        return made;
    }

    // Strikes for 10, and always hits.
    IRole& fighter(BattleRoleRoster& side, Vec3 place, const Attributes& attrs = {}, const Attributes& motions = {}) {
        const Attributes usual{{RoleAttr::BehaviorMode, "2"},      {RoleAttr::TargetMask, "63"},
                               {RoleAttr::Switches, "1,1,1,1,1,1,1,1,1,1,1"},
                               {RoleAttr::AttackInterval, "1000"}, {RoleAttr::MoveInterval, "250"},
                               {RoleAttr::AttackDistance, "2"},    {RoleAttr::SplashCount, "1"},
                               {RoleAttr::MaxAttackers, "8"},      {RoleAttr::SightRange, "20"}};
        const Attributes usualMotions{{Action::Idle, "idle"},      {Action::Walk, "walk"},  {Action::Death, "fall"},
                                      {Action::Attack1, "strike"}, {Action::Cast1, "cast"}, {Action::Revive, "rise"}};
        const Enhancements strength{{EnhanceAttr::FullHP, 1000},         {EnhanceAttr::Damage, 10},
                                    {EnhanceAttr::AgainstDodgeRatio, 1}, {EnhanceAttr::AgainstBurstRatio, 1}};

        auto& made = role(record(joined(usual, attrs), strength));
        made.SetModelData(model(joined(usualMotions, motions)));
        made.Controller = std::make_unique<RoleBehaviourController>(made, &hub);
        made.SkillSet = std::make_unique<RoleSkillSet>(made);
        made.PathHandler = std::make_unique<Meadow>();
        made.BodyProxy->Height = 2;
        made.SetPosition(place);

        side.AddRole(made);
        made.Controller->ChangeToIdle();
        return made;
    }

    // Gives the role a skill. It casts the skill on itself and at once, unless the attributes say otherwise.
    SkillTargetSelector& give(IRole& role, const Attributes& attrs, std::string shot = "glow?m100") {
        const Attributes usual{{SkillAttr::Code, std::to_string(++skills_)}, {SkillAttr::SuccessRate, "100"},
                               {SkillAttr::TargetKind, "3"},                 {SkillAttr::ValidDistance, "50"},
                               {SkillAttr::CoolDownTime, "60000"},           {SkillAttr::ForceKeepTime, "500"}};
        auto data = std::make_shared<Data_Skill>();
        data->SetupData(family(joined(usual, attrs)));

        auto slot = std::make_unique<SkillTargetSelector>(role, data, model({{Action::LaunchSkill, std::move(shot)}}));
        auto& given = *slot;
        role.SkillSet->AddSlot(std::move(slot));
        return given;
    }

    void frames(float seconds, float frame = 0.05f) {
        for (float time = 0; time < seconds - frame / 2; time += frame) {
            context.BeginFrame(frame);
            ours.UpdateAgainst(theirs.LiveRoles());
            theirs.UpdateAgainst(ours.LiveRoles());
            hub.Update();
            context.EndFrame();
        }
    }

private:
    int skills_ = 5020000;
};

}  // namespace pelagor
