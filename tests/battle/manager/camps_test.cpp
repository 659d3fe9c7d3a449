/*
 * Plays battles to check how cards charge and pay, how rosters count the living and the fallen,
 * how cannons and soul stones act, and how a fight begins and ends. CampsTest gives both camps the
 * same troop and a tower and calls the battle directly; BattleCourseTest adds a server that
 * answers when a test tells it to. Game time moves through StepBattle or SetGameTime, while
 * UpdateCharge fills a single card, so a test decides what has happened before it checks.
 */
#include "battle/behaviour/controller.h"
#include "battle/manager/battle.h"
#include "battle/skill/skill_set.h"
#include "config/battle/battle_ai.h"
#include "config/heroes/fight_cards.h"
#include "config/heroes/skills.h"
#include "core/code_text.h"
#include "tests/battle/battle_fixture.h"
#include "tests/config/attributes.h"

namespace pelagor {
namespace {

class CampsTest : public BattleTest {
protected:
    // The order of these members matters: the battle takes the team, and the two references below
    // point into the battle.
    std::shared_ptr<Data_FightCardAssembly> team = tables().BasicSpecifiedTroops.GetSpecifiedTroop(0);
    IPelagorBattleSystemManager battle{context, {.Type = ENUM_BattleType::PlayerFight,
                                                 .Teammates = team,
                                                 .Enemies = team,
                                                 .PlayerSkills = &tables().BasicSkills}};
    BattleFightCardDeck& deck = battle.Camp(0).Deck;
    BattleRoleRoster& soldiers = battle.Camp(0).Roster;

