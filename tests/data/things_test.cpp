/*
 * Checks what becomes of the entities a server sends: which ones each manager keeps, where later
 * changes go, and how bags, roles, teams, skills and enhancements are worked out from them. Tests
 * write small tables, put entities into `server.owned`, call `loadPlayer` and then query the
 * managers behind `Data()`. Tables have to be written before the load that reads them. Changes
 * after it go through `UpdateEntities` or a manager's own methods.
 */
#include "data/backpack_capacity.h"
#include "data/player_ads.h"
#include "data/player_buildings.h"
#include "data/player_goods.h"
#include "data/player_illustrations.h"
#include "data/player_info.h"
#include "data/player_offers.h"
#include "data/player_roles.h"
#include "data/player_skills.h"
#include "data/player_stuff.h"
#include "data/player_teams.h"
#include "data/player_techs.h"
#include "net/protocol_texts.h"
#include "tests/data/player_fixture.h"

namespace pelagor {
namespace {

using enum OperationCode;
using Ids = std::vector<int>;

// Works for any list of pointers to things with an `ID` and keeps the list's order, so comparisons
// check the order too.
template <class Things> Ids idsOf(const Things& things) {
    Ids ids;
    for (auto& thing : things) ids.push_back(thing->ID);
    return ids;
}

// Copies just the `EntityVo` part of each element; what `Vo` adds keeps its default, such as an
// empty mark for a bag entry.
template <class Vo> std::vector<Vo> as(const std::vector<EntityVo>& entities) {
    std::vector<Vo> list;
    for (auto& entity : entities) static_cast<EntityVo&>(list.emplace_back()) = entity;
    return list;
}

// Reads the manager when called, not when made, so one made before a load shows what that load
// left. The manager is held by reference and must still exist then.
auto idsIn(auto& manager) {
    return [&] { return idsOf(manager.GetAll()); };
}

class ThingsTest : public PlayerTest {};

// ---- What becomes of entities that don't fit ----

TEST_F(ThingsTest, EachKindHasItsRules) {
    // One row has to serve all nine tables. It carries the code under 20000 and 20001, since
    // soldiers and towers have theirs under 20001 and goods, skills and others under 20000.
    for (auto table : {"Soldiers", "Battletowers", "Techs", "Buildings", "Goods", "Skills", "Commodities", "Exchanges",
                       "Stuff"})
        tables[table] = tableOf({{{20000, "14010005"}, {20001, "14010005"}}});
    // One misfit of each sort: number 1 comes twice, 2 has the first one's code in its other
    // spelling, 3 has an unreadable code, and 4 has a code without a row in the table.
    const std::vector entities{entity(1, {}, "14010005"), entity(1, {}, "14010006"), entity(2, {}, "14-01-0005"),
                               entity(3, {}, "?"), entity(4, {}, "14010007")};
    const auto inBag = as<BagEntityVo>(entities);
    const auto inTemporaryBag = as<TempBagEntityVo>(entities);
    loadPlayer();

    struct Case {
        OperationCode fetch;
        Value answer;
        Ids held;
        std::size_t complaints;
        std::function<Ids()> ids;
    };
    // Towers keep all four numbers without a complaint. Buildings drop 2, whose code is already
    // there, skills drop the unreadable 3, and stuff drops both. Bags instead drop 3 and 4, which
    // have no row, but keep two entries of one code.
    const Case cases[] = {
        {get_player_all_battleTower, entities, {1, 2, 3, 4}, 0, idsIn(Data().PlayerBattletowers)},
        {get_player_building_properties, entities, {1, 3, 4}, 2, idsIn(Data().PlayerBuildings)},
        {Get_Player_All_Skill_Entity, entities, {1, 2, 4}, 2, idsIn(Data().PlayerSkills)},
        {get_player_all_buy_type_record, entities, {1, 2, 3, 4}, 1, idsIn(Data().PlayerCommodities)},
        {get_player_exchange_properties, entities, {1, 2, 3, 4}, 0, idsIn(Data().PlayerExchanges)},
        {get_player_reward_properties, inBag, {1, 4}, 2, idsIn(Data().PlayerStuff)},
        {Get_Player_BackPack_Propertys, inBag, {1, 2}, 3, idsIn(Data().PlayerBackpack)},
        {Get_Player_Temp_BackPack_Propertys, inTemporaryBag, {1, 2}, 3, idsIn(Data().PlayerTemporaryBag)},
        // Three technologies enhance nothing.
        {get_player_properties_by_group, entities, {1, 3, 4}, 5, idsIn(Data().PlayerTechs)},
        {get_player_properties_by_group, entities, {1, 2, 3, 4}, 5, idsIn(Data().PlayerSoldiers)},
        // A list of another type is none.
        {get_player_reward_properties, entities, {}, 0, idsIn(Data().PlayerStuff)},
    };
    // Only one operation has an answer in each round, so the complaints belong to it alone.
    // Soldiers and technologies share one reply, which is why both of their cases count the same
    // five. Every round loads anew, and nothing of the round before may remain.
    for (auto& [fetch, answer, held, complaints, ids] : cases) {
        LogCapture log;
        server.owned = {{fetch, {answer}}};
        Data().LoadEntity();
        server.answerAll();
        EXPECT_EQ(ids(), held) << codeName(fetch);
        EXPECT_EQ(log.lines.size(), complaints) << codeName(fetch) << testing::PrintToString(log.lines);
    }
}

// ---- Changes ----

TEST_F(ThingsTest, EntitiesAndQuantitiesReachTheirOwners) {
    // These two codes are the ends of the range that belongs to the backpack. The entities below
    // also try the codes just outside, 14999999 and 16000000.
    tables["Goods"] = tableOf({{{20000, "15000000"}}, {{20000, "15999999"}}});
    loadPlayer();
    auto withSkill = entity(10, {{30000, "2"}}, "15000000");
    // A skill inside another entity must reach the skills' manager as well, here as number 20.
    withSkill.Skills = {entity(20, {}, "5010001")};
    Data().UpdateEntities({withSkill, entity(11, {{30000, "3"}}, "15999999"), entity(12, {{30000, "4"}}, "14999999"),
                           entity(13, {}, "3010001"), entity(14, {}, "2010001"), entity(15, {}, "1010001"),
                           entity(16, {}, "nothing"), entity(17, {}, "16000000")});

    // The code alone decides on the owner. 14999999 is stuff, 16000000 lands in none of the lists
    // checked here, and neither does the code that can't be read.
    EXPECT_EQ(idsOf(Data().PlayerBackpack.GetAll()), (Ids{10, 11}));
    EXPECT_EQ(idsOf(Data().PlayerStuff.GetAll()), Ids{12});
    EXPECT_EQ(idsOf(Data().PlayerSkills.GetAll()), Ids{20});
    EXPECT_EQ(idsOf(Data().PlayerSoldiers.GetAll()), Ids{13});
    EXPECT_EQ(idsOf(Data().PlayerBattletowers.GetAll()), Ids{14});
    EXPECT_EQ(idsOf(Data().PlayerBuildings.GetAll()), Ids{15});
    EXPECT_TRUE(Data().PlayerTechs.GetAll().empty());

    // Goods that arrive by an update count as new until their flags are cleared.
    EXPECT_TRUE(Data().CheckBackbagGoodsHasNew());
    Data().PlayerBackpack.SetNewFlags({10, 11}, false);
    EXPECT_FALSE(Data().CheckBackbagGoodsHasNew());

    // A quantity of 0 removes goods 10 from the backpack but leaves stuff 12 in place with nothing
    // in it. Number 99 is not owned, and a quantity alone doesn't create it.
    Data().UpdatePropertyQuantities({{10, "15000000", 0}, {11, "15999999", 7},
                                     {12, "14999999", 0}, {99, "15000000", 5}});
    EXPECT_EQ(idsOf(Data().PlayerBackpack.GetAll()), Ids{11});
    EXPECT_EQ(Data().PlayerBackpack.GetById(11)->Amount(), 7);
    EXPECT_EQ(Data().PlayerStuff.GetById(12)->Amount(), 0);  // stuff stays
}

TEST_F(ThingsTest, PointsAreCountedByCode) {
    tables["Stuff"] = tableOf({{{20000, "14010005"}, {20030, "Gems"}}});
    tables["GlobalParams"] = R"({"Params":[{"id":10,"val":"120"}]})";
    loadPlayer();
    Data().UpdateEntities({entity(1, {{30000, "20"}}, "14010001"), entity(2, {{30000, "5"}}, "14010005"),
                           entity(3, {}, "14010006"), entity(4, {{30000, "9"}}, "14010008")});
    auto& stuff = Data().PlayerStuff;
    // 20 - 5 leaves 15 for Action. Nothing of code 14010002 is owned, so adding 5 has no effect
    // and Food stays at 0.
    stuff.AddAmount(14010001, -5);
    stuff.AddAmount(14010002, 5);
    // 16777217 is 2^24 + 1, the first whole number that single precision can't hold. The count
    // therefore comes back as 16777216, and exact amounts end there.
    stuff.SetAmount(14010005, 16777217);

    using enum ENUM_UIResourcesType;
    EXPECT_EQ(DataUI_PlayerInfo::GetNowCount(Action), 15);
    EXPECT_EQ(DataUI_PlayerInfo::GetNowCount(Food), 0);
    EXPECT_EQ(DataUI_PlayerInfo::GetNowCount(Mall), 16777216);
    EXPECT_EQ(DataUI_PlayerInfo::GetNowCount(Cash), 0);
    // The limit is the text "120" of parameter 10. Food has no parameter in the table and reports
    // 0.
    EXPECT_EQ(DataUI_PlayerInfo::GetMaxCount(Action), 120);
    EXPECT_EQ(DataUI_PlayerInfo::GetMaxCount(Food), 0);
    EXPECT_EQ(DataUI_PlayerInfo::GetInfo(Mall).Name, "Gems");
    EXPECT_EQ(DataUI_PlayerInfo::GetInfo(Food).Name, "");

    PGGlobal.PlayerLevel = 3;
    // The fixture signs in player 77, so points for 78 must leave the level at 3.
    stuff.ApplyPlayerPoint({.player_id = 78, .curr_point = 90, .curr_lv = 9});
    EXPECT_EQ(DataUI_PlayerInfo::PlayerLevel(), 3);
    stuff.ApplyPlayerPoint({.player_id = 77, .curr_point = 40, .curr_lv = 4});
    EXPECT_EQ(DataUI_PlayerInfo::PlayerLevel(), 4);
    EXPECT_EQ(DataUI_PlayerInfo::PlayerExperience(), 40);
}

TEST_F(ThingsTest, ABackpackTakesWhatFindsRoom) {
    // 15010001 piles up to 5 in one place, while 15010002 takes a place for each piece. With piles
    // of 5 and 3 and three places, there is room for 2 more on the second pile and for one new
    // pile.
    tables["Goods"] = tableOf({{{20000, "15010001"}, {20006, "1"}, {20007, "5"}}, {{20000, "15010002"}}});
    std::vector<BagEntityVo> bags{{entity(1, {{30000, "5"}}, "15010001"), ""},
                                  {entity(2, {{30000, "3"}}, "15010001"), ""}};
    server.owned[Get_Player_BackPack_Propertys] = {bags, 3};
    loadPlayer();

    // 7 fit as 2 + 5, but 4 and 4 make 8 and don't, so entries of one code are added up. One
    // 15010002 takes the free place while two 15010001 go onto the open pile; two 15010002 would
    // need two places. A code without a row takes no room, and an empty list fits.
    for (auto& [list, fits] : {std::pair(Things{{15010001, 7}}, true), {Things{{15010001, 4}, {15010001, 4}}, false},
                               {Things{{15010002, 1}, {15010001, 2}}, true},
                               {Things{{15010002, 2}}, false}, {Things{{15999999, 9}}, true}, {Things{}, true}})
        EXPECT_EQ(DataUI_BackpackCapacity_Handler::CheckCapacity(list), fits)
            << list.size() << ' ' << (list.empty() ? 0 : list[0].Quantity);
}

TEST_F(ThingsTest, BagsKnowWhatIsNewAndWhatWaits) {
    tables["Goods"] = tableOf({{{20000, "15010001"}, {20002, "7"}}, {{20000, "15010002"}, {20002, "1"}}});
    const BagEntityVo fresh{entity(1, {}, "15010001"), std::string(SetMark)};
    const BagEntityVo seen{entity(2, {}, "15010002"), ""};
    server.owned[Get_Player_BackPack_Propertys] = {std::vector{fresh, seen}, 40};
    loadPlayer();

    EXPECT_EQ(Data().GetMaxBackpackCapacity(), 40);
    // The value under 20002 is 1 for number 2 and 7 for number 1, so 2 comes first although it
    // arrived last.
    EXPECT_EQ(idsOf(Data().GetPlayerBackbagGoodsList()), (Ids{2, 1}));  // by type
    EXPECT_TRUE(Data().PlayerBackpack.GetById(1)->IsNew);
    EXPECT_FALSE(Data().PlayerBackpack.GetById(2)->IsNew);
    Data().PlayerBackpack.ClearNewFlags();
    EXPECT_FALSE(Data().CheckBackbagGoodsHasNew());

    auto expires = DateTime::of(DateTime::ticksPerDay);
    // Only 4 carries the mark, and one marked entry is enough for the temporary bag to report
    // something new.
    Data().PlayerTemporaryBag.UpdateTempGoods(
        {{entity(3, {}, "15010001"), expires, ""}, {entity(4, {}, "15010001"), expires, std::string(SetMark)}});
    EXPECT_TRUE(Data().CheckTemporaryGoodsHasNew());
    EXPECT_FALSE(Data().PlayerTemporaryBag.GetById(3)->IsNew);
    EXPECT_EQ(Data().PlayerTemporaryBag.GetById(3)->Expiry.Value(), expires);
    EXPECT_EQ(idsOf(Data().PlayerTemporaryBag.GetGoodsByCode(15010001)), (Ids{3, 4}));
}

// ---- Roles and teams ----

class RolesTest : public PlayerTest {
protected:
    RolesTest() {
        // Two phases of one soldier, another soldier, and a monster's tower among the towers.
        tables["Soldiers"] = tableOf({{{20001, "3010001"}, {20008, "1"}, {20014, "2"}, {20007, "12010001"}},
                                      {{20001, "3010002"}, {20008, "2"}, {20014, "2"}, {20007, "12010002"}},
                                      {{20001, "3020001"}, {20008, "1"}, {20014, "1"}}});
        // Ties both phases together through the same first code, so that owning the second one
        // also accounts for the first.
        tables["RoleVisualUpgradeNeeds"] = R"({"types":[
            {"code":"03-01-0001","first_lv_code":"03-01-0001","next_visual_code":"03-01-0002"},
            {"code":"03-01-0002","first_lv_code":"03-01-0001"}]})";
        // 2011001 is the monster's tower and must never be offered to the player.
        tables["Battletowers"] = tableOf({{{20001, "2010001"}}, {{20001, "2010002"}}, {{20001, "2011001"}}});
        tables["Models"] = tableOf({{{10000, "12010001"}}, {{10000, "12010002"}}});
    }
};

