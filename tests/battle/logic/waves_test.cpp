/*
 * Runs small stages written as JSON through a real battle and checks when monsters enter, how
 * passes are counted, when portals are open and how stars fall. begin() builds a battle and starts
 * it; arrivals() steps it up to an absolute game time and notes newcomers, so repeated calls carry
 * on in the same battle until begin() makes another.
 */
#include "battle/logic/waves.h"

#include "battle/manager/battle.h"
#include "tests/battle/battle_fixture.h"
#include "tests/config/table_files.h"

namespace pelagor {
namespace {

// A stage of a few lines: what comes, and when. Kettles and socks are the first two monsters of the game.
class WavesTest : public BattleTest {
protected:
    WaveConditionTable conditions;
    WaveTable groups{conditions};
    WaveMonsterTable monsters;
    std::unique_ptr<IPelagorBattleSystemManager> battle;

    WavesTest() {
        TableFiles().load(conditions, R"({"conditions":[{"code":1,"value":"@3 >= 2"},{"code":2,"value":"@2 < 0"}]})");
        TableFiles().load(monsters, R"({"assemblys":[
            {"code":"kettle","monsters":[{"type":"04-01-0001","lv":1,"qty":1}]},
            {"code":"sock","monsters":[{"type":"04-01-0002","lv":1,"qty":1}]},
            {"code":"row","monsters":[{"type":"04-01-0001","lv":1,"wait_time":1000,"sepa_time":500,"qty":2},
                                      {"type":"04-01-0002","lv":1,"qty":1}]},
            {"code":"empty"}]})");
    }
    // The stage is loaded before the battle takes it, and the map is set before the fight starts.
    // There is no server here, so nothing has to be answered before time runs.
    void begin(const std::string& waves, const std::string& stage) {
        EXPECT_TRUE(TableFiles().load(groups, "{\"constitutes\":" + waves + "}"));
        auto read = std::make_shared<StageWaves>(groups, monsters);
        EXPECT_TRUE(TableFiles().load(*read, stage));
        battle = std::make_unique<IPelagorBattleSystemManager>(context, BattleSetup{.Stage = read});
        battle->SetBattleMapHandler(&map);
        battle->BeginFight(0, {});
    }
    // "K13 S20": a kettle after 1.3 seconds, a sock after 2.
    std::string arrivals(float seconds) {
        std::string told;
        auto& roster = battle->Camp(1).Roster;
        while (battle->GameTime() < seconds) {
            // The newcomer is read from the back of the roster, so of two arrivals in one step the
            // first would go unnoticed.
            int before = roster.DispatchedCount();
            StepBattle(*battle, 0.01f);
            EXPECT_LE(roster.DispatchedCount(), before + 1) << "one at a time";
            if (roster.DispatchedCount() == before) continue;

            bool isKettle = roster.AllRoles().items().back()->RoleCode() == 4010001;
            auto tenths = std::lround(battle->GameTime() * 10);
            if (!told.empty()) told += " ";
            told += (isKettle ? "K" : "S") + std::to_string(tenths);
        }
        return told;
    }
};

TEST_F(WavesTest, MonstersComeWhenTheyShould) {
    const std::string once = R"({"monster_constitute":[{"code":"g","cycle":1,"order":1}]})";
    // A monster without any waits comes at 0.4 seconds, and the other times build on that: the row
    // needs 1 second of begin_time and 1 of wait_time, so 2.4, and its second kettle follows 0.5
    // later.
    struct {
        const char* what;
        std::string waves, stage;
        // With groups in order, g takes 2 seconds and a pause of 1, so h starts at 3.0 and its
        // sock comes at 3.4. After 1 second and a pause of 0.5, g returns and sends at 4.9. The
        // next kettle takes 3.5 seconds more: h has had its one cycle, but its pause still passes.
        const char* arrivals;
    } cases[] = {
        {"one after another",
         R"([{"code":"g","time":9000,"waves":[{"begin_time":1000,"monster_assembly":"row"}]}])",
         once, "K24 K29 S29"},
        {"side by side",
         R"([{"code":"g","time":9000,"waves":[{"monster_assembly":"kettle"},
                                              {"begin_time":2000,"monster_assembly":"empty"},
                                              {"monster_assembly":"sock"}]}])",
         once, "K4 S5"},
        {"too late for its group",
         R"([{"code":"g","time":900,"waves":[{"begin_time":1000,"monster_assembly":"kettle"}]}])",
         once, ""},
        {"no time at all",
         R"([{"code":"g","waves":[{"monster_assembly":"kettle"}]}])",
         once, ""},
        {"waits for two others",
         R"([{"code":"g","time":9000,"waves":[{"monster_assembly":"sock","conditions":[{"code":1}]},
                                              {"begin_time":1000,"monster_assembly":"row"},
                                              {"monster_assembly":"sock","conditions":[{"code":2}]}]}])",
         once, "K24 K29 S31 S31"},
        {"in their order, each for its time; one of them once",
         R"([{"code":"g","time":2000,"waves":[{"monster_assembly":"kettle"}]},
             {"code":"h","time":1000,"waves":[{"monster_assembly":"sock"}]}])",
         R"({"monster_constitute":[{"code":"h","cycle":1,"sepa_time":500,"order":2},
                                   {"code":"g","sepa_time":1000,"order":1}]})", "K4 S34 K49 K84"},
        {"beside them, again and again",
         R"([{"code":"g","time":2000,"waves":[{"monster_assembly":"kettle"}]}])",
         R"({"monster_constitute":[{"code":"g","cycle":1,"order":-1}]})", "K4 K24 K44 K64 K84"},
    };

    for (auto& [what, waves, stage, expected] : cases) {
        begin(waves, stage);
        EXPECT_EQ(arrivals(9), expected) << what;
    }
}

