/*
 * Builds a small player out of made-up tables and server answers and checks how combat power is
 * added up for the team, the battle tower and the supply ship. The constructor only lays the data
 * ready; loadPlayer() brings it in, and until then the power is 0. The ids tie the data together,
 * so changing one entity's id breaks the parts that point to it.
 */
#include "config/heroes/coefficients.h"
#include "config/heroes/roles.h"
#include "config/heroes/skills.h"
#include "tests/data/player_fixture.h"
#include "ui/player/player_power.h"

namespace pelagor {
namespace {

using C = Coefficient;
using enum OperationCode;

class PlayerPowerTest : public PlayerTest {
protected:
    PlayerPowerTest() {
        // A distance of 10 times the coefficient of 10 gives the soldier 100.
        tables["Soldiers"] = tableOf({{{RoleAttr::Code, "3010001"}, {RoleAttr::AttackDistance, "10"}}});
        // A physique of 40 times 1 for full health times 0.25 for towers gives 10.
        tables["Battletowers"] = tableOf({{{RoleAttr::Code, "2010001"}, {RoleAttr::Physique, "40"}}});
        tables["Skills"] = tableOf({{{SkillAttr::Code, "5010001"}, {SkillAttr::PowerCoefficient, "5"}},
                                    {{SkillAttr::Code, "5010002"}, {SkillAttr::PowerCoefficient, "7"}}});

        auto coefficient = [](int code, const std::string& value) {
            // The value goes in without quotes, so it has to be a valid JSON number.
            return R"({"code":"13-01-)" + std::to_string(code) + R"(","value":)" + value + "}";
        };
        tables["RoleAttrCoefficients"] = R"({"Attrs":[{"Coefficients":[)" +
                                         coefficient(C::Power_AttackDist, "10") + "," +
                                         coefficient(C::FullHP_Factor, "1") + "," +
                                         coefficient(C::Power_BattletowerHp, "0.25") + "," +
                                         coefficient(C::Power_SupplyShip_InitialResources, "1") + "]}]}";

        auto soldier = entity(1, {}, "3010001");
        // The player hasn't got the second one.
        soldier.Attrs.push_back({codeOf(int(RoleAttr::BindedSkillIDs)), "", {{"1", "3"}, {"2", "99"}}});
        // The team with Order 1 is the active one, as DefaultTeamOrder says. Its tower is entity
        // 2, and the 4 in its set is the second skill, worth 7.
        server.owned = {
            {get_player_properties_by_group, {std::vector{soldier}}},
            {get_player_all_battleTower, {std::vector{entity(2, {}, "2010001")}}},
            {Get_Player_All_Skill_Entity, {std::vector{entity(3, {}, "5010001"), entity(4, {}, "5010002")}}},
            {Get_Player_Supply_Ship, {FightCardSupplyShip{.Init_rsc = 50}}},
            {Get_Player_All_Team,
             {PlayerFightCardVO{PlayerConfigTeam{.Sets_limit = 3, .BattleTower = 2, .DefaultTeamOrder = 1},
                                {{.Order = 1, .Sets = {{1, 1, 4}}}}}}},
        };
    }
    LogCapture withoutTechs;
};

TEST_F(PlayerPowerTest, AddsUpWhatTheActiveTeamHas) {
    EXPECT_EQ(Data_PlayerPowerInfo::GetCombatPower().Power(), 0);  // there is no team yet
    loadPlayer();
    auto power = Data_PlayerPowerInfo::GetCombatPower();
    // The soldier, the bound skill with id 3 and the set's skill with id 4. The bound id 99
    // belongs to nothing the player owns and adds 0.
    EXPECT_EQ(power.Team, 100 + 5 + 7);
    EXPECT_EQ(power.BattleTower, 10);
    EXPECT_EQ(power.SupplyShip, 50);
    EXPECT_EQ(power.Power(), 172);
    EXPECT_EQ(Data_PlayerPowerInfo::CalculatePowerValue_Role(nullptr), 0);
}

}  // namespace
}  // namespace pelagor