std::vector<int> codesOf(const PlayerRoles::Items& roles) {
    std::vector<int> codes;
    for (auto& role : roles) codes.push_back(role->Code());
    return codes;
}

TEST_F(RolesTest, RolesAreShownInOrderWithThoseToGet) {
    loadPlayer();
    // With nothing owned, each soldier is offered in its first phase, so 3010002 is absent.
    // 3020001 leads because its value under 20014 is 1 and the other's is 2.
    EXPECT_EQ(codesOf(Data().PlayerSoldiers.GetVisualSortedRoles()), (std::vector{3020001, 3010001}));
    Data().UpdateEntities({entity(1, {}, "3010002"), entity(2, {}, "3010002"), entity(3, {}, "2010001")});
    // Both owned copies are listed, and 3010001 is no longer offered, since its second phase is
    // owned. The soldier still to get keeps its place in the order.
    EXPECT_EQ(codesOf(Data().PlayerSoldiers.GetVisualSortedRoles()), (std::vector{3020001, 3010002, 3010002}));
    EXPECT_EQ(codesOf(Data().PlayerBattletowers.GetUnownedRoles()), std::vector{2010002});
}

TEST_F(RolesTest, SoldiersGrowAndTheirTeamsFollow) {
    server.owned[get_player_properties_by_group] = {std::vector{entity(1, {}, "3010001"), entity(2, {}, "3020001")}};
    server.owned[get_player_all_battleTower] = {std::vector{entity(5, {}, "2010001"), entity(6, {}, "2010002")}};
    // Has flaws on purpose: the default team 7 doesn't exist, the first team names a soldier 9
    // that isn't owned, and two teams claim order 2.
    server.owned[Get_Player_All_Team] = {PlayerFightCardVO{
        PlayerConfigTeam{.Sets_limit = 6, .BattleTower = 5, .DefaultTeamOrder = 7},
        {{.Id = 1, .Order = 1, .Sets = {{1, 1, -1}, {2, 9, -1}}}, {.Id = 2, .Order = 2}, {.Id = 3, .Order = 2}}}};
    {
        // The soldiers' reply goes to the technologies as well, and their complaints would only be
        // noise here.
        LogCapture withoutTechs;
        loadPlayer();
    }
    EXPECT_EQ(Data().PlayerTeams.ActiveTeamOrder(), 1);  // there is no seventh
    // Assemblies are counted from 0, so index 1 is order 2. Team 2 holds that place, not team 3,
    // which claimed it later.
    EXPECT_EQ(Data().PlayerTeams.GetAssembly(1)->TeamID, 2);
    // Two soldiers are set, but 9 is unknown and doesn't count.
    EXPECT_EQ(Data().GetTeamSoliderCount(), 1);
    EXPECT_EQ(Data().GetActiveTeamAssemblyBattletower()->ID, 5);
    Data().PlayerTeams.SetBattleTowerForAll(6);
    EXPECT_EQ(Data().GetActiveTeamAssemblyBattletower()->ID, 6);
    Data().PlayerTeams.UpdateAssembly(2, {.Id = 4, .Order = 3});
    // Order 3 is index 2. The tower chosen for all teams also holds for one that is added
    // afterwards.
    EXPECT_EQ(Data().PlayerTeams.GetAssembly(2)->AppliedBattletower()->ID, 6);  // a new team's, too

    auto& soldiers = Data().PlayerSoldiers;
    auto levelAndExperience = [&] {
        auto soldier = soldiers.GetRole(1);
        return std::pair(soldier->RecordCurrentLevel(), soldier->CurrentLevelExperience());
    };
    // Exactly 100 of 100 points is not yet a new level; the soldier stays at 4 with full
    // experience. The entry for the unknown soldier 9 is passed over.
    soldiers.ApplySoldierPoints({{.ID = 1, .curr_point = 100, .upgrade_need_point = 100, .curr_lv = 4}, {.ID = 9}});
    EXPECT_EQ(levelAndExperience(), std::pair(4, 100));
    // Above the need the level rises and the rest carries over: 130 - 100 leaves 30 at level 5.
    soldiers.ApplySoldierPoints({{.ID = 1, .curr_point = 130, .upgrade_need_point = 100, .curr_lv = 4}});
    EXPECT_EQ(levelAndExperience(), std::pair(5, 30));

    // Teams refer to soldiers by number, so after 1 has become 8 they must be told as well. The
    // card then shows soldier 8 with the model of the second phase.
    soldiers.ReplaceRole(1, entity(8, {}, "3010002"));
    Data().PlayerTeams.RebindRole(1, 8);
    auto cards = Data().GetPlayerActiveTeamAssemblyFightCardList();
    EXPECT_EQ(cards[0].AppliedRoleID(), 8);
    EXPECT_EQ(cards[0].Troop->Model->Code(), 12010002);

    // No team has order 4, so the request is ignored and team 1 stays active.
    Data().PlayerTeams.SetActiveTeam(4);
    EXPECT_EQ(Data().PlayerTeams.ActiveTeamOrder(), 1);
    Data().PlayerTeams.SetActiveTeam(2);
    EXPECT_EQ(Data().PlayerTeams.ActiveAssembly()->TeamID, 2);
}