    CampsTest() {
        battle.SetBattleMapHandler(&map);
        EXPECT_TRUE(battle.SpawnSoldierBattletower() && battle.SpawnMonsterBattletower());
    }
    // Fills one card to its limit by hand. No battle step is run, so neither the other cards nor
    // the game time move, and the clock keeps a frame of 0.1 seconds until it is set again.
    IFightCard& readyCard() {
        auto& card = *deck.FightCards()[0];
        context.Clock.Frame = 0.1f;
        while (card.CurrentAccumulationNumber() < card.DispatchAccumulationCount()) card.UpdateCharge();
        return card;
    }
};

TEST_F(CampsTest, ACardChargesInItsStatedTimeAtEveryFrameRate) {
    for (float rate : {20.0f, 60.0f, 144.0f}) {
        IFightCard card(battle, 0, team->GetFightCardList()[0]);
        auto& attrs = card.AppliedRole()->Attrs;
        // A new card starts at its first point, not at zero. The charge time is in milliseconds
        // for 100 points: 150 missing points at 4000 take 150 / 100 * 4000 / 1000 = 6 seconds.
        float needed = attrs.Real(RoleAttr::Dispatch_FullPoint) - attrs.Real(RoleAttr::Dispatch_FirstPoint);
        context.Clock.Frame = 1 / rate;
        float time = 0;
        for (; card.CurrentAccumulationNumber() == 0; time += context.Clock.Frame) card.UpdateCharge();
        EXPECT_NEAR(time, needed / 100 * attrs.Real(RoleAttr::Dispatch_ChargeTime) / 1000, 1.5f / rate) << rate;
    }
}

TEST_F(CampsTest, ACardSendsWhatIsStoredAndPaidFor) {
    auto& card = readyCard();
    EXPECT_EQ(card.CurrentDispatchPercent(), 1);
    int before = battle.Camp(0).SupplyShip.CurrentResources();
    battle.SetFocusPathIndex(7);
    EXPECT_FALSE(battle.DispatchSoldier(card)) << "there is no such path";
    EXPECT_EQ(card.CurrentDispatchPercent(), 1);

    battle.SetFocusPathIndex(-1);
    // A dispatch takes one from the store, pays once and empties the charging bar, which had stood
    // at 1 because the store was full.
    EXPECT_TRUE(battle.DispatchSoldier(card));
    EXPECT_EQ(battle.Camp(0).SupplyShip.CurrentResources(), before - card.DispatchCost());
    EXPECT_EQ(card.CurrentAccumulationNumber(), card.DispatchAccumulationCount() - 1);
    EXPECT_EQ(card.CurrentDispatchPercent(), 0);
    EXPECT_EQ(card.CurrentLiveCount(), 1);
    EXPECT_EQ(soldiers.LiveRoles().items().back()->CurrentLevel(), 20);

    battle.Camp(0).SupplyShip.TrySpend(battle.Camp(0).SupplyShip.CurrentResources());
    EXPECT_FALSE(battle.DispatchSoldier(card)) << "nothing left to pay with";
}

TEST_F(CampsTest, ACardChargesFasterWhenItsSoldierStrikes) {
    auto& card = readyCard();
    battle.DispatchSoldier(card);
    battle.SpawnWaveMonster(CodeDataToInt("04-01-0001"), 1, 1, {}, 0);
    auto &soldier = *soldiers.AllRoles().items().back(), &monster = *battle.Camp(1).Roster.AllRoles().items().back();
    auto& attrs = card.AppliedRole()->Attrs;
    float needed = attrs.Real(RoleAttr::Dispatch_FullPoint), charge = attrs.Real(RoleAttr::HitCharge);

    // So much extra life lets the first strike hurt without killing, so that the charge of a plain
    // hit is seen alone. The bar is empty before it, as the dispatch has just reset it.
    monster.Life.AddExpHP({1, 1e6f}, false);
    soldier.AttackTarget(monster, {}, 1);
    EXPECT_FLOAT_EQ(card.CurrentDispatchPercent(), charge / needed);

    // All but one point is taken, extra life included, so the next strike that lands kills.
    monster.Life.ChangeHP(1 - monster.Life.CurrentHP - monster.Life.CurrentExpHP);
    while (!monster.Life.IsDead) {
        charge += attrs.Real(RoleAttr::HitCharge);  // until one isn't dodged
        soldier.AttackTarget(monster, {}, 1);
    }

    // The loop has booked the killing blow as a plain hit, but it brings the kill charge instead.
    // With 5 for a hit and 20 for a kill, a hit, a dodged strike and the kill give 5 + 5 + 20 =
    // 30. The strike at the dead monster adds nothing.
    charge += attrs.Real(RoleAttr::KillCharge) - attrs.Real(RoleAttr::HitCharge);
    soldier.AttackTarget(monster, {}, 1);
    EXPECT_FLOAT_EQ(card.CurrentDispatchPercent(), charge / needed) << "nobody is felled twice";
}

TEST_F(CampsTest, FallenSoldiersCountTowersDecide) {
    battle.DispatchSoldier(readyCard());
    auto& soldier = *soldiers.AllRoles().items().back();
    int code = soldier.RoleCode();
    EXPECT_EQ(soldiers.DispatchedCount(), 1) << "towers aren't sent";
    EXPECT_EQ(soldiers.LiveRoles().size(), 2u);

    // A killed soldier leaves the living at once but stays in the roster until DestroyMe, and only
    // then counts as a death. That leaves room for a revival, after which the two kills here count
    // as one death.
    soldier.Life.Kill();
    EXPECT_EQ(soldiers.LiveRoles().size(), 1u);
    EXPECT_EQ(soldiers.AllRoles().size(), 2u) << "it still falls";
    EXPECT_EQ(soldiers.DeathsCount(), 0);
    soldier.Life.Revive();
    soldier.Life.EndSpecialState();
    EXPECT_EQ(soldiers.GetLiveCountByCode(code), 1);
    soldier.Life.Kill();
    soldier.DestroyMe();
    EXPECT_EQ(soldiers.AllRoles().size(), 1u);
    EXPECT_EQ(soldiers.GetDeathsCountByCode(code), 1);
    EXPECT_EQ(soldiers.GetLiveCountByCode(code), 0);

    EXPECT_FALSE(soldiers.IsLost());
    soldiers.Battletower()->Life.Kill();
    EXPECT_TRUE(soldiers.IsLost());
    EXPECT_EQ(soldiers.GetLiveCountByCode(404), 0) << "never seen";
}

TEST_F(CampsTest, WhoeverIsSummonedStandsAroundTheCaller) {
    battle.DispatchSoldier(readyCard());
    auto& caller = *soldiers.AllRoles().items().back();
    // Level 3 and four of them: with the tower and the caller that makes 6 alive. They join the
    // caller's camp although their code is a monster's.
    caller.OnSkillNotify(caller, CodeDataToInt("04-01-0001"), 3, 4);
    EXPECT_EQ(soldiers.LiveRoles().size(), 6u);
    for (auto* role : soldiers.LiveRoles().items()) {
        if (role->RoleCode() != CodeDataToInt("04-01-0001")) continue;
        EXPECT_EQ(role->CampId, 0);
        EXPECT_EQ(role->CurrentLevel(), 3);
        // Squared distances are compared, so 13.5 with a tolerance of 5 means about 2.9 to 4.3
        // from the caller.
        EXPECT_NEAR(SquaredDistance(role->Position(), caller.Position()), 9 * 1.5f, 5);
    }
}

TEST_F(CampsTest, WhoeverIsTurnedIntoAnotherStaysOnItsLine) {
    for (auto& plan : mapPlans().Maps) {
        BattleMap map(context, plan);
        battle.SetBattleMapHandler(&map);
        for (auto& spawner : map.MonsterSpawners) {
            ASSERT_TRUE(battle.SpawnWaveMonster(CodeDataToInt("04-01-0001"), 1, 1, {}, spawner.SpawnerIndex));
            auto& monster = *battle.Camp(1).Roster.AllRoles().items().back();
            auto before = soldiers.LiveRoles().size();
            monster.OnDestroyedByEffect(monster, CodeDataToInt("03-01-0001"), 1, 0);
            ASSERT_EQ(soldiers.LiveRoles().size(), before + 1) << plan.Name << " " << spawner.SpawnerIndex;
            // The new soldier belongs to the other camp, whose spawners have numbers of their own,
            // so the lines are compared and not the indices.
            int soldiersSpawner = soldiers.LiveRoles().items().back()->PathHandler->SpawnerIndex();
            EXPECT_EQ(map.SoldierSpawners[std::size_t(soldiersSpawner)].PushLine, spawner.PushLine);
        }
        // The roles here walk on this plan's map, so both rosters are emptied before it goes out
        // of scope.
        for (auto& camp : {0, 1}) battle.Camp(camp).Roster.Release();
    }
    battle.SetBattleMapHandler(&map);
}

TEST_F(CampsTest, BothSidesTakeTheChosenPath) {
    BattleMap boilers(context, *mapPlans().GetMap("Boilers"));  // with more spawners than paths
    battle.SetBattleMapHandler(&boilers);
    for (int camp : {0, 1}) {
        for (int path : {0, 1}) {
            auto& card = *battle.Camp(camp).Deck.FightCards()[0];
            card.BeReady();
            battle.SetFocusPathIndex(path);
            ASSERT_TRUE(battle.DispatchSoldier(card));
            EXPECT_EQ(battle.Camp(camp).Roster.AllRoles().items().back()->PathHandler->SpawnerIndexOf(0), path) << camp;
        }
        battle.Camp(camp).Roster.Release();
    }
    battle.SetBattleMapHandler(&map);
}

TEST_F(CampsTest, TheStripShowsWhereTheFirstOneIs) {
    battle.BeginFight(0, {});
    EXPECT_EQ(soldiers.PushRate(), 0);
    // The way runs from -25 to 25, so x = 15 stands at 40 / 50 = 0.8, 5 at 0.6 and -10 at 0.3. The
    // one further ahead is made last, which is how it is found below.
    for (float x : {-10.0f, 15.0f}) battle.SpawnRoleOnMiddlePath(CodeDataToInt("03-01-0001"), 1, 1, {x, 0, 0}, 0, 0);
    auto& first = *soldiers.LiveRoles().items().back();
    StepBattle(battle, BattleClock::Step);
    EXPECT_NEAR(soldiers.PushRate(), 0.8f, 0.01f);

    first.SetPosition({5, 0, 0});
    StepBattle(battle, BattleClock::Step);
    EXPECT_NEAR(soldiers.PushRate(), 0.6f, 0.03f);

    first.Life.Kill();
    StepBattle(battle, BattleClock::Step);
    EXPECT_NEAR(soldiers.PushRate(), 0.3f, 0.01f);
}

TEST_F(CampsTest, OneCardIsReadyWhenAFightBegins) {
    battle.BeginFight(0, {});
    auto isReady = [](auto& card) { return card->CanDispatch(); };
    // No step has been run, so the ready card comes from BeginFight and not from charging.
    EXPECT_EQ(std::ranges::count_if(deck.FightCards(), isReady), 1);
}

TEST_F(CampsTest, ASoulStoneCastsAsThePlayerHasRaisedIt) {
    struct Raised : ISkillProvider {
        std::shared_ptr<Data_Skill> skill = std::make_shared<Data_Skill>();
        Raised() { skill->AssignAttr(*tables().BasicSkills.GetSkill(CodeDataToInt("05-05-0051"))); }
        // The provider hands out this same object for every code, so the check below can tell by
        // the pointer that the skill came from it. The code 7 therefore needn't be in the tables.
        std::shared_ptr<Data_Skill> GetSkill(int) const override { return skill; }
    } raised;
    IPelagorBattleSystemManager battle(context, {.PlayerSkills = &raised});
    EXPECT_EQ(battle.GenerateSoulStone(7, {}, {})->SkillSet->Slots().back()->SkillData, raised.skill);
}

TEST_F(CampsTest, TheCannonReachesTheTowerOnceThatIsAllThatIsLeft) {
    battle.BeginFight(0, {});
    StepBattle(battle, 0.1f);
    EXPECT_FALSE(battle.Camp(0).IsCannonReady()) << "nobody has come yet";
    // The enemy tower alone doesn't make the cannon ready at first; someone must have come and
    // fallen.
    battle.SpawnRoleOnMiddlePath(CodeDataToInt("04-01-0001"), 1, 1, {5, 0, 0}, 0, 1);
    StepBattle(battle, 0.1f);
    battle.Camp(1).Roster.AllRoles().items().back()->Life.Kill();
    StepBattle(battle, 0.1f);
    EXPECT_TRUE(battle.Camp(0).IsCannonReady());
}

// A stage needn't have a tower to win against.
TEST_F(BattleTest, WithoutAnotherTowerTheCannonFiresAtTheFirstMonster) {
    auto& all = tables();
    IPelagorBattleSystemManager battle(context, {.Teammates = all.BasicSpecifiedTroops.GetSpecifiedTroop(0),
                                                 .TeammateMind = all.BasicBattleAITroops.GetTroop(0)});
    battle.SetBattleMapHandler(&map);
    battle.SpawnSoldierBattletower();
    battle.SetBattleAutomatically(true);
    battle.BeginFight(0, {});
    battle.SpawnRoleOnMiddlePath(CodeDataToInt("04-01-0001"), 40, 1, {5, 0, 0}, 0, 1);
    for (int i = 0; i < 20; ++i) StepBattle(battle, 0.1f);
    // With the mind in charge the cannon fires without being launched by hand; a cooldown that
    // ends after now shows that it has done so in these 2 seconds.
    EXPECT_GT(battle.Camp(0).Roster.Battletower()->SkillSet->NextCoolDownTime(), context.Clock.Now);
}

TEST_F(CampsTest, CannonsAndSoulStonesAct) {
    battle.BeginFight(0, {});
    battle.DispatchSoldier(readyCard());
    auto& soldier = *soldiers.AllRoles().items().back();
    soldier.Life.ChangeHP(1 - soldier.Life.CurrentHP);
    StepBattle(battle, 0.1f);
    EXPECT_TRUE(battle.GenerateSoulStone(CodeDataToInt("05-05-0051"), {-20, 0, 0}, {}));
    battle.Camp(1).Roster.Battletower()->BodyProxy->Position.x = 100;  // out of reach
    for (int i = 0; i < 20; ++i) StepBattle(battle, 0.1f);
    EXPECT_GT(soldier.Life.CurrentHP, 1);

    EXPECT_FALSE(battle.Camp(0).IsCannonReady());
    battle.SpawnRoleOnMiddlePath(CodeDataToInt("04-01-0001"), 40, 1, {5, 0, 0}, 0, 1);
    auto& monster = *battle.Camp(1).Roster.AllRoles().items().back();
    StepBattle(battle, 0.1f);
    EXPECT_TRUE(battle.Camp(0).IsCannonReady());
    int before = monster.Life.CurrentHP;
    battle.LaunchBattletowerCannon(0);
    for (int i = 0; i < 20; ++i) StepBattle(battle, 0.1f);
    EXPECT_LT(monster.Life.CurrentHP, before);
    EXPECT_FALSE(battle.Camp(0).IsCannonReady()) << "it rests";
}

// Stands in for the server: it keeps the answer to be given later, so a test decides whether, when
// and how often the fight is allowed. It notes the calls it gets, so that a repeated one would
// show.
struct ToldServer : IBattleServer {
    Delegate<void(bool)> answer;
    std::vector<BattleResult> results;
    std::string told;
    void StartFight(int power, Delegate<void(bool)> done) override {
        told += "fight with " + std::to_string(power) + ";";
        answer = std::move(done);
    }
    void EndFight(const BattleResult& result) override { results.push_back(result); }
};

class BattleCourseTest : public BattleTest {
protected:
    // Declared above the battle, which is given its address, so it is destroyed after the battle.
    ToldServer server;
    std::shared_ptr<Data_FightCardAssembly> team = tables().BasicSpecifiedTroops.GetSpecifiedTroop(0);
    std::unique_ptr<IPelagorBattleSystemManager> battle;

