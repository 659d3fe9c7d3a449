// What the game's tables say of fights, read as a fight reads it.
#include "base/log.h"
#include "battle/behaviour/controller.h"
#include "battle/effect/shot_kinds.h"
#include "battle/logic/conditions.h"
#include "battle/manager/battle.h"
#include "battle/skill/events.h"
#include "battle/skill/skill_set.h"
#include "config/battle/waves.h"
#include "config/heroes/models.h"
#include "config/heroes/skills.h"
#include "tests/battle/battle_fixture.h"
#include "tests/config/attributes.h"

namespace pelagor {
namespace {

// A fight that has already begun, without towers or waves: whoever is in it was put there by a
// test. The map is set before the fight begins, and tests that need time to pass must step it
// themselves.
class PromisesTest : public BattleTest {
protected:
    IPelagorBattleSystemManager battle{context, {.PlayerSkills = &tables().BasicSkills}};

    PromisesTest() {
        battle.SetBattleMapHandler(&map);
        battle.BeginFight(0, {});
    }
    // Puts one role on the middle path and gives it extra skills, written as "code,level" and
    // parted by semicolons. It finds the role as the last of its camp's roster, so it relies on
    // newcomers being appended there.
    IRole& enter(int code, float x, int camp, const char* skills = "") {
        EXPECT_TRUE(battle.SpawnRoleOnMiddlePath(code, 10, 1, {x, 0, 0}, 0, camp));
        auto& role = *battle.Camp(camp).Roster.AllRoles().items().back();
        Data_CodeLevelList list;
        list.SetupData(skills);
        role.SkillSet->AddFromLevelList(tables().BasicSkills, list);
        return role;
    }
};

TEST_F(PromisesTest, EverySkillIsUnderstood) {
    for (auto& skill : tables().BasicSkills.GetAllSkills()) {
        for (int action : IdleActions(*skill))
            ADD_FAILURE() << skill->Name() << ": @" << action << " does nothing there";
        // Whoever looks for the most injured takes as many as ValidCount says, so a count of 0
        // would choose and then hit nobody. Other skills pass whatever their count is.
        bool hitsSomebody = !LooksForMostInjured(*skill) || skill->Attrs.Real(SkillAttr::ValidCount) >= 1;
        EXPECT_TRUE(hitsSomebody) << skill->Name() << " chooses somebody and hits nobody";
    }
    // A made-up skill shows that the check can find something at all. Actions 28 and 2 stand in
    // two of its lists, yet each is reported once.
    Data_Skill wrong;
    wrong.SetupData(family({{SkillAttr::ApplyList, "@17=1;@28=20%;@2=5"}, {SkillAttr::AcceptList, "@28=20%;@2=5"},
                            {SkillAttr::ReleaseList, "@3=1"}}));
    EXPECT_EQ(IdleActions(wrong), (std::vector{17, 28, 2, 3}));
}

// A shot of an unknown kind hangs in the air and hits nobody.
TEST_F(PromisesTest, EverybodyThrowsInAWayThatThereIs) {
    for (auto* roles : {&tables().BasicSoldiers, &tables().BasicMonsters})
        for (auto& role : roles->GetAllRoles()) {
            auto model = tables().BasicModels.GetModel(role->ModelCode());
            for (int attack = 0; attack < 3; ++attack) {
                auto* entries = model->GetAction(Action::SpecialAttack1 + attack);
                // A model need not have all three special attacks.
                if (!entries) continue;
                for (auto& entry : *entries) {
                    auto* shot = entry.GetChain(ActionSection::Motion);
                    // Without a motion section the kind is 0, which must be known as well. An
                    // unknown kind is noticed because the entry found for it carries another code
                    // than the one asked for.
                    int kind = shot ? int(shot->Param(NodeParam::ShootMotion)) : 0;
                    EXPECT_EQ(ShotKindOf(kind).Code, kind) << role->Name();
                }
            }
        }
}

TEST_F(PromisesTest, EveryConditionOfAWaveIsUnderstood) {
    LogCapture log;
    auto judge = BattleJudge(battle);
    // The codes are walked from 1 up to the first that isn't found, so conditions behind a gap in
    // the table would go unread.
    for (int code = 1; auto known = tables().BasicWaveConditions.GetCondition(code); ++code)
        known->Condition.Evaluate(judge);
    // The first line is only asked for when the check fails, so an empty log is never read.
    EXPECT_TRUE(log.lines.empty()) << log.lines.front();
    // Six evaluations leave two lines: each expression is complained about the first time and then
    // judged in silence. The count holds only because the log was still empty before.
    for (int i = 0; i < 3; ++i) {
        EXPECT_TRUE(BooleanExpressionParser("@99 > 5").Evaluate(judge));
        EXPECT_FALSE(BooleanExpressionParser("@5 < 3").Evaluate(judge));
    }
    EXPECT_EQ(log.lines.size(), 2u) << "each once";
}

TEST_F(PromisesTest, HelpComesToWhoeverIsWorstOff) {
    // Each side has one helper, one hurt comrade and a reason to choose wrongly: the scratched one
    // stands nearer to the doctor than the hurt one, at 3 against 6, but has lost only 5 points.
    auto& doctor = enter(3010007, 0, 0, "05-03-0027,1");
    auto &scratched = enter(3010001, 3, 0), &hurt = enter(3010002, 6, 0);
    auto &cosy = enter(4010012, 14, 1, "05-07-0078,1"), &kettle = enter(4010001, 16, 1);
    scratched.Life.ChangeHP(-5);
    // Three quarters of their life are gone, which leaves both far worse off than anybody else on
    // their side.
    for (auto* role : {&hurt, &kettle}) role->Life.ChangeHP(-role->Life.CurrentHP * 3 / 4);
    int before = hurt.Life.CurrentHP;
    StepBattle(battle, BattleClock::Step);
    for (auto* role : {&doctor, &cosy}) role->Controller->TrySkillTrigger(SkillEvent::AttackDone);
    StepBattle(battle, BattleClock::Step);
    // The doctor gives back 15% of full life, give or take a point for rounding. The other helper
    // grants a block instead, so that is counted rather than life.
    EXPECT_NEAR(hurt.Life.CurrentHP - before, hurt.CalcAttrs_FullHP() * 0.15f, 1);
    EXPECT_EQ(kettle.Life.BlockCount, 1);
}

// The shots of a skill end with it, so each skill has to last until they have arrived.
TEST_F(PromisesTest, EverySkillReachesWhoeverStandsFarthest) {
    // Action 48 kills whomever it reaches, so one look at the target tells whether the skill
    // arrived.
    Data_Skill deadly;
    deadly.SetupData(family({{SkillAttr::ApplyList, "@48"}}));
    for (auto& skill : tables().BasicSkills.GetAllSkills()) {
        // A copy, since the tables serve the other tests too. The deadly list has to go in after
        // AssignAttr, which would overwrite it.
        auto cast = std::make_shared<Data_Skill>();
        cast->AssignAttr(*skill);
        cast->ApplyList = deadly.ApplyList;  // so that nobody can overlook it
        // The target stands exactly at the skill's greatest distance, where a shot takes longest.
        auto &caster = enter(3010001, 0, 0), &target = enter(4010001, skill->Attrs.Real(SkillAttr::ValidDistance), 1);

        auto model = tables().BasicModels.GetModel(skill->ModelCode());
        caster.SkillSet->AddSlot(std::make_unique<SkillTargetSelector>(caster, cast, model, 1));
        // Launched through the hub directly, so neither trigger nor cooldown nor success rate
        // decides whether the skill is cast. Only its flight and its length are tested.
        battle.Hub.LaunchSkill(*caster.SkillSet->Slots().back(), target);
        frames(4, [&] { battle.Hub.Update(); });
        EXPECT_TRUE(target.Life.IsDead) << skill->Name();
    }
}

TEST_F(PromisesTest, SteamIsLetOffOnce) {
    auto& kettle = enter(4010001, 0, 1, "05-07-0074,1");
    StepBattle(battle, BattleClock::Step);
    kettle.Life.ChangeHP(-kettle.Life.CurrentHP * 2 / 3);
    // A third of its life is left, and each scratch is another loss below that mark. The skill
    // must not answer again, while its effect still has to be there after the last step.
    for (int scratch = 0; scratch < 5; ++scratch) {
        kettle.Life.ChangeHP(-1);
        StepBattle(battle, 0.5f);
    }
    // The same skill as "05-07-0074" above: as a number the code loses its dashes and the leading
    // zero.
    EXPECT_EQ(battle.Hub.Skills.CastCount(CastBy::Enemies, 5070074), 1);
    EXPECT_TRUE(kettle.Properties.HasStatus(SkillAction::AttackInterval));
}

// The skill isn't handed to enter, so it has to come with the boiler's own record. A new boiler
// falls in each round, after 1 to 6 scratches, and the casts of earlier rounds stay in the count,
// hence before + 1.
TEST_F(PromisesTest, TheOldBoilerBoilsOverWheneverItFalls) {
    constexpr int boilsOver = 5070071;
    enter(3010001, 0, 0);
    for (int scratches = 1; scratches < 7; ++scratches) {
        int before = battle.Hub.Skills.CastCount(CastBy::Enemies, boilsOver);
        auto& boiler = enter(4010009, 3, 1);
        StepBattle(battle, BattleClock::Step);
        for (int i = 0; i < scratches; ++i) boiler.Life.ChangeHP(-1);
        boiler.Life.Kill();
        StepBattle(battle, 3);
        EXPECT_EQ(battle.Hub.Skills.CastCount(CastBy::Enemies, boilsOver), before + 1) << scratches;
    }
}

TEST_F(PromisesTest, WhoComesWithSeveralSkillsUsesThemAll) {
    Data_CodeLevelList skills;
    skills.SetupData("05-01-0001,1;05-01-0003,1;05-04-0041,1;05-04-0042,1");
    EXPECT_TRUE(battle.SpawnWaveMonster(4010001, 1, 1, skills, 0));
    // All four are cast while the monster enters, before the first step, and are counted for its
    // own side.
    EXPECT_EQ(battle.Hub.Skills.CastTotal(CastBy::Enemies), 4);
    EXPECT_EQ(battle.Hub.Skills.CastTotal(CastBy::Teammates), 0) << "it fights for the others";
    StepBattle(battle, 0.1f);
    auto& kettle = *battle.Camp(1).Roster.AllRoles().items().back();
    // The effects are looked for only after a step, and on the monster itself.
    EXPECT_GT(kettle.Life.CurrentExpHP, 0);
    EXPECT_TRUE(kettle.Properties.HasStatus(SkillAction::Damage));
    EXPECT_TRUE(kettle.Properties.HasStatus(SkillAction::AgainstDamage));
}

}  // namespace
}  // namespace pelagor