TEST_F(ThingsTest, CommonSkillsAreListedOnceByCode) {
    // The first two skills have kind 1 and are common. The third has kind 2 and must not appear,
    // although the player owns it.
    tables["Skills"] = tableOf(
        {{{20000, "5010003"}, {20002, "1"}}, {{20000, "5010001"}, {20002, "1"}}, {{20000, "5010002"}, {20002, "2"}}});
    loadPlayer();
    Data().UpdateEntities({entity(1, {}, "5010003"), entity(2, {}, "5010003"), entity(3, {}, "5010002")});
    LogCapture log;
    // Numbers 1 and 2 share a code, so just one of them is listed, and the log mentions the other.
    EXPECT_EQ(idsOf(Data().PlayerSkills.GetCommonSkills(false)), Ids{1});
    auto all = Data().PlayerSkills.GetCommonSkills(true);
    // With `true` the skills still to get are added, in order of code: 5010001 from the table
    // alone, then the owned 5010003.
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0]->Code(), 5010001);
    EXPECT_EQ(all[1]->ID, 1);
    EXPECT_TRUE(log.has("owned twice"));
    Data().PlayerSkills.Remove(2);
    EXPECT_FALSE(Data().PlayerSkills.GetSkill(2));
    EXPECT_EQ(Data().PlayerSkills.GetSkillByCode(5010003)->ID, 2);
}