    // BeginFight only asks the server here; the fight waits until a test calls
    // server.answer(true).
    void begin(ENUM_BattleType type) {
        BattleSetup setup{.Type = type, .Teammates = team, .Enemies = team, .Server = &server};
        battle = std::make_unique<IPelagorBattleSystemManager>(context, setup);
        battle->SetBattleMapHandler(&map);
        battle->SpawnSoldierBattletower();
        battle->SpawnMonsterBattletower();
        battle->BeginFight(50, {});
    }
};

TEST_F(BattleCourseTest, BeginsWhenTheServerSaysSo) {
    begin(ENUM_BattleType::PlayerFight);
    StepBattle(*battle, 1);
    EXPECT_FALSE(battle->IsFighting());
    server.answer(false);
    EXPECT_FALSE(battle->IsFighting());

    // A refusal isn't final: the same fight can still be allowed. The second that was stepped
    // before the answer didn't count, so the game time is 1 and not 2.
    server.answer(true);
    StepBattle(*battle, 1);
    EXPECT_TRUE(battle->IsFighting());
    EXPECT_EQ(battle->GameTime(), 1);

    // The answer outlives the battle in the server, so calling it must do nothing once the battle
    // is gone.
    battle.reset();
    server.answer(true);  // too late: nobody is there any more
    EXPECT_EQ(server.told, "fight with 50;");
}

TEST_F(BattleCourseTest, ATowerThatBecomesAnotherRoleIsLost) {
    begin(ENUM_BattleType::General);
    server.answer(true);
    // Kept before the second tower is made, because Battletower() then returns the new one.
    auto& first = *battle->Camp(1).Roster.Battletower();
    battle->SpawnMonsterBattletower();
    first.DestroyMe();
    StepBattle(*battle, 0.1f);
    EXPECT_TRUE(battle->IsFighting()) << "another tower has taken its place";

    // Nothing is killed here: a tower that is destroyed without another in its place ends the
    // fight too.
    battle->Camp(1).Roster.Battletower()->DestroyMe();
    StepBattle(*battle, 0.1f);
    EXPECT_TRUE(server.results.size() == 1 && server.results[0].Victory);
}

TEST_F(BattleCourseTest, PlayersFightUntilOneFallsOrTimeIsOver) {
    auto& minds = tables().BasicBattleAITroops;
    IPelagorBattleSystemManager fight(context, {.Type = ENUM_BattleType::PlayerFight,
                                                .Teammates = team,
                                                .Enemies = team,
                                                .TeammateMind = minds.GetTroop(0),
                                                .EnemyMind = minds.GetTroop(1)});
    fight.SetBattleMapHandler(&map);
    EXPECT_TRUE(fight.SpawnSoldierBattletower() && fight.SpawnMonsterBattletower());
    fight.BeginFight(0, {});

    while (fight.IsFighting() && fight.GameTime() < 20) StepBattle(fight, 1 / 30.0f);
    EXPECT_GT(fight.Camp(1).Roster.DispatchedCount(), 1);
    EXPECT_EQ(fight.Camp(0).Roster.DispatchedCount(), 0) << "the player hasn't allowed it";

    fight.SetBattleAutomatically(true);
    while (fight.IsFighting() && fight.GameTime() < 400) StepBattle(fight, 1 / 30.0f);
    EXPECT_GT(fight.Camp(0).Roster.DispatchedCount(), 1);
    EXPECT_FALSE(fight.IsFighting());
    // A fight between players is over at 360, so the display stops at 0 and doesn't go on to -40.
    fight.SetGameTime(400);
    EXPECT_EQ(fight.DisplayGameTime(), 0) << "the server may count more seconds";
}

TEST_F(BattleCourseTest, PlayersHaveNoGatesThatTheirEnemiesLack) {
    using enum ENUM_BattleType;
    auto plan = straightMap;
    plan.Lines[0].Gates = {{.At = {-10, 0, 5}}};

    // The soldier at 10 stands at 35 / 50 = 0.7 of the way, past the gate at 0.3. A general battle
    // then lets soldiers enter at the gate, a fight between players still at the start.
    for (auto [type, entersAt] : {std::pair(PlayerFight, -25.0f), {General, -10.0f}}) {
        BattleMap map(context, plan);
        begin(type);
        battle->SetBattleMapHandler(&map);
        server.answer(true);
        battle->SpawnRoleOnMiddlePath(CodeDataToInt("03-01-0001"), 1, 1, {10, 0, 0}, 0, 0);
        for (int i = 0; i < 3; ++i) StepBattle(*battle, BattleClock::Step);
        EXPECT_FLOAT_EQ(map.CreatePathHandler(0, 0)->SpawnerPos().x, entersAt);
        battle.reset();
    }
}

TEST_F(BattleCourseTest, WhoIsHeldAtTheEndIsLetGo) {
    begin(ENUM_BattleType::PlayerFight);
    server.answer(true);
    auto data = std::make_shared<Data_Skill>();
    data->SetupData(family({{SkillAttr::Code, "5050001"}, {SkillAttr::AcceptList, "@41"}}));
    auto* skill = context.Make<ISkill>(context, data, nullptr);

    battle->SpawnRoleOnMiddlePath(CodeDataToInt("03-01-0001"), 1, 1, {}, 0, 0);
    auto& held = *battle->Camp(0).Roster.LiveRoles().items().back();
    battle->Hub.Skills.AddSkill(*skill);
    held.ReceiveSkill(*skill);
    StepBattle(*battle, 0.1f);
    EXPECT_EQ(held.Controller->CurrentState()->Kind, StateKind::Controlled);

    // The fight ends while the soldier is still held, and the victory state must replace that one.
    battle->Camp(1).Roster.Battletower()->Life.Kill();
    StepBattle(*battle, 0.1f);
    EXPECT_EQ(held.Controller->CurrentState()->Kind, StateKind::Victory);
}

TEST_F(BattleCourseTest, EndsOnce) {
    auto fell = [](auto& battle, int camp) { battle.Camp(camp).Roster.Battletower()->Life.Kill(); };
    auto giveUpAndWin = [&](auto& battle) {
        battle.InformServerGameOver();
        fell(battle, 1);
    };
    // When both towers fall between two steps, ours is killed first and it still is a victory. A
    // result once given stays, so giving up remains a defeat, and a draw on time isn't a victory.
    struct { const char* what; std::function<void(IPelagorBattleSystemManager&)> happens; bool isWon; } cases[] = {
        {"both towers fall", [&](auto& battle) { fell(battle, 0), fell(battle, 1); }, true},
        {"ours falls", [&](auto& battle) { fell(battle, 0); }, false},
        {"the player gives up, and then theirs falls", giveUpAndWin, false},
        {"time is over and nobody is better", [](auto& battle) { battle.SetGameTime(360); }, false}};
    for (auto& [what, happens, isWon] : cases) {
        begin(ENUM_BattleType::PlayerFight);
        server.answer(true);
        for (int i = 0; i < 7; ++i) StepBattle(*battle, 0.1f);
        happens(*battle);
        for (int i = 0; i < 3; ++i) StepBattle(*battle, 0.1f);

        ASSERT_EQ(server.results.size(), 1u) << what;
        EXPECT_EQ(server.results[0].Victory, isWon) << what;
        EXPECT_EQ(battle->IsVictory(), isWon);
        EXPECT_EQ(battle->IsDefeat(), !isWon);
        // The server is shared by all cases, so its list is emptied for the count to start at
        // zero.
        server.results.clear();
        battle.reset();
    }
}

}  // namespace
}  // namespace pelagor
