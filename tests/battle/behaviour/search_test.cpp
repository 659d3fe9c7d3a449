// Whom roles attack, and whom they walk to.
#include "tests/battle/fight_fixture.h"

namespace pelagor {
namespace {

// What a role should find, the slow way: everybody is looked at, in the order of the list.
std::pair<IRole*, IRole*> searchAll(const IRole& seeker, const RoleList& roles) {
    // Roles whose flags are exactly 1 compete in `low`, the others in `main`, so that a near one
    // of the first kind can't hide a farther one of the second.
    struct Found {
        IRole *inReach = nullptr, *nearest = nullptr;
        float distance = NoDistance;
    } main, low;
    // Both limits are squares, and the distances are compared with them as they are, without a
    // root.
    float reach = seeker.Properties.AttackDistanceSquared(), sight = seeker.Properties.SightSquared();

    for (auto* role : roles.items()) {
        float distance = seeker.DistanceToRole(role);
        bool canBeAttacked = role->CanBeAttackTarget() && role->Controller->AcceptsAttacker();
        if (role == &seeker || !canBeAttacked || !seeker.Controller->MayTarget(*role) || distance > sight) continue;

        auto& best = role->Properties.RoleFlags() == 1 ? low : main;
        // With >= the first in the list wins among equally near roles, and the search under test
        // must settle ties the same way. A role behind a barrier is passed over without becoming
        // the best, so a farther one that can be reached still counts.
        if (distance >= best.distance || seeker.IsBarrierToRole(*role)) continue;
        best.nearest = role;
        best.distance = distance;
        if (distance <= reach) best.inReach = role;
    }

    // Within a group, whoever is in reach is also the nearest, since anybody nearer would be in
    // reach too. So one role serves as both answers.
    if (main.inReach) return {main.inReach, main.inReach};
    // Attack and chase may part here. With a reach of 4, a `low` role at 1 and a `main` role at 9,
    // the seeker strikes the first while it walks to the second.
    return {low.inReach, main.nearest ? main.nearest : low.nearest};
}

TEST_F(FightTest, SearchFindsWhatALookAtEverybodyFinds) {
    // A fixed seed, so a failure comes back with the same field and seeker numbers that the
    // assertions print.
    Random random(5);
    for (int field = 0; field < 10; ++field) {
        BattleRoleRoster crowd(context, nullptr, 1);
        auto place = [&] {  // so that many are equally far
            return Vec3(float(random.below(-30, 30)) / 2, 0, float(random.below(-6, 6)) / 2);
        };

        for (int i = 0; i < 300; ++i) {
            auto& role = fighter(crowd, place(), {{RoleAttr::BehaviorMode, std::to_string(1 << random.below(0, 3))},
                                                  {RoleAttr::MaxAttackers, std::to_string(random.below(0, 3))}});
            role.BodyProxy->Radius = float(random.below(0, 4)) / 2;
            if (random.below(0, 10) == 0) role.Life.Kill();
        }

        for (int i = 0; i < 60; ++i) {
            // The seekers stay in the field and keep their targets, so places among the attackers
            // fill up as the loop goes on. Reach and sight may be 0, which also tries seekers that
            // find hardly anybody.
            auto& seeker = fighter(ours, place(), {{RoleAttr::TargetMask, std::to_string(random.below(1, 8))},
                                                   {RoleAttr::AttackDistance, std::to_string(random.below(0, 6))},
                                                   {RoleAttr::SightRange, std::to_string(random.below(0, 16))}});
            // The cast is unchecked: it holds only while `fighter` gives its roles a Meadow as
            // path handler.
            static_cast<Meadow&>(*seeker.PathHandler).hasFence = random.flip();

            // Must come before UpdateFrame. Afterwards the seeker itself may count among its
            // target's attackers, and AcceptsAttacker could give another answer.
            auto [attacked, chased] = searchAll(seeker, crowd.LiveRoles());
            seeker.Controller->UpdateFrame(crowd.LiveRoles(), ours.AllRoles());
            ASSERT_EQ(seeker.Controller->AttackTarget(), attacked) << field << " " << i;
            ASSERT_EQ(seeker.Controller->ChaseTarget(), chased) << field << " " << i;
        }
    }
}

TEST_F(RoleTest, WithoutCoefficientsTheKindSaysWhoCanBeReached) {
    auto seeker = [this](const char* kind) -> IRole& {
        return role({{RoleAttr::RoleClass, kind}, {RoleAttr::TargetMask, "0"}});
    };
    auto &swims = role({{RoleAttr::BehaviorMode, "2"}}), &flies = role({{RoleAttr::BehaviorMode, "4"}});
    auto &second = seeker("2"), &third = seeker("3");
    EXPECT_TRUE(second.Controller->MayTarget(swims) && !second.Controller->MayTarget(flies));
    EXPECT_TRUE(third.Controller->MayTarget(flies) && !third.Controller->MayTarget(swims));
    setCoefficients({});
    // Asks a newly made role of the same class that reached the flier above; with the empty
    // coefficients it no longer does.
    EXPECT_FALSE(seeker("3").Controller->MayTarget(flies));
}

TEST_F(FightTest, WhoTurnsSidesAttacksItsOwn) {
    // The friend and the enemy are both one unit away, so the choice depends on the side and not
    // on distance.
    auto &traitor = fighter(ours, {}), &friendOfOld = fighter(ours, {1, 0, 0}), &enemy = fighter(theirs, {-1, 0, 0});
    frames(0.1f);
    EXPECT_EQ(traitor.Controller->AttackTarget(), &enemy);
    auto& skill = hold(traitor, "@47");
    frames(0.1f);
    EXPECT_EQ(traitor.Controller->AttackTarget(), &friendOfOld);
    skill.Finish();
    frames(0.1f);
    EXPECT_EQ(traitor.Controller->AttackTarget(), &enemy);
}

TEST_F(FightTest, TauntedRolesComeWhileTheTauntLasts) {
    auto &guardian = fighter(ours, {}), &bait = fighter(ours, {9, 0, 0});
    // From the guardian at 0, `near` is 10.5 away, `far` 12 and `beyond` 17, on both sides of the
    // 15 in the skill. Only `far` receives the skill directly, yet `near` must follow the taunt
    // too.
    auto &far = fighter(theirs, {12, 0, 0}), &near = fighter(theirs, {10.5f, 0, 0}),
         &beyond = fighter(theirs, {17, 0, 0});
    bait.Life.ChangeHP(500);
    frames(0.1f);
    EXPECT_EQ(near.Controller->AttackTarget(), &bait);

    auto data = std::make_shared<Data_Skill>();
    data->SetupData(family({{SkillAttr::Code, "5030001"},
                            {SkillAttr::AcceptList, "@26=2,15"},
                            {SkillAttr::ForceKeepTime, "1500"}}));
    auto* taunt = context.Make<ISkill>(context, data, &guardian);
    far.ReceiveSkill(*taunt);  // the one that the skill has reached, and the nearest
    EXPECT_EQ(far.Controller->CurrentState()->Kind, StateKind::ForcedChase);
    EXPECT_EQ(near.Controller->CurrentState()->Kind, StateKind::ForcedChase);
    EXPECT_NE(beyond.Controller->CurrentState()->Kind, StateKind::ForcedChase);

    // Still inside the 1.5 seconds of the taunt. To get below 8, `near` has to leave the bait at 9
    // behind, although it had been attacking it.
    frames(1.4f);
    EXPECT_LT(near.Position().x, 8);
    EXPECT_NE(near.Controller->AttackTarget(), &bait);
}

TEST_F(FightTest, WhatStandsStillCantBeLuredAway) {
    auto& guardian = fighter(ours, {}, peaceful);
    auto& rock = fighter(theirs, {4, 0, 0}, {{RoleAttr::BehaviorMode, "2048"}});
    frames(0.1f);
    rock.Controller->ForceTarget(guardian, context.Clock.After(1));
    // Covers the second for which the target is forced and another one after it, so a late step
    // would show as well.
    frames(2);
    EXPECT_EQ(rock.Position().x, 4);
}

}  // namespace
}  // namespace pelagor