TEST_F(ThingsTest, TowersHaveSkillsThatTheirLevelUnlocks) {
    auto skill = [](const char* code, const char* kind, const char* level) {
        return Attributes{{20000, code}, {20002, kind}, {20004, level}};
    };
    tables["Skills"] = tableOf({skill("5010001", "2", "1"), skill("5010002", "2", "3"),
                                skill("5010003", "5", "1"), skill("5010004", "2", "1")});
    tables["Battletowers"] = tableOf({{{20001, "2010001"}}});
    // Makes tower 7 the active one, which the queries without a tower at the end depend on.
    server.owned[Get_Player_All_Team] = {
        PlayerFightCardVO{PlayerConfigTeam{.Sets_limit = 3, .BattleTower = 7, .DefaultTeamOrder = 1}, {{.Order = 1}}}};

    auto tower = entity(7, {{40000, "2"}}, "2010001");
    // A tower names its skills by number in one attribute with several values, added by hand here.
    // No skill has number 99, so it must drop out without harm.
    tower.Attrs.push_back({codeOf(40001), "", {{"", "11"}, {"", "12"}, {"", "13"}, {"", "99"}}});
    server.owned[get_player_all_battleTower] = {std::vector{tower}};
    server.owned[Get_Player_All_Skill_Entity] = {
        std::vector{entity(11, {}, "5010002"), entity(12, {}, "5010001"), entity(13, {}, "5010003")}};
    loadPlayer();

    auto shown = [](const auto& skills) {
        std::string shown;
        for (auto& [skill, isUnlocked] : skills) shown += std::to_string(skill->ID) + (isUnlocked ? " " : "locked ");
        return shown;
    };

    auto owned = Data().PlayerBattletowers.GetRole(7);
    // The tower has level 2. Skill 11 needs 3 and is shown as locked, while 12 needs 1 and is
    // open. 5010004 has the same kind and a low enough level, but the tower doesn't name it.
    EXPECT_EQ(shown(Data().GetBattletowerSoulSkills(*owned)), "11locked 12 ");
    EXPECT_EQ(shown(Data().GetBattletowerCannonSkills(*owned)), "13 ");
    // Unlike the list above, this one leaves locked skills out.
    ASSERT_EQ(Data().GetActiveBattletowerSoulSkills().size(), 1u);
    EXPECT_EQ(Data().GetActiveBattletowerSoulSkills()[0]->ID, 12);
}

