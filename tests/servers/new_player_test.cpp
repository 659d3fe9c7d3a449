// What a new player of the local servers has, against the sample game's own tables.
#include "config/trade/buildings.h"
#include "config/trade/goods.h"
#include "data/player_skills.h"
#include "data/player_teams.h"
#include "tests/servers/new_player.h"

#include <set>

namespace pelagor {
namespace {

TEST(NewPlayerTest, FindsTheIslandInOrder) {
    // The log is opened before the player is made, so that complaints during loading are caught as
    // well.
    LogCapture log;
    NewPlayer player;
    EXPECT_EQ(log.lines, std::vector<std::string>());

    auto team = Data().GetPlayerActiveTeamAssemblyFightCardList();
    EXPECT_EQ(team.size(), 2u);
    for (auto& card : team) {
        ASSERT_TRUE(card.IsValidRoleCard() && card.Troop->Model);
        auto hero = card.AppliedRole();
        // A new hero knows just the skills listed with star 1. His bound IDs are turned into codes
        // first, because the lists name codes; a skill with another star must not be among them.
        std::set<int> knows;
        for (int id : hero->BindedSkillIDList) knows.insert(Data().PlayerSkills.GetSkill(id)->Code());
        for (auto* skills : {&hero->AvailableBindSkillCodeList, &hero->AttackMotionBindSkillCodeList})
            for (auto& [skill, star] : *skills)
                EXPECT_EQ(knows.contains(skill), star == 1) << hero->Name() << ' ' << skill;
    }
    EXPECT_TRUE(Data().GetActiveTeamAssemblyBattletower());
    EXPECT_EQ(Data().GetWorldMapStageStatus(1, 1, 1), ENUM_WorldMap_StageStatus::Opened);

    // There is something to build at once.
    auto need = Data().GetBasicBuildingUpgradeNeedAttr(int(ENUM_BuildingCodeType::ControlCenter), 1);
    // need is followed below, so the test has to stop here without it. For each thing the first
    // step of the building asks for, the player must hold at least that quantity.
    ASSERT_TRUE(need && Data().GetPlayerBuildingByCodeType(ENUM_BuildingCodeType::ControlCenter));
    for (auto& [code, quantity] : need->NeedThingsList)
        EXPECT_GE(Data().GetPlayerStuffByCode(code)->Amount(), quantity);
}

}  // namespace
}  // namespace pelagor
