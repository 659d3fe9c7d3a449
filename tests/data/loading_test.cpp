/*
 * Follows the loading of everything a player owns, from the first question to the word that it is
 * loaded or failed. A played server collects the questions in a list and the tests answer them by
 * hand, in odd orders, twice, wrongly or too late. The fixture supplies config tables and matching
 * answers, and gathers the outcome in the text told. Loading needs both the tables and the
 * answers, and the parts refer to one another, so the checks look at values that come out right
 * when everything has been joined.
 */
#include "config/trade/buildings.h"
#include "data/player_skills.h"
#include "data/player_supply_ship.h"
#include "data/player_teams.h"
#include "data/player_world_map.h"
#include "tests/data/player_fixture.h"

namespace pelagor {
namespace {

using enum OperationCode;

class LoadingTest : public PlayerTest {
protected:
    LoadingTest() {
        tables["Buildings"] = tableOf({{{20000, "1010002"}, {20002, "2"}}});
        tables["Techs"] = tableOf({{{20000, "16010001"}}});
        // The technology adds 25 to what a building yields. That number turns up on the farm once
        // tables, technologies and buildings have been joined.
        tables["TechEnhanceSets"] = R"({"types":[{"code":"16-01-0001","levels":[
            {"lv":1,"target_group":1,"target_type":0,
             "attrs":[{"code":"17-03-0100","val_type":1,"enhan_val":25}]}]}]})";
        tables["Soldiers"] = tableOf({{{20001, "3010001"}}});
        tables["WorldMap"] = R"({"areas":[{"type":"1","default_status":123,
            "lines":[{"code":"1-1","stages":[{"code":"1-1-1"}]}]}]})";

        const PlayerConfigTeam setup{.Sets_limit = 3, .DefaultTeamOrder = 1};
        // The team names entity 4, the soldier that answerGroups hands out, so teams can't be
        // completed before both answers are in.
        const PlayerFightCardVO teams{setup, {{.Order = 1, .Sets = {{1, 4, 3}}}}};
        server.owned = {
            {get_player_reward_properties, {std::vector<BagEntityVo>{{entity(1, {{30000, "250"}}, "14010005"), ""}}}},
            {get_player_building_properties, {std::vector{entity(2, {}, "1010002")}}},
            {Get_Player_All_Skill_Entity, {std::vector{entity(3, {}, "5010001")}}},
            {Get_Player_Supply_Ship, {FightCardSupplyShip{.Init_rsc = 50}}},
            {Get_Player_World_Map, {std::vector<PlayerMapArea>{}, std::vector{PlayerStageVo{"1-1", "1-1-1", 111, 3}}}},
            {Get_Player_All_Team, {teams}},
        };
    }
    // The same operation asks for technologies and for soldiers.
    void answerGroups() {
        for (int i = 0; i < 2; ++i) {
            auto asked = server.take(get_player_properties_by_group);
            // The second argument tells the two questions apart, so it doesn't matter which was
            // asked first.
            bool techs = asked.args->Get<std::string>(1) == "16";
            auto thing = techs ? entity(5, {{40000, "1"}}, "16010001") : entity(4, {}, "3010001");
            asked.answer({nullptr, std::vector{thing}});
        }
    }
};

TEST_F(LoadingTest, EverythingIsAskedForAtOnceAndFitsTogether) {
    Data().LoadEntity();
    EXPECT_TRUE(server.asked.empty());  // the tables come first
    loadTables();
    frames([this] { return !server.asked.empty(); });
    auto questions = server.asked.size();
    // A load under way is not started again, and no question goes out twice.
    Data().LoadEntity();
    EXPECT_EQ(server.asked.size(), questions);

    server.answer(Get_Player_All_Team);  // before the soldiers that the teams are made of
    // One answer gives the size of a step, which spares the test from knowing how many there are.
    float step = Data().EntityDataLoadingProgress();
    EXPECT_GT(step, 0);
    auto stuff = server.take(get_player_reward_properties);
    for (int i = 0; i < 3; ++i) stuff.answer(server.wordOn(get_player_reward_properties));  // one of them counts
    EXPECT_FLOAT_EQ(Data().EntityDataLoadingProgress(), 2 * step);
    answerGroups();
    server.answerAll();
    EXPECT_EQ(told, "loaded;");
    // The progress falls back to 0 when the load is over, so 0 means not loading as well as just
    // begun.
    EXPECT_EQ(Data().EntityDataLoadingProgress(), 0);

    EXPECT_EQ(Data().PlayerGem(), 250);
    auto farm = Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::Farm);
    ASSERT_TRUE(farm);
    EXPECT_EQ(farm->Enhancements.ValueOf(EnhanceAttr::UnitProduceAmount, 0), 25);
    EXPECT_EQ(Data().GetTeamSoliderCount(), 1);
    EXPECT_EQ(Data().PlayerTeams.ActiveAssembly()->SupplyShip->InitResources, 50);
    EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, 1), ENUM_WorldMap_StageStatus::Pass);
}