TEST_F(WavesTest, PassesOfAllGroupsAreCounted) {
    begin(R"([{"code":"g","time":1000,"waves":[{"monster_assembly":"empty"}]}])",
          R"({"monster_constitute":[{"code":"g","order":1},{"code":"g","sepa_time":1000,"order":2}]})");
    // A pass takes 1 + 1 seconds and a pause of 1. It counts at 2.0, when its last group ends and
    // not after the pause, and the second one at 3.0 + 2.0 = 5.0.
    for (auto [seconds, passes] : {std::pair(1.9f, 0), {2.5f, 1}, {4.9f, 1}, {5.5f, 2}}) {
        arrivals(seconds);
        EXPECT_EQ(battle->StageWaveCycleCount(), passes) << seconds;
    }
}

TEST_F(WavesTest, PortalsAreOpenWhileMonstersCome) {
    begin(R"([{"code":"g","time":9000,"waves":[{"begin_time":1000,"monster_assembly":"row"}]}])",
          R"({"monster_constitute":[{"code":"g","order":1}]})");
    // The portal opens with the wave at 1.0, before the first kettle at 2.4, and closes after the
    // last monster at 2.9.
    for (auto [seconds, isOpen] : {std::pair(0.9f, false), {1.1f, true}, {2.8f, true}, {3.1f, false}}) {
        arrivals(seconds);
        EXPECT_EQ(map.MonsterSpawners[0].IsPortalOpen, isOpen) << seconds;
    }

    begin(R"([{"code":"g","time":1500,"waves":[{"monster_assembly":"row"}]}])",
          R"({"monster_constitute":[{"code":"g","sepa_time":9000,"order":1}]})");
    // The second kettle would be due at 1.9, after the group has ended at 1.5, and the pause of 9
    // seconds keeps the next pass away.
    for (auto [seconds, isOpen] : {std::pair(1.4f, true), {1.7f, false}}) {  // its time is over, nobody else comes
        arrivals(seconds);
        EXPECT_EQ(map.MonsterSpawners[0].IsPortalOpen, isOpen) << seconds;
    }

    begin(R"([{"code":"g","time":9000,"waves":[{"monster_assembly":"row","spawner_point":-1}]}])",
          R"({"monster_constitute":[{"code":"g","order":1}]})");
    arrivals(2);
    for (auto& spawner : map.MonsterSpawners) EXPECT_FALSE(spawner.IsPortalOpen) << "they come from anywhere";
}

TEST_F(WavesTest, StarsFallWithTime) {
    begin("[]", R"({"caculate_stars":[{"spend_time":4,"deduct_star":2},{"spend_time":2,"deduct_star":1}]})");
    std::string stars;
    while (battle->GameTime() < 6) {
        StepBattle(*battle, 1);
        stars += std::to_string(battle->GetGameStar());
    }
    // The deductions add up, and their order in the table doesn't matter: 3 stars before second 2,
    // then 3 - 1 = 2, then 2 - 2 = 0 from second 4 on.
    EXPECT_EQ(stars, "322000");
}

}  // namespace
}  // namespace pelagor