// ---- Enhancements ----

TEST_F(ThingsTest, EnhancementsOfAllSourcesAddUp) {
    // Enhancements of one level, aimed at one target.
    auto sets = [](std::string code, std::string target, std::string attr, int value) {
        return R"({"types":[{"code":")" + code + R"(","levels":[{"lv":1,)" + target + R"(,"attrs":[{"code":")" + attr +
        R"(","val_type":1,"enhan_val":)" +
               std::to_string(value) + R"(,"get_type":"14-01-0002"}]}]}]})";
    };
    const std::string buildings = R"("target_group":1,"target_type":0)";
    const std::string secondAd = R"("target_type":6,"target_code":"2")";

    tables["Techs"] = tableOf({{{20000, "16010001"}}});
    tables["Illus"] = tableOf({{{20000, "6010001"}}});
    tables["IlluChapters"] = tableOf({{{20000, "8010001"}, {20100, "6010001"}}});
    tables["Ads"] = R"({"ADs":[{"code":2,"function":2,"gain_properties":[{"gain_type_code":"14-01-0002","qty":10}]}]})";
    const PlayerAtlasSectionVo chapter{"8010001", {}, {entity(30, {{40000, "1"}}, "6010001")}};
    server.owned[get_player_properties_by_group] = {std::vector{entity(20, {{40000, "1"}}, "16010001")}};
    server.owned[get_player_atlas_section] = {std::vector{chapter}};
    server.owned[get_player_building_properties] = {std::vector{entity(1, {}, "1010002")}};

    // A technology and an illustration, both at level 1, raise the same value of the same
    // buildings by 25 and 5.
    tables["TechEnhanceSets"] = sets("16-01-0001", buildings, "17-03-0100", 25);
    tables["IlluEnhanceSets"] = sets("06-01-0001", buildings, "17-03-0100", 5);
    loadPlayer();
    auto bonus = [](int id) {
        auto& enhancements = Data().PlayerBuildings.GetById(id)->Enhancements;
        return enhancements.ValueOf(EnhanceAttr::UnitProduceAmount, 0);
    };
    EXPECT_EQ(bonus(1), 30);
    // Each refresh counts from the start, so repeating it must not turn 30 into 60. One for the
    // monsters' side leaves the player's buildings alone.
    Data().RefreshEnhancements();
    Data().RefreshEnhancements(ENUM_PGGroupType::Monster);
    EXPECT_EQ(bonus(1), 30);

    Data().UpdateEntities({entity(1, {}, "1010002"), entity(2, {}, "1010003")});  // a new one takes part at once
    EXPECT_EQ(bonus(1), 30);
    EXPECT_EQ(bonus(2), 30);

    // Moves illustration 30 to progress 55 and level 2. The set has no such level, so its 5 are
    // gone after the refresh and 25 remain.
    Data().PlayerIllus.UpdateIlluResearch(30, 55, 2);
    EXPECT_EQ(Data().PlayerIllus.FindIllu(6010001)->CurrentResearchProgress(), 55);
    Data().RefreshEnhancements();
    EXPECT_EQ(bonus(1), 25);  // that level gives nothing

    // Now both sources aim at ad 2. The server still reports the illustration at level 1, so
    // loading again makes it count once more.
    tables["TechEnhanceSets"] = sets("16-01-0001", secondAd, "17-03-0300", 3);
    tables["IlluEnhanceSets"] = sets("06-01-0001", secondAd, "17-03-0300", 4);
    loadPlayer();
    // The 10 of the table plus 3 and 4. They add up because the sets raise the same kind of gain,
    // 14-01-0002, that the ad gives.
    EXPECT_EQ(Data().PlayerAds.GetAds(2)->GetGoodsStuffList()[0].Qty, 17);
}

}  // namespace
}  // namespace pelagor
