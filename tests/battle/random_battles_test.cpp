// Battles that nobody would plan: any team against any stage or team, skills that do anything to anybody, and players
// who press whatever they see. Each must come to an end, and nothing that has ended may be touched again: build with
// address checks to know. PELAGOR_BATTLES=5000 fights so many, PELAGOR_BATTLE=17 begins with that one, and fights
// no other unless both are set.
#include "battle/manager/battle.h"
#include "battle/skill/actions.h"
#include "config/battle/battle_ai.h"
#include "config/battle/stage_waves.h"
#include "config/battle/waves.h"
#include "config/heroes/models.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "tests/battle/battle_fixture.h"
#include "tests/config/attributes.h"

namespace pelagor {
namespace {

// The single source of everything that is drawn for a battle, apart from what the battle rolls for
// itself. Its draws come one after another from the seed, so an added, removed or reordered draw
// changes everything after it, and a seed noted earlier then means another battle.
class Chaos {
public:
    explicit Chaos(std::uint64_t seed) : random_(seed) {}

    // From the first number up to, but without, the second: below(0, 4) gives 0 to 3.
    int below(int from, int to) { return random_.below(from, to); }
    // True once in so many draws: once(2) is half of them, once(50) a fiftieth.
    bool once(int in) { return below(0, in) == 0; }
    // The list must not be empty, as there would be no place to draw. What comes back refers into
    // the list and lasts no longer than it does.
    template <class List> auto& any(const List& list) {
        int place = below(0, int(std::size(list)));
        return *std::next(std::begin(list), place);
    }
    std::string code(const auto& things) { return std::to_string(CodeOf(*any(things))); }

private:
    Random random_;
};

// What the game has, but for its skills: those are others in each battle.
struct Ingredients {
    // Loaded once and shared by all the battles. It stands first because members are initialised
    // in the order they are declared, and the lists below are read from it.
    std::unique_ptr<ConfigTables> tables = loadGameTables();
    // A list of its own, taken before the first battle rewrites the skill table, so that each new
    // table can be made with one row for each entry here.
    std::vector<std::shared_ptr<Data_Skill>> skills = tables->BasicSkills.GetAllSkills();
    using Roles = std::vector<std::shared_ptr<Data_Role>>;
    Roles soldiers = tables->BasicSoldiers.GetAllRoles(), monsters = tables->BasicMonsters.GetAllRoles();
    Roles towers = tables->BasicBattletowers.GetAllRoles(), stones = tables->BasicSoulStones.GetAllRoles();
};

std::string numberFor(Chaos& chaos) {
    // Chosen to hurt: nothing, negative numbers, more than the whole in percent, a fraction where
    // a whole number may be wanted, and 2147483648, which is one more than a signed 32-bit number
    // can hold.
    static const char* const numbers[] = {"0",   "1",          "2",    "3",   "5",     "-1",  "-20",
                                          "300", "2147483648", "-30%", "40%", "-250%", "0.4", "^1"};
    return chaos.any(numbers);
}

// Summons and changes of shape name a role; merges begin with their range and end with those whom they need.
std::string actionFor(Chaos& chaos, const Ingredients& all) {
    // Any code from 1 to just below Codes, whether or not it makes sense in the list it ends up
    // in. Half of them carry ":1" before the equals sign, as in "@28:1=".
    int action = chaos.below(1, SkillAction::Codes);
    std::string text = "@" + std::to_string(action) + (chaos.once(2) ? ":1=" : "=");
    auto role = [&] { return chaos.code(chaos.once(2) ? all.soldiers : all.monsters); };

    switch (action) {
        case SkillAction::Summon:
        // These get a role that exists, then a number from 1 to 39, then 1.
        case SkillAction::ReplaceNow: return text + role() + "," + std::to_string(chaos.below(1, 40)) + ",1";
        case SkillAction::ReplaceByMerge:
            // The range is 20, and one or two roles are named at the end as needed, with equal
            // chance.
            return text + "20," + role() + ",3," + role() + (chaos.once(2) ? "" : "," + role());
        default: break;
    }
    // One to five numbers, as the loop still runs at 0: with 2 drawn, three numbers are written,
    // with a comma after the first two.
    for (int values = chaos.below(0, 5); values >= 0; --values) text += numberFor(chaos) + (values ? "," : "");
    return text;
}

std::string actionsFor(Chaos& chaos, const Ingredients& all) {
    std::string text;
    // Up to three actions, each closed by a semicolon. With none the list stays empty, which a
    // skill must bear too.
    for (int i = chaos.below(0, 4); i > 0; --i) text += actionFor(chaos, all) + ";";
    return text;
}

// Makes a new skill table as text. Code and kind stay as they were, so whoever names a skill by
// its code still finds one, while what it does, to whom and when is drawn anew.
std::string randomSkills(Chaos& chaos, const Ingredients& all) {
    std::vector<Attributes> rows;
    for (auto& skill : all.skills) {
        auto number = [&](int from, int to) { return std::to_string(chaos.below(from, to)); };
        // One skill in eight gets event 100, the rest one from 0 to 20.
        int event = chaos.once(8) ? 100 : chaos.below(0, 21);

        // Inside braces the values are worked out from left to right, so the draws happen in the
        // order written here. Arguments of an ordinary function call have no such order, and the
        // same seed could then give different skills with different compilers.
        rows.push_back({{SkillAttr::Code, std::to_string(skill->Code())},
                        {SkillAttr::ModelCode, std::to_string(chaos.any(all.skills)->ModelCode())},
                        {SkillAttr::Kind, std::to_string(int(skill->Kind()))}, {SkillAttr::Group, number(0, 5)},
                        {SkillAttr::CastKind, number(0, 4)}, {SkillAttr::TargetKind, number(0, 7)},
                        {SkillAttr::ShotOrigin, number(0, 2)}, {SkillAttr::Stacking, number(0, 3)},
                        {SkillAttr::SoulStonRoleCode, chaos.code(all.stones)}, {SkillAttr::ChecksBarrier, number(0, 2)},
                        {SkillAttr::DeathAvailable, number(0, 2)}, {SkillAttr::Name, "a skill"},
                        {SkillAttr::TriggerCondition, "@" + std::to_string(event)},
                        {SkillAttr::CastCondition, chaos.once(3) ? "@" + number(0, 21) : ""},
                        {SkillAttr::ApplyList, actionsFor(chaos, all)}, {SkillAttr::AcceptList, actionsFor(chaos, all)},
                        {SkillAttr::ReleaseList, actionsFor(chaos, all)},
                        {SkillAttr::SuccessRate, number(20, 101)},
                        {SkillAttr::ForceKeepTime, chaos.once(3) ? "0" : number(1, 8000)},
                        {SkillAttr::ForceInterval, chaos.once(2) ? "0" : number(1, 1000)},
                        {SkillAttr::ValidDistance, number(0, 40)},
                        {SkillAttr::ValidRange, number(0, 12)}, {SkillAttr::ValidCount, number(0, 9)},
                        {SkillAttr::LimitedExecTimes, number(0, 4)}, {SkillAttr::CoolDownTime, number(0, 9000)},
                        {SkillAttr::PublicCoolDownTime, chaos.once(2) ? "0" : number(0, 3000)},
                        {SkillAttr::ScriptValue1, numberFor(chaos)}});
    }
    return tableOf(rows);
}

// Up to four skills as "code,level;", with levels from 0 to 10. The same skill may come twice.
std::string skillsFor(Chaos& chaos, const Ingredients& all) {
    std::string text;
    for (int i = chaos.below(0, 5); i > 0; --i)
        text += chaos.code(all.skills) + "," + std::to_string(chaos.below(0, 11)) + ";";
    return text;
}

std::shared_ptr<Data_FightCardAssembly> randomTeam(Chaos& chaos, const Ingredients& all) {
    auto& tables = *all.tables;
    // The numbers need not fit together: a ship may begin with 299 resources and hold no more than
    // 100, lots may arrive without any time between them, and the change of that time can outweigh
    // the time itself, as with 200 and -300.
    FightCardAssembly_XML row{.BattletowerCode = chaos.code(all.towers),
                              .BattletowerLevel = chaos.below(1, 30),
                              .BattletowerSkillsParams = skillsFor(chaos, all),
                              .SupplyMaxLevel = chaos.below(1, 6),
                              .SupplyMaxResources = chaos.below(100, 400),
                              .SupplyInitialResources = chaos.below(0, 300),
                              .SupplyArrivedCycleTime = chaos.below(0, 3000),
                              .SupplyOneLotResources = chaos.below(10, 60),
                              .SupplyUpgradeNeedResources = chaos.below(10, 90),
                              .SupplyUpgradeChange_ArrivedCycleTime = chaos.below(-300, 10)};
    // Counting down gives each soldier another index, from 6 at most to 1. With 0 drawn the team
    // has no soldiers, and levels begin at -1.
    for (int cell = chaos.below(0, 7); cell > 0; --cell)
        row.Sets.push_back({.Index = cell, .RoleCode = chaos.code(all.soldiers), .RoleLevel = chaos.below(-1, 60),
                            .SkillsParams = skillsFor(chaos, all)});

    TeamSources sources{tables.BasicSoldiers, tables.BasicBattletowers, tables.BasicSkills, tables.BasicModels};
    auto team = std::make_shared<Data_FightCardAssembly>(sources);
    team->SetupData(row);
    return team;
}

std::shared_ptr<StageWaves> randomStage(Chaos& chaos, const Ingredients& all) {
    auto stage = std::make_shared<StageWaves>(all.tables->BasicWaves, all.tables->BasicWaveMonsters);
    // The record is assigned as a whole with an empty skill list, so the skills can only be filled
    // in afterwards.
    stage->Warship = {chaos.any(all.towers)->Code(), 1, chaos.below(1, 20), {}};
    stage->Warship.SkillList.SetupData(skillsFor(chaos, all));

    // One to five groups, as the loop still runs at 0. Each goes to the background once in three
    // and otherwise to the ordered ones, so either list may stay empty.
    for (int i = chaos.below(0, 5); i >= 0; --i) {
        auto group = std::make_shared<WaveGroupRecord>();
        group->LimitTime = chaos.below(0, 20000);
        StageWaveAssemblyRecord record{group, {}, chaos.below(0, 3), chaos.below(0, 4000), i};

        // A group may have no waves. Each wave pushes one entry here and one monster list into the
        // record, so the two stay in step by position; a wave without monsters still needs its
        // empty list.
        for (int wave = chaos.below(0, 4); wave > 0; --wave) {
            group->Waves.push_back({.BeginTime = chaos.below(0, 5000), .FloatTime = chaos.below(0, 500),
                                    .SpawnerPoint = chaos.below(-1, 4)});
            auto monsters = std::make_shared<WaveMonsterList>();
            // Up to three entries of up to three monsters each. A quantity of 0 is drawn too, so
            // an entry may send nobody.
            for (int entry = chaos.below(0, 4); entry > 0; --entry)
                monsters->Monsters.emplace_back().SetupData({.RoleCode = chaos.code(all.monsters),
                                                             .Phase = chaos.below(1, 4),
                                                             .Level = chaos.below(1, 30),
                                                             .SkillCollection = skillsFor(chaos, all),
                                                             .BeginningDelay = chaos.below(0, 900),
                                                             .DispatchInterval = chaos.below(0, 900),
                                                             .Quantity = chaos.below(0, 4)});
            record.Monsters.push_back(monsters);
        }
        (chaos.once(3) ? stage->Background : stage->Ordered).push_back(record);
    }

    stage->StarRules = {{30, 1}, {60, 2}};
    return stage;
}

// One battle with all it stands on. The order of the members matters: the map is built from the
// context, and in the end the battle goes first, while map, context and views are still there.
struct ChaoticBattle {
    Chaos chaos;
    TimedViews views;
    BattleContext context;
    BattleMap map;
    std::unique_ptr<IPelagorBattleSystemManager> battle;
    int ends = 0;