TEST_F(LoadingTest, ProgressSurvivesTablesThatAreReadMeanwhile) {
    loadTables();
    Data().LoadEntity();
    server.answer(Get_Player_World_Map);
    // The tables are read again after the world map was answered. What that answer brought must be
    // neither lost nor counted twice, or the load would not end or the stage would not be passed.
    loadTables();
    answerGroups();
    server.answerAll();
    EXPECT_EQ(told, "loaded;");
    EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, 1), ENUM_WorldMap_StageStatus::Pass);
}

// Whatever goes wrong with one answer, the load ends, and the next one works.
TEST_F(LoadingTest, EveryWrongAnswerEndsTheLoad) {
    loadTables();
    LogCapture log;
    const std::pair<const char*, Values> wrongs[] = {
        {"refused", {ErrMsgVo{ErrorMsgCode(7), "no"}, nullptr, nullptr, nullptr}},
        {"short", {}}};

    // A first round with right answers shows which operations a load consists of, so new ones are
    // tested without a list to keep up. It also brings in the 250 gems that are checked below.
    Data().LoadEntity();
    std::vector<OperationCode> operations;
    for (auto& asked : server.asked) operations.push_back(asked.operation);
    server.answerAll();

    for (auto operation : operations) {
        for (auto& [what, items] : wrongs) {
            told.clear();
            Data().LoadEntity();
            // One answer is wrong and all others are right, so the outcome hangs on this
            // operation.
            server.take(operation).answer(items);
            server.answerAll();

            // Nobody is kept out for lack of films.
            bool isOfFilms = operation == Get_player_ads_play_times || operation == Get_Ads_Provider;
            EXPECT_EQ(told, isOfFilms ? "loaded;" : "failed;") << codeName(operation) << " " << what;
            // Gems of the earlier load stay after a failed one, even when the answer about the bag
            // was the wrong one.
            EXPECT_EQ(Data().PlayerGem(), 250) << codeName(operation);
        }
    }
}

TEST_F(LoadingTest, WithoutAConnectionTheLoadFails) {
    loadTables();
    LogCapture log;
    { PlayedServer gone; }
    Data().LoadEntity();
    // The failure comes with a later frame and not within LoadEntity itself.
    frames([this] { return told == "failed;"; });
}

TEST_F(LoadingTest, TheNextPlayerFindsNothingOfTheOneBefore) {
    loadTables();
    Data().LoadEntity();
    auto questions = server.asked.size();
    answerGroups();
    // A copy of the questions still open, to be answered a second time after the player has
    // changed.
    auto late = server.asked;
    server.answerAll();
    EXPECT_EQ(std::exchange(told, ""), "loaded;");

    signIn(78);
    server.owned.clear();
    Data().LoadEntity();
    // These answers belong to the load of the first player. They must not count for the new one,
    // whose questions all remain open.
    for (auto& asked : late) asked.answer(server.wordOn(asked.operation));  // to the other player
    frames([this] { return !server.asked.empty(); });
    EXPECT_EQ(server.asked.size(), questions);
    for (auto& asked : server.asked)
        EXPECT_EQ(asked.args->Get<int>(0).value_or(78), 78) << codeName(asked.operation);

    LogCapture log;
    const ErrMsgVo refusal{ErrorMsgCode(7), "no"};  // what fails to load doesn't stay the other's
    server.take(Get_Player_Supply_Ship).answer({refusal});
    server.answerAll();
    EXPECT_EQ(told, "failed;");

    EXPECT_EQ(Data().PlayerGem(), 0);
    EXPECT_FALSE(Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::Farm));
    EXPECT_FALSE(Data().PlayerSkills.GetSkillByCode(5010001));
    EXPECT_FALSE(Data().PlayerSupplyShip.SupplyShip());
    EXPECT_TRUE(Data().PlayerTeams.GetAssemblies().empty());
    // The stage itself comes from the tables and is still there, but the 3 stars of the first
    // player are gone.
    EXPECT_EQ(Data().GetWorldMapStage(1, 1, 1)->StarCount, 0);
}

}  // namespace
}  // namespace pelagor