    // The seed goes to two sources, one for what the test draws and one for the chances within the
    // fight, so both can be repeated.
    ChaoticBattle(const Ingredients& all, int seed)
        : chaos(std::uint64_t(seed)),
          context(*all.tables, views, std::uint64_t(seed)),
          map(context, chaos.any(mapPlans().Maps)) {
        // Comes before teams and stage are made, since those are built with the skill table. The
        // table is shared, so it holds this battle's skills until the next one rewrites it.
        rewrite(*all.tables, all.tables->BasicSkills, randomSkills(chaos, all));

        auto type = ENUM_BattleType(chaos.below(0, 4));
        // Exactly one of Enemies and Stage is set below: a team when players fight each other, a
        // stage in the other types.
        bool isBetweenPlayers = type == ENUM_BattleType::PlayerFight;
        auto& minds = all.tables->BasicBattleAITroops;
        BattleSetup setup{.Type = type,
                          .Teammates = randomTeam(chaos, all),
                          .Enemies = isBetweenPlayers ? randomTeam(chaos, all) : nullptr,
                          .Stage = isBetweenPlayers ? nullptr : randomStage(chaos, all),
                          .TeammateMind = minds.GetTroop(0),
                          .EnemyMind = minds.GetTroop(1),
                          .PlayerSkills = &all.tables->BasicSkills};

        battle = std::make_unique<IPelagorBattleSystemManager>(context, setup);
        // The handler keeps a pointer to this object, which therefore must stay where it was
        // built.
        battle->OnEnded += always([this] { ++ends; });
        battle->SetBattleMapHandler(&map);
        // The map has to be known before anything is put on it, and both towers stand before the
        // fight begins.
        EXPECT_TRUE(battle->SpawnSoldierBattletower() && battle->SpawnMonsterBattletower());
        battle->BeginFight(0, {});
    }

    // One thing a player might do, sensible or not. Numbers 6 to 11 all fall to the default, so
    // half of the presses send a soldier, or do nothing if there are no cards.
    void press() {
        auto somewhere = [&] { return Vec3(float(chaos.below(-25, 26)), 0, float(chaos.below(-5, 6))); };
        auto anySkill = [&] { return chaos.any(context.Tables.BasicSkills.GetAllSkills())->Code(); };

        switch (chaos.below(0, 12)) {
            case 0: return battle->LaunchBattletowerCannon(chaos.below(0, 2));
            case 1: battle->UpgradeSupplyShip(0); return;
            case 2: battle->GenerateSoulStone(anySkill(), somewhere(), somewhere()); return;
            // At 0 the steps have no length. Presses don't depend on the time that has passed, so
            // a later one can set the clock going again and the fight still gets to its end.
            case 3: context.Clock.Scale = float(chaos.below(0, 4)); return;
            case 4: return battle->SetBattleAutomatically(chaos.once(2));
            case 5: return battle->SetFocusPathIndex(chaos.below(-1, 3));
            default:
                if (auto& cards = battle->Camp(0).Deck.FightCards(); !cards.empty())
                    battle->DispatchSoldier(*chaos.any(cards));
        }
    }
    void step() {
        if (chaos.once(10)) press();
        // Usually 0.001 to 0.059. One frame in fifty is drawn in tenths from 0 to 2.9 instead, as
        // when a device stalls, and a single step then has to catch up.
        float frame = chaos.once(50) ? float(chaos.below(0, 30)) / 10 : float(chaos.below(1, 60)) / 1000;
        // The length is scaled here, before it is handed to StepBattle.
        StepBattle(*battle, frame * context.Clock.Scale);
        // The answer doesn't matter, only that the question can be asked at any moment, even after
        // the end.
        battle->GetGameStar();
    }
    // What must hold between two steps: whoever is listed as living is also among all the roles,
    // has life left, isn't destroyed, stands at a finite place and is counted under its code. A
    // calculation gone wrong would show up as a place that is no number.
    void check() const {
        for (int camp : {0, 1}) {
            auto& roster = battle->Camp(camp).Roster;
            for (auto* role : roster.LiveRoles().items()) {
                EXPECT_TRUE(roster.AllRoles().has(*role));
                EXPECT_TRUE(!role->Life.IsDead && !role->Destroyed) << role->RoleCode();
                EXPECT_GT(role->Life.CurrentHP, 0) << role->RoleCode();
                EXPECT_TRUE(std::isfinite(role->Position().x) && std::isfinite(role->Position().z)) << role->RoleCode();
                EXPECT_GT(roster.GetLiveCountByCode(role->RoleCode()), 0);
            }
        }
    }
};

// From the environment.
int setting(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

TEST(RandomBattles, EndAndAreForgotten) {
    Ingredients all;
    // Unset, 0 and text that is no number look the same here and mean 300 battles from 0 on. To
    // fight battle 0 alone, PELAGOR_BATTLES=1 has to be set.
    int first = setting("PELAGOR_BATTLE", 0), count = setting("PELAGOR_BATTLES", first ? 1 : 300);
    // Stops after the first battle that fails, so its messages aren't buried under those of
    // others.
    for (int seed = first; seed < first + count && !testing::Test::HasFailure(); ++seed) {
        // Adds the seed to each failure message, in the form in which it can be set to fight that
        // battle again.
        SCOPED_TRACE("PELAGOR_BATTLE=" + std::to_string(seed));
        // Built inside the loop, so it is gone before the next one rewrites the skills they share.
        ChaoticBattle chaotic(all, seed);
        auto& battle = *chaotic.battle;
        float patience = float(chaotic.chaos.below(0, 400));  // then the player leaves or gives up
        while (battle.IsFighting() && battle.GameTime() < patience) {
            chaotic.step();
            chaotic.check();
        }

        // One battle in four is destroyed just as it stands, perhaps in the middle of the fight.
        if (chaotic.chaos.once(4)) continue;
        // The others are told that it is over, even if they have ended by themselves. They are
        // then stepped and pressed on for a while, and the end must still have been announced
        // exactly once.
        battle.InformServerGameOver();
        for (int i = 0; i < 100; ++i) chaotic.step();
        EXPECT_FALSE(battle.IsFighting());
        EXPECT_EQ(chaotic.ends, 1);
    }
}

}  // namespace
}  // namespace pelagor
